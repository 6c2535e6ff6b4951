#include "engine/ui/button.h"

#include "engine/physics/box_collider.h"
#include "engine/ui/sprite.h"
#include "engine/ui/tweens.h"

namespace engine::UI {

bool Button::isEnabled() const {
  const BoxCollider* const collider = object().Get<BoxCollider>();
  return enabled() && (!collider || collider->enabled());
}
void Button::SetIsEnabled(bool enabled) {
  if (enabled == isEnabled()) return;
  if (BoxCollider* const collider = object().Get<BoxCollider>()) {
    collider->SetEnabled(enabled);
  } else {
    SetEnabled(enabled);
  }
  if (!enabled && handler_) handler_->OnDisable();
  SetState(enabled ? State::Normal : State::Disabled, false);
}
ButtonHandler& Button::handler() {
  if (!handler_) handler_ = std::make_unique<ButtonHandler>(*this, tweenTarget ? tweenTarget.get() : &object());
  return *handler_;
}
Widget* Button::target() const {
  return (tweenTarget ? *tweenTarget : object()).Get<Widget>();
}

void Button::OnCreate() {
  if (usualScale_) TweenScale::Begin(tweenTarget ? *tweenTarget : object(), 0, *std::exchange(usualScale_, {}));
  if (state_ != State::Disabled) SetState(State::Normal, true);
}
void Button::OnStart() {
  // A copy of a button that was pressed would sound for that one as well.
  for (const Event<>::Handler& handler : onClick.handlers()) {
    const auto* const sound = dynamic_cast<const ButtonHandler*>(handler.base());
    if (sound && sound != handler_.get()) onClick.Remove(handler);
  }
  if (!isEnabled()) SetState(State::Disabled, true);
}
void Button::OnDisable() {
  if (handler_) handler_->OnDisable();
  if (state_ != State::Disabled) SetState(State::Normal, true);
}
void Button::OnHover(bool over) {
  if (isEnabled() && state_ != State::Pressed) SetState(over ? State::Hover : State::Normal, false);
}
void Button::OnPress(bool isPressed) {
  handler().OnPress(isPressed);
  if (isEnabled()) SetState(isPressed ? State::Pressed : State::Normal, false);
  onPress(isPressed);
}
void Button::OnClick() {
  if (!isEnabled()) return;
  const Ptr<ButtonHandler> size(&handler());
  size->BeforeClick();
  // Handlers see the colour that it is about to have again, and may give it another one.
  const Ptr<Widget> widget = target();
  const Ptr<TweenColor> fade = widget ? widget->object().Get<TweenColor>() : nullptr;
  const bool fades = fade && fade->enabled();
  const Color shown = fades ? widget->ownColor() : Color(), usual = fades ? fade->to : Color();
  if (fades) widget->SetOwnColor(usual);
  onClick();
  if (size) size->AfterClick();
  if (!fades || !widget || !fade) return;
  widget->ownColor() == usual ? widget->SetOwnColor(shown) : fade->SetEnabled(false);
}

void Button::SetState(State state, bool instant) {
  Widget* const widget = target();
  const State before = std::exchange(state_, state);
  if (before == state || !widget) return;
  const Color tints[] = {{1, 1, 1, 1}, hover, pressed, disabledColor}, tint = tints[static_cast<int>(state)];
  const std::string none, *const names[] = {&none, &hoverSprite, &pressedSprite, &disabledSprite};
  // What the state before has not changed is usual.
  const auto* const fade = widget->object().Get<TweenColor>();
  const bool first = !usualColor_, fades = fade && fade->enabled();
  const Color shown = !fades ? widget->ownColor() : fade->forward() ? fade->to : fade->from;
  if (first || tints[static_cast<int>(before)] == tints[0]) usualColor_ = shown;
  const Color color{usualColor_->r * tint.r, usualColor_->g * tint.g, usualColor_->b * tint.b, usualColor_->a * tint.a};
  if (!(color == shown)) TweenColor::Begin(widget->object(), instant ? 0 : duration, color);

  auto* const sprite = dynamic_cast<Sprite*>(widget);
  if (!sprite) return;
  if (first || names[static_cast<int>(before)]->empty()) usualSprite_ = sprite->spriteName();
  const std::string& name = *names[static_cast<int>(state)];
  sprite->SetSpriteName(name.empty() ? usualSprite_ : name);
}

void ButtonMotion::Go(Vector3 offset, Vector3 scale) {
  SceneObject& target = tweenTarget ? *tweenTarget : object();
  isAway_ = !(offset == Vector3() && scale == kOne);
  const auto run = [this](Tweener& tween, std::optional<Vector3>& rest) {
    tween.method = Tweener::Method::EaseInOut;
    tween.AddOnFinishedOnce(Event<>::Handler::While(this, [this, &rest] {
      if (!isAway_) rest.reset();  // from now on others may put it elsewhere
    }));
  };
  if (!(hoverOffset == pressedOffset && hoverOffset == Vector3())) {
    if (!place_) place_ = target.transform().localPosition;
    run(TweenPosition::Begin(target, duration, *place_ + offset), place_);
  }
  if (!(hoverScale == pressedScale && hoverScale == kOne)) {
    if (!scale_) scale_ = target.transform().localScale;
    run(TweenScale::Begin(target, duration, Scale(*scale_, scale)), scale_);
  }
}
void ButtonMotion::OnHover(bool over) {
  over_ = over;
  Go(over ? hoverOffset : Vector3(), over ? hoverScale : kOne);
}
void ButtonMotion::OnPress(bool isPressed) {
  Go(isPressed ? pressedOffset : over_ ? hoverOffset : Vector3(), isPressed ? pressedScale : over_ ? hoverScale : kOne);
}
void ButtonMotion::OnDisable() {
  SceneObject& target = tweenTarget ? *tweenTarget : object();
  if (place_) TweenPosition::Begin(target, 0, *place_);
  if (scale_) TweenScale::Begin(target, 0, *scale_);
  place_ = scale_ = std::nullopt;
  over_ = false;
}

}  // namespace engine::UI
