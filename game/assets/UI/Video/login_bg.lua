-- Along the road into the evening.
return VideoClip { name = "login_bg", film = "scene/login" }
