#include "engine/ui/button_handler.h"

#include "engine/ui/button.h"
#include "engine/ui/tweens.h"

namespace engine::UI {

ButtonHandler::ButtonHandler(Button& button, SceneObject* tweenObject)
    : button_(&button), tweenObject_(tweenObject), restScale_(button.usualScale_) {
  button.onClick.Add(Bind<&ButtonHandler::OnClick>(this));
}

void ButtonHandler::OnClick() {
  if (trigger == Trigger::OnClick) Sound();
}
void ButtonHandler::OnPress(bool isPressed) {
  Scale(isPressed);
  if (trigger == Trigger::OnPress) {
    if (std::exchange(wasPressed_, isPressed) != isPressed && isPressed) Sound();
  } else if (trigger == Trigger::OnRelease && !isPressed) {
    Sound();
  }
}
void ButtonHandler::OnDisable() {
  if (!restScale_) return;
  if (tweenObject_) tweenObject_->transform().localScale = *restScale_;
  StayAsItIs();
}

void ButtonHandler::Scale(bool isPressed) {
  if (!button_ || !button_->clickIsScale) return;
  isPressing_ = isPressed;
  if (!button_->isEnabled() || !tweenObject_) return;
  if (isPressed) {
    const auto* const tween = tweenObject_->Get<TweenScale>();
    const bool isOnTheWay = tween && tween->enabled();
    if (!restScale_) restScale_ = isOnTheWay ? tween->to : tweenObject_->transform().localScale;
    ClickTween(PressedScale(), [this] {
      if (!isPressing_) Return();
    });
  } else if (tween_ && !tween_->enabled()) {
    Return();
  }
}
void ButtonHandler::Return() {
  if (!restScale_ || !tweenObject_) return;
  if (tweenObject_->transform().localScale != PressedScale()) return StayAsItIs();  // somebody has changed it
  ClickTween(*restScale_, [this] { restScale_.reset(); });
}
void ButtonHandler::ClickTween(Vector3 scale, std::function<void()> then) {
  tween_ = &TweenScale::Begin(*tweenObject_, clickDuration, scale);
  tween_->method = Tweener::Method::EaseInOut;
  tween_->ClearOnFinished();
  tween_->AddOnFinishedOnce(Event<>::Handler::While(this, std::move(then)));
}
void ButtonHandler::StayAsItIs() {
  if (tween_) tween_->SetEnabled(false);
  restScale_.reset();
}

void ButtonHandler::BeforeClick() {
  if (!restScale_ || !tweenObject_) return;
  shownScale_ = std::exchange(tweenObject_->transform().localScale, *restScale_);
}
void ButtonHandler::AfterClick() {
  if (!restScale_ || !tweenObject_) return;
  Vector3& scale = tweenObject_->transform().localScale;
  if (scale != *restScale_) return StayAsItIs();
  scale = shownScale_;
}

void ButtonHandler::Sound() {
  if (!button_) return;
  if (delay <= 0) return PlaySound();
  Started = false;
  IsPlayer = true;
}
void ButtonHandler::PlaySound() {
  if (OnUISoundPlay && button_) OnUISoundPlay(button_->audioType);
}

}  // namespace engine::UI
