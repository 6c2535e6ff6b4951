#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Game::Logic::ColliderHandler {
class ColliderHandler2D;
}

namespace Game::Logic::Screwdriver {

/// Where a screw may be put, once its lock is open and nothing lies over it. Scripts keep the list of what does.
class RepairHole final : public engine::Component {
 public:
  engine::Ptr<ColliderHandler::ColliderHandler2D> trigger;
  bool isLock = false;
  engine::Ptr<engine::SceneObject> lockObj;  // may have a RepairResetAB
  float collisionTime = 0;                   // for scripts
  std::vector<engine::Ptr<engine::SceneObject>> collisionObjs;

  void Init() {}
  /// Removes the whole lock.
  void UnLock();
  void AddCollisionObj(engine::SceneObject* thing);
  void RemoveCollisionObj(engine::SceneObject* thing);

  void OnStart() override;

  static void Fields(auto& self, auto&& field) {
    field("trigger", self.trigger);
    field("isLock", self.isLock);
    field("lockObj", self.lockObj);
    field("collisionTime", self.collisionTime);
  }
};

}  // namespace Game::Logic::Screwdriver
