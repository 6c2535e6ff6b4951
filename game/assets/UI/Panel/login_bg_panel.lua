-- The film behind the login; while it stands still a blurred picture covers it.
return Object "login_bg_panel" {
  layer = "UI",
  Panel { depth = 1 },
  CLoginVideoPanel { videoCamera = "film", videoPlayer = "film", uiTex = "cover" },

  Object "film" {
    layer = "Default",
    Camera { order = 0.7, cullingMask = 0xFFFFFFDF },  -- over the game, as long as it is there; all but the interface
    VideoPlayer { targetCamera = ".", playOnAwake = false },
  },
  Object "cover" { TextureWidget { width = 1680, height = 960 } },
}
