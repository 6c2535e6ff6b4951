-- What the client does before its scripts run.
local page = use "UI/page"

return Object "startup_panel" {
  layer = "UI",
  Panel { depth = 20 },
  CStartUpPanel { m_Progress = "progress", m_Tips = "tips", m_Precent = "percent", title = "title" },

  page.Text("title", "Ember Guard", 56, 132, 92, "#FFF3D6", "start", {
    effect = "Shadow", effectColor = "#2E243359", effectDistance = {0, 6},
  }),
  page.Picture("plate", 280, 600, 720, 88, { depth = 1 }),
  page.Text("tips", "", 640, 644, 24, page.milk, "middle", { width = 680, height = 60, overflow = "ShrinkContent" }),
  page.Bar("progress", 320, 660, 580, 0, page.honey, 16),
  page.Text("percent", "", 960, 675, 20, page.milk, "end"),
}
