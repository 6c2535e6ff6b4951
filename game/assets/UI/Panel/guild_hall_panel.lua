-- The guild's hall, which is the scene: a finger pulls it past, and what has a sign can be tapped.
local page = use "UI/page"

return Object "guild_hall_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour { scriptShortPath = "GameLogic/Panel/GuildHallPanel" },
  LuaUIPanel {},
  Object "hall" { CommonSceneAvator { avatarScenePrefabPath = "Prefab/AvatarScene/guild_hall" } },
  page.Corners("guild_hall_panel", "Guild hall", 270),
}
