#include "engine/ui/button_handler.h"

#include "engine/ui/button.h"
#include "engine/ui/tweens.h"

namespace engine::UI {

ButtonHandler::ButtonHandler(Button& button, SceneObject* tweenObject) : button_(&button), tweenObject_(tweenObject) {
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
  if (!button_ || !button_->clickIsScale || !restScale_ || !tween_) return;
  if (tweenObject_) tweenObject_->transform().localScale = *restScale_;
  tween_->SetEnabled(false);
}

void ButtonHandler::TakeRestScale() {
  if (!restScale_ && tweenObject_) restScale_ = tweenObject_->transform().localScale;
}
void ButtonHandler::Scale(bool isPressed) {
  if (!button_ || !button_->clickIsScale) return;
  isPressing_ = isPressed;
  if (!button_->isEnabled()) return;
  if (isPressed) {
    TakeRestScale();
    ClickTween(true);
    if (tween_) {
      tween_->AddOnFinishedOnce(Event<>::Handler::While(this, [this] {
        if (!isPressing_) ClickTween(false);
      }));
    }
  } else if (tween_ && !tween_->enabled()) {
    ClickTween(false);
  }
}
void ButtonHandler::ClickTween(bool isPressed) {
  if (!tweenObject_ || !restScale_) return;
  const Vector3 scale = isPressed ? engine::Scale(*restScale_, clickPressed) : *restScale_;
  tween_ = &TweenScale::Begin(*tweenObject_, clickDuration, scale);
  tween_->method = Tweener::Method::EaseInOut;
  tween_->ClearOnFinished();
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
