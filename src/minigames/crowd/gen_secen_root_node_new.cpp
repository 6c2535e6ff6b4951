/*
 * Announces road pieces with the LandChanged event as they are enabled and disabled, and computes
 * places from the pairs of marks on them.
 */
#include "minigames/crowd/gen_secen_root_node_new.h"

#include "common/events/client_event_manager.h"
#include "engine/scene/scene_object.h"
#include "minigames/crowd/crowd_kinds.h"

namespace Game::Logic::CountMasterNew {
namespace {

void Tell(ECreateType what, GenSecenRootNodeNew& piece) {
  // Without an event manager nothing is pushed, so pieces can still be switched on and off.
  if (!Common::ClientEventManager::HasInstance()) return;
  LandChanged.Push(ESceneNodeType::NodeRoot, what, &piece);
}

}  // namespace

engine::Vector3 PointNode::GetPos(ESceneNodeDir dir) const {
  // With either mark missing the answer is the zero vector.
  if (!m_leftNode || !m_rightNode) return {};
  const engine::Vector3 left = m_leftNode->position(), right = m_rightNode->position();
  return dir == ESceneNodeDir::Right ? right : dir == ESceneNodeDir::Left ? left : (left + right) * 0.5f;
}

void PointNode::SetLeftPos(ESceneNodeDir dir) {
  if (dir == m_currentLeft || !m_leftNode || !m_rightNode) return;
  m_currentLeft = dir;
  const engine::Vector3 left = m_leftNode->position(), right = m_rightNode->position();
  const bool toMiddle = dir == ESceneNodeDir::Mid;
  // With left at -2 and right at 2 the middle is 0, and the way back gives 0 * 2 - 2 = -2. This
  // needs the right mark to stay put in between.
  m_leftNode->SetPosition(toMiddle ? (left + right) * 0.5f : left * 2 - right);
  m_leftNode->SetEulerAngles({0, toMiddle ? 270.0f : 0.0f, 0});
}

void GenSecenRootNodeNew::OnEnable() {
  Tell(ECreateType::Add, *this);
}
void GenSecenRootNodeNew::OnDisable() {
  // Set before the event, so listeners already find the piece marked as used.
  m_isUse = true;
  Tell(ECreateType::Delect, *this);
}

}  // namespace Game::Logic::CountMasterNew
