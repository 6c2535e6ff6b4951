-- The server is silent.
local page = use "UI/page"

return Object "offline_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour { scriptShortPath = "GameLogic/Panel/OfflinePanel" },
  LuaUIPanel {},

  Object "shade" { Widget { width = 4000, height = 4000, depth = 0 }, BoxCollider {} },  -- nothing behind it hears clicks
  page.Card("Nobody answers", 320, 190, 640, 300, 330),
  page.Text("text", "The fight waits for word from the server.", 640, 310, 26, page.ink, "middle"),
  page.TextButton("Again", "Ask again", 505, 376, 270, 84),
}
