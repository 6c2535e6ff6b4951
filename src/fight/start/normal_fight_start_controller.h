#pragma once

#include <optional>
#include <vector>

#include "engine/animation/tween.h"
#include "fight/start/fight_start_controller.h"

namespace engine {
class Animation;
}

/// The camera flies along its clip and changes its angle of view, while one fighter after the other appears.
class NormalFightStartController : public FightStartController {
 public:
  static inline bool WaitCameraAnimationClip = true;  // otherwise only the angle of view counts

  static FightStartController& Make();

  bool AddEntity(CharacterEntity* entity) override;
  void Init() override;
  void Execute() override;
  void Clear() override;
  void OnUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("anim", self.anim_);
    field("attachTargetNode", self.attachTargetNode_);
    field("startFOV", self.startFOV_);
    field("endFOV", self.endFOV_);
  }

 protected:
  /// The rig for the player's battle speed: the first of three rows of ConfCommonParam names the one for speed 1.
  static FightStartController& Load(int firstRow, const char* otherwise);
  /// Returns where a slot of a side is, from 1 on; nothing for one that the sheet lacks.
  static std::optional<engine::Vector3> GetFormationPosition(int formationPos, bool isMonsterSide);

  virtual void StartMove();
  virtual void OnMoveComplete();
  void StartBattle() override;

 private:
  void SortFighters();
  void FlyCamera();
  void ShowFightersOneByOne();
  void ShowNextFighter();
  void StopOpening();
  void ShowAssistTips();
  void FinishPart(int part);

  engine::Ptr<engine::Animation> anim_;  // of the camera
  engine::Ptr<engine::SceneObject> attachTargetNode_;
  float startFOV_ = 60, endFOV_ = 60;

  std::vector<engine::Ptr<CharacterEntity>> hidden_;  // who has not appeared yet
  int finishedParts_ = 0;                             // of the camera's flight
  bool waitsForClip_ = false;
  engine::TweenHandle reveal_ = 0, flight_ = 0, tips_ = 0;
};
