/*
 * Registers the guild raid's nodes, scenes and avatars, in both kinds, as classes for the assets,
 * and three methods of the avatars as operations of the engine.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "render/environment/war_fog.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/raid/guild_raid_scene.h"

namespace assets {

void DescribeGuildRaid() {
  Classes::Add<GuildRaidNode, GuildRaidNodeNew, AvatarGuildRaidScene, AvatarGuildRaidSceneNew, GuildRaidAvatar,
               GuildRaidAvatarNew>();
  engine::Operations::Add<&GuildRaidAvatar::CheckState, &GuildRaidAvatarNew::ShowSiteNumber,
                          &GuildRaidAvatarNew::CheckState>();
}

}  // namespace assets
