-- The player waits for something that is still to be downloaded.
local page = use "UI/page"

return Object "tip_download_panel" {
  layer = "UI",
  Panel { depth = 1015 },  -- over the dark between two maps
  LuaBehaviourUpdate {
    scriptShortPath = "GameLogic/Panel/DownloadPanel",
    luaVals = page.Values { words = "words:Label", bar = "bar:ProgressBar", leave = "Leave" },
  },
  LuaUIPanel {},

  Object "shade" {  -- nothing behind it hears clicks
    Widget { width = 4000, height = 4000, depth = 0 }, BoxCollider {},
  },
  page.Card("On its way", 390, 240, 500, 264, 240),
  page.Text("words", "", 640, 330, 26, page.ink, "middle"),
  page.Bar("bar", 430, 350, 420, 0, page.moss),
  page.TextButton("Leave", "Not now", 540, 404, 200, 72, { sprite = "button_calm", size = 28, back = true }),
}
