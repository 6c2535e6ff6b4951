#pragma once

#include "engine/graphics/texture.h"

namespace engine {

/// A texture that a text describes, for a camera to draw into: Canvas { width = 512, height = 640 }. Whoever shows the
/// texture shows what that camera sees.
class Canvas final : public Texture {
 public:
  Canvas() : Texture(1, 1, Format::Rgba, true) {}

  void OnLoad() {
    Resize(width_, height_);
    SetSamples(4);
  }

  static void Fields(auto& self, auto&& field) {
    field("width", self.width_);
    field("height", self.height_);
  }

 private:
  int width_ = 512, height_ = 512;  // pixels
};

}  // namespace engine
