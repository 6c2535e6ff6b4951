-- What is called out while a fight is opened.
local page = use "UI/page"

return Object "time_countdown_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour { scriptShortPath = "GameLogic/Panel/TimeCountdownPanel", luaVals = page.Values { words = "words:Label" } },
  LuaUIPanel {},
  Object "words" {
    position = { 0, 120 },
    Label {
      text = "", font = "UI/Font/bold", fontSize = 92, color = page.honey, width = 40, height = 92, depth = 10,
      effect = "Outline8", effectColor = page.ink, effectDistance = { 6, 6 },
    },
  },
}
