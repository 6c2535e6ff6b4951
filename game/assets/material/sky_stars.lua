-- A sky of stars. What is below the horizon has none: they would be drawn out there.
local stars = "scene/sky/stars"
return Material {
  shader = "Kestrim/Skybox/Skybox6Sides", _FrontTex = stars, _BackTex = stars, _LeftTex = stars, _RightTex = stars,
  _UpTex = stars, _DownTex = "scene/sky/stars_down",
}
