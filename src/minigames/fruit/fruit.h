#pragma once

#include <string>
#include <vector>

#include "engine/delegate.h"
#include "engine/scene/component.h"

namespace engine {
class Body2D;
}
namespace Game::Logic::ColliderHandler {
class ColliderHandler2D;
}

namespace Game::Logic::Watermelon {

/// A fruit in the crate. It counts how long it lies above the red line; scripts say when it does, drop it, and make one
/// of two.
class Fruit final : public engine::Component {
 public:
  int id = 0;
  int fruitId = 0;  // its kind
  int score = 0;
  float radius = 0;
  engine::Ptr<engine::SceneObject> nextLevelPrefab;  // what two of them become
  engine::Ptr<ColliderHandler::ColliderHandler2D> trigger;
  engine::Ptr<engine::SceneObject> line;  // shown as a warning
  float effectScale = 1;                  // of the effect when two become one
  // For scripts alone.
  float touchLineTime = 0;
  bool isTouchline = false, isDowning = false;
  std::vector<std::string> parameter;

  engine::Delegate<> OnGameOver;  // in every frame in which it has been too high for too long

  void SetTouchRedline(bool touches) { isTouchRedline_ = touches; }
  void SetTimer(float seconds) { timer_ = seconds; }
  void SetLine(bool shown);
  void SetSimulated(bool simulated);

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("id", self.id);
    field("fruitId", self.fruitId);
    field("score", self.score);
    field("radius", self.radius);
    field("nextLevelPrefab", self.nextLevelPrefab);
    field("trigger", self.trigger);
    field("line", self.line);
    field("effectScale", self.effectScale);
    field("parameter", self.parameter);
  }

 private:
  bool isTouchRedline_ = false;
  float timer_ = 0;  // seconds above the line
  engine::Ptr<engine::Body2D> body_;
};

}  // namespace Game::Logic::Watermelon
