#include "engine/ui/ex_lumo_math.h"

#include "engine/ui/basic_sprite.h"
#include "engine/ui/collider.h"
#include "engine/ui/panel.h"
#include "engine/ui/ui_particle_adapter_resolution.h"

namespace engine::UI {
namespace {

struct Measure {
  const Transform& relativeTo;
  bool inactive;
  GrowingBounds bounds;

  void Add(const Area& area) {
    for (const Vector3 corner : area.worldCorners()) bounds.Add(relativeTo.ToLocal(corner));
  }
  void Visit(const Transform& content, bool isRoot, bool children) {
    const SceneObject& object = content.object();
    if (!inactive && !object.activeSelf()) return;
    const Panel* const panel = isRoot ? nullptr : object.Get<Panel>();
    if (panel && !panel->enabled()) return;
    if (panel && panel->clipping != Panel::Clipping::None) return Add(*panel);
    if (const Widget* const widget = object.Get<Widget>(); widget && widget->enabled()) {
      if (dynamic_cast<const UIParticleAdapterResolution*>(widget)) return;
      Add(*widget);
      if (!children) return;
    }
    for (std::size_t i = 0; i < content.childCount(); ++i) Visit(content.child(i), false, true);
  }
};

/// Per axis. Content larger than its area may move until its other end comes in.
float Constrain(float min, float max, float minArea, float maxArea, bool toMax) {
  const float over = (max - min) - (maxArea - minArea);
  if (over <= 0) return toMax ? maxArea - max : minArea - min;
  const float low = minArea - over, high = maxArea + over;
  return (min < low ? low - min : 0) - (max > high ? max - high : 0);
}

}  // namespace

Bounds ExLumoMath::NewCalculateRelativeWidgetBounds(const Transform* relativeTo, const Transform* content,
                                                    bool considerInactive, bool considerChildren) {
  if (!relativeTo || !content) return {};
  Measure measure{*relativeTo, considerInactive, {}};
  measure.Visit(*content, true, considerChildren);
  return measure.bounds.result();
}

Bounds ExLumoMath::NewCalculateRelativeBoxColliderBounds(const Transform* root, const Transform* child) {
  const BoxCollider* const collider = root && child ? child->object().Get<BoxCollider>() : nullptr;
  if (!collider) return {};
  const Vector3 half = ColliderBounds(*collider).extents, at = root->position();
  GrowingBounds bounds;
  for (const Vector2 side : {Vector2{-1, 1}, {1, -1}, {1, 1}, {-1, -1}}) {
    bounds.Add(root->ToLocal({at.x + side.x * half.x, at.y + side.y * half.y, at.z}));
  }
  return bounds.result();
}

Vector2 ExLumoMath::ConstrainRect(Vector2 minRect, Vector2 maxRect, Vector2 minArea, Vector2 maxArea) {
  return {Constrain(minRect.x, maxRect.x, minArea.x, maxArea.x, false),
          Constrain(minRect.y, maxRect.y, minArea.y, maxArea.y, true)};
}

Vector2 ExLumoMath::ConstrainHeight(Vector2 minRect, Vector2 maxRect, Vector2 minArea, Vector2 maxArea) {
  const float over = (maxRect.y - minRect.y) - (maxArea.y - minArea.y);
  if (over <= 0) return {};
  return {std::max(minRect.y - (minArea.y - over), 0.0f), std::max(maxArea.y + over - maxRect.y, 0.0f)};
}

Bounds ExLumoMath::CalculateRelativeWidgetBounds(const Transform& root, const Transform& child) {
  GrowingBounds bounds;
  for (const Widget* widget : child.object().GetAllBelow<Widget>(false)) {
    if (!widget->enabled()) continue;
    const Vector2 pivot = widget->pivotOffset();
    const Transform* const space = &widget->transform() == &root ? root.parent() : &root;
    for (const Vector2 corner : {Vector2{0, -1}, {0, 0}, {1, 0}, {1, -1}}) {
      const Vector3 point = widget->transform().ToWorld({pivot.x + corner.x, pivot.y + corner.y, 0});
      bounds.Add(space ? space->ToLocal(point) : point);
    }
  }
  return bounds.result();
}

Bounds ExLumoMath::CalculateRelativeInnerBounds(const Transform& root, const UIBasicSprite& sprite) {
  if (sprite.type() != UIBasicSprite::Type::Sliced) return CalculateRelativeWidgetBounds(root, sprite.transform());
  const Vector2 pivot = sprite.pivotOffset();
  const Vector3 scale = sprite.transform().localScale;
  const float x = scale.x != 0 ? scale.x : 1, y = scale.y != 0 ? scale.y : 1;
  const Vector4 border = sprite.border();
  const float left = pivot.x + border.x / x, right = pivot.x + 1 - border.z / x;
  const float low = pivot.y - 1 + border.y / y, high = pivot.y - border.w / y;
  GrowingBounds bounds;
  for (const Vector3 corner : {Vector3{left, low, 0}, {left, high, 0}, {right, high, 0}, {right, low, 0}}) {
    bounds.Add(root.ToLocal(sprite.transform().ToWorld(corner)));
  }
  return bounds.result();
}

Vector3 ExLumoMath::ApplyHalfPixelOffset(Vector3 position) {
  return shiftsHalfPixels ? position + Vector3{-0.5f, 0.5f, 0} : position;
}
Vector3 ExLumoMath::ApplyHalfPixelOffset(Vector3 position, Vector3 scale) {
  const auto even = [](float side) { return std::nearbyint(side) == 2 * std::nearbyint(side * 0.5f); };
  if (!shiftsHalfPixels) return position;
  return position + Vector3{even(scale.x) ? -0.5f : 0, even(scale.y) ? 0.5f : 0, 0};
}

}  // namespace engine::UI
