#pragma once

#include <vector>

#include "core/value.h"
#include "engine/math.h"
#include "engine/scene/component.h"

// A simpler land, whose parts announce themselves to whoever peoples it.
namespace Game::Logic::OfflineBattle {

enum class ESceneNodeType { Born, Point, Door1, Door2, Monster, NodeRoot };
enum class ESceneNodeDir { Left, Mid, Right };

/// Says what its object is, and keeps a value for its user.
class GenSceneNode final : public engine::Component {
 public:
  ESceneNodeType GetSceneType() const { return sceneType_; }
  ESceneNodeDir GetSceneDir() const { return sceneNodeDir_; }
  const core::Value& GetParam() const { return param_; }
  void SetParam(core::Value value) { param_ = std::move(value); }

  static void Fields(auto& self, auto&& field) {
    field("_sceneType", self.sceneType_);
    field("_sceneNodeDir", self.sceneNodeDir_);
  }

 private:
  ESceneNodeType sceneType_ = ESceneNodeType::Born;
  ESceneNodeDir sceneNodeDir_ = ESceneNodeDir::Left;
  core::Value param_;
};

/// Two places beside each other, with a third one between them.
struct PointNode {
  engine::Ptr<engine::Transform> m_leftNode, m_rightNode;
  ESceneNodeDir m_currentLeft = ESceneNodeDir::Left;  // where the left one stands at present

  engine::Vector3 GetPos(ESceneNodeDir dir) const;
  std::vector<float> GetPosList(ESceneNodeDir dir) const;
  /// Moves the left one to the middle, or away from there.
  void SetLeftPos(ESceneNodeDir dir);

  static void Fields(auto& self, auto&& field) {
    field("m_leftNode", self.m_leftNode);
    field("m_rightNode", self.m_rightNode);
    field("m_currentLeft", self.m_currentLeft);
  }
};

/// A stretch of land with its places. It tells that it is there whenever it is switched on.
class GenSecenRootNode final : public engine::Component {
 public:
  bool m_isUse = false;  // it has been passed

  void SetIndex(int /*index*/) { m_isUse = false; }
  void SetUse(bool isUse) { m_isUse = isUse; }
  std::vector<PointNode>& GetListNode() { return rootListNode_; }

  void OnEnable() override;
  void OnDisable() override { m_isUse = true; }

  static void Fields(auto& self, auto&& field) {
    field("m_RootListNode", self.rootListNode_);
    field("m_isUse", self.m_isUse);
  }

 private:
  std::vector<PointNode> rootListNode_;
};

}  // namespace Game::Logic::OfflineBattle
