#pragma once

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace Game::Logic::Entity {

/// Notices when the player shakes the device. There is one, which survives scene loads.
class ShakeMotionDetector final : public engine::Component {
 public:
  static constexpr float SHAKE_DELTA = 0.4f;  // units of gravity on one axis, from frame to frame

  /// Returns the one in the scene, made when there is none.
  static ShakeMotionDetector& Instance();

  engine::Event<> NotifyShake;
  float ShakeEventCD = 0.5f;  // seconds in which no other shake counts
  bool IsPaused = false;

  void Pause() { IsPaused = true; }
  void Resume() { IsPaused = false; }
  /// Forgets who listens, and pauses.
  void Clear();
  /// Does as if the device had been shaken.
  void TriggerShakeEvent();
  /// Does the same, unless a shake has just been reported.
  void ForceTriggerShakeEvent();
  void SetParent(engine::Transform* parent);

  void OnUpdate() override;

 private:
  static inline engine::Ptr<ShakeMotionDetector> instance_;

  float coldDownTime_ = 0;  // seconds of it that have passed
  bool isColdingDown_ = false;
  engine::Vector3 lastAcceleration_;
};

}  // namespace Game::Logic::Entity
