/*
 * Makes a gesture object and a joystick that outlive scene loads, and turns what they report into
 * camera movement and events for the game. OnInit must run first, as it creates both and adds the
 * listeners. The start of a touch decides whether it belongs to the interface, and later swipes
 * and pinches ask that flag. Joystick moves take their own path through a filter on Active and on
 * the joystick's identity.
 */
#include "entity/control/joystick_input.h"

#include "engine/clock.h"
#include "engine/device/gestures.h"
#include "engine/device/virtual_joystick.h"
#include "engine/scene/scene.h"
#include "engine/ui/root.h"
#include "engine/ui/touch_camera.h"
#include "world/camera/tp_camera.h"

namespace Game::Common {

using engine::Gesture;
using engine::Vector2;
using engine::VirtualJoystick;

namespace {

template <class T>
T& MakeKept(const char* name) {
  auto& object = engine::Scene::Create(name);
  object.KeepAcrossLoads();
  return object.Add<T>();
}

/// Away from journeys, the camera takes a speed and turns for the length of the frame. This is the speed at which the
/// finger turns it as far in frames of any length as in those of a sixtieth of a second.
Vector2 TurnOf(const TPCamera& camera, Vector2 way) {
  // At 30 frames a second this is 2, so a swipe of 10 is passed on as 5. A frame without length
  // leaves the swipe as it is, which avoids a division by zero.
  const float frames = 60 * engine::Clock::delta();
  return camera.cameraView() == TPCamera::ECameraView::JourneyView || frames <= 0 ? way : way * (1 / frames);
}

}  // namespace

// A scene load does not remove the kept objects, so they are destroyed here. Before OnInit there
// are none.
JoystickInput::~JoystickInput() {
  if (gestureInput_) gestureInput_->object().Destroy();
  if (virtualJoystick_) virtualJoystick_->object().Destroy();
}

void JoystickInput::OnInit() {
  auto& gestures = MakeKept<engine::Gestures>("GestureInput");
  gestureInput_ = &gestures;
  gestures.threshold = engine::UI::TouchCamera::DragBegins();  // maps and buttons hear the same clicks
  gestures.touchStart.Add(engine::Bind<&JoystickInput::OnTouchStart>(this));
  gestures.touchUp.Add(engine::Bind<&JoystickInput::OnTouchUp>(this));
  gestures.swipeStart.Add(engine::Bind<&JoystickInput::OnSwipeStart>(this));
  gestures.swipe.Add(engine::Bind<&JoystickInput::OnSwipe>(this));
  gestures.swipeEnd.Add(engine::Bind<&JoystickInput::OnSwipeEnd>(this));
  gestures.pinchIn.Add(engine::Bind<&JoystickInput::OnPinchIn>(this));
  gestures.pinchOut.Add(engine::Bind<&JoystickInput::OnPinchOut>(this));

  virtualJoystick_ = &MakeKept<VirtualJoystick>("VirtualJoystick");
  virtualJoystick_->speed = {3, 3};
  ListenToJoystick();
}

void JoystickInput::ListenToJoystick() {
  using Move = VirtualJoystick::Move;
  // The joystick events are shared by all joysticks, hence the comparison with our own. Active is
  // tested at each move, so switching it works without adding the listeners again.
  const auto when = [this](auto tell) {
    return engine::Delegate<const Move&>::While(this, [this, tell](const Move& move) {
      if (Active && move.joystick == virtualJoystick_) tell(*this, move);
    });
  };
  VirtualJoystick::moveStart.Add(when([](JoystickInput& self, const Move&) { self.OnMoveStartHandler(); }));
  VirtualJoystick::move.Add(when([](JoystickInput& self, const Move& move) {
    // The joystick's y becomes z, so {0.6, 0.8} arrives as {0.6, 0, 0.8} on the ground plane.
    self.OnMoveHandler({move.axis.x, 0, move.axis.y});
  }));
  VirtualJoystick::moveEnd.Add(when([](JoystickInput& self, const Move&) { self.OnMoveEndHandler(); }));
}

bool JoystickInput::isMoving() const {
  return virtualJoystick_ && virtualJoystick_->moving();
}
bool JoystickInput::IsScreenPointInUI() {
  return engine::Input::pointerOverUi();
}

void JoystickInput::OnTouchStart(const Gesture& gesture) {
  gestureStartInUI_ = IsScreenPointInUI();
  // Stays true only until a swipe starts. A second finger or a start on the interface rules the
  // click out at once.
  click_ = !gestureStartInUI_ && gesture.fingers == 1;
}
// A lift over the interface leaves both flags alone; the next start sets them anew. A touch from
// the interface that is lifted over the scene clears its flag but is no click, as click_ was false
// from the start. Active is not asked here.
void JoystickInput::OnTouchUp(const Gesture& gesture) {
  if (IsScreenPointInUI()) return;
  gestureStartInUI_ = false;
  if (click_ && !gesture.canceled) OnClickHandler(gesture.position);
}

bool JoystickInput::MayTurn(const Gesture& gesture) const {
  return enableRotation && !gestureStartInUI_ && gesture.fingers == 1 && Active;
}
void JoystickInput::OnSwipe(const Gesture& gesture) {
  if (!MayTurn(gesture) || IsScreenPointInUI()) return;
  const Vector2 way = gesture.swipe * engine::UI::Root::pixelScale();  // the land goes as far on a screen of any size
  if (auto* const camera = TPCamera::Find()) camera->OnSwipeHandler(TurnOf(*camera, way));
  OnSwipeHandler(way);
}
// Does not ask whether the finger is now over the interface, so a turn that ends on a button still
// reaches the camera as ended.
void JoystickInput::OnSwipeEnd(const Gesture& gesture) {
  auto* const camera = TPCamera::Find();
  if (camera && MayTurn(gesture)) camera->OnSwipeEndHandler(gesture.swipe);
}

void JoystickInput::OnPinchIn(const Gesture& gesture) {
  Zoom(-gesture.pinch);
}
void JoystickInput::OnPinchOut(const Gesture& gesture) {
  Zoom(gesture.pinch);
}
// Takes a negative step for fingers that close and a positive one for fingers that spread. One
// finger on the interface is enough to stop it, and so is a dragged joystick that somebody listens
// to, since one of the two fingers is then steering.
void JoystickInput::Zoom(float step) {
  const bool steers = isMoving() && OnMoveHandler && !OnMoveHandler.gone();  // else that is a finger like any other
  const bool isOverUi = std::ranges::any_of(
      engine::Input::touches, [](const engine::Input::Touch& touch) { return engine::Input::IsOverUi(&touch); });
  if (!Active || isOverUi || steers || gestureStartInUI_) return;
  // Scaled once for both receivers: 20 pixels at a scale of 0.5 reach the camera and the event as
  // 10.
  step *= engine::UI::Root::pixelScale();
  if (auto* const camera = TPCamera::Find()) camera->ScrollDistance(step);
  OnPinchHandler(step);
}

}  // namespace Game::Common
