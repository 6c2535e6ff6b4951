#pragma once

#include "engine/animation/tween.h"
#include "engine/math.h"
#include "entity/skill/action_base.h"

namespace Game::Logic::Skill {

enum class ESkillMoveType : int { NONE = 0, MOVE_TO_ATTACKER = 1, MOVE_TO_CAST_POINT = 2, MOVE_FORWARD = 3 };

/// Pushes or pulls a character over the ground.
class SkillMove final : public ActionBase {
 public:
  bool Init(float delayTime, CharacterEntity* character, ESkillMoveType moveType, float distance, float duration,
            bool stopReachTarget, int easeType);
  void SetCharacterEntity(CharacterEntity* character);
  ESkillMoveType moveType() const { return moveType_; }
  void DelayStart() override;
  /// Puts it where the move leads.
  void Finish(StopActionParams param = {}) override;
  void OnRelease() override;

  void SetPosition(engine::Vector3 position);
  engine::Vector3 GetMoveTarget() const;
  /// Linear for numbers that name no way to ease.
  static int ConvertEase(int configType) { return configType >= 0 && configType <= 37 ? configType : 1; }

 private:
  void Kill();

  ESkillMoveType moveType_ = ESkillMoveType::NONE;
  float maxDistance_ = 0, duration_ = 0;
  bool stopReachTarget_ = false;
  int easeType_ = 1;
  engine::Vector3 startPos_, targetPos_;
  engine::TweenHandle tween_ = 0;
};

}  // namespace Game::Logic::Skill
