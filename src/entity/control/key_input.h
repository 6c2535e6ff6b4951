#pragma once

#include "engine/math.h"
#include "entity/control/custom_event.h"

namespace Game::Common {

/// Turns held movement keys into a direction.
class KeyInput final : public engine::Object {
 public:
  using Vector3 = engine::Vector3;

  engine::Delegate<> OnMoveDirectionStartEvent, OnMoveDirectionEndEvent;
  /// Each frame for each held key. The direction grows until its receiver calls ResetDir.
  engine::Delegate<Vector3> OnMoveDirectionEvent;
  engine::Delegate<float> OnSpeedModifer;  // a step; only in debug builds
  bool active = true;
  Vector3 DesiredDir;

  /// Binds every event of CustomManager, so that each can have a key.
  void OnInit();
  void ResetDir() { DesiredDir = {}; }

 private:
  void MoveStartInput(ECustomEvent eventId);
  void MoveKeyDownInput(ECustomEvent eventId);
  void MoveEndInput(ECustomEvent eventId);
  void SpeedUpInput(ECustomEvent) { ChangeSpeed(0.4f); }
  void SpeedDownInput(ECustomEvent) { ChangeSpeed(-0.4f); }
  void ChangeSpeed(float step);
};

}  // namespace Game::Common
