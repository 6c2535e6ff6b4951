#pragma once

#include "engine/animation/animator.h"

namespace Game::Common {

/// Hears of a clip's events.
class IAnimationEventReceiver {
 public:
  virtual ~IAnimationEventReceiver() = default;
  virtual void OnStart() = 0;
};

/// The camera that shows the world's boss, and its flight around it.
class WorldBossSceneCamera final : public engine::Component {
 public:
  engine::Ptr<engine::Animator> cameraAni;  // has a state "boss_ui"
  engine::Ptr<IAnimationEventReceiver> eventReceiver;

  // Rests at the beginning, or at the end.
  void SetToFirstFrame();
  void SetToLastFrame();
  void PlayCameraAnimation();
  /// Switches everything right below this object.
  void CameraSetActive(bool state);
  // Events of the clip.
  void Ontart();
  void OnFinish() {}

  static void Fields(auto& self, auto&& field) { field("cameraAni", self.cameraAni); }

 private:
  void Rest(float from, float seconds);
};

}  // namespace Game::Common
