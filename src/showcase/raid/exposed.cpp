/*
 * Gives Lua the class GuildRaidAvatarNew, on top of SceneAvatar, with three methods to call.
 */
#include "script/host/binding.h"
#include "showcase/raid/guild_raid_scene.h"

namespace script {

void ExposeGuildRaid(lua_State* lua) {
  using R = GuildRaidAvatarNew;
  Class<R, SceneAvatar>(lua, "GuildRaidAvatarNew").Methods<&R::ShowRaid, &R::ShowSiteNumber, &R::CheckState>();
}

}  // namespace script
