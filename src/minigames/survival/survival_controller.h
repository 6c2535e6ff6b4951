#pragma once

#include "engine/delegate.h"
#include "engine/device/virtual_joystick.h"

namespace Game::Logic::Survival {

/// Hands the moves of the stick "survivalPommelard" to scripts; not while a map loads, nor from over the interface.
class SurvivalController final : public engine::Component {
 public:
  using Move = engine::VirtualJoystick::Move;
  using MovingJoystickDelegate = engine::Delegate<Move>;

  MovingJoystickDelegate OnMoveStartHandler, OnMoveHandler, OnMoveEndHandler;

  void OnCreate() override;

 private:
  void OnMoveStart(const Move& move);
  void OnMove(const Move& move);
  void OnMoveEnd(const Move& move);
};

}  // namespace Game::Logic::Survival
