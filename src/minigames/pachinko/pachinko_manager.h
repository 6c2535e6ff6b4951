#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/component.h"

class EffectController;

namespace Game::Logic::Pachinko {

class PachinkoBall;

/// A board of pins over seven slots, in which prizes lie. Scripts place the prizes, shoot balls, and read where each
/// has landed; the board changes nothing about that.
class PachinkoManager final : public engine::Component {
 public:
  using Transform = engine::Transform;
  using Prizes = std::vector<engine::Ptr<Transform>>;

  static inline int LAUNCHER_COUNT = 5;

  engine::Ptr<Transform> obstaclesParent;  // of the pins
  engine::Ptr<engine::SceneObject> templateBall;
  Prizes launcherGroup;  // they throw to the left, as they are turned
  Prizes holeGroup_Golden, holeGroup_Purple, holeGroup_Blue;
  std::map<std::string, std::string> erroDic;  // what was expected of balls that landed elsewhere: what came of it
  std::map<int, int> rewardPosDic;             // slots: the number of the prize there

  /// Sets the slots of the golden, purple and blue prizes.
  void ResetHolePos(const std::vector<int>& pos1, const std::vector<int>& pos2, const std::vector<int>& pos3);
  /// Puts a prize into a slot. The first one there counts.
  void RecordRewardPos(const Transform* hole, int slot);
  void PreCreateBall();
  PachinkoBall* CreateBall();
  void Shoot(PachinkoBall* ball, int launcher, float strength);
  bool HasActivitedBall() const { return !playing_.empty(); }
  /// Ends every ball, and the shine of the slots.
  void DestroyBalls();

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { HideSlots(); }
  void OnDestroy() override { DestroyBalls(); }

  static void Fields(auto& self, auto&& field) {
    field("obstaclesParent", self.obstaclesParent);
    field("template", self.templateBall);
    field("launcherGroup", self.launcherGroup);
    field("holeGroup_Golden", self.holeGroup_Golden);
    field("holeGroup_Purple", self.holeGroup_Purple);
    field("holeGroup_Blue", self.holeGroup_Blue);
  }

 private:
  static constexpr int kSlots = 7, kPreloaded = 10;
  using Balls = std::vector<engine::Ptr<PachinkoBall>>;

  struct Slot {
    engine::Vector2 place;
    engine::Ptr<EffectController> shine;
  };

  PachinkoBall* MakeBall();
  void PlacePrizes(const Prizes& prizes, const std::vector<int>& slots);
  void Land(PachinkoBall& ball);
  void Compare(const PachinkoBall& ball);
  void Rest(const engine::Ptr<PachinkoBall>& ball);
  void HideSlots();

  Balls playing_, resting_;
  std::array<Slot, kSlots + 1> slots_;  // from 1 on
};

}  // namespace Game::Logic::Pachinko
