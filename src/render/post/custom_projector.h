#pragma once

#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"

/// Throws a picture onto the land: materials with the shader "Effect/Projector" find where this camera looks as
/// "_CustomProjector" and "_CustomProjectorWorldDir".
class CustomProjector final : public engine::Component {
 public:
  float aspectRatio = 1;
  engine::Ptr<engine::Camera> cam;  // none: the one beside it

  void DoValidation() {
    if (!cam) cam = object().Get<engine::Camera>();
  }

  void OnCreate() override { DoValidation(); }
  void OnEnable() override { DoValidation(); }
  void OnLateUpdate() override {
    if (!cam) return;
    cam->aspect = aspectRatio;
    const engine::Vector3 way = cam->transform().forward();
    engine::Shader::globals.Set("_CustomProjector", cam->projection() * cam->worldToCamera());
    engine::Shader::globals.Set("_CustomProjectorWorldDir", engine::Vector4{way.x, way.y, way.z, 0});
  }

  static void Fields(auto& self, auto&& field) {
    field("aspectRatio", self.aspectRatio);
    field("cam", self.cam);
  }
};
