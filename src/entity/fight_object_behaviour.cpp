#include "entity/fight_object_behaviour.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"

using Game::Common::GameDebugLog;
using Game::Common::NameHash;

namespace {

template <class Nodes>
auto* FindNode(Nodes& nodes, int nameHashCode) {
  const auto found = std::ranges::find(nodes, nameHashCode, [](const auto& node) { return node.nameHashCode; });
  return found == nodes.end() ? nullptr : &*found;
}

void Collect(engine::Transform& bone, std::vector<engine::Ptr<engine::Transform>>& bones) {
  bones.emplace_back(&bone);
  for (std::size_t i = 0; i < bone.childCount(); ++i) Collect(bone.child(i), bones);
}

}  // namespace

void FightObjectBehaviour::OnCreate() {
  if (mAnimation) mAnimation->playAutomatically = false;
  for (BindNode& node : bindNodeArray) node.nameHashCode = NameHash(node.name);
  for (RenderNode& node : renderNodeArray) node.nameHashCode = NameHash(node.name);
  if (springBones.empty()) {
    for (engine::SpringBone* spring : object().GetAllBelow<engine::SpringBone>(true)) springBones.emplace_back(spring);
  }
  if (m_allBoneTransformArr.empty()) Collect(transform(), m_allBoneTransformArr);
  if (m_allBoneNameHashArr.empty()) {
    for (const auto& bone : m_allBoneTransformArr) {
      m_allBoneNameHashArr.push_back(bone ? NameHash(bone->object().name) : 0);
    }
  }
}

// --- What it has ----------------------------------------------------------------------------------------------

BindNode* FightObjectBehaviour::GetBindNodeByName(const std::string& name) {
  return name.empty() ? nullptr : GetBindNodeByNameHash(NameHash(name));
}
BindNode* FightObjectBehaviour::GetBindNodeByNameHash(int nameHashCode) {
  return FindNode(bindNodeArray, nameHashCode);
}
engine::Transform* FightObjectBehaviour::GetBindNodeTransformByHashCode(int nameHashCode) {
  const BindNode* const node = GetBindNodeByNameHash(nameHashCode);
  return node ? node->transform.get() : nullptr;
}
RenderNode* FightObjectBehaviour::GetRenderNodeByName(const std::string& name) {
  return name.empty() ? nullptr : FindNode(renderNodeArray, NameHash(name));
}
RenderNode* FightObjectBehaviour::GetRenderNodeByIndex(int index) {
  return index >= 0 && index < GetRenderNodeCount() ? &renderNodeArray[static_cast<std::size_t>(index)] : nullptr;
}
engine::Transform* FightObjectBehaviour::GetBoneTransformByName(const std::string& boneName) const {
  if (boneName.empty()) return nullptr;
  const auto found = std::ranges::find(m_allBoneNameHashArr, NameHash(boneName));
  const auto at = static_cast<std::size_t>(found - m_allBoneNameHashArr.begin());
  return at < m_allBoneTransformArr.size() ? m_allBoneTransformArr[at].get() : nullptr;
}

// --- How it shows ---------------------------------------------------------------------------------------------

void FightObjectBehaviour::SetRenderEnable(bool state) {
  for (const RenderNode& node : renderNodeArray) {
    if (node.nodeRenderer) node.nodeRenderer->SetEnabled(state);
  }
}
void FightObjectBehaviour::SetAllObjLayer(int layer) {
  for (const auto& bone : m_allBoneTransformArr) {
    if (bone) bone->object().layer = layer;
  }
  for (const RenderNode& node : renderNodeArray) {
    if (node.nodeRenderer) {
      node.nodeRenderer->object().layer = layer;
    } else {
      GameDebugLog::LogError(node.name + " Renderer is null");
    }
  }
  for (const BindNode& node : bindNodeArray) {
    if (node.transform) {
      node.transform->object().layer = layer;
    } else {
      GameDebugLog::LogError(object().name + "  " + node.name + " node transform is null");
    }
  }
  object().layer = layer;
}
void FightObjectBehaviour::SetRenderLayer(int layer) {
  for (const RenderNode& node : renderNodeArray) {
    if (node.nodeRenderer) node.nodeRenderer->object().layer = layer;
  }
}

// --- What swings ----------------------------------------------------------------------------------------------

void FightObjectBehaviour::SetSpringBonesEnable(bool value) {
  for (const auto& spring : springBones) {
    if (spring) spring->SetEnabled(value);
  }
}
void FightObjectBehaviour::AddSpringBonesExclusion(Transform& transform) {
  for (const auto& spring : springBones) {
    if (spring) spring->Exclude(transform);
  }
}
void FightObjectBehaviour::RemoveSpringBonesExclusion(Transform& transform) {
  for (const auto& spring : springBones) {
    if (spring) spring->Include(transform);
  }
}
void FightObjectBehaviour::SimulateTimeScale(float simulateTimeScale) {
  for (const auto& spring : springBones) {
    if (spring) spring->simulateTimeScale = simulateTimeScale;
  }
}

// --- What its clips say ---------------------------------------------------------------------------------------

void FightObjectBehaviour::SetAnimationEventAction(int animationEventID, EventAction action) {
  animationEventActions[animationEventID] = std::move(action);
}
void FightObjectBehaviour::RemoveAnimationEventAction(int animationEventID, const EventAction& action) {
  const auto found = animationEventActions.find(animationEventID);
  if (found != animationEventActions.end() && found->second == action) animationEventActions.erase(found);
}
void FightObjectBehaviour::ShowCompleteEvent() {
  const auto found = animationEventActions.find(1);
  if (found == animationEventActions.end()) return;
  const EventAction action = found->second;  // it may change the list
  action();
}
