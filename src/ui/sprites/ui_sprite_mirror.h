#pragma once

#include "ui/sprites/atlas_widget.h"

/// A symmetric picture of which the atlas holds only a half or a quarter. The border at the inner edges is not drawn.
class UISpriteMirror final : public Game::UI::AtlasWidget<engine::UI::Widget> {
 public:
  /// Which part of the whole the atlas holds.
  enum class eSourcePosition { Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight };

  /// Counts from the next change on.
  void SetSourcePosition(eSourcePosition position) { position_ = position; }

  void OnFill(engine::UI::Shape& shape) override;
  void MakePixelPerfect() override;

  static void Fields(auto& self, auto&& field) {
    AtlasWidget::Fields(self, field);
    field("mSourcePosition", self.position_);
    field("mSliced", self.sliced_);
  }

 private:
  eSourcePosition position_ = eSourcePosition::Left;
  bool sliced_ = true;  // the outer borders keep their size
};
