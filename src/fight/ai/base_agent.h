#pragma once

#include <memory>
#include <string_view>

#include "engine/scene/component.h"
#include "fight/ai/behaviour_tree.h"

namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::TreeAI {

/// Decides for one character, by the tree that it follows at present. It takes a step by itself now and then, or when
/// BehaviourTreeManager comes to it.
class BaseAgent : public engine::Component {
 public:
  engine::Ptr<Entity::CharacterEntity> entity;
  bool enable = true;
  bool useUpdateFrmae = false;  // the manager's turn, not its own

  /// Begins a tree. An unknown name is logged, and the last tree stays.
  void SetCurrentTree(std::string_view name);
  /// Takes one step of the tree.
  void Exec();
  /// Takes one for the manager, if it is its turn.
  void UpdateFrmae();
  void SetUseUpdateFrmae(bool use) { useUpdateFrmae = use; }

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

 protected:
  /// Makes the tree of that name; empty for an unknown one.
  virtual Node Grow(std::string_view tree) = 0;

 private:
  static inline float s_LogicFrameInterval = 0.2f;  // seconds between two steps of its own

  std::shared_ptr<Node> tree_;  // a step may put another in its place
  double lastExecTime_ = 0;     // game time
};

}  // namespace Game::Logic::TreeAI
