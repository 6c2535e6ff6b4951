#include "engine/ui/drag_object.h"

#include "engine/clock.h"
#include "engine/ui/ex_lumo_math.h"
#include "engine/ui/panel.h"
#include "engine/ui/spring.h"
#include "engine/ui/touch_camera.h"

namespace engine::UI {

void DragObject::OnPress(bool pressed) {
  if (!target) target = &transform();
  pressed_ = pressed;
  if (pressed) momentum_ = {};
}
void DragObject::OnDrag(Vector2) {
  const Pointer* const pointer = TouchCamera::pointer();
  if (!pointer || !target || !activeAndEnabled()) return;
  const Transform* const parent = target->parent();
  const auto local = [&](Vector3 point) { return parent ? parent->ToLocal(point) : point; };
  const Vector3 way = local(pointer->world) - local(pointer->lastWorld);
  const Vector3 moved{way.x * movement.x, way.y * movement.y, 0};
  momentum_ = Lerp(momentum_, momentum_ + moved * (0.01f * momentumAmount), 0.67f);
  Move(moved);
}
void DragObject::OnLateUpdate() {
  if (!target) return;
  const Vector3 way = SpringDampen(momentum_, 9, Clock::unscaledDelta());
  if (!pressed_ && way.Length() > 0.01f) Move(way);
}
void DragObject::Move(Vector3 way) {
  target->localPosition += way;
  const Panel* const panel = restrictWithinPanel ? target->object().GetInParents<Panel>() : nullptr;
  if (!panel || &panel->transform() == target.get()) return;
  // Back by what the nearer side lies outside.
  const Bounds bounds = ExLumoMath::NewCalculateRelativeWidgetBounds(&panel->transform(), target.get());
  const Vector4 at = panel->sides();
  const auto back = [](float min, float max, float low, float high) {
    return max - min > high - low ? 0 : min < low ? low - min : max > high ? high - max : 0;
  };
  target->localPosition +=
      {back(bounds.min().x, bounds.max().x, at.x, at.z), back(bounds.min().y, bounds.max().y, at.y, at.w), 0};
}

}  // namespace engine::UI
