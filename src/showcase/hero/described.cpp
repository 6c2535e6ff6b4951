#include "assets/class.h"
#include "engine/animation/animation.h"
#include "engine/scene/operations.h"
#include "engine/ui/tweens.h"
#include "showcase/hero/hero_summon_avatar.h"
#include "showcase/hero/hero_summon_race_avatar.h"
#include "showcase/hero/hero_summon_race_scene.h"
#include "showcase/hero/hero_summon_scene.h"
#include "showcase/hero/hero_variants.h"
#include "showcase/small_scenes.h"
#include "ui/effects/ui_particle_controller.h"

namespace assets {

void DescribeHeroesOnShow() {
  using namespace Game::Logic::Crystal;
  Classes::Add<HeroCommonAvatar, HeroAltarShowAvatar, HeroAwakenResultScene, HeroAwakenResultAvatar,
               HeroCompositeAvatarScene, HeroCompositeSceneAvatar>();
  Classes::Add<AvatarHeroSummonScene, HeroSummonAvatar, HeroSummonRaceAvatarScene, HeroSummonRaceAvatar>();
  Classes::Add<ArtifactEffectScene, ArtifactEffectSceneAvatar, AvatarMonopolyScene, MonopolyAvatar, CrystalAvatarScene,
               CrystalSceneAvatar, CombineItem>();
  using Wheel = HeroSummonRaceAvatarScene;
  engine::Operations::Add<&Wheel::OnClickEvent, &Wheel::OnDragStartEvent, &Wheel::OnDragEndEvent>();
}

}  // namespace assets
