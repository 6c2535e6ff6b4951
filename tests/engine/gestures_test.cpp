#include "engine/device/gestures.h"
#include "engine/device/screen.h"
#include "engine/device/virtual_joystick.h"
#include "tests/support/world.h"

namespace engine {
namespace {

class GestureTest : public support::World {
 protected:
  using Phase = Input::Touch::Phase;

  GestureTest() { Screen::SetResolution(1920, 1080, false); }
  ~GestureTest() override { Input::touches.clear(); }
  static void Touch(std::vector<Input::Touch> touches) {
    Input::touches = std::move(touches);
    Frames(1);
  }

  std::string told_;
};

TEST_F(GestureTest, FingersSwipeAndPinch) {
  Gestures& gestures = Scene::Create("gestures").Add<Gestures>();
  float moved = 0, pinched = 0;
  const auto note = [&](const char* what) {
    return Delegate<const Gesture&>::While(&gestures, [this, what](const Gesture&) { told_ += what; });
  };
  gestures.touchStart.Add(note("( "));
  gestures.touchUp.Add(note(") "));
  gestures.swipeStart.Add(note("swipe "));
  gestures.swipeEnd.Add(note("end "));
  gestures.pinchIn.Add(note("in "));
  gestures.pinchOut.Add(note("out "));
  gestures.pinchEnd.Add(note("pinched "));
  gestures.swipe.Add(Delegate<const Gesture&>::While(&gestures, [&](const Gesture& g) { moved += g.swipe.x; }));
  gestures.pinchOut.Add(Delegate<const Gesture&>::While(&gestures, [&](const Gesture& g) { pinched += g.pinch; }));

  Touch({{0, {100, 100}, Phase::Began}});
  Touch({{0, {103, 100}, Phase::Moved}});  // a tremble
  Touch({{0, {103, 100}, Phase::Ended}});
  EXPECT_EQ(std::exchange(told_, {}), "( ) ");
  Touch({{0, {100, 100}, Phase::Began}});
  Touch({{0, {150, 100}, Phase::Moved}});
  Touch({{0, {170, 100}, Phase::Moved}});
  Touch({{0, {190, 100}, Phase::Ended}});  // where it has come since the last frame
  EXPECT_EQ(std::exchange(told_, {}), "( swipe end ) ");
  EXPECT_EQ(moved, 90);
  Touch({{0, {100, 100}, Phase::Began}, {1, {200, 100}, Phase::Began}});
  Touch({{0, {100, 100}, Phase::Stationary}, {1, {260, 100}, Phase::Moved}});
  Touch({{0, {100, 100}, Phase::Stationary}, {1, {230, 100}, Phase::Moved}});
  Touch({{0, {100, 100}, Phase::Stationary}, {1, {230, 100}, Phase::Ended}});
  EXPECT_EQ(told_, "( ( out in pinched ) ");
  EXPECT_EQ(pinched, 60);
}

TEST_F(GestureTest, AJoystickAppearsUnderTheFinger) {
  VirtualJoystick& stick = Scene::Create("stick").Add<VirtualJoystick>();
  stick.speed = {3, 3};
  Vector2 value;
  const auto note = [&](const char* what) {
    return Delegate<const VirtualJoystick::Move&>::While(&stick, [&, what](const VirtualJoystick::Move& move) {
      told_ += what;
      value = move.value;
    });
  };
  VirtualJoystick::moveStart.Add(note("start "));
  VirtualJoystick::move.Add(note("move "));
  VirtualJoystick::moveEnd.Add(note("end "));
  const auto right = static_cast<float>(Screen::width) - 10;
  Touch({{0, {right, 100}, Phase::Began}});  // outside of its area
  Touch({{0, {right - 90, 100}, Phase::Moved}});
  Touch({});
  EXPECT_EQ(told_, "");
  Touch({{-1, {200, 200}, Phase::Began}});  // the mouse
  Touch({{-1, {250, 200}, Phase::Moved}});
  EXPECT_EQ(value, (Vector2{1.5f, 0}));
  Touch({{-1, {200, 900}, Phase::Moved}});
  EXPECT_EQ(value, (Vector2{0, 3}));
  Touch({{-1, {200, 900}, Phase::Ended}});
  EXPECT_EQ(told_, "start move move end ");
}

}  // namespace
}  // namespace engine
