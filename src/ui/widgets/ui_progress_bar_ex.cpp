/*
 * Draws a bar whose one value is spread over count_ stacked bars, and turns points and drags into
 * values. ForceUpdate is the way in for drawing: UpdateFg works out from shown_ which bar is the
 * upper one and how full it is, and SetFgProgress gives each part its sprite and fill. With one
 * bar only the foreground is used; with more, mAssistantFG is the upper bar and the foreground
 * becomes the full bar beneath it.
 */
#include "ui/widgets/ui_progress_bar_ex.h"

#include "engine/graphics/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/tweens.h"

using engine::Vector2;
using engine::Vector3;
using engine::UI::Sprite;

void UIProgressBarEx::SetCount(int count) {
  count_ = count;
  ForceUpdate();
}
// A fifth is stretched to the range of a whole bar: a value of 0.7 leaves about 0.1 after three
// fifths, which gives 0.5.
float UIProgressBarEx::cur_value() const {
  return std::fmod(value(), 0.2f) * 5;
}
engine::Camera* UIProgressBarEx::cachedCamera() const {
  const auto* const camera = engine::UI::TouchCamera::ForLayer(object().layer);
  return camera ? camera->object().Get<engine::Camera>() : nullptr;
}

// Meets the ray through the point with the plane of the bar. Without a camera, or with a ray that
// runs along the plane or meets it only behind its origin, the present value is returned, so that
// a caller changes nothing.
float UIProgressBarEx::ScreenToValue(Vector2 screenPos) const {
  const engine::Camera* const camera = cachedCamera();
  if (!camera) return value();
  const engine::Ray ray = camera->ScreenToRay(screenPos);
  const Vector3 away = transform().forward();
  const float towards = Dot(ray.direction, away);
  const float distance = towards == 0 ? -1 : Dot(transform().position() - ray.origin, away) / towards;
  if (distance < 0) return value();
  const Vector3 local = transform().ToLocal(ray.At(distance));
  return LocalToValue({local.x, local.y});
}
// The share of the way between the sides of the foreground, not clamped: with sides at -100 and
// 100, a point at 50 gives 0.75, or 0.25 when inverted.
float UIProgressBarEx::LocalToValue(Vector2 localPos) const {
  if (!foreground) return value();
  const engine::Vector4 at = foreground->sides();
  const float share = isHorizontal() ? (localPos.x - at.x) / (at.z - at.x) : (localPos.y - at.y) / (at.w - at.y);
  return isInverted() ? 1 - share : share;
}
void UIProgressBarEx::OnPan(Vector2 delta) {
  if (!enabled()) return;
  const float way = isHorizontal() ? delta.x : delta.y;
  SetValue(value() + (isInverted() ? -way : way));
}

void UIProgressBarEx::OnStart() {
  ProgressBar::OnStart();
  // A list of one sprite leaves the shared name as it is.
  if (str_fgList.size() > 1) str_fgBg = str_fgList.back();
}

void UIProgressBarEx::ForceUpdate() {
  dirty_ = false;
  UpdateFg();
  PlaceThumb(shown_);
}

void UIProgressBarEx::UpdateFg() {
  const auto show = [](engine::Component* part, bool visible) {
    if (part) part->object().SetActive(visible);
  };
  show(mAssistantFG.get(), count_ > 1);
  if (count_ < 2) {
    show(foreground.get(), true);
    show(coutLab.get(), false);
    return SetFgProgress(foreground.get(), shown_, count_);
  }
  const float bars = shown_ * static_cast<float>(count_);
  // Rounding up keeps a bar that is just full as the upper one. With 3 bars and shown_ at 0.5,
  // bars is 1.5, index 2 and progress 0.5; at 1 the index is 3 and progress 1, not an empty fourth
  // bar.
  const int index = static_cast<int>(std::ceil(bars));
  const float progress = shown_ > 0 ? bars - static_cast<float>(index - 1) : 0;
  show(foreground.get(), index > 1);
  show(coutLab.get(), index > 1);
  if (index > 1) {
    if (coutLab) coutLab->SetText(std::to_string(index));
    SetFgProgress(foreground.get(), 1, index - 1);
  }
  // This has to come after the foreground: both calls set the width of mAssistantBG, and the tween
  // below must start from the one for the upper bar.
  SetFgProgress(mAssistantFG.get(), progress, index);
  if (!mAssistantBG || !foreground) return;
  const float width = std::trunc(progress * static_cast<float>(foreground->width()));
  engine::UI::TweenWidth::Begin(mAssistantBG->object(), 0.2f, width);
}

// The list runs from the top down while index counts from the bottom: of 3 bars, index 3 takes
// entry 0 and index 2 entry 1. The lowest prefers the shared name. Null means that the list is too
// short.
const std::string* UIProgressBarEx::GetSpriteName(int index) const {
  if (index <= 1 && !str_fgBg.empty()) return &str_fgBg;
  const int place = count_ - index;
  return place >= 0 && static_cast<std::size_t>(place) < str_fgList.size()
             ? &str_fgList[static_cast<std::size_t>(place)]
             : nullptr;
}

// Without a sprite or a name for it nothing changes, not even the fill.
void UIProgressBarEx::SetFgProgress(engine::UI::Widget* fg, float progress, int index) {
  auto* const sprite = dynamic_cast<Sprite*>(fg);
  const std::string* const name = sprite ? GetSpriteName(index) : nullptr;
  if (!name) return;
  sprite->SetSpriteName(*name);
  ShowPart(*sprite, 0, progress);
  // What follows begins half-way between the full bar, of the usual length, and the new value.
  constexpr float kUsualLength = 360;
  const bool filled = sprite->type() == engine::UI::UIBasicSprite::Type::Filled;
  if (auto* const behind = dynamic_cast<Sprite*>(mAssistantBG.get()); behind && filled && isHorizontal()) {
    // A progress of 0.5 starts it at 270, half-way between 360 and 180.
    behind->SetWidth(static_cast<int>((progress + 1) * kUsualLength * 0.5f));
  }
}
