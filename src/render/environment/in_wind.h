#pragma once

#include "engine/graphics/renderer.h"

/// Hands the renderer beside it the wind that blows there, "_Wind", whenever it is drawn.
class InWind final : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnWillRenderObject(engine::Camera& camera);

  engine::Ptr<engine::Renderer> renderer_;
  engine::Ptr<engine::Material> material_;
  engine::Bounds bounds_;  // where it began: what moves keeps that place's wind
};
