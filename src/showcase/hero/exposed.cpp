/*
 * Binds the hero avatars and a few small stages to Lua, class by class. Each Class names the C++
 * type, its base and the name scripts use, and then lists fields and methods. HeroCommonAvatar
 * carries the shared methods, so the variants list only what they add. Methods with default
 * arguments or several forms need a wrapper, and the others are bound by plain pointer.
 */
#include "common/math_utils.h"
#include "render/effects/particle_instance.h"
#include "script/host/binding.h"
#include "showcase/hero/hero_summon_avatar.h"
#include "showcase/hero/hero_summon_race_avatar.h"
#include "showcase/hero/hero_variants.h"
#include "showcase/small_scenes.h"

namespace script {
namespace {

using engine::Vector3;
using H = HeroCommonAvatar;
using Text = const std::string&;

void ExposeDisplay(lua_State* lua) {
  // AttachEffect has three forms for scripts, told apart by what follows the name: nothing, a
  // Vector3, or a number for the scale. These lambdas capture nothing, so they can be passed as
  // template arguments.
  constexpr auto attach = [](H& self, int pos, Text name) { self.AttachEffect(pos, name); };
  constexpr auto attachAt = [](H& self, int pos, Text name, Vector3 offset) { self.AttachEffect(pos, name, offset); };
  // Scripts give the scale before the offset, and the offset as text; the C++ method wants a
  // vector, and the scale last. With a scale of 1.5, the call becomes AttachEffect(pos, name,
  // vector, 1.5).
  constexpr auto attachScaled = [](H& self, int pos, Text name, float scale, Text offset) {
    self.AttachEffect(pos, name, Game::Common::MathUtils::StringToVector3(offset), scale);
  };
  // A pointer to a method does not carry its default arguments, so WithDefaults states the last
  // ones again: those of ShowAvatarByTemplateId end in -1, 0, true. A default changed in the class
  // does not reach scripts until it is changed here as well. MoveToViewPortPos has two C++ forms,
  // and Overload picks each by its signature.
  Class<H, SceneAvatar>(lua, "HeroCommonAvatar")
      .Fields<&H::OnClickAvatarEvent, &H::bFollowUIObjViewportY, &H::bFollowUIObjViewportPosition,
              &H::playAnimatoinOnClick, &H::useHDModel>()
      .Method<WithDefaults<&H::ShowAvatarByTemplateId, Empty{}, Empty{}, -1, 0, true>{}>("ShowAvatarByTemplateId")
      .Method<WithDefaults<&H::ShowAvatarAndQueueAnimation, Empty{}, -1, 0, false, false>{}>(
          "ShowAvatarAndQueueAnimation")
      .Method<WithDefaults<&H::ShowAvatarByTemplateIdThenStand, Empty{}, Empty{}, -1, 0, false, false>{}>(
          "ShowAvatarByTemplateIdThenStand")
      .Method<WithDefaults<&H::PlayAnimation, 0>{}>("PlayAnimation")
      .Method<WithDefaults<&H::SetLoadedCallback, 0>{}>("SetLoadedCallback")
      .Method<WithDefaults<&H::SetHeroScale, 0>{}>("SetHeroScale")
      .Method<Overload<void(Vector3)>(&H::MoveToViewPortPos), Overload<void(Vector3, float)>(&H::MoveToViewPortPos)>(
          "MoveToViewPortPos")
      .Method<attach, attachAt, WithDefaults<attachScaled, Empty{}>{}>("AttachEffect")
      .Methods<&H::ShowAvatarOnUIPosition, &H::GetActorInstance, &H::ShowLoading, &H::HideAvatar, &H::StopAvatarSound,
               &H::MoveToUIPosition, &H::MoveToWorldPos, &H::GetWorldPos, &H::GetViewPortPos, &H::TweenToPosition,
               &H::SetHeroRotation, &H::DisableWarFog, &H::AttachSignatureEffect, &H::ClearSignatureEffect,
               &H::GetAvatarHitTransform, &H::GetAvatarHitUIPosition, &H::RemoveEffect, &H::ClearEffects>();
}

void ExposeVariants(lua_State* lua) {
  using A = HeroAltarShowAvatar;
  Class<A, H>(lua, "HeroAltarShowAvatar").Methods<&A::ShowAltarHero, &A::SwithModel, &A::PlayEffect>();
  using W = HeroAwakenResultAvatar;
  Class<W, H>(lua, "HeroAwakenResultAvatar")
      .Methods<&W::TweenEffectToPosition, &W::PlayTweenEffect, &W::HideTweenEffect, &W::PlayEffect2, &W::HideEffect2>();
  Class<HeroCompositeSceneAvatar, H>(lua, "HeroCompositeSceneAvatar")
      .Methods<&HeroCompositeSceneAvatar::PlayCompositeEffect>();
  // A stage and not an avatar: its base is AvatarScene, so it gets none of the methods bound for
  // HeroCommonAvatar.
  Class<ArtifactEffectScene, AvatarScene>(lua, "ArtifactEffectScene").Methods<&ArtifactEffectScene::PlayEffect>();
  Class<ArtifactEffectSceneAvatar, H>(lua, "ArtifactEffectSceneAvatar")
      .Methods<&ArtifactEffectSceneAvatar::PlayEffect>();
  // Adds nothing of its own; it is bound so that scripts know the type and its base.
  Class<MonopolyAvatar, SceneAvatar>(lua, "MonopolyAvatar");
  using C = Game::Logic::Crystal::CrystalSceneAvatar;
  // Scripts know this class by its full dotted name, which follows the C++ namespace, unlike the
  // plain names above.
  Class<C, H>(lua, "Game.Logic.Crystal.CrystalSceneAvatar")
      .Methods<&C::PlayEffect, &C::PlayLoopEffect, &C::StopLoopEffect>();
}

void ExposeSummoning(lua_State* lua) {
  using S = HeroSummonAvatar;
  Class<S, H>(lua, "HeroSummonAvatar")
      .Methods<&S::SetHeroRace, &S::PlayCameraAnimation, &S::SetInEffectActive, &S::RemoveBackGround, &S::StopAudio>();
  using R = HeroSummonRaceAvatar;
  using E = R::ERaceType;
  // Nested in HeroSummonRaceAvatar in C++, but bound for scripts under a plain name.
  Enumeration<E>(lua, "ERaceType");
  Class<R, H>(lua, "HeroSummonRaceAvatar")
      .Methods<&R::OnDragEvent, &R::OnDragStartEvent, &R::OnDragEndEvent, &R::OnClickEvent, &R::OnClickLeft,
               &R::GetRaceType, &R::SetRace, &R::SetCurrentRace, &R::SetSummonPart, &R::SetExchangePart,
               &R::PlaySummonCamera, &R::StopSummonCamera, &R::ShowAvatarOnSceneByTemplateId, &R::ShowExchangeHero,
               &R::SetExchangeObjectVisible, &R::SetLockEnable, &R::SetLockEffectEnable, &R::PlayLockAnimation>();
}

}  // namespace

void ExposeHeroesOnShow(lua_State* lua) {
  // Goes first because it binds HeroCommonAvatar, which classes in both of the other functions
  // name as their base.
  ExposeDisplay(lua);
  ExposeVariants(lua);
  ExposeSummoning(lua);
}

}  // namespace script
