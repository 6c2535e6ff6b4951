#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Game::Common::SPhysics {
class Base3DCollider;
}

namespace Game::Logic::BuildBridge {

class TrainController;

/// What scripts need to know of a level.
class LevelController final : public engine::Component {
 public:
  using Region = engine::Ptr<Common::SPhysics::Base3DCollider>;
  using Train = engine::Ptr<TrainController>;

  Region winTrigger, loseTrigger;
  std::vector<Region> dialogTrigger;
  engine::Ptr<engine::Transform> stopPos;
  engine::Ptr<engine::SceneObject> npc;
  Train train, trainA, trainB;  // the one that runs; those of look A and B
  std::vector<engine::Ptr<engine::Transform>> marks;
  float fov = 60;  // of the camera, degrees

  /// Finds the first train of the level, unless one is set.
  void SetTrain();
  /// Shows look A for 0 and B for 1, of everything that has two, and of the train.
  void ResetAB(int type);

  static void Fields(auto& self, auto&& field) {
    field("winTrigger", self.winTrigger);
    field("loseTrigger", self.loseTrigger);
    field("dialogTrigger", self.dialogTrigger);
    field("stopPos", self.stopPos);
    field("npc", self.npc);
    field("train", self.train);
    field("trainA", self.trainA);
    field("trainB", self.trainB);
    field("marks", self.marks);
    field("fov", self.fov);
  }
};

}  // namespace Game::Logic::BuildBridge
