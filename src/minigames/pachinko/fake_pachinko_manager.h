#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Animation;
}
namespace Game::Common {
class TimerTaskInfo;
}

namespace Game::Logic::Pachinko {

class FakePachinkoBall;

/// The tube beside the board: balls drop onto a spring, and the spring throws them out at the top.
class FakePachinkoManager final : public engine::Component {
 public:
  engine::Ptr<engine::SceneObject> templateBall, spring;
  engine::Ptr<engine::Animation> anim;           // of the spring
  engine::Ptr<engine::Transform> parentTS;       // of the balls
  engine::Ptr<engine::Transform> wall5;          // keeps the balls up while they drop
  float fakeBallDownVelocity = 100;              // the force that drops them
  std::vector<float> strengthGroup{20, 25, 30};  // for each way to pull the spring
  std::vector<std::string> animationClip{"pachinko_tanhuang", "pachinko_tanhuang2", "pachinko_tanhuang3"};
  float springbackTime = 0.45f;    // the share of a clip after which it throws
  float greneraBallTimes = 0.25f;  // seconds between two balls

  int _fakeBallNum = 0;  // still to drop
  bool isGreneraBall = false;
  float intervalTime = 0;  // seconds since the last one
  std::vector<engine::Ptr<FakePachinkoBall>> activitedBallList, noActivitedBallList;
  bool ballIsSleepState = true;            // they may be thrown
  engine::Ptr<Common::TimerTaskInfo> ttI;  // until they may

  /// Drops so many, in place of those that are there.
  void GreneraBall(int count);
  void ShootFakeBall(int strength);
  void PlaySpringAnimation(int strength);
  void StepGreneraBall();
  void CheckAllBallIsArrivedToTop();
  FakePachinkoBall* CreateFakeBall();
  bool GetAllFakeBallIsSleeping() const { return ballIsSleepState; }
  bool GetAllFakeBallIsArriveToTop() const { return activitedBallList.empty(); }
  void DestroyObj();

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { DestroyObj(); }
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("template", self.templateBall);
    field("spring", self.spring);
    field("parentTS", self.parentTS);
    field("wall5", self.wall5);
    field("fakeBallDownVelocity", self.fakeBallDownVelocity);
    field("strengthGroup", self.strengthGroup);
    field("animationClip", self.animationClip);
    field("springbackTime", self.springbackTime);
    field("greneraBallTimes", self.greneraBallTimes);
  }

 private:
  bool HasClip(int strength) const;
  void CancelTimer();
};

}  // namespace Game::Logic::Pachinko
