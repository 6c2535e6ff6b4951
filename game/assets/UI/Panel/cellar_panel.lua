-- What the smith keeps in the cellar: small stages, one for each thing that is done to heroes and treasures.
local page = use "UI/page"
local Picture, Text = page.Picture, page.Text

local rooms = {
  { "Altar", "Blessing", HeroAltarShowAvatar { avatarScenePrefabPath = "Prefab/AvatarScene/hero_altar" } },
  { "Awaken", "Awakening", HeroAwakenResultAvatar { avatarScenePrefabPath = "Prefab/AvatarScene/hero_awaken" } },
  { "Union", "Two in one", HeroCompositeSceneAvatar {
    avatarScenePrefabPath = "Prefab/AvatarScene/hero_composite", bFollowUIObjViewportPosition = false,
  } },
  { "Crystal", "Crystal", CrystalSceneAvatar { avatarScenePrefabPath = "Prefab/AvatarScene/crystal" } },
  { "Artifact", "Artifact", ArtifactEffectSceneAvatar { avatarScenePrefabPath = "Prefab/AvatarScene/artifact" } },
  { "Board", "Board game", MonopolyAvatar { avatarScenePrefabPath = "Prefab/AvatarScene/board_game" } },
}
local values = {
  panel = "cellar_panel:LuaUIPanel", title = "title:Label", hint = "hint:Label", today = "today:Label",
  touchText = "Touch/label:Label",
}
local stages, buttons = {}, {}
for i, room in ipairs(rooms) do
  local name, words, holder = table.unpack(room)
  local place = name:lower()
  values[place], values[place .. "Face"], values[place .. "Name"] = place, name .. ":Sprite", name .. "/label:Label"
  values[place .. "Lamp"] = name .. "/lamp:Sprite"
  local middle = i == 1 and 350 or 130  -- who is blessed stands under the middle of the altar's
  local stage = { active = false, position = page.Place(440, middle, 400, 380), Widget { width = 400, height = 380 }, holder }
  if i < #rooms then stage[#stage + 1] = BoxCollider {} end  -- the fields of the board hear taps themselves
  stages[i] = Object(place)(stage)
  buttons[i] = page.TextButton(name, words, 24 + (i - 1) * 208, 624, 192, 72, {
    sprite = "button_calm", size = 24, shift = 14,
    parts = {
      Object "lamp" {
        position = {-74, 4}, Sprite { atlas = "UI/Atlas/toys", spriteName = "lamp_off", width = 38, height = 38, depth = 10 },
      },
    },
  })
end

return Object "cellar_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour { scriptShortPath = "GameLogic/Panel/CellarPanel", luaVals = page.Values(values) },
  LuaUIPanel {},
  page.Side("lower", "cellar_panel", "bottom") {
    Picture("plate", 440, 530, 400, 78, { name = "tip", depth = 2 }),
    Text("hint", "", 640, 562, 22, page.milk, "middle"), Text("today", "", 640, 592, 21, page.honey, "middle"),
    page.TextButton("Touch", "Go on", 1064, 520, 192, 84, { size = 30 }),
    table.unpack(buttons),
  },
  Object "stages"(stages),
  page.Corners("cellar_panel", "The cellar", 300),
}
