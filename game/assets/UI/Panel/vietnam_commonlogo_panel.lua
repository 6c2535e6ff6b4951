-- The age mark that one channel asks for.
local page = use "UI/page"

return Object "vietnam_commonlogo_panel" {
  layer = "UI",
  Panel { depth = 15 },
  CVietnamLoginPanel {},
  page.Picture("plate", 24, 24, 110, 72, { depth = 1 }),
  page.Text("age", "12+", 79, 71, 32, page.milk, "middle"),
}
