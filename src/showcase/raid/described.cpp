#include "assets/class.h"
#include "render/environment/war_fog.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/raid/guild_raid_scene.h"

namespace assets {

void DescribeGuildRaid() {
  Classes::Add<GuildRaidNode, GuildRaidNodeNew, AvatarGuildRaidScene, AvatarGuildRaidSceneNew, GuildRaidAvatar,
               GuildRaidAvatarNew>();
}

}  // namespace assets
