#include "engine/ui/progress_bar.h"

#include "engine/clock.h"
#include "engine/ui/basic_sprite.h"
#include "engine/ui/collider.h"

namespace engine::UI {

float ProgressBar::Stepped(float value) const {
  if (numberOfSteps < 2) return value;
  const auto steps = static_cast<float>(numberOfSteps - 1);
  return std::nearbyint(value * steps) / steps;
}
float ProgressBar::value() const {
  return Stepped(value_);
}
void ProgressBar::SetValue(float value) {
  const float before = this->value();
  value_ = Clamp01(value);
  if (this->value() == before) return;
  dirty_ = true;
  if (speed <= 0) {
    shown_ = this->value();
    ForceUpdate();
  }
  TellChange();
}
void ProgressBar::TellChange() {
  ProgressBar* const before = std::exchange(current_, this);
  if (object().active()) onChange();
  current_ = before;
}
void ProgressBar::Reset() {
  shown_ = 0;
  ForceUpdate();
}
void ProgressBar::SetFillDirection(FillDirection direction) {
  if (std::exchange(fillDirection_, direction) != direction) ForceUpdate();
}

float ProgressBar::alpha() const {
  return foreground ? foreground->alpha() : background ? background->alpha() : 1;
}
void ProgressBar::SetAlpha(float alpha) {
  for (Widget* part : {foreground.get(), background.get(), thumb ? thumb->object().Get<Widget>() : nullptr}) {
    if (!part) continue;
    part->SetAlpha(alpha);
    if (BoxCollider* const collider = part->object().Get<BoxCollider>()) collider->SetEnabled(alpha > 0.001f);
  }
}

void ProgressBar::OnStart() {
  if (dirty_) shown_ = value();  // else it was placed before its first frame
  ForceUpdate();
  if (!current_) TellChange();
}
void ProgressBar::OnUpdate() {
  const float way = value() - shown_, step = speed * Clock::delta();
  if (way == 0 && !dirty_) return;
  shown_ = speed <= 0 || std::abs(way) <= step ? value() : shown_ + (way > 0 ? step : -step);
  ForceUpdate();
}

void ProgressBar::ForceUpdate() {
  dirty_ = false;
  ShowPart(0, shown_);
  PlaceThumb(shown_);
}

void ProgressBar::ShowPart(Widget& bar, float from, float to) const {
  auto* const sprite = dynamic_cast<UIBasicSprite*>(&bar);
  if (sprite && sprite->type() == UIBasicSprite::Type::Filled && from == 0) {
    if (sprite->fillDirection() <= UIBasicSprite::FillDirection::Vertical) {
      sprite->SetFillDirection(isHorizontal() ? UIBasicSprite::FillDirection::Horizontal
                                              : UIBasicSprite::FillDirection::Vertical);
      sprite->SetInvert(isInverted());
    }
    return sprite->SetFillAmount(to);
  }
  if (isInverted()) std::tie(from, to) = std::pair(1 - to, 1 - from);
  bar.SetDrawRegion(isHorizontal() ? Vector4{from, 0, to, 1} : Vector4{0, from, 1, to});
}

void ProgressBar::PlaceThumb(float share) {
  const Widget* const track = foreground ? foreground.get() : background.get();
  if (!thumb || !track) return;
  Vector4 at = track->sides();
  if (const auto* const sprite = dynamic_cast<const UIBasicSprite*>(track)) {
    const Vector4 edge = sprite->border();
    at = {at.x + edge.x, at.y + edge.y, at.z - edge.z, at.w - edge.w};
  }
  if (isInverted()) share = 1 - share;
  const Vector3 point{isHorizontal() ? Lerp(at.x, at.z, share) : (at.x + at.z) / 2,
                      isHorizontal() ? (at.y + at.w) / 2 : Lerp(at.y, at.w, share), 0};
  SetThumbPosition(track->transform().ToWorld(point));
}
void ProgressBar::SetThumbPosition(Vector3 worldPos) {
  if (!thumb) return;
  const Transform* const parent = thumb->parent();
  const Vector3 place = parent ? parent->ToLocal(worldPos) : worldPos;
  thumb->localPosition = {std::nearbyint(place.x), std::nearbyint(place.y), thumb->localPosition.z};
}

}  // namespace engine::UI
