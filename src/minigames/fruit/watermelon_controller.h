#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace Game::Logic::Watermelon {

class Fruit;

/// What scripts need to know of the crate.
class WatermelonController final : public engine::Component {
 public:
  using Part = engine::Ptr<engine::SceneObject>;

  static inline engine::Ptr<WatermelonController> instance;

  std::vector<engine::Ptr<Fruit>> fruitPrefabList, fruitPrefabList_B;  // by kind, in the two looks
  engine::Ptr<engine::Transform> spawnPoint;
  Part levelRoot, effectRoot, fruitRoot, tipNode;
  engine::Ptr<engine::Transform> left, right;  // the sides
  float loseTimer = 3;                         // seconds that a fruit may lie above the red line
  std::vector<std::string> parameter;

  void OnCreate() override { instance = this; }

  static void Fields(auto& self, auto&& field) {
    field("fruitPrefabList", self.fruitPrefabList);
    field("fruitPrefabList_B", self.fruitPrefabList_B);
    field("spawnPoint", self.spawnPoint);
    field("levelRoot", self.levelRoot);
    field("effectRoot", self.effectRoot);
    field("fruitRoot", self.fruitRoot);
    field("tipNode", self.tipNode);
    field("left", self.left);
    field("right", self.right);
    field("loseTimer", self.loseTimer);
    field("parameter", self.parameter);
  }
};

}  // namespace Game::Logic::Watermelon
