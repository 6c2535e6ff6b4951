#include "engine/ui/tweens.h"

#include "engine/ui/basic_sprite.h"
#include "engine/ui/table.h"

namespace engine::UI {

TweenPosition& TweenPosition::Begin(SceneObject& object, float duration, Vector3 to, bool worldSpace) {
  object.GetOrAdd<TweenPosition>().worldSpace = worldSpace;
  return Begin(object, duration, to);
}
Vector3 TweenPosition::PlaceOf(const SceneObject& object, bool worldSpace) {
  return worldSpace ? object.transform().position() : object.transform().localPosition;
}
void TweenPosition::Place(SceneObject& object, Vector3 place, bool worldSpace) {
  Transform& transform = object.transform();
  if (worldSpace) return transform.SetPosition(place);
  Widget* const widget = object.Get<Widget>();
  const Vector3 way = place - transform.localPosition;
  if (widget && widget->isAnchored()) widget->Move({way.x, way.y});
  transform.localPosition = place;
}

void TweenPosition::OnEnable() {
  isPlain_ = !object().Get<Widget>();
}
void TweenPosition::OnDisable() {
  TweenOf::OnDisable();
  isPlain_ = false;
}

void TweenScale::SetValue(Vector3 value) {
  transform().localScale = value;
  if (updateTable) RepositionAround(object());
}

float TweenAlpha::value() const {
  const Area* const area = object().Get<Area>();
  return area ? area->alpha() : 1;
}
void TweenAlpha::SetValue(float value) {
  if (Area* const area = object().Get<Area>()) area->SetAlpha(value);
}
Color TweenColor::value() const {
  const Widget* const widget = object().Get<Widget>();
  return widget ? widget->ownColor() : Color{1, 1, 1, 1};
}
void TweenColor::SetValue(Color value) {
  if (Widget* const widget = object().Get<Widget>()) widget->SetOwnColor(value);
}
float TweenWidth::value() const {
  const Widget* const widget = object().Get<Widget>();
  return widget ? static_cast<float>(widget->width()) : 0;
}
void TweenWidth::SetValue(float value) {
  if (Widget* const widget = object().Get<Widget>()) widget->SetWidth(static_cast<int>(std::lround(value)));
}
float TweenHeight::value() const {
  const Widget* const widget = object().Get<Widget>();
  return widget ? static_cast<float>(widget->height()) : 0;
}
void TweenHeight::SetValue(float value) {
  if (Widget* const widget = object().Get<Widget>()) widget->SetHeight(static_cast<int>(std::lround(value)));
}
float TweenFill::value() const {
  const UIBasicSprite* const sprite = object().Get<UIBasicSprite>();
  return sprite ? sprite->fillAmount() : 0;
}
void TweenFill::SetValue(float value) {
  if (UIBasicSprite* const sprite = object().Get<UIBasicSprite>()) sprite->SetFillAmount(value);
}

void TweenTransform::OnEnable() {
  position_ = transform().position();
  rotation_ = transform().rotation();
  scale_ = transform().localScale;
}
void TweenTransform::Sample(float time, bool finished) {
  if (!to) return;
  const float factor = Factor(time);
  const Vector3 start = from ? from->position() : position_, size = from ? from->localScale : scale_;
  transform().SetPosition(start * (1 - factor) + to->position() * factor);
  transform().localScale = size * (1 - factor) + to->localScale * factor;
  transform().SetRotation(Slerp(from ? from->rotation() : rotation_, to->rotation(), factor));
  if (finished && parentWhenFinished) transform().SetParent(to.get());
}

}  // namespace engine::UI
