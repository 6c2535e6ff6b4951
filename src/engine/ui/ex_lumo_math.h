#pragma once

#include "engine/bounds.h"

namespace engine {
class Transform;
}
namespace engine::UI {

class UIBasicSprite;

/// How large widgets are together, and how contents are kept within their view.
class ExLumoMath {
 public:
  /// Returns the bounds of the widgets below `content`, in the space of `relativeTo`; empty when there are none. A
  /// panel that clips counts with its region alone.
  static Bounds NewCalculateRelativeWidgetBounds(const Transform* relativeTo, const Transform* content,
                                                 bool considerInactive, bool considerChildren);
  static Bounds NewCalculateRelativeWidgetBounds(const Transform* root, const Transform* child) {
    return NewCalculateRelativeWidgetBounds(root, child, false, true);
  }
  static Bounds NewCalculateRelativeWidgetBounds(const Transform* transform, bool considerInactive) {
    return NewCalculateRelativeWidgetBounds(transform, transform, considerInactive, true);
  }
  /// Returns bounds as large as the box collider of `child`, around the place of `root`.
  static Bounds NewCalculateRelativeBoxColliderBounds(const Transform* root, const Transform* child);
  static Bounds NewCalculateRelativeBoxColliderBounds(const Transform* transform) {
    return NewCalculateRelativeBoxColliderBounds(transform, transform);
  }

  /// Returns how far content must move to fill its area. What is smaller goes to the upper left corner.
  static Vector2 ConstrainRect(Vector2 minRect, Vector2 maxRect, Vector2 minArea, Vector2 maxArea);
  /// Returns by how much content that is higher than its area leaves it free: x below, y above.
  static Vector2 ConstrainHeight(Vector2 minRect, Vector2 maxRect, Vector2 minArea, Vector2 maxArea);

  /// Returns bounds as if each widget were a unit in size.
  static Bounds CalculateRelativeWidgetBounds(const Transform& root, const Transform& child);
  /// Returns the bounds within the border of a sliced sprite.
  static Bounds CalculateRelativeInnerBounds(const Transform& root, const UIBasicSprite& sprite);

  /// Where pixels lie half a pixel aside, as on Windows; with a scale, only along sides of an even length.
  static inline bool shiftsHalfPixels = false;
  static Vector3 ApplyHalfPixelOffset(Vector3 position);
  static Vector3 ApplyHalfPixelOffset(Vector3 position, Vector3 scale);

  static float Min(float a, float b, float c) { return std::min({a, b, c}); }
  static float Max(float a, float b, float c) { return std::max({a, b, c}); }
  static Vector2 Min(Vector2 a, Vector2 b, Vector2 c) { return {Min(a.x, b.x, c.x), Min(a.y, b.y, c.y)}; }
  static Vector2 Max(Vector2 a, Vector2 b, Vector2 c) { return {Max(a.x, b.x, c.x), Max(a.y, b.y, c.y)}; }
};

}  // namespace engine::UI
