#pragma once

#include "ui/sprites/atlas_widget.h"

/// A part of a picture, tinted from top to bottom. Its middle lies where its object is, whatever the pivot.
class UISpriteClip final : public Game::UI::AtlasWidget<engine::UI::Widget> {
 public:
  /// Return the part that is shown, as shares of the picture from its top.
  float top() const { return top_; }
  void SetTop(float top) { Set(top_, top); }
  float bottom() const { return bottom_; }
  void SetBottom(float bottom) { Set(bottom_, bottom); }
  engine::Color topColor() const { return topColor_; }
  void SetTopColor(engine::Color color) { Set(topColor_, color); }
  engine::Color bottomColor() const { return bottomColor_; }
  void SetBottomColor(engine::Color color) { Set(bottomColor_, color); }

  void OnFill(engine::UI::Shape& shape) override;

  static void Fields(auto& self, auto&& field) {
    AtlasWidget::Fields(self, field);
    field("mTop", self.top_);
    field("mBottom", self.bottom_);
    field("mLeft", self.left_);
    field("mRight", self.right_);
    field("mTopColor", self.topColor_);
    field("mBottomColor", self.bottomColor_);
  }

 private:
  float top_ = 0, bottom_ = 1, left_ = 0, right_ = 0;  // left and right: what is skipped there
  engine::Color topColor_{1, 1, 1, 1}, bottomColor_{1, 1, 1, 1};
};
