#pragma once

#include "engine/scene/scene_object.h"

/// Moves, turns and scales its object by chance when it starts.
class RandomComponent final : public engine::Component {
 public:
  bool awakeRandomPosition = false;
  engine::Vector3 minPositionOffset, maxPositionOffset;
  bool awakeRandomRotation = false;
  engine::Vector3 minRotationOffset, maxRotationOffset;  // degrees
  bool awakeRandomScale = false;
  engine::Vector3 minScaleOffset, maxScaleOffset;

  void OnStart() override;

  static void Fields(auto& self, auto&& field) {
    field("awakeRandomPosition", self.awakeRandomPosition);
    field("minPositionOffset", self.minPositionOffset);
    field("maxPositionOffset", self.maxPositionOffset);
    field("awakeRandomRotation", self.awakeRandomRotation);
    field("minRotationOffset", self.minRotationOffset);
    field("maxRotationOffset", self.maxRotationOffset);
    field("awakeRandomScale", self.awakeRandomScale);
    field("minScaleOffset", self.minScaleOffset);
    field("maxScaleOffset", self.maxScaleOffset);
  }
};

/// Turns its object by chance when it starts, at most by so many degrees either way.
class RandomRotation final : public engine::Component {
 public:
  float rotationMaxX = 0, rotationMaxY = 0, rotationMaxZ = 0;

  void OnStart() override;

  static void Fields(auto& self, auto&& field) {
    field("rotationMaxX", self.rotationMaxX);
    field("rotationMaxY", self.rotationMaxY);
    field("rotationMaxZ", self.rotationMaxZ);
  }
};

/// Turns its object about its own axes, degrees a second.
class RotateBetter final : public engine::Component {
 public:
  engine::Vector3 angleSpeed;

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) { field("angleSpeed", self.angleSpeed); }
};

/// The same, by three numbers that count when it is created.
class RotateThis final : public engine::Component {
 public:
  float rotationSpeedX = 90, rotationSpeedY = 0, rotationSpeedZ = 0;
  engine::Vector3 rotationVector;

  void OnCreate() override { rotationVector = {rotationSpeedX, rotationSpeedY, rotationSpeedZ}; }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("rotationSpeedX", self.rotationSpeedX);
    field("rotationSpeedY", self.rotationSpeedY);
    field("rotationSpeedZ", self.rotationSpeedZ);
  }
};
