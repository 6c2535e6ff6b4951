#include "engine/ui/spring.h"

#include "engine/clock.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"

namespace engine::UI {

Vector3 SpringDampen(Vector3& velocity, float strength, float seconds) {
  const float kept = 1 - Clamp01(strength * 0.001f);
  const float steps = std::round(std::min(seconds, 1.0f) * 1000);
  const float total = std::pow(kept, steps);
  const float way = kept < 1 ? (total - 1) / std::log(kept) : steps;
  const Vector3 moved = velocity * (way * 0.06f);
  velocity *= total;
  return moved;
}

SpringPosition& SpringPosition::Begin(SceneObject& object, Vector3 target, float strength) {
  SpringPosition& spring = object.GetOrAdd<SpringPosition>();
  spring.target = target;
  spring.strength = strength;
  spring.threshold_ = 0;
  spring.onFinished.Clear();
  spring.SetEnabled(true);
  return spring;
}
void SpringPosition::OnUpdate() {
  const Vector3 before = worldSpace ? transform().position() : transform().localPosition;
  if (threshold_ == 0) threshold_ = std::max((target - before).Length() * 0.001f, 1e-5f);
  Vector3 after = SpringLerp(before, target, strength, ignoreTimeScale ? Clock::unscaledDelta() : Clock::delta());
  const bool there = (target - after).Length() <= threshold_;
  if (there) after = target;
  if (worldSpace) {
    transform().SetPosition(after);
  } else {
    transform().localPosition = after;
  }
  if (!there) return;
  SetEnabled(false);
  onFinished();
}

SpringPanel& SpringPanel::Begin(SceneObject& panel, Vector3 target, float strength) {
  SpringPanel& spring = panel.GetOrAdd<SpringPanel>();
  spring.target = target;
  spring.strength = strength;
  spring.threshold_ = 0;
  spring.onFinished.Clear();
  spring.SetEnabled(strength > 0);
  return spring;
}
void SpringPanel::Stop(SceneObject& panel) {
  if (SpringPanel* const spring = panel.Get<SpringPanel>()) spring->SetEnabled(false);
}
void SpringPanel::OnUpdate() {
  const Vector3 before = transform().localPosition;
  if (threshold_ == 0) threshold_ = std::max((target - before).Length() * 0.005f, 1e-5f);
  Vector3 after = SpringLerp(before, target, strength, Clock::unscaledDelta());
  const bool there = (target - after).Length() <= threshold_;
  if (there) after = target;
  if (there) SetEnabled(false);
  transform().localPosition = after;
  if (Panel* const panel = object().Get<Panel>()) {
    panel->SetClipOffset(panel->clipOffset() - Vector2{after.x - before.x, after.y - before.y});
  }
  if (ScrollView* const view = object().Get<ScrollView>()) view->UpdateScrollbars(false);
  if (there) onFinished();
}

}  // namespace engine::UI
