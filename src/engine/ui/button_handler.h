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
  /// Whoever hears of a click sees the button at its usual size, and may give it another one.
  void BeforeClick();
  void AfterClick();
  void OnPress(bool isPressed);
  void OnDisable();
  void PlaySound();

 private:
  void Scale(bool isPressed);
  void Return();
  void ClickTween(Vector3 scale, std::function<void()> then);
  void StayAsItIs();
  Vector3 PressedScale() const { return engine::Scale(*restScale_, clickPressed); }
  void Sound();

  Ptr<Button> button_;
  Ptr<SceneObject> tweenObject_;
  Ptr<TweenScale> tween_;              // last started
  std::optional<Vector3>& restScale_;  // while it has another one; the button's, whose copies need it
  Vector3 shownScale_;                 // before the click that is being told
  bool isPressing_ = false, wasPressed_ = false;
};

}  // namespace engine::UI
