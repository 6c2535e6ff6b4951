#pragma once

#include "ui/sprites/atlas_widget.h"

/// A rectangle whose corners are cut off. Each cut has two lengths, in units: cutTopLeft along the upper edge and
/// cutLeftTop along the left one are the upper left corner's. With either of them 0 the corner stays.
class UIWidgetCornerCut : public engine::UI::Widget {
 public:
  int cutTopLeft() const { return topLeft_; }
  int cutLeftTop() const { return leftTop_; }
  int cutTopRight() const { return topRight_; }
  int cutRightTop() const { return rightTop_; }
  int cutBottomLeft() const { return bottomLeft_; }
  int cutLeftBottom() const { return leftBottom_; }
  int cutBottomRight() const { return bottomRight_; }
  int cutRightBottom() const { return rightBottom_; }
  /// Cuts all corners alike: `x` along the upper and lower edges, `y` along the others.
  void setCuts(int x, int y) { setCuts(x, y, x, y, x, y, x, y); }
  void setCuts(int topLeft, int leftTop, int topRight, int rightTop, int bottomLeft, int leftBottom, int bottomRight,
               int rightBottom);

  /// Shortens cuts that are longer than their edge.
  void MarkAsChanged() override;

  static void Fields(auto& self, auto&& field) {
    Widget::Fields(self, field);
    field("mTopLeft", self.topLeft_);
    field("mLeftTop", self.leftTop_);
    field("mTopRight", self.topRight_);
    field("mRightTop", self.rightTop_);
    field("mBottomLeft", self.bottomLeft_);
    field("mLeftBottom", self.leftBottom_);
    field("mBottomRight", self.bottomRight_);
    field("mRightBottom", self.rightBottom_);
  }

 protected:
  /// Draws with this part of the texture: left, bottom, right, top.
  void Draw(engine::UI::Shape& shape, engine::Vector4 uv, engine::Color32 color) const;

 private:
  int topLeft_ = 0, leftTop_ = 0, topRight_ = 0, rightTop_ = 0;
  int bottomLeft_ = 0, leftBottom_ = 0, bottomRight_ = 0, rightBottom_ = 0;
};

/// A picture of an atlas with cut corners.
class UISpriteCornerCut final : public Game::UI::BorderedAtlasWidget<UIWidgetCornerCut> {
 public:
  void OnFill(engine::UI::Shape& shape) override;
};
