#include "engine/ui/slider.h"

#include <set>

#include "engine/add_once.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/touch_camera.h"

namespace engine::UI {

void Slider::OnStart() {
  std::set<SceneObject*> parts{&object()};
  if (foreground) parts.insert(&foreground->object());
  if (background) parts.insert(&background->object());
  if (thumb) parts.insert(&thumb->object());
  for (SceneObject* part : parts) Listen(*part);
  ProgressBar::OnStart();
}

void Slider::Listen(SceneObject& part) {
  EventListener& listener = EventListener::Get(part);
  AddOnce(listener.onPress, Bind<&Slider::OnPartPress>(this));
  AddOnce(listener.onDrag, Bind<&Slider::OnPartDrag>(this));
  AddOnce(listener.onKey, Bind<&Slider::OnPartKey>(this));
}

void Slider::OnPartPress(SceneObject& part, bool pressed) {
  if (!activeAndEnabled() || !TouchCamera::pointer()) return;
  if (!pressed) return onDragFinished();
  const bool isThumb = thumb && &thumb->object() == &part;
  grabbedAt_ = isThumb ? value() - ValueAt(TouchCamera::pointer()->world) : 0;
  Follow(grabbedAt_);
}
void Slider::OnPartDrag(SceneObject&, Vector2) {
  if (activeAndEnabled()) Follow(grabbedAt_);
}
void Slider::OnPartKey(SceneObject&, int key) {
  const float step = numberOfSteps > 1 ? 1 / static_cast<float>(numberOfSteps - 1) : 0.125f;
  const int less = isHorizontal() ? Input::kLeftArrow : Input::kDownArrow;
  const int more = isHorizontal() ? Input::kRightArrow : Input::kUpArrow;
  if (key == less || key == more) SetValue(value() + ((key == more) != isInverted() ? step : -step));
}

void Slider::Follow(float offset) {
  if (const Pointer* const pointer = TouchCamera::pointer()) SetValue(ValueAt(pointer->world) + offset);
}

float Slider::ValueAt(Vector3 world) const {
  const Widget* const track = background ? background.get() : foreground.get();
  if (!track) return value();
  const Vector3 point = track->transform().ToLocal(world);
  const Vector4 at = track->sides();
  const float share = isHorizontal() ? (point.x - at.x) / (at.z - at.x) : (point.y - at.y) / (at.w - at.y);
  return Clamp01(isInverted() ? 1 - share : share);
}

}  // namespace engine::UI
