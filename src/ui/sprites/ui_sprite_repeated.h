#pragma once

#include "ui/sprites/atlas_widget.h"

/// Copies of a picture around the middle, like the petals of a flower. One corner of each lies in the middle.
class UISpriteRepeated final : public Game::UI::AtlasWidget<engine::UI::Widget> {
 public:
  int startAngle() const { return startAngle_; }  // degrees from the right, counter-clockwise
  void SetStartAngle(int angle) { Set(startAngle_, angle); }

  void OnFill(engine::UI::Shape& shape) override;

  static void Fields(auto& self, auto&& field) {
    AtlasWidget::Fields(self, field);
    field("mStartAngle", self.startAngle_);
    field("mCount", self.count_);
    field("mVertex", self.corner_);
  }

 private:
  int startAngle_ = 0, count_ = 4;
  int corner_ = 0;  // in the middle: clockwise from the lower left
};
