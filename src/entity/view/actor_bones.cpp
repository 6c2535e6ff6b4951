/*
 * Places a view, sets up its navigation and attaches objects to its bones. The view's own
 * transform is the root, and the loaded model sits below it, so moving one is not the same as
 * moving the other. Bone lookups go through ModelOf or directly to the model's behaviour, and
 * AttachChild uses them to place a child once, parent it to a node or let it follow. The model may
 * not be there yet, so lookups then give the root or null.
 */
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "core/parse.h"
#include "engine/navigation/navigation.h"
#include "entity/actor_instance.h"
#include "entity/attachment.h"
#include "entity/fight_object_behaviour.h"
#include "idle/generation/nav_link_custom.h"
#include "render/effects/follow_target.h"
#include "script/config/effect_sheets.h"

// Where a view is, how it walks, and what is attached to its bones.
namespace Game::Logic::Entity {

using Common::GameDebugLog;
using Common::GlobalDefine;

// --- Its place ------------------------------------------------------------------------------------------------

void ActorInstance::SetActorLocalPosition(Vector3 position) {
  // Moves the model within the view; the root stays where it is.
  if (actorObj_) actorObj_->transform().localPosition = position;
}
void ActorInstance::SetActorLocalRotation(Quaternion rotation) {
  if (actorObj_) actorObj_->transform().localRotation = rotation;
}
void ActorInstance::RotateActor(Vector3 axis, float angle, Space relativeTo) {
  if (!actorObj_) return;
  Transform& model = actorObj_->transform();
  const Quaternion turn = Quaternion::AngleAxis(angle, axis);
  // The order of the product decides the axis: with the turn on the left it is an axis of the
  // world, on the right an axis of the model as it is turned now.
  model.SetRotation(relativeTo == Space::World ? turn * model.rotation() : model.rotation() * turn);
}
void ActorInstance::Reset() {
  if (actorObj_) Reset(actorObj_->transform());
  Reset(transform());
}
void ActorInstance::Reset(Transform& transform) {
  transform.localPosition = {};
  transform.localRotation = {};
  transform.localScale = engine::kOne;
}

// --- Its way --------------------------------------------------------------------------------------------------

void ActorInstance::InitNavMeshAgent(float radius, float height, float speed) {
  auto& obstacle = object().GetOrAdd<engine::NavObstacle>();
  // Off while the agent walks, because an obstacle on the same object would stand in the agent's
  // own way.
  obstacle.SetEnabled(false);
  obstacle.radius = radius;
  obstacle.height = height;
  navMeshObstacle_ = &obstacle;

  // A reused object keeps its components, so every value that matters is set anew.
  auto& agent = object().GetOrAdd<engine::NavAgent>();
  agent.angularSpeed = 360;
  agent.speed = speed;
  agent.radius = radius;
  agent.height = height;
  agent.autoBraking = true;
  agent.stoppingDistance = 0.1f;
  // High enough to reach full speed practically at once: a speed of 5 takes 0.0005 seconds.
  agent.acceleration = 10000;
  // The agent does not cross links by itself.
  agent.autoTraverseLinks = false;
  agent.stopped = false;  // as an earlier user may have left it
  agent.velocity = {};
  agent.SetEnabled(true);
  navMeshAgent_ = &agent;

  object().GetOrAdd<OfflineBattle::NavAgentCustom>().detectLinkLayer = Common::LayerDefine::TerrainLayer;
}
OfflineBattle::NavAgentCustom* ActorInstance::navAgentCustom() const {
  return object().Get<OfflineBattle::NavAgentCustom>();
}
engine::NavAgent* ActorInstance::navMeshAgent() const {
  return navMeshAgent_.get();
}
// Does not touch the obstacle. To change from walking to blocking, a caller has to switch both.
void ActorInstance::SetNavMeshAgentEnabled(bool enabled) {
  if (navMeshAgent_) navMeshAgent_->SetEnabled(enabled);
}
engine::NavObstacle* ActorInstance::navMeshObstacle() const {
  return navMeshObstacle_.get();
}
void ActorInstance::SetNavMeshObstacleEnabled(bool enabled) {
  if (navMeshObstacle_) navMeshObstacle_->SetEnabled(enabled);
}
void ActorInstance::WarpToPosition(Vector3 position) {
  if (!navMeshAgent_) return;
  // The old path goes first, or the agent would try to follow it from the new place. Without an
  // agent the view is not moved at all.
  navMeshAgent_->ResetPath();
  transform().SetPosition(position);
}

// --- Its bones ------------------------------------------------------------------------------------------------

namespace {

// Searches depth first and includes the start itself. Among equal names the first one met wins,
// even if another lies closer to the top.
engine::Transform* FindBelow(engine::Transform& at, const std::string& name) {
  if (at.object().name == name) return &at;
  for (std::size_t i = 0; i < at.childCount(); ++i) {
    if (engine::Transform* const found = FindBelow(at.child(i), name)) return found;
  }
  return nullptr;
}

}  // namespace

engine::Transform* ActorInstance::GetBoneByName(Transform* root, const std::string& boneName,
                                                bool returnRootIfBoneNotExist) {
  Transform* const found = root && !boneName.empty() ? FindBelow(*root, boneName) : nullptr;
  return found || !returnRootIfBoneNotExist ? found : root;
}
engine::Transform* ActorInstance::GetBoneByName(const std::string& boneName, bool /*returnRootIfBoneNotExist*/,
                                                bool isPet) {
  const FightObjectBehaviour* const model = isPet ? petBehaviour() : behaviour_.get();
  // Without a model the view's own transform stands in; otherwise the model's answer is passed on
  // as it is, null included.
  return model ? model->GetBoneTransformByName(boneName) : &transform();
}

// A request for the pet goes to the owner's model when there is no pet.
FightObjectBehaviour* ActorInstance::ModelOf(bool isPet) const {
  return isPet && pet_ ? petBehaviour() : behaviour_.get();
}
engine::Transform* ActorInstance::GetBoneByIndex(int index, bool /*returnRootIfBoneNotExist*/, bool isPet) {
  // A negative index becomes a huge unsigned one, so the single comparison below rejects -1 as
  // well as values past the end.
  const auto at = static_cast<std::size_t>(index);
  if (at >= GlobalDefine::BindNodeHashArray.size()) return nullptr;
  // Before the model is there, only the root can be answered; other nodes give null. Once it is
  // there, a node that it lacks is replaced by the view's transform.
  const bool isRoot = index == static_cast<int>(EBindNode::Base_Root);
  if (!ModelOf(isPet)) return isRoot ? &transform() : nullptr;
  Transform* const node = GetBoneByNameHash(GlobalDefine::BindNodeHashArray[at], isPet);
  return node ? node : &transform();
}
engine::Transform* ActorInstance::GetBoneByNameHash(int nameHash, bool isPet) {
  FightObjectBehaviour* const model = ModelOf(isPet);
  return model ? model->GetBindNodeTransformByHashCode(nameHash) : nullptr;
}
BindNode* ActorInstance::GetBindNode(int nameHash, bool isPet) {
  FightObjectBehaviour* const model = ModelOf(isPet);
  if (!model) GameDebugLog::LogWarning(object().name + " Missing FightObjectBehaviour");
  return model ? model->GetBindNodeByNameHash(nameHash) : nullptr;
}

// --- What is attached -----------------------------------------------------------------------------------------

Attachment Attachment::Of(const Config::ConfEffect& row) {
  // Keeps a pointer to the row, which must outlive the attachment. The mode is cast unchecked; a
  // number that matches no mode makes AttachChild do nothing.
  Attachment how{.mode = static_cast<EAttachMode>(row.attatch_mode()),
                 .bone = Common::NameHash(row.stick_bone()),
                 .isOnPet = row.is_on_pet() == 1,
                 .row = &row};
  // Read last, when the other fields are already filled in.
  engine::Guard("reading the offset of an effect",
                [&] { how.offset = Common::MathUtils::StringToVector3(row.offset()); });
  return how;
}

void ActorInstance::AttachToNode(engine::SceneObject& child, const Attachment& how) {
  const BindNode* const node = GetBindNode(how.bone, how.isOnPet);
  // A node without a positive scale counts as 1, so that the child does not shrink to nothing or
  // turn inside out.
  if (node) return AttachChild(node->transform.get(), &child.transform(), node->scale > 0 ? node->scale : 1);
  // GetBindNode has already warned about a missing model, so this stays quiet.
  if (!behaviour_) return;
  if (how.row) {
    GameDebugLog::LogWarning("[Effect] " + how.row->id() + " 找不到绑定骨骼节点:" + how.row->stick_bone());
  } else {
    GameDebugLog::LogWarning("[Effect] 找不到" + child.name + "在" + object().name + "上的绑定节点" +
                             std::to_string(how.bone) + "，是否宠物：" + core::BoolText(how.isOnPet));
  }
}

void ActorInstance::AttachChild(engine::SceneObject& child, const Attachment& how) {
  Transform& place = child.transform();
  const Transform& root = transform();
  switch (how.mode) {
    case EAttachMode::Spawn:
      place.SetRotation(root.rotation());
      // Placed once and not moved afterwards. The offset grows with the root's scale and turns
      // with it: (0, 0, 2) at a scale of 1.5 and a quarter turn about Y ends up 3 units along X.
      return place.SetPosition(root.position() + root.rotation() * (how.offset * root.localScale.x));
    case EAttachMode::SpawnWithoutRotation:
      // The offset is not used, and the child keeps its own rotation.
      return place.SetPosition(root.position());
    case EAttachMode::UserBone:
      return AttachToNode(child, how);
    case EAttachMode::FullScreen:
    case EAttachMode::UIFullScreen:
      // Relative to whatever parent the child already has; its scale is left alone.
      place.localPosition = {};
      place.localRotation = {};
      return;
    case EAttachMode::HeadUp:
      // Follows the view's root, not a bone.
      return ::FollowTarget::FollowParticle(transform(), &place, how.offset, false);
    case EAttachMode::FollowWithInitRotation:
      if (Transform* const node = GetBoneByNameHash(how.bone, how.isOnPet)) {
        ::FollowTarget::FollowParticle(*node, &place, how.offset, false);
        // The bone's rotation is copied here at the start. Without the bone the child is left
        // untouched.
        place.SetRotation(node->rotation());
      }
      return;
    case EAttachMode::Follow:
      return ::FollowTarget::FollowParticle(*this, how.bone, &place, how.offset, false, how.isOnPet);
    case EAttachMode::FollowTarget:
      if (!how.followed) return;
      // The bone is looked up on the followed view, not on this one.
      return ::FollowTarget::FollowParticle(*how.followed, how.bone, &place, how.offset, false, how.isOnPet);
    case EAttachMode::None:
      return;
  }
}

void ActorInstance::AttachChild(Transform* parent, Transform* child, float scale) {
  if (!parent || !child) return;
  child->SetParent(parent, false);
  // Reset also sets the scale to 1, so the wanted scale has to come after it.
  Reset(*child);
  child->localScale = engine::kOne * scale;
}

void ActorInstance::SetActiveChild(const std::string& childName, bool active) {
  // Searches below the model, so nothing happens until there is one.
  Transform* const child = actorObj_ ? actorObj_->transform().Find(childName) : nullptr;
  if (child) child->object().SetActive(active);
}

void ActorInstance::SetSpringBonesEnable(bool value) {
  for (FightObjectBehaviour* const model : {behaviour_.get(), petBehaviour()}) {
    if (model) model->SetSpringBonesEnable(value);
  }
}
void ActorInstance::SetAnimationEventAction(int animationEventID, EventAction action) {
  // Applies to the view's own model, not to the pet. Without a model the action is dropped, so it
  // has to be set after loading.
  if (behaviour_) behaviour_->SetAnimationEventAction(animationEventID, std::move(action));
}
void ActorInstance::RemoveAnimationEventAction(int animationEventID, const EventAction& action) {
  if (behaviour_) behaviour_->RemoveAnimationEventAction(animationEventID, action);
}

}  // namespace Game::Logic::Entity
