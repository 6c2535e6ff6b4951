#pragma once

#include "engine/scene/scene_object.h"

/// A lamp that the shaders know by itself, such as a lantern that somebody carries.
class DynamicLight final : public engine::Component {
 public:
  enum class LightType { Point, Spot };

  LightType _lightType = LightType::Point;
  bool _follow = true;  // moves with its object
  engine::Vector3 _LightPosition;
  float _lightHeight = 0.5f;  // above its object
  engine::Color _LightColor{1, 1, 1, 1};
  float _LightIntensity = 1;
  engine::Vector3 _LightAtt{1, 0.1f, 0.02f};  // how it weakens: constant, with the distance, with its square
  float _LightRange = 5;
  engine::Vector3 _LightDirection{0, -1, 0};
  float _LihgtCosAngle = 0.25f, _LightSpot = 2;

  void changeLightMode(LightType type);
  void UpdateLight() const;

  void OnStart() override;
  void OnEnable() override { UpdateLight(); }
  void OnDisable() override;
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("_lightType", self._lightType);
    field("_follow", self._follow);
    field("_LightPosition", self._LightPosition);
    field("_lightHeight", self._lightHeight);
    field("_LightColor", self._LightColor);
    field("_LightIntensity", self._LightIntensity);
    field("_LightAtt", self._LightAtt);
    field("_LightRange", self._LightRange);
    field("_LightDirection", self._LightDirection);
    field("_LihgtCosAngle", self._LihgtCosAngle);
    field("_LightSpot", self._LightSpot);
  }
};
