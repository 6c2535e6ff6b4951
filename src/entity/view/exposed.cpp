#include "engine/navigation/navigation.h"
#include "entity/attachment.h"
#include "entity/fight_object_behaviour.h"
#include "entity/view/actor_manager.h"
#include "idle/generation/nav_link_custom.h"
#include "resources/loader_status.h"
#include "script/host/binding.h"

using namespace Game::Logic::Entity;

namespace script {
namespace {

using A = ActorInstance;
using engine::Component;
using engine::Vector3;
using Actor = Class<A, Component>;

template <bool ofPet>
constexpr auto kLastRequest = [](const A& actor) { return actor.lastRequest(ofPet); };
template <bool ofPet>
constexpr auto kSetLastRequest =
    [](A& actor, const AnimationParameter& request) { actor.SetLastRequest(ofPet, request); };

void ExposeModels(lua_State* lua) {
  using F = FightObjectBehaviour;
  Class<BindNode>(lua, "BindNode").Fields();
  Class<F, Component>(lua, "FightObjectBehaviour")
      .Methods<&F::GetBoneTransformByName, &F::GetBindNodeTransformByHashCode, &F::SetRenderEnable, &F::SetAllObjLayer,
               &F::SetRenderLayer, &F::SetSpringBonesEnable>();
  using N = Game::Logic::OfflineBattle::NavAgentCustom;
  Class<N, Component>(lua, "Game.Common.NavAgentCustom")
      .Fields<&N::detectLinkLayer, &N::bEnterLink, &N::bExitLink, &N::vEnter, &N::vExit>();
  Class<IActorBadge, Component>(lua, "Game.Logic.IActorBadge").Methods<&IActorBadge::Dispose>();
  Class<AnimationParameter>(lua, "Game.Logic.AnimationParameter")
      .Constructor<>()
      .Fields<&AnimationParameter::name, &AnimationParameter::transitionSeconds, &AnimationParameter::speed,
              &AnimationParameter::restart, &AnimationParameter::clearQueue, &AnimationParameter::playSeconds,
              &AnimationParameter::startTime, &AnimationParameter::isPet, &AnimationParameter::onEnd>()
      .Methods<&AnimationParameter::IsNull, &AnimationParameter::ToString>();
  using Q = QueueAnimationParameter;
  Class<Q>(lua, "Game.Logic.QueueAnimationParameter")
      .Constructor<>()
      .Fields<&Q::name, &Q::transitionSeconds, &Q::speed, &Q::removeDuplicate, &Q::playSeconds, &Q::startTime,
              &Q::isPet, &Q::onEnd>()
      .Methods<&Q::IsNull>();
}

void ExposePlace(Actor& actor) {
  actor
      .Methods<&A::SetActorLocalPosition, &A::GetActorLocalPosition, &A::SetActorLocalRotation, &A::RotateActor,
               &A::SetAngle, &A::AngleRotation, &A::MoveTo, &A::isGround, &A::SetControllerBound, &A::SetBoxCollider,
               &A::AddCharacterControllerComponent, &A::InitNavMeshAgent, &A::SetNavMeshAgentEnabled,
               &A::SetNavMeshObstacleEnabled, &A::WarpToPosition>()
      .Method<Overload<void(float)>(&A::SetScale), Overload<void(Vector3)>(&A::SetScale)>("SetScale")
      .Method<Overload<void()>(&A::Reset), Overload<void(engine::Transform&)>(&A::Reset)>("Reset")
      .Properties<&A::rootTrans, &A::navMeshAgent, &A::navMeshObstacle, &A::navAgentCustom>()
      .Fields<&A::lastFrameOnOffMeshLink>();
}

void ExposeModel(Actor& actor) {
  using engine::SceneObject;
  using engine::Transform;
  actor.Methods<&A::InitInstance, &A::CreateAvatarObj, &A::CreatePetObj, &A::ClearPetObj>()
      .Methods<&A::Clear, &A::GetActorObj, &A::GetActorTransform, &A::SetVisible, &A::CheckShow, &A::IsShowAvatar,
               &A::IsReady, &A::IsModelAndAnmationLoaded, &A::AddLoadedCallBack, &A::CreateInstanceActor,
               &A::GetBoneByIndex, &A::GetBoneByNameHash, &A::SetActiveChild, &A::InitBindEffect,
               &A::BindSignatureEffect, &A::GetSignatureLevel, &A::ClearSignatureEffect, &A::SetBindEffectState,
               &A::SetSpringBonesEnable, &A::SetUseHighQualityBindEffect, &A::SetAnimationEventAction,
               &A::RemoveAnimationEventAction, &A::ClearSubScript>()
      .Method<Overload<Transform*(Transform*, const std::string&, bool)>(&A::GetBoneByName),
              Overload<Transform*(const std::string&, bool, bool)>(&A::GetBoneByName)>("GetBoneByName")
      .Method<Overload<void(Transform*, Transform*, float)>(&A::AttachChild),
              [](A& self, SceneObject& child, EAttachMode mode, int bone, Vector3 offset, A* followed, bool isOnPet) {
                self.AttachChild(
                    child, {.mode = mode, .bone = bone, .offset = offset, .followed = followed, .isOnPet = isOnPet});
              }>("AttachChild")
      .Method<[](A& self, int nameHash, bool isPet) {
        const BindNode* const node = self.GetBindNode(nameHash, isPet);
        return node ? std::optional(*node) : std::nullopt;
      }>("GetBindNode")
      .Fields<&A::entityId, &A::poolType, &A::creatureType, &A::havePet, &A::isWaitAnimationLoadToShow, &A::subScript>()
      .Property<&A::GetActorObj>("actorObject")
      .Property<&A::isVisible, &A::SetVisible>("isVisible")
      .Properties<&A::templateId, &A::fightObjectBehaviour>();
}

void ExposeAnimations(Actor& actor) {
  actor
      .Methods<&A::PlayAnimationByClipName, &A::PlayAnimationWhenShow, &A::GetCurrentAnimationClip,
               &A::AsyncLoadAnimation, &A::IsUsePetAnimation, &A::GetAnimationClip, &A::StopAnimation,
               &A::IsAnimationInValid, &A::Pause, &A::IsPlaying, &A::isPlaying, &A::SimulateTimeScale,
               &A::ResetAnimationCullType, &A::FixAnimation>()
      .Method<Overload<void(const std::string&)>(&A::QueueAnimation)>("QueueAnimation")
      .Method<Overload<void(const std::string&)>(&A::LoadAnimation),
              Overload<void(const std::vector<std::string>&)>(&A::LoadAnimation)>("LoadAnimation")
      .Method<[](A& self, engine::AnimationClip& clip) { return self.AddAnimationClip(clip, clip.name); }>(
          "AddAnimationClip")
      .Method<Overload<bool(const std::string&)>(&A::RemoveAnimationClip),
              Overload<bool(const engine::AnimationClip&)>(&A::RemoveAnimationClip)>("RemoveAnimationClip")
      .Fields<&A::mAnimation, &A::mAnimator, &A::isNeedFixAnimation>()
      .Properties<&A::mAnimationPet>()
      .Property<kLastRequest<false>, kSetLastRequest<false>>("nowAniParamter")
      .Property<kLastRequest<true>, kSetLastRequest<true>>("nowAniParamterPet")
      .Property<&A::animationSpeed, &A::SetAnimationSpeed>("animationSpeed");
}

}  // namespace

void ExposeActors(lua_State* lua) {
  ExposeModels(lua);
  Actor actor(lua, "Game.Logic.ActorInstance");
  ExposePlace(actor);
  ExposeModel(actor);
  ExposeAnimations(actor);

  using M = ActorManager;
  using Names = std::vector<std::string>;
  Class<M>(lua, "Game.Logic.ActorManager")
      .Singleton()
      .Method<[](M& manager, int templateId, const Names& preload, bool actorInstanceSys,
                 Game::Common::EPriorityLevel level, bool highQuality, bool useHDModel) {
        return manager.CreateActorInstance(templateId, preload, actorInstanceSys, level, highQuality, useHDModel);
      },
              [](M& manager, int templateId, const Names& preload, int layer, bool highQuality, bool useHDModel) {
                const auto actor = manager.CreateActorInstance(templateId, preload, layer, highQuality, useHDModel);
                return dynamic_cast<A*>(actor.get());
              }>("CreateActorInstance")
      .Method<Overload<void(A&, bool)>(&M::RemoveInstance)>("RemoveInstance")
      .Properties<&M::rootTransform>();
}

}  // namespace script
