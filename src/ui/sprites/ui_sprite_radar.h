#pragma once

#include <vector>

#include "engine/delegate.h"
#include "ui/sprites/atlas_widget.h"

/// A chart with a corner for each value, as far from the middle as the value says; counter-clockwise from mAngle.
class UISpriteRadar final : public Game::UI::AtlasWidget<engine::UI::Widget> {
 public:
  engine::Delegate<const std::vector<engine::Vector3>&> onDrawComplete;  // where the corners are now

  void SetEdges(std::vector<float> lengths) { Set(lengths_, std::move(lengths)); }
  /// False when there is no such corner.
  bool SetEdge(int index, float length);
  const std::vector<engine::Vector3>& vertexs() const { return corners_; }

  void OnFill(engine::UI::Shape& shape) override;

  static void Fields(auto& self, auto&& field) {
    AtlasWidget::Fields(self, field);
    field("mVertex", self.lengths_);
    field("mColors", self.colors_);
    field("mUVs", self.uvs_);
    field("mCenterColor", self.centerColor_);
    field("mAngle", self.angle_);
    field("mIsHadOutLine", self.hasOutline_);
    field("mOutLine", self.outline_);
    field("mOutLineColor", self.outlineColor_);
    field("mCenterUV", self.centerUV_);
  }

 private:
  engine::Vector2 Direction(std::size_t corner) const;
  engine::Color32 Tinted(engine::Color tint) const;

  std::vector<float> lengths_;         // from the middle to each corner
  std::vector<engine::Color> colors_;  // as many; corner i has the one behind i
  std::vector<engine::Vector2> uvs_;   // of the corners
  engine::Color centerColor_{1, 1, 1, 1};
  float angle_ = 0;  // degrees clockwise from the top to the first corner
  bool hasOutline_ = false;
  float outline_ = 0;  // its width
  engine::Color outlineColor_{0, 0, 0, 0};
  engine::Vector2 centerUV_;  // of the middle and the outline
  std::vector<engine::Vector3> corners_;
};
