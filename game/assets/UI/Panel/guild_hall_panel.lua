-- The guild's hall, which is the scene: a finger pulls it past, and what has a sign can be tapped.
local page = use "UI/page"

return Object "guild_hall_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour { scriptShortPath = "GameLogic/Panel/GuildHallPanel" },
  LuaUIPanel {},
  Object "hall" { CommonSceneAvator { avatarScenePrefabPath = "Prefab/AvatarScene/guild_hall" } },
  page.Picture("sign", 24, 24, 270, 64, { depth = 9 }),
  page.Text("title", "Guild hall", 58, 65, 32, page.milk),
  page.CloseButton(1180, 26),
}
