#pragma once

#include <string>

#include "engine/graphics/shader.h"

/// How a picture is finished. An effect that is off costs nothing.
class PostProcessProfile final : public engine::Object {
 public:
  struct Bloom {
    bool enabled = false;
    float threshold = 0.62f, intensity = 0.9f;

    static void Fields(auto& self, auto&& field) {
      field("enabled", self.enabled);
      field("threshold", self.threshold);
      field("intensity", self.intensity);
    }
  };
  /// As a lens does it.
  struct DepthOfField {
    bool enabled = false;
    float focusDistance = 10;  // metres
    float aperture = 5.6f;     // the smaller, the more is blurred
    float focalLength = 50;    // millimetres; the longer, the more is blurred

    static void Fields(auto& self, auto&& field) {
      field("enabled", self.enabled);
      field("focusDistance", self.focusDistance);
      field("aperture", self.aperture);
      field("focalLength", self.focalLength);
    }
  };

  std::string name;
  Bloom bloom;
  DepthOfField depthOfField;

  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("bloom", self.bloom);
    field("depthOfField", self.depthOfField);
  }
};

/// What the effects are drawn with.
class PostProcessResources final : public engine::Object {
 public:
  engine::Ptr<engine::Shader> bloom, depthOfField;

  static void Fields(auto& self, auto&& field) {
    field("bloom", self.bloom);
    field("depthOfField", self.depthOfField);
  }
};
