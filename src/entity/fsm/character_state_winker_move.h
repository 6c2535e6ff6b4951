#pragma once

#include <string>
#include <vector>

#include "engine/animation/tween.h"
#include "entity/fsm/character_state.h"

namespace Game::Logic::Entity::FSM {

/// Dashes to a place, or vanishes here and appears there, as the hero's row says.
class CharacterStateWinkerMove final : public CharacterState {
 public:
  enum class EBlinkType : int { NONE = 0, HIDE = 1 };

  explicit CharacterStateWinkerMove(CharacterStateManager& manager) : CharacterState(manager, ID::WINKER_MOVE) {}

  /// Sets out, right after the state has begun. The duration includes the waits before and after the way.
  void Start(float duration, Vector3 targetPos);

  void OnEnter(ID preState) override;
  Next Update(float deltaTime) override;

 private:
  void MoveToTargetPosition();
  void OnMoveComplete();
  void ShowAgain();
  void PlayEffects(const std::vector<std::string>& effects);
  void ShowAttackParticle(bool show);

  float startDelayTime_ = 0, endDelayTime_ = 0, moveDuration_ = 0;
  EBlinkType type_ = EBlinkType::NONE;
  bool isHidden_ = false;
  Vector3 targetPos_;
  engine::TweenHandle glide_ = 0;  // the last one, which goes on when the state ends
  float passTime_ = 0;             // since the state began
};

}  // namespace Game::Logic::Entity::FSM
