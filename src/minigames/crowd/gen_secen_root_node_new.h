#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Game::Logic::CountMasterNew {

enum class ESceneNodeDir : int { Left, Mid, Right };

/// Two marks across the road. The runners stop at the left one; for a fight it goes to the middle.
struct PointNode {
  engine::Ptr<engine::Transform> m_leftNode, m_rightNode;
  ESceneNodeDir m_currentLeft = ESceneNodeDir::Left;  // where the left mark is

  engine::Vector3 GetPos(ESceneNodeDir dir) const;
  /// Moves the left mark to the middle, or from there back to its place.
  void SetLeftPos(ESceneNodeDir dir);

  static void Fields(auto& self, auto&& field) {
    field("m_leftNode", self.m_leftNode);
    field("m_rightNode", self.m_rightNode);
    field("m_currentLeft", self.m_currentLeft);
  }
};

/// Lies on each piece of the parade road, and tells with event 535 where things can stand on it.
class GenSecenRootNodeNew final : public engine::Component {
 public:
  std::vector<PointNode> m_RootListNode;  // along the road
  bool m_isUse = false;

  void SetIndex(int) { m_isUse = false; }
  void SetUse(bool use) { m_isUse = use; }
  std::vector<PointNode>& GetListNode() { return m_RootListNode; }

  void OnEnable() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) { field("m_RootListNode", self.m_RootListNode); }
};

}  // namespace Game::Logic::CountMasterNew
