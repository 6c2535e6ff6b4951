#pragma once

#include "engine/scene/component.h"

/// Lets an orthographic camera see as much as the shape of the screen asks for.
class UISceneCameraAdjustor final : public engine::Component {
 public:
  float standard_width = 1280, standard_height = 720;    // narrower screens see `size`
  float standard_width1 = 1560, standard_height1 = 720;  // wider ones see less, so that it stays as wide
  float size = 0.6f;

  void SetCameraSize();

  void OnCreate() override;
  void OnStart() override { SetCameraSize(); }

  static void Fields(auto& self, auto&& field) {
    field("standard_width", self.standard_width);
    field("standard_height", self.standard_height);
    field("standard_width1", self.standard_width1);
    field("standard_height1", self.standard_height1);
    field("size", self.size);
  }
};

/// The same for a perspective camera, once.
class UICameraPersAdjustor final : public engine::Component {
 public:
  float standard_width = 1280, standard_height = 720;
  float fitToWidth = 26, fitToHeight = 20;  // degrees, on narrower screens and on all others

  void SetCameraSize();

  void OnStart() override { SetCameraSize(); }

  static void Fields(auto& self, auto&& field) {
    field("standard_width", self.standard_width);
    field("standard_height", self.standard_height);
    field("fitToWidth", self.fitToWidth);
    field("fitToHeight", self.fitToHeight);
  }
};
