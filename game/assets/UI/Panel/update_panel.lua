-- The update, step by step.
local page = use "UI/page"

return Object "update_panel" {
  layer = "UI",
  Panel { depth = 30 },
  LuaBehaviour {
    scriptShortPath = "GameLogic/Panel/UpdatePanel",
    luaVals = page.Values { tips = "tips:Label", progress = "progress:ProgressBar" },
  },
  CUpdatePanel { m_LuaBehaviour = "." },

  page.Picture("plate", 280, 600, 720, 88, { depth = 1 }),
  page.Text("tips", "", 640, 644, 24, page.milk, "middle", { width = 680, height = 60, overflow = "ShrinkContent" }),
  page.Bar("progress", 320, 660, 640, 0, page.honey, 16),
}
