#pragma once

#include <string>

#include "engine/component.h"

namespace engine::UI {

/// Shows a text.
class Label : public Component {
 public:
  std::string text;

  static void Fields(auto& self, auto&& field) { field("text", self.text); }
};

}  // namespace engine::UI
