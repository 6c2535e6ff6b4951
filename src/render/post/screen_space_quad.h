#pragma once

#include <functional>

#include "engine/bounds.h"
#include "engine/graphics/camera.h"

/// Draws a rectangle over what the camera beside it has drawn: the whole of it, or as much as a box in the world
/// covers.
class ScreenSpaceQuad final : public engine::Component {
 public:
  engine::Ptr<engine::Material> material;  // its first pass draws it
  bool sizeToBounds = true;                // else it stays as it was last
  engine::Bounds targetBounds;             // in the world
  float depth = 0.1f;

  /// Runs before the camera draws.
  void SetRenderCall(std::function<void(engine::Camera&)> call) { renderCall_ = std::move(call); }
  /// Returns its place in shares of the view.
  engine::Rect area() const { return {left_, bottom_, right_ - left_, top_ - bottom_}; }
  void RenderQuad(engine::Texture& target);
  /// Takes the place that the box has in the view now.
  void UpdateBoundsVertices();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("material", self.material);
    field("sizeToBounds", self.sizeToBounds);
    field("targetBounds", self.targetBounds);
    field("left", self.left_);
    field("right", self.right_);
    field("top", self.top_);
    field("bottom", self.bottom_);
    field("depth", self.depth);
  }

 private:
  void BeforeRender(engine::Camera& camera) {
    if (renderCall_) renderCall_(camera);
  }
  void AfterRender(std::shared_ptr<engine::Texture>& picture) { RenderQuad(*picture); }

  engine::Ptr<engine::Camera> cam_;
  std::function<void(engine::Camera&)> renderCall_;
  float left_ = 0, right_ = 1, top_ = 1, bottom_ = 0;
};
