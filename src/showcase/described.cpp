/*
 * Registers the component types of the showcase with assets::Classes and three of their methods
 * with engine::Operations, all in one call of DescribeShowcase.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/texture_widget.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/anniversary_avatar_scene.h"
#include "showcase/avatar_render_texture.h"
#include "showcase/avatar_scene_click_check.h"
#include "showcase/guild_scene.h"
#include "showcase/hero_sub_script.h"
#include "showcase/main_interface.h"
#include "showcase/map_scene.h"
#include "showcase/peak_arena_avatar.h"
#include "showcase/peak_arena_limit_btn.h"
#include "showcase/render_texture_avatar_scene.h"

namespace assets {

void DescribeShowcase() {
  using namespace Game::Common;
  // The using directive covers Game::Common alone, so the anniversary scene needs its namespace
  // written out.
  Classes::Add<AvatarScene, SceneAvatar, CommonSceneAvator, MainInterface, GuildScene, AvatarSceneClickCheck,
               Game::Logic::Anniversary::AnniversaryAvatarScene>();
  Classes::Add<PeakArenaAvatar, RenderTextureAvatarSceneForPeakArena, PeakArenaLimitBtn, HeroSubScript>();
  Classes::Add<RenderTextureAvatarScene, AvatarRenderTexture, AvatarHeadIconInfo>();
  Classes::Add<GuajiWorldMapScene, GuajiWorldMapAvatar, TreasureBayMapScene, TreasureBayMapAvatar>();
  // The methods are given as member pointers, so renaming one without changing this list fails to
  // compile.
  engine::Operations::Add<&SceneAvatar::ShowAvatarScene, &SceneAvatar::HideAvatarScene,
                          &PeakArenaLimitBtn::OnClicked>();
}

}  // namespace assets
