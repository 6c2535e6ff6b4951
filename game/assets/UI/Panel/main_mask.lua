-- What lies behind panels: the scene, blurred and dark; a painted one where no picture of it is taken. Clicks end here.
return Object "main_mask" {
  layer = "UI",
  Panel {},
  CMainMaskPanel { m_Back = "picture", m_DefaultMaskTexture = "painted" },

  Object "picture" {
    layer = "UI",  -- what lies behind this layer need not be drawn meanwhile
    TextureWidget {
      depth = 1, width = 1280, height = 720,
      anchors = {
        left = { target = "main_mask", relative = 0 }, right = { target = "main_mask", relative = 1 },
        bottom = { target = "main_mask", relative = 0 }, top = { target = "main_mask", relative = 1 },
      },
    },
  },
  Object "painted" { TextureWidget { texture = "UI/Texture/evening", enabled = false } },
  Object "shade" {
    BoxCollider {},
    Sprite {
      atlas = "UI/Atlas/toys", spriteName = "bar_fill", type = "Sliced", width = 4000, height = 4000, depth = 2,
      color = "#2E24338C",
    },
  },
}
