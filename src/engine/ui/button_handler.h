#pragma once

#include <functional>

#include "engine/object.h"
#include "engine/scene/scene_object.h"

namespace engine::UI {

class Button;
class TweenScale;

/// What every button does when pressed: it shrinks a little, if it is to, and sounds.
class ButtonHandler final : public Object {
 public:
  enum class Trigger { OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease, Custom, OnEnable, OnDisable };

  ButtonHandler(Button& button, SceneObject* tweenObject);

  Vector3 clickPressed{0.95f, 0.95f, 0.95f};  // the scale while pressed, as a share of the one at rest
  float clickDuration = 0.15f;                // seconds
  /// Plays the sound of that audio type. A hook, since the widget toolkit knows no sheets; the sound manager sets it.
  static inline std::function<void(int audioType)> OnUISoundPlay;
  Trigger trigger = Trigger::OnClick;
  float delay = 0;  // seconds; with one, the sound is only noted in Started and IsPlayer
  bool Started = false, IsPlayer = false;

  bool canPlay() const { return !!button_; }
  void OnClick();
  void OnPress(bool isPressed);
  void OnDisable();
  void PlaySound();

 private:
  void TakeRestScale();
  void Scale(bool isPressed);
  void ClickTween(bool isPressed);
  void Sound();

  Ptr<Button> button_;
  Ptr<SceneObject> tweenObject_;
  Ptr<TweenScale> tween_;  // last started
  std::optional<Vector3> restScale_;
  bool isPressing_ = false, wasPressed_ = false;
};

}  // namespace engine::UI
