#pragma once

#include "engine/ui/slider.h"

namespace engine::UI {

/// A slider whose foreground is as long as the part of the contents that is seen.
class ScrollBar final : public Slider {
 public:
  float barSize() const { return barSize_; }
  void SetBarSize(float size) {
    if (std::exchange(barSize_, Clamp01(size)) != barSize_) ForceUpdate();
  }
  void ForceUpdate() override {
    dirty_ = false;
    const float first = shown_ * (1 - barSize_);
    ShowPart(first, first + barSize_);
    PlaceThumb(first + barSize_ / 2);
  }

  static void Fields(auto& self, auto&& field) {
    Slider::Fields(self, field);
    field("barSize", self.barSize_);
  }

 protected:
  /// The middle of the foreground comes to the touch.
  float ValueAt(Vector3 world) const override {
    return barSize_ >= 1 ? 0 : Clamp01((Slider::ValueAt(world) - barSize_ / 2) / (1 - barSize_));
  }

 private:
  float barSize_ = 1;
};

}  // namespace engine::UI
