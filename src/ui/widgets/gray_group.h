#pragma once

#include "engine/scene/component.h"

namespace Game::Common {

/// Turns all widgets of its object and below it grey.
class GrayGroup : public engine::Component {
 public:
  bool isGray() const { return isGray_; }
  /// Turns them grey, or back. What the template says counts as done.
  void SetIsGray(bool isGray);

  static void Fields(auto& self, auto&& field) { field("mIsGray", self.isGray_); }

 private:
  bool isGray_ = false;
};

/// The widget beside it keeps its colours; those below it do not.
class IgnoreGrayGroup : public engine::Component {};

}  // namespace Game::Common
