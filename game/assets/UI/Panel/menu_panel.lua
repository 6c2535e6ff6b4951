-- The main screen: who plays, where the heroes are, what they own, and the ways to everything else. Colours are those of
-- UI/page.lua, such as page.honey, or "#RRGGBB"; GameLogic/Panel/MenuPanel.lua fills in the words that are empty here.
local page = use "UI/page"
local Picture, Text = page.Picture, page.Text

local function Menu(name, icon, x, words)
  return page.TextButton(name, words, x, 588, 112, 108, {
    sprite = "button_calm", size = 21, raise = -28,
    parts = { Object "icon" { position = { 0, 16 }, Sprite { atlas = "UI/Atlas/toys", spriteName = icon, width = 56, height = 56, depth = 8 } } },
  })
end

--- How much waits behind one of them.
local function Badge(name, x, y)
  return Object(name) {
    position = page.Place(x + 86, y or 580, 34, 34),
    Sprite { atlas = "UI/Atlas/toys", spriteName = "badge", width = 34, height = 34, depth = 11 },
    Object "count" { Label { text = "", font = "UI/Font/bold", fontSize = 22, color = "#FFFBEF", width = 20, height = 22, depth = 12 } },
  }
end

--- Below the player.
local function Corner(name, icon, x)
  return page.TextButton(name, "", x, 116, 84, 84, {
    sprite = "plate", pressed = "plate",
    parts = { Object "icon" { Sprite { atlas = "UI/Atlas/toys", spriteName = icon, width = 56, height = 56, depth = 8 } } },
  })
end

local lamps = {}
for i = 1, 8 do
  lamps[i] = Picture(i < 6 and "lamp_on" or "lamp_off", 424 + i * 38, 58, 38, 38, { name = "lamp" .. i, depth = 6 })
end
lamps[9] = Picture("menu_chest", 774, 58, 38, 38, { depth = 6 })  -- what they fill

return Object "menu_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour {
    scriptShortPath = "GameLogic/Panel/MenuPanel",
    luaVals = page.Values {
      panel = "menu_panel:LuaUIPanel", player = "player:Label", level = "level:Label",
      experience = "experience:ProgressBar", place = "place:Label", road = "road", coins = "coins:Label",
      income = "income:Label", gems = "gems:Label",
      treats = "treats", oil = "oil", waiting = "waiting", rewards = "rewards", chart = "chart", missed = "missed",
      boss = "Boss/label:Label", hint = "Boss/hint:Label",
    },
  },
  LuaUIPanel {},

  page.Side("upper_left", "menu_panel", "left top") {
    page.TextButton("Level", "", 24, 20, 300, 84, { sprite = "plate", pressed = "plate", depth = 1 }),
    page.TextButton("Player", "", 32, 28, 68, 68, { sprite = "hero_tallow", pressed = "hero_tallow", depth = 4 }),
    Text("player", "", 114, 56, 28, page.milk, "start", {
      overflow = "ShrinkContent", width = 192, height = 36, supportEncoding = false,  -- any name will do
    }),
    page.Bar("experience", 112, 70, 100, 0, page.honey, 18),
    Text("level", "", 304, 86, 22, page.honey, "end"),
    Corner("Town", "race_1", 24), Badge("treats", -2, 108),  -- into it, out of its gate, and back to the road
    Corner("Beacon", "oil", 120), Badge("oil", 94, 108),
  },
  page.Side("road", "menu_panel", "top") {
    page.TextButton("Lamps", "", 452, 20, 376, 84, { sprite = "plate", pressed = "plate", depth = 1 }),
    Text("place", "", 640, 50, 24, page.milk, "middle"),
    table.unpack(lamps),
  },
  page.Side("upper_right", "menu_panel", "right top") {
    page.TextButton("Coins", "", 856, 20, 172, 84, { sprite = "plate", pressed = "plate", depth = 1 }),
    page.TextButton("Gems", "", 1032, 20, 128, 84, { sprite = "plate", pressed = "plate", depth = 1 }),
    Object "coin" {
      position = page.Place(868, 26, 40, 40),
      Sprite { atlas = "UI/Atlas/toys", spriteName = "coin", width = 40, height = 40, depth = 4 },
      -- Whoever leaves meanwhile finds it as it began.
      TweenScale { enabled = false, duration = 0.15, to = { 1.3, 1.3, 1 }, animationCurve = page.thereAndBack },
      ClaimRewardAnimationTarget { m_ItemId = 1, m_Target = ".", m_CrushTween = "." },
    },
    Text("coins", "", 916, 56, 28, page.milk),
    Text("income", "", 942, 88, 22, "#E2D2C0", "middle", { overflow = "ShrinkContent", width = 152, height = 28, maxLineCount = 1 }),
    Picture("gem", 1036, 40, 42, 42),
    Text("gems", "", 1084, 70, 28, page.milk, "start", { overflow = "ShrinkContent", width = 68, height = 36, maxLineCount = 1 }),
    page.TextButton("Settings", "", 1172, 20, 84, 84, {
      sprite = "plate", pressed = "plate",
      parts = { Object "icon" { Sprite { atlas = "UI/Atlas/toys", spriteName = "menu_settings", width = 56, height = 56, depth = 8 } } },
    }),
  },
  page.Side("lower_left", "menu_panel", "left bottom") {
    Menu("Heroes", "menu_heroes", 24, "Heroes"),
    Menu("Formation", "menu_formation", 148, "Line-up"),
    Menu("Rewards", "menu_chest", 272, "Rewards"),
    Menu("Arena", "menu_arena", 396, "Arena"),
    Menu("Fair", "menu_fair", 520, "The fair"),
    Menu("Explore", "place_gateway", 644, "Explore"),
    Menu("Talk", "menu_talk", 768, "Talk"),
    Badge("waiting", 24), Badge("rewards", 272), Badge("chart", 644), Badge("missed", 768),
  },
  page.Side("lower_right", "menu_panel", "right bottom") {
    page.TextButton("Boss", "", 920, 588, 336, 108, {
      size = 36, raise = 14, parts = { page.Hint(336, -19) },
    }),
  },
}
