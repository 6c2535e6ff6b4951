/*
 * Answers where a pair of places and their middle lie, moves the left one between its two
 * positions, and announces a stretch of land when it is enabled.
 */
#include "idle/generation/scene_markers.h"

#include "engine/scene/transform.h"
#include "minigames/crowd/crowd_kinds.h"

namespace Game::Logic::OfflineBattle {

engine::Vector3 PointNode::GetPos(ESceneNodeDir dir) const {
  if (dir == ESceneNodeDir::Right) return m_rightNode->position();
  if (dir == ESceneNodeDir::Left) return m_leftNode->position();
  return (m_leftNode->position() + m_rightNode->position()) * 0.5f;
}
std::vector<float> PointNode::GetPosList(ESceneNodeDir dir) const {
  const engine::Vector3 place = GetPos(dir);
  return {place.x, place.y, place.z};
}

void PointNode::SetLeftPos(ESceneNodeDir dir) {
  // The new value is stored even as it is compared. A repeated call must do nothing, because the
  // move below starts from the present position.
  if (dir == std::exchange(m_currentLeft, dir)) return;
  const bool toMiddle = dir == ESceneNodeDir::Mid;
  // Mirroring the right place across the left one undoes the move to the middle: with 0 and 4 the
  // middle is 2, and 2 * 2 - 4 leads back to 0.
  m_leftNode->SetPosition(toMiddle ? GetPos(dir) : m_leftNode->position() * 2 - m_rightNode->position());
  m_leftNode->SetEulerAngles({0, toMiddle ? 270.0f : 0, 0});
}

void GenSecenRootNode::OnEnable() {
  CountMasterNew::LandChanged.Push(CountMasterNew::ESceneNodeType::NodeRoot, CountMasterNew::ECreateType::Add, this);
}

}  // namespace Game::Logic::OfflineBattle
