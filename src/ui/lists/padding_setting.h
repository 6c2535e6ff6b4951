#pragma once

#include "core/value.h"
#include "engine/scene/scene_object.h"

/// Four distances that scripts read from a layout.
class PaddingSetting final : public engine::Component {
 public:
  float Left = 0, Right = 0, Top = 0, Bottom = 0;

  static void Fields(auto& self, auto&& field) {
    field("Left", self.Left);
    field("Right", self.Right);
    field("Top", self.Top);
    field("Bottom", self.Bottom);
  }
};

/// Something that a script keeps with an object.
class PlaceHolder final : public engine::Component {
 public:
  core::Value param;
};
