/*
 * Registers the classes of the hero stages and their avatars, and then those of their methods that
 * can be called as operations. Both lists are template arguments, so a class or method that is
 * renamed or removed stops the build here. A method must have a single form to be listed by its
 * bare pointer, as an overloaded name would be ambiguous.
 */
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
  // CrystalSceneAvatar belongs to Game::Logic::Crystal, which is why the function opens that
  // namespace.
  Classes::Add<ArtifactEffectScene, ArtifactEffectSceneAvatar, AvatarMonopolyScene, MonopolyAvatar, CrystalAvatarScene,
               CrystalSceneAvatar, CombineItem>();
  using engine::Operations;
  using Heroes = HeroCommonAvatar;
  // HeroCommonAvatar is the base of HeroAltarShowAvatar, so the shared methods are named on the
  // base and only the added ones on the variant.
  Operations::Add<&Heroes::HideAvatar, &Heroes::StopAvatarSound, &Heroes::ClearEffects, &Heroes::MoveToUIPosition,
                  &HeroAltarShowAvatar::SwithModel, &HeroAltarShowAvatar::PlayEffect>();
  using Result = HeroAwakenResultAvatar;
  Operations::Add<&Result::PlayTweenEffect, &Result::HideTweenEffect, &Result::PlayEffect2, &Result::HideEffect2>();
  using ResultStage = HeroAwakenResultScene;
  // The stage and its avatar are separate classes, so each needs entries of its own for the tween
  // and the second effect.
  Operations::Add<&ResultStage::PlayTweenEffect, &ResultStage::HideTweenEffect, &ResultStage::PlayEffect2,
                  &ResultStage::HideEffcet2>();
  Operations::Add<&HeroCompositeSceneAvatar::PlayCompositeEffect, &HeroCompositeAvatarScene::PlayEffects>();
  // Both classes can switch the effect, but only the avatar offers StopAudio here, and only the
  // stage ResetCamera.
  Operations::Add<&HeroSummonAvatar::SetInEffectActive, &HeroSummonAvatar::StopAudio,
                  &AvatarHeroSummonScene::SetInEffectActive, &AvatarHeroSummonScene::ResetCamera>();
  using Races = HeroSummonRaceAvatar;
  Operations::Add<&Races::SetSummonPart, &Races::SetExchangePart, &Races::PlaySummonCamera, &Races::StopSummonCamera,
                  &Races::SetExchangeObjectVisible, &Races::SetLockEnable, &Races::SetLockEffectEnable>();
  using Wheel = HeroSummonRaceAvatarScene;
  // Only the click and the two ends of a drag are operations of the stage; OnDragEvent is bound
  // for scripts, on the avatar.
  Operations::Add<&Wheel::OnClickEvent, &Wheel::OnDragStartEvent, &Wheel::OnDragEndEvent>();
  Operations::Add<&CrystalSceneAvatar::PlayEffect, &CrystalSceneAvatar::PlayLoopEffect,
                  &CrystalSceneAvatar::StopLoopEffect, &CrystalAvatarScene::PlayEffect,
                  &CrystalAvatarScene::PlayLoopEffect, &CrystalAvatarScene::StopLoopEffect>();
}

}  // namespace assets
