#pragma once

#include "engine/scene/scene_object.h"

/// Shakes its object at random whenever it is enabled; each frame a little less.
class ShakenCamera : public engine::Component {
 public:
  bool _move = true, _rot = true;
  float _shakeDecay = 0.01f;     // of the intensity, each frame
  float _shakeIntensity = 0.5f;  // units of the world
  float _rotFactor = 0.02f;      // how much of the intensity the rotation feels

  /// Takes where the object is now as where it rests.
  virtual void play();
  virtual void stop();

  void OnEnable() override { Begin(); }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("_move", self._move);
    field("_rot", self._rot);
    field("_shakeDecay", self._shakeDecay);
    field("_shakeIntensity", self._shakeIntensity);
    field("_rotFactor", self._rotFactor);
  }

 protected:
  virtual void Begin();

 private:
  engine::Vector3 originPosition_;
  engine::Quaternion originRotation_;
  float curShakeDecay_ = 0, curShakeIntensity_ = 0;
};

/// The same for a skill: the player's camera on the same object pauses meanwhile.
class ShakenCameraSkill final : public ShakenCamera {
 public:
  ShakenCameraSkill() { _shakeDecay = 0.013f; }

  void stop() override;

  static void Fields(auto& self, auto&& field) { ShakenCamera::Fields(self, field); }

 protected:
  void Begin() override;

 private:
  engine::Ptr<engine::Component> tc_;  // that camera
};
