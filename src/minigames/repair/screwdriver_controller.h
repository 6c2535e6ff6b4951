#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Camera;
}

namespace Game::Logic::Screwdriver {

/// The workbench: finds what a finger touches, and lets plates of different layers pass over each other while it is
/// there.
class ScrewdriverController final : public engine::Component {
 public:
  using Part = engine::Ptr<engine::SceneObject>;

  static inline engine::Ptr<ScrewdriverController> instance;

  engine::Ptr<engine::Camera> camera;
  std::vector<std::string> ignoreLayers;  // every two of them pass through each other
  Part levelRoot, effectRoot;
  float keyFlyTime = 1, checkCollisionTime = 3;  // seconds, for scripts

  /// Remembers what held before, for each pair.
  void ResetLayerCollision(bool ignore);
  void RecoverLayerCollision();
  /// Returns what of that layer the first finger touches; null without a finger.
  engine::SceneObject* GetPointClicked(int layer) const;
  engine::SceneObject* GetPointClickedByName(const std::string& layer) const;
  /// Returns the place of the interface that lies over a point of the board.
  engine::Vector3 ConvertPos(engine::Vector3 position) const;
  /// Chooses the look of what appears from now on: 0 for A, all others for B.
  void ChooseAB(int type) { abType_ = type; }
  int GetAB() const { return abType_; }
  void Clear() {}

  void OnCreate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("camera", self.camera);
    field("ignoreLayers", self.ignoreLayers);
    field("levelRoot", self.levelRoot);
    field("effectRoot", self.effectRoot);
    field("keyFlyTime", self.keyFlyTime);
    field("checkCollisionTime", self.checkCollisionTime);
  }

 private:
  /// Returns the pairs of layers that exist, in the order of the list.
  std::vector<std::pair<int, int>> Pairs() const;

  std::vector<bool> before_;  // whether each pair was ignored
  int abType_ = 0;
};

}  // namespace Game::Logic::Screwdriver
