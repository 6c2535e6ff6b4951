-- What players of one channel read before anything else.
local page = use "UI/page"

return Object "tip_jp_startnotice_panel" {
  layer = "UI",
  Panel { depth = 40 },
  CLoginStartNotice {},
  page.Card("Please note", 260, 200, 760, 320, 330),
  page.Text("first", "There is chance in this game, and there are purchases.", 640, 340, 28, page.ink, "middle"),
  page.Text("second", "Take a break now and then: the lamps stay lit.", 640, 400, 28, page.ink, "middle"),
}
