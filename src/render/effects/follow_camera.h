#pragma once

#include "engine/scene/scene_object.h"

/// Keeps its object beside something that moves.
class FollowCamera : public engine::Component {
 public:
  engine::Ptr<engine::Transform> _target;
  engine::Vector3 _offset;  // along the world's axes

  void OnLateUpdate() override {
    if (_target) transform().SetPosition(_target->position() + _offset);
  }

  static void Fields(auto& self, auto&& field) {
    field("_target", self._target);
    field("_offset", self._offset);
  }
};

/// Beside the player's camera.
class FollowCamera_TP final : public FollowCamera {
 public:
  void OnStart() override;

  static void Fields(auto& self, auto&& field) { FollowCamera::Fields(self, field); }
};
