-- Covers the loading of a scene.
local page = use "UI/page"

return Object "loading_panel" {
  layer = "UI",
  Panel { depth = 960 },
  CLoadingPanel {
    m_Progress = "progress", m_BG = "picture", m_DescLabel = "text", m_Tips = "tips", m_LoadingSprite = "lamp",
  },

  Object "night" {
    BoxCollider {},
    Sprite {
      atlas = "UI/Atlas/toys", spriteName = "bar_fill", type = "Sliced", width = 4000, height = 4000, depth = 0,
      color = page.night,
    },
  },
  Object "picture" { TextureWidget { width = 1280, height = 720, depth = 1 } },
  page.Picture("lamp_on", 592, 300, 96, 96, { name = "lamp" }),
  page.Text("text", "Somebody has to keep the lamps lit.", 640, 480, 28, page.milk, "middle"),
  page.Text("tips", "", 640, 560, 22, page.milk, "middle"),
  page.Bar("progress", 240, 610, 800, 0, page.honey),
}
