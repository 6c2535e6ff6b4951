/*
 * Tweens for a path, a camera's field of view, a panel's clip size and a label's number. Their
 * SetValue methods write to the object or to a component on it, and value reads the present state
 * back, except for the label tween, which remembers its number itself.
 */
#include "ui/effects/special_tweens.h"

#include "core/format_text.h"
#include "engine/graphics/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"

using engine::SceneObject;
using engine::Vector3;

TweenPath& TweenPath::Begin(SceneObject& object, float duration, Vector3 pos, bool worldSpace) {
  // value() depends on this flag, so it is set before the other Begin runs.
  object.GetOrAdd<TweenPath>().worldSpace = worldSpace;
  return Begin(object, duration, pos);
}
void TweenPath::Sample(float time, bool) {
  // Without isPath, x follows the plain time and only y is eased: from (0, 0) to (100, 50) at time
  // 0.5, a Factor of 0.25 gives (50, 12.5). The z of `to` is never used.
  const float x = isPath ? Factor(time, xCurve) : time, y = isPath ? Factor(time, yCurve) : Factor(time);
  SetValue({from.x + x * (to.x - from.x), from.y + y * (to.y - from.y), from.z});
}

TweenCameraView& TweenCameraView::Begin(engine::Camera& camera, float duration, float view) {
  return TweenOf::Begin(camera.object(), duration, view);
}
float TweenCameraView::value() const {
  const auto* const camera = object().Get<engine::Camera>();
  return camera ? camera->fieldOfView : 0;
}
void TweenCameraView::SetValue(float view) {
  if (auto* const camera = object().Get<engine::Camera>()) camera->fieldOfView = std::nearbyint(view);
  if (!updateTable) return;
  if (!table_) table_ = object().GetInParents<engine::UI::Table>();
  // Without a table around it the flag goes off, so later steps don't search the parents again.
  updateTable = !!table_;
  if (table_) table_->SetRepositionNow(true);
}

float TweenClipValue::value() const {
  const auto* const panel = object().Get<engine::UI::Panel>();
  if (!panel) return 0;
  return type == EClipType::Horizontal ? panel->baseClipRegion().z : panel->baseClipRegion().w;
}
void TweenClipValue::SetValue(float size) {
  auto* const panel = object().Get<engine::UI::Panel>();
  if (!panel) return;
  engine::Vector4 region = panel->baseClipRegion();
  (type == EClipType::Horizontal ? region.z : region.w) = std::nearbyint(size);
  panel->SetBaseClipRegion(region);
}

TweenUILabelValue& TweenUILabelValue::Begin(SceneObject& object, float duration, float curValue, float targetValue) {
  // The number is kept here because value() returns it instead of reading the label's text.
  object.GetOrAdd<TweenUILabelValue>().shown_ = curValue;
  return TweenOf::Begin(object, duration, targetValue);
}
void TweenUILabelValue::SetValue(float value) {
  shown_ = value;
  object().GetOrAdd<engine::UI::Label>().SetText(core::FormatText("{0:f0}", {value}));
}
