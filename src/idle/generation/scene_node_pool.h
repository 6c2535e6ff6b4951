#pragma once

#include <unordered_map>

#include "engine/scene/transform.h"
#include "idle/generation/scene_node.h"

namespace Game::Logic::OfflineBattle {

/// Keeps copies of pieces, by their templates, until they are needed again.
class SceneNodePool {
 public:
  /// Takes the copy off the land. One that is here already stays; one of no template is destroyed.
  void Push(SceneNode& node);
  /// The copy that came last, active again; null when there is none.
  SceneNode* Pop(const SceneNode& tmpl);
  /// Destroys all copies that wait.
  void Clear();

 private:
  struct GroupOfPool {
    engine::Ptr<const SceneNode> tmpl;  // gone with its scene, as are the copies
    NodeList snStack;
  };

  engine::Transform& GetPoolTransform();

  std::unordered_map<const SceneNode*, GroupOfPool> pool_;
  engine::Ptr<engine::Transform> poolTransform_;
};

}  // namespace Game::Logic::OfflineBattle
