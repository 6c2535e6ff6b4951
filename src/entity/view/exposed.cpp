/*
 * Makes views, their animation requests and their manager usable from Lua scripts. ExposeActors is
 * the entry: it registers the helper types first, then fills one ActorInstance class in three
 * passes for place, model and animations, and lastly adds the ActorManager singleton. Small
 * lambdas adapt calls whose arguments or results do not suit a script, chiefly by filling in
 * defaults, reordering fields and copying bind nodes. The strings are the names scripts use, so
 * changing one breaks the scripts that rely on it.
 */
#include "engine/navigation/navigation.h"
#include "entity/attachment.h"
#include "entity/fight_object_behaviour.h"
#include "entity/view/actor_manager.h"
#include "idle/generation/nav_link_custom.h"
#include "resources/assets/loader_status.h"
#include "script/config/effect_sheets.h"
#include "script/config/row_argument.h"
#include "script/host/binding.h"

using namespace Game::Logic::Entity;

namespace script {
namespace {

using I = ActorInstance;
using engine::Component;
using engine::Vector3;
using Actor = Class<I, Component>;

// The flag is a template argument, so one body serves both nowAniParamter and nowAniParamterPet.
template <bool ofPet>
constexpr auto kLastRequest = [](const I& actor) { return actor.lastRequest(ofPet); };
template <bool ofPet>
constexpr auto kSetLastRequest =
    [](I& actor, const AnimationParameter& request) { actor.SetLastRequest(ofPet, request); };

/// Scripts make requests with as many of these as they need.
constexpr auto kRequest = [](const std::string& name, float transitionSeconds, float speed, bool restart,
                             bool clearQueue, float playSeconds, float startTime, const OnAnimationEnd& onEnd,
                             bool isPet) {
  // Arguments arrive with onEnd before isPet, but the struct takes isPet first, so the last two
  // are swapped here. An initializer without names depends on the field order: a field moved in
  // AnimationParameter must be moved here too.
  return AnimationParameter{name, transitionSeconds, speed, restart, clearQueue, playSeconds, startTime, isPet, onEnd};
};
/// ... also in the order of its fields.
constexpr auto kRequestByFields = [](const std::string& name, float transitionSeconds, float speed, bool restart,
                                     bool clearQueue, float playSeconds, float startTime, bool isPet,
                                     const OnAnimationEnd& onEnd) {
  // Here the arguments already follow the struct, and nothing is swapped.
  return AnimationParameter{name, transitionSeconds, speed, restart, clearQueue, playSeconds, startTime, isPet, onEnd};
};
constexpr auto kNextRequest = [](const std::string& name, float transitionSeconds, float speed, bool removeDuplicate,
                                 float playSeconds, float startTime, const OnAnimationEnd& onEnd) {
  // isPet is fixed to false, as this maker has no argument for it. Scripts can still set it
  // afterwards, since the field is exposed.
  return QueueAnimationParameter{name, transitionSeconds, speed, removeDuplicate, playSeconds, startTime, false, onEnd};
};

/// A warning about a missing bone names the effect.
constexpr auto kAttach = [](I& self, engine::SceneObject& child, EAttachMode mode, int bone, Vector3 offset,
                            I* followed, bool isOnPet, const Row<Game::Config::ConfEffect>& effect) {
  // The braces fill the attachment by position, so they too depend on its field order. The row may
  // be left out by the script, as its argument has a default in ExposeModel.
  self.AttachChild(child, {mode, bone, offset, followed, isOnPet, effect.get()});
};

/// Scripts get a copy, or nil.
std::optional<BindNode> Copy(const BindNode* node) {
  // Writing to the result changes only the script's copy, never the model's node. A null pointer
  // becomes an empty optional.
  return node ? std::optional(*node) : std::nullopt;
}

void ExposeModels(lua_State* lua) {
  using F = FightObjectBehaviour;
  // Registered with its declared fields and then nameHashCode as one more.
  Class<BindNode>(lua, "BindNode").Fields().Fields<&BindNode::nameHashCode>();
  Class<F, Component>(lua, "FightObjectBehaviour")
      .Methods<&F::GetBoneTransformByName, &F::GetBindNodeTransformByHashCode, &F::SetRenderEnable, &F::SetAllObjLayer,
               &F::SetRenderLayer, &F::SetSpringBonesEnable>()
      .Method<[](F& model, const std::string& name) { return Copy(model.GetBindNodeByName(name)); }>(
          "GetBindNodeByName");
  using N = Game::Logic::OfflineBattle::NavAgentCustom;
  Class<N, Component>(lua, "Game.Common.NavAgentCustom")
      .Fields<&N::detectLinkLayer, &N::bEnterLink, &N::bExitLink, &N::vEnter, &N::vExit>();
  Class<IActorBadge, Component>(lua, "Game.Logic.IActorBadge").Methods<&IActorBadge::Dispose>();
  // The defaults line up with the nine arguments of kRequest from the name on. A script that gives
  // only "run" and 0.3 gets a transition of 0.3 seconds, speed 1, no restart, a cleared queue,
  // zero for both times, no callback and isPet false. The second maker has no defaults and so
  // needs its nine values in field order.
  Class<AnimationParameter>(lua, "Game.Logic.AnimationParameter")
      .Maker<WithDefaults<kRequest, Empty{}, 0.15f, 1.0f, false, true, 0.0f, 0.0f, Empty{}, false>{}, kRequestByFields,
             &AnimationParameter::From>()
      .Property<[](const AnimationParameter& request) { return OrNil(request.name); },
                [](AnimationParameter& request, const std::string& name) { request.name = name; }>("name")
      .Fields<&AnimationParameter::transitionSeconds, &AnimationParameter::speed, &AnimationParameter::restart,
              &AnimationParameter::clearQueue, &AnimationParameter::playSeconds, &AnimationParameter::startTime,
              &AnimationParameter::isPet, &AnimationParameter::onEnd>()
      .Methods<&AnimationParameter::IsNull, &AnimationParameter::ToString>();
  using Q = QueueAnimationParameter;
  // Seven defaults for the seven arguments of kNextRequest. A queued request removes duplicates
  // unless the script says otherwise, while the transition and speed start from the same 0.15 and
  // 1 as a direct request.
  Class<Q>(lua, "Game.Logic.QueueAnimationParameter")
      .Maker<WithDefaults<kNextRequest, Empty{}, 0.15f, 1.0f, true, 0.0f, 0.0f, Empty{}>{}>()
      .Fields<&Q::name, &Q::transitionSeconds, &Q::speed, &Q::removeDuplicate, &Q::playSeconds, &Q::startTime,
              &Q::isPet, &Q::onEnd>()
      .Methods<&Q::IsNull>();
}

void ExposePlace(Actor& actor) {
  // SetScale and Reset exist in two forms in C++, so each form is picked out by its exact
  // signature. A new overload stays unreachable for scripts until it is listed in the same way.
  actor
      .Methods<&I::SetActorLocalPosition, &I::GetActorLocalPosition, &I::SetActorLocalRotation, &I::RotateActor,
               &I::SetAngle, &I::AngleRotation, &I::MoveTo, &I::isGround, &I::SetControllerBound, &I::SetBoxCollider,
               &I::AddCharacterControllerComponent, &I::InitNavMeshAgent, &I::SetNavMeshAgentEnabled,
               &I::SetNavMeshObstacleEnabled, &I::WarpToPosition>()
      .Method<Overload<void(float)>(&I::SetScale), Overload<void(Vector3)>(&I::SetScale)>("SetScale")
      .Method<Overload<void()>(&I::Reset), Overload<void(engine::Transform&)>(&I::Reset)>("Reset")
      .Properties<&I::rootTrans, &I::navMeshAgent, &I::navMeshObstacle, &I::navAgentCustom>()
      .Fields<&I::lastFrameOnOffMeshLink>();
}

void ExposeModel(Actor& actor) {
  using engine::SceneObject;
  using engine::Transform;
  // Some names need more than a plain method pointer. AttachChild has a form that ignores the view
  // and calls the static function with parent, child and scale, and another that goes through
  // kAttach. GetBindNode returns a copy. Writes to isVisible and templateId go through their
  // setters, whereas entityId, poolType and the other plain fields are written directly.
  actor.Methods<&I::InitInstance, &I::CreateAvatarObj, &I::CreatePetObj, &I::ClearPetObj>()
      .Methods<&I::Clear, &I::GetActorObj, &I::GetActorTransform, &I::SetVisible, &I::CheckShow, &I::IsShowAvatar,
               &I::IsReady, &I::IsModelAndAnmationLoaded, &I::AddLoadedCallBack, &I::CreateInstanceActor,
               &I::GetBoneByIndex, &I::GetBoneByNameHash, &I::SetActiveChild, &I::InitBindEffect,
               &I::BindSignatureEffect, &I::GetSignatureLevel, &I::ClearSignatureEffect, &I::SetBindEffectState,
               &I::SetSpringBonesEnable, &I::SetUseHighQualityBindEffect, &I::SetAnimationEventAction,
               &I::RemoveAnimationEventAction, &I::ClearSubScript>()
      .Method<Overload<Transform*(Transform*, const std::string&, bool)>(&I::GetBoneByName),
              Overload<Transform*(const std::string&, bool, bool)>(&I::GetBoneByName)>("GetBoneByName")
      .Method<[](I&, Transform* parent, Transform* child, float scale) { I::AttachChild(parent, child, scale); },
              WithDefaults<kAttach, Empty{}>{}>("AttachChild")
      .Method<[](I& self, int nameHash, bool isPet) { return Copy(self.GetBindNode(nameHash, isPet)); }>("GetBindNode")
      .Fields<&I::entityId, &I::poolType, &I::creatureType, &I::havePet, &I::isWaitAnimationLoadToShow, &I::subScript>()
      .Property<&I::GetActorObj>("actorObject")
      .Property<&I::isVisible, &I::SetVisible>("isVisible")
      .Property<&I::templateId, &I::SetTemplateId>("templateId")
      .Properties<&I::fightObjectBehaviour>();
}

void ExposeAnimations(Actor& actor) {
  // AddAnimationClip files a clip under the clip's own name, so scripts pass no name.
  // animationSpeed is written through SetAnimationSpeed, and the two last requests through the
  // kSetLastRequest adapters; mAnimation and mAnimator are plain fields.
  actor
      .Methods<&I::PlayAnimationByClipName, &I::PlayAnimationWhenShow, &I::GetCurrentAnimationClip,
               &I::AsyncLoadAnimation, &I::IsUsePetAnimation, &I::GetAnimationClip, &I::StopAnimation,
               &I::IsAnimationInValid, &I::Pause, &I::IsPlaying, &I::isPlaying, &I::SimulateTimeScale,
               &I::ResetAnimationCullType, &I::FixAnimation>()
      .Method<Overload<void(const std::string&)>(&I::QueueAnimation),
              Overload<void(const QueueAnimationParameter&)>(&I::QueueAnimation)>("QueueAnimation")
      .Method<Overload<void(const std::string&)>(&I::LoadAnimation),
              Overload<void(const std::vector<std::string>&)>(&I::LoadAnimation)>("LoadAnimation")
      .Method<[](I& self, engine::AnimationClip& clip) { return self.AddAnimationClip(clip, clip.name); }>(
          "AddAnimationClip")
      .Method<Overload<bool(const std::string&)>(&I::RemoveAnimationClip),
              Overload<bool(const engine::AnimationClip&)>(&I::RemoveAnimationClip)>("RemoveAnimationClip")
      .Fields<&I::mAnimation, &I::mAnimator, &I::isNeedFixAnimation, &I::m_PreLoadAnimations>()
      .Properties<&I::mAnimationPet>()
      .Property<kLastRequest<false>, kSetLastRequest<false>>("nowAniParamter")
      .Property<kLastRequest<true>, kSetLastRequest<true>>("nowAniParamterPet")
      .Property<&I::animationSpeed, &I::SetAnimationSpeed>("animationSpeed");
}

}  // namespace

void ExposeActors(lua_State* lua) {
  ExposeModels(lua);
  Enumeration<I::Space>(lua, "Game.Logic.ActorInstance.Space");
  // One class object is handed to the three functions below, so they add to the same script class.
  Actor actor(lua, "Game.Logic.ActorInstance");
  ExposePlace(actor);
  ExposeModel(actor);
  ExposeAnimations(actor);

  using M = ActorManager;
  using Names = std::vector<std::string>;
  // CreateActorInstance has two forms under one name. The first takes six arguments, with a bool
  // and a priority level after the preload list; the second takes five, with a layer number in
  // that place. A change to either list must keep them distinguishable for the script's call.
  Class<M>(lua, "Game.Logic.ActorManager")
      .Singleton()
      .Method<[](M& manager, int templateId, const Names& preload, bool actorInstanceSys,
                 Game::Common::EPriorityLevel level, bool highQuality, bool useHDModel) {
        // The manager's result is passed on as it is.
        return manager.CreateActorInstance(templateId, preload, actorInstanceSys, level, highQuality, useHDModel);
      },
              [](M& manager, int templateId, const Names& preload, int layer, bool highQuality, bool useHDModel) {
                // The result is held in a local while the pointer is taken from it.
                const auto actor = manager.CreateActorInstance(templateId, preload, layer, highQuality, useHDModel);
                // Scripts receive a plain ActorInstance pointer, which is null if the cast fails.
                return dynamic_cast<I*>(actor.get());
              }>("CreateActorInstance")
      .Method<[](M& manager, I* actor, bool cache) {
        // RemoveInstance takes a reference, so a null from the script must be stopped here; such a
        // call does nothing.
        if (actor) manager.RemoveInstance(*actor, cache);
      }>("RemoveInstance")
      .Properties<&M::rootTransform>();
}

}  // namespace script
