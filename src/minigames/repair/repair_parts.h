#pragma once

#include <algorithm>
#include <vector>

#include "engine/scene/component.h"

namespace Game::Logic::ColliderHandler {
class ColliderHandler2D;
}

/// What scripts need to know of a job.
namespace Game::Logic::Screwdriver {

class RepairLevelController final : public engine::Component {
 public:
  using Region = engine::Ptr<ColliderHandler::ColliderHandler2D>;

  Region winTrigger, keyTrigger;  // what falls there

  /// Shows look A for 0 and B for 1, of everything in the level that has two.
  void ResetAB(int type);

  static void Fields(auto& self, auto&& field) {
    field("winTrigger", self.winTrigger);
    field("keyTrigger", self.keyTrigger);
  }
};

class RepairPiece final : public engine::Component {
 public:
  int index = 0;
  std::vector<engine::Ptr<engine::SceneObject>> objs;

  void Init() {}
  void RemoveObj(const engine::SceneObject* thing) {
    std::erase_if(objs, [=](const auto& other) { return other.get() == thing; });
  }

  static void Fields(auto& self, auto&& field) {
    field("index", self.index);
    field("objs", self.objs);
  }
};

class RepairScrewdriver final : public engine::Component {
 public:
  engine::Ptr<engine::SceneObject> turnOff, turnOn;  // its two looks

  void Init() {}
  void SetTurnState(bool /*turns*/) {}  // scripts show the look that they want

  static void Fields(auto& self, auto&& field) {
    field("turnOff", self.turnOff);
    field("turnOn", self.turnOn);
  }
};

}  // namespace Game::Logic::Screwdriver
