/*
 * Checks which object a touch reaches and what buttons, sliders and triggers then do. Click, Drag,
 * Hold and Touch play input through the widget fixture and run frames, while handlers note what
 * arrives in a string or counter that the test compares. Many tests change a widget between two
 * touches, or in the middle of one, because a button must return to the look, size and place it
 * was last given. Static state such as Screen::dpi and ButtonHandler::OnUISoundPlay is put back by
 * the tests that set it.
 */
#include "engine/physics/box_collider.h"
#include "engine/ui/button.h"
#include "engine/ui/draw_call.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/play_tween.h"
#include "engine/ui/scroll_bar.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui_long_press_trigger.h"
#include "tests/support/widgets.h"

namespace engine::UI {
namespace {

using Type = UIBasicSprite::Type;
using Widgets = WidgetTest<>;

TEST_F(Widgets, TouchesReachWhatTheyHit) {
  Widget &back = Add<Widget>("back"), &front = Add<Widget>("front", {30, 0, 0}),
         &aside = Add<Widget>("aside", {300, 0, 0});
  front.SetDepth(1);
  std::string heard;
  for (Widget* widget : {&back, &front, &aside}) {
    widget->object().Add<BoxCollider>();
    EventListener& listener = EventListener::Get(widget->object());
    // Makes a handler that adds the object's name and the given word, so the final string also
    // shows the order of the events.
    const auto note = [&heard](const char* what) {
      return [&heard, what](SceneObject& of) { heard += of.name + what; };
    };
    listener.onClick.Add(note(" clicked "));
    listener.onDoubleClick.Add(note(" twice "));
    listener.onLongPress.Add(note(" long "));
    listener.onDragEnd.Add(note(" dragged "));
    listener.onDrop.Add(
        [&](SceneObject& on, SceneObject& dragged) { heard += on.name + " got " + dragged.name + " "; });
    listener.onSelect.Add([&](SceneObject& of, bool on) { heard += of.name + (on ? "+ " : "- "); });
  }
  Frames(1);
  Click(front.object());
  Click(front.object());
  // The second click is reported as a click and then as a double click. Selection is reported
  // once, as front keeps it.
  EXPECT_EQ(std::exchange(heard, ""), "front+ front clicked front clicked front twice ");
  // Front stands at 30, so 270 more ends on aside at 300. The dragged one hears of the end before
  // the target hears of the drop, and there is no click.
  Drag(front.object(), {270, 0, 0});
  EXPECT_EQ(std::exchange(heard, ""), "front dragged aside got front ");
  Hold(aside.object(), 12);
  // A canceled touch gives no click, though the long press was already reported.
  Touch(Input::Touch::Phase::Canceled, aside.transform().position());
  EXPECT_EQ(std::exchange(heard, ""), "front- aside+ aside long ");
  Touch(Input::Touch::Phase::Began, aside.transform().position());
  // The 0.8 seconds pass in a single frame between began and ended, which must count as a click
  // and not as a long press.
  Touch(Input::Touch::Phase::Ended, aside.transform().position(), 0.8f);  // it was the frame that took long
  EXPECT_EQ(std::exchange(heard, ""), "aside clicked ");
  const float usual = std::exchange(Screen::dpi, 320);
  // At this density 15 is still a click and 25 is a drag. The first is also a double click, as the
  // click before it was a moment ago.
  for (const float way : {15.0f, 25.0f}) Drag(aside.object(), {way, 0, 0});
  EXPECT_EQ(std::exchange(heard, ""), "aside clicked aside twice aside dragged ")
      << "fingers are no smaller on dense screens";
  Screen::dpi = usual;
  EventListener::Get(aside.object()).SetEnabled(false);
  Click(aside.object());
  EXPECT_EQ(heard, "");
  EventListener::Get(aside.object()).SetEnabled(true);
  // The handlers refer to the local string. Clearing the selection here means that nothing is left
  // to be told after the test has ended.
  TouchCamera::Select(nullptr);  // while there is somebody to hear it
  EXPECT_EQ(heard, "aside- ");
}

TEST_F(Widgets, SmallButtonsAreEasierToHitThanTheyLook) {
  const auto add = [&](const char* name, Vector3 place, int size) -> Widget& {
    Widget& widget = Add<Widget>(name, place);
    widget.SetWidth(size);
    widget.SetHeight(size);
    widget.object().Add<BoxCollider>();
    return widget;
  };
  Widget &face = add("face", {}, 600), &list = add("list", {0, 200, 0}, 100);
  add("left", {-30, 0, 0}, 30).object().Add<Button>();
  add("right", {30, 0, 0}, 30).object().Add<Button>();
  add("large", {0, -150, 0}, 100).object().Add<Button>();
  add("below the list", {0, 140, 0}, 10).object().Add<Button>();
  // The listener makes the list something that takes touches itself. A button nearby must not draw
  // those away, while the face, which has no listener, gives way.
  list.object().Add<EventListener>();
  for (Widget* widget : {&face, &list}) widget->SetDepth(-1);
  Frames(1);
  // Places are in panel units, with the object expected on a wide screen and on an upright one. At
  // -2 the edge of "left" is 13 away and that of "right" 17, so the nearer one is hit. On the wide
  // screen 33 from the middle of a small button still hits and 36 does not. Upright, 55 from the
  // middle of "large" hits, while 64 from the middle of "right" is too far.
  const struct {
    float x, y;
    const char *wide, *upright;
  } cases[] = {
      {-30, 0, "left", "left"},   {-2, 0, "left", "left"},    {2, 0, "right", "right"},
      {30, 33, "right", "right"}, {30, 36, "face", "right"},  {30, 64, "face", "face"},
      {0, -95, "face", "large"},  {0, 152, "list", "list"},   {0, 120, "below the list", "below the list"},
      {-66, 0, "face", "left"},   {-30, -33, "left", "left"},
  };
  for (const bool upright : {false, true}) {
    if (upright) Screen::SetResolution(720, 1280, false);
    // The camera and the panel need a frame to follow the new resolution before places are turned
    // into screen points.
    Frames(1);
    for (const auto& each : cases) {
      const Vector3 point = eye.WorldToScreen(panel.transform().ToWorld({each.x, each.y, 0}));
      SceneObject* const hit = TouchCamera::Find({point.x, point.y});
      EXPECT_EQ(hit ? hit->name : "", upright ? each.upright : each.wide) << each.x << "," << each.y;
    }
  }
}

TEST_F(Widgets, ADoubleClickHitsNothingThatTheFirstClickHasBrought) {
  Widget &behind = Add<Widget>("behind"), &front = Add<Widget>("front");
  front.SetDepth(1);
  for (Widget* widget : {&behind, &front}) widget->object().Add<BoxCollider>();
  // Hiding the front one uncovers the widget behind it, just where the second touch of a double
  // click lands.
  EventListener::Get(front.object()).onClick.Add([](SceneObject& clicked) { clicked.SetActive(false); });
  int clicks = 0;
  EventListener::Get(behind.object()).onClick.Add([&](SceneObject& clicked) {
    ++clicks;
    clicked.SetActive(false);
  });
  const Vector3 place = behind.transform().position();
  for (const float frame : {0.05f, 1.0f}) {  // seconds; slow devices take longer than who clicks twice
    front.object().SetActive(true);
    // Lets enough time pass that the next click is not taken for the second of an earlier pair.
    Frames(8);
    // Aimed at the place of the one behind, but it hits the front one, which covers it.
    Click(behind.object());
    Touch(Input::Touch::Phase::Began, place, frame);
    Touch(Input::Touch::Phase::Ended, place);
    Input::touches.clear();
    EXPECT_EQ(clicks, 0) << frame;
  }
  Frames(8);
  // The front one is still hidden from the last round, so this click gets through and hides the
  // one behind as well.
  Click(behind.object());
  EXPECT_EQ(clicks, 1);
  // Nothing is left at this place, yet the touch still counts as over the UI for as long as it
  // lasts.
  Touch(Input::Touch::Phase::Began, behind.transform().position());
  EXPECT_TRUE(Input::pointerOverUi());  // nor does the world hear of the second one
  Touch(Input::Touch::Phase::Moved, behind.transform().position());
  EXPECT_TRUE(Input::pointerOverUi());
  Touch(Input::Touch::Phase::Ended, behind.transform().position());
  Frames(8);
  // After eight frames it is a touch of its own, so it belongs to the world.
  Touch(Input::Touch::Phase::Began, behind.transform().position());
  EXPECT_FALSE(Input::pointerOverUi());
  Touch(Input::Touch::Phase::Ended, behind.transform().position());
  behind.object().SetActive(true);  // the world has answered
  // Follows directly on a touch that the world received, so it is the second of a pair and must
  // not hit what appeared in between.
  Click(behind.object());
  EXPECT_EQ(clicks, 1);
}

TEST_F(Widgets, WhatWasScaledAwayTakesNoTouches) {
  Widget& aside = Add<Widget>("aside", {300, 0, 0});
  Panel& window = Add<Panel>("window");
  Widget &wall = Add<Widget>("wall", {}, &window.object()), &part = Add<Widget>("part");
  window.depth = 1;
  part.SetDepth(5);
  std::string heard;
  for (Widget* widget : {&aside, &wall, &part}) {
    widget->object().Add<BoxCollider>();
    EventListener::Get(widget->object()).onClick.Add([&](SceneObject& of) { heard += of.name + " "; });
  }
  Frames(1);
  Click(window.object());
  // Panels are compared before widgets: the wall wins through the depth 1 of its window, although
  // part has depth 5 in the other panel.
  EXPECT_EQ(std::exchange(heard, ""), "wall ");
  // A scale of zero cannot be inverted to bring a point into local space. Such colliders must drop
  // out instead of catching touches elsewhere.
  window.transform().localScale = part.transform().localScale = {};
  Frames(1);
  Click(aside.object());
  EXPECT_EQ(heard, "aside ");
}

TEST_F(Widgets, CollidersWithoutAWidgetLieBehindWhatIsBelowThem) {
  SceneObject& area = panel.object().AddChild("area");
  area.layer = root.layer;
  // Reaches 200 to each side, so at 150 it covers the back widget but not its own child, the
  // button. The back widget reaches 500, which is why 600 finds nothing.
  area.Add<BoxCollider>().size = {400, 400};
  Widget& button = Add<Widget>("button", {}, &area);
  Widget& back = Add<Widget>("back");
  back.SetWidth(1000);
  back.SetDepth(-1);
  for (Widget* widget : {&button, &back}) widget->object().Add<BoxCollider>();
  Frames(1);
  const auto at = [&](float x) {
    const SceneObject* const found = Panel::Find(panel.transform().ToWorld({x, 0, 0}), ~0u);
    return found ? found->name : "";
  };
  EXPECT_EQ(at(0), "button");
  EXPECT_EQ(at(150), "area");
  EXPECT_EQ(at(300), "back");
  EXPECT_EQ(at(600), "");
}

TEST_F(Widgets, APanelOutlivesWhatItsWidgetsMeetWith) {
  Sprite &a = AddSprite("plain", Type::Simple, 20, 20), &b = AddSprite("plain", Type::Simple, 20, 20);
  b.transform().SetParent(&a.transform());
  Frames(1);
  EXPECT_TRUE(b.drawCall());
  // b must leave a first, or each would be the parent of the other.
  b.transform().SetParent(&panel.transform());  // they change places
  a.transform().SetParent(&b.transform());
  a.SetAlpha(0.5f);
  b.SetAlpha(0.5f);
  Frames(1);
  // Its own 0.5 times the 0.5 of its new parent. As a byte that is 0.25 * 255 = 63.75, rounded to
  // 64.
  EXPECT_EQ(a.finalAlpha(), 0.25f);
  EXPECT_EQ(a.shape().colors[0].a, 64);
  panel.object().Destroy(*a.drawCall());  // as a script may that looks for renderers
  Frames(2);
  // The panel has to notice that its draw call is gone and make another, not go on using the old
  // one.
  ASSERT_TRUE(a.drawCall());
  EXPECT_EQ(panel.drawCalls()[0], a.drawCall());
  // Turns the widget off while the panel is filling it. The panel must drop a and still fill b in
  // the same frame, which the width of 50 shows.
  a.filled.Add([&](Widget&, Shape&) { a.SetEnabled(false); });
  a.MarkAsChanged();
  b.SetWidth(50);
  Frames(1);
  EXPECT_FALSE(a.drawCall());
  EXPECT_EQ(b.shape().placed[3].x - b.shape().placed[0].x, 50);
}

TEST_F(Widgets, ATouchMayEndAllTouches) {
  // Turns the touch camera off from within one of its own callbacks and records what it was told
  // last. OnDrag must not follow, and press, hover and selection have to be taken back.
  struct Closer final : Component, TouchHandler {
    void OnDragStart() override { TouchCamera::main()->SetEnabled(false); }
    void OnDrag(Vector2) override { ADD_FAILURE() << "the touch has ended"; }
    void OnPress(bool pressed) override { held = pressed; }
    void OnHover(bool over) override { hovered = over; }
    void OnSelect(bool on) override { selected = on; }
    bool held = false, hovered = false, selected = false;
  };
  Widget& widget = Add<Widget>("curtain");
  widget.object().Add<BoxCollider>();
  const Closer& closer = widget.object().Add<Closer>();
  Frames(1);
  const Vector3 mouse = eye.WorldToScreen(widget.transform().position());
  Input::mousePosition = {mouse.x, mouse.y, 0};
  // The mouse has to have moved for the hover to be noticed, which sets up the state that is
  // withdrawn later.
  Input::mouseMoved = {1, 0};
  Frames(1);
  EXPECT_TRUE(closer.hovered);
  Drag(widget.object(), {300, 0, 0});
  EXPECT_FALSE(closer.held || closer.hovered || closer.selected);
  EXPECT_FALSE(TouchCamera::main());
}

TEST_F(Widgets, AButtonShrinksWhileItIsPressedAndSounds) {
  Widget& widget = Add<Widget>("button");
  widget.object().Add<BoxCollider>();
  Button& button = widget.object().Add<Button>();
  button.clickIsScale = true;
  button.audioType = 7;
  button.pressed = {0.5f, 0.5f, 0.5f, 1};
  int sound = 0, clicks = 0;
  // Static and referring to a local variable, so it has to be cleared before the test ends.
  ButtonHandler::OnUISoundPlay = [&](int type) { sound = type; };
  button.onClick.Add([&] { ++clicks; });
  Frames(1);
  Hold(widget.object(), 5);
  // Five frames are enough for the way to the pressed look: 0.95 of the size and the pressed
  // colour.
  EXPECT_NEAR(widget.transform().localScale.x, 0.95f, 1e-4f);
  EXPECT_NEAR(widget.color().r, 0.5f, 1e-4f);
  Touch(Input::Touch::Phase::Ended, widget.transform().position());
  Input::touches.clear();
  Frames(5);
  EXPECT_NEAR(widget.transform().localScale.x, 1, 1e-4f);
  EXPECT_EQ(widget.color().r, 1);
  EXPECT_EQ(std::pair(sound, clicks), std::pair(7, 1));
  // Half the width is 50, but 47.5 once the button has shrunk. A touch at 49 is then outside, and
  // its release must still count as a click.
  const Vector3 edge = panel.transform().ToWorld({49, 0, 0});  // which the button leaves while it is pressed
  Touch(Input::Touch::Phase::Began, edge);
  // Without this the following frames would see the same touch begin again and again.
  Input::touches[0].phase = Input::Touch::Phase::Stationary;
  Frames(5);
  Touch(Input::Touch::Phase::Ended, edge);
  Input::touches.clear();
  EXPECT_EQ(clicks, 2);
  button.SetIsEnabled(false);
  Click(widget.object());
  EXPECT_EQ(clicks, 2);
  ButtonHandler::OnUISoundPlay = nullptr;
}

TEST_F(Widgets, AButtonKeepsTheLookThatItWasGivenSinceItsLastClick) {
  Sprite& sprite = AddSprite("plain", Type::Simple, 100, 50);
  sprite.object().Add<BoxCollider>();
  Button& button = sprite.object().Add<Button>();
  button.pressedSprite = "plain";
  sprite.SetGrey(true);
  Frames(1);
  Click(sprite.object());
  // The first click saw a grey "plain" sprite. The second one must go back to what was set since
  // then, not to what the button remembered.
  sprite.SetGrey(false);
  sprite.SetSpriteName("framed");
  Click(sprite.object());
  Frames(10);
  EXPECT_EQ(sprite.spriteName(), "framed");
  EXPECT_EQ(sprite.color(), (Color{1, 1, 1, 1}));

  // Also one that the click itself gives it.
  button.pressed = {0.5f, 0.5f, 0.5f, 1};
  // Runs during the release, while the button is about to return to its own colour. That way back
  // must not paint over the grey.
  button.onClick.Add([&] { sprite.SetGrey(true); });
  Hold(sprite.object(), 5);
  Touch(Input::Touch::Phase::Ended, sprite.transform().position());
  const Color grey = sprite.color();
  Frames(10);
  EXPECT_EQ(sprite.color(), grey);
  sprite.SetGrey(false);
  // White has to come back, not the half grey of the pressed look that was showing when SetGrey
  // was called.
  EXPECT_EQ(sprite.color(), (Color{1, 1, 1, 1}));

  // A script that shows everything anew disables it only for a moment.
  button.SetIsEnabled(false);
  button.SetIsEnabled(true);
  Frames(10);
  EXPECT_EQ(sprite.color(), (Color{1, 1, 1, 1}));

  // Also one that it is given while the mouse rests on it, or a picture while it is off.
  button.OnHover(true);
  // The sprite and the colour are set between hover and its end, which must not bring back what
  // was there before.
  sprite.SetSpriteName("plain");
  sprite.SetColor({1, 0, 0, 1});
  button.OnHover(false);
  Frames(10);
  EXPECT_EQ(sprite.spriteName(), "plain");
  EXPECT_EQ(sprite.color(), (Color{1, 0, 0, 1}));
  button.SetIsEnabled(false);
  sprite.SetSpriteName("framed");
  button.SetIsEnabled(true);
  EXPECT_EQ(sprite.spriteName(), "framed");

  // Also a colour that it is still on its way to.
  TweenColor::Begin(sprite.object(), 1, {0, 1, 0, 1});
  Frames(1);
  Click(sprite.object());  // turns it grey
  Frames(10);
  sprite.SetGrey(false);
  EXPECT_EQ(sprite.color(), (Color{0, 1, 0, 1}));
}

TEST_F(Widgets, AButtonThatTurnsGreyOnTheWayToItsOwnColourHasThatAfterwards) {
  Widget& widget = Add<Widget>("button");
  widget.object().Add<BoxCollider>();
  widget.object().Add<Button>().pressed = {0.5f, 0.5f, 0.5f, 1};
  Frames(1);
  // Ten frames bring it to the pressed colour, so the way back has just begun when it turns grey.
  Hold(widget.object(), 10);
  Touch(Input::Touch::Phase::Ended, widget.transform().position());
  widget.SetGrey(true);
  const Color grey = widget.color();
  Frames(10);
  EXPECT_EQ(widget.color(), grey);
  widget.SetGrey(false);
  EXPECT_EQ(widget.color(), (Color{1, 1, 1, 1}));
}

TEST_F(Widgets, ACopyOfAButtonThatIsTouchedOrOffLooksAsTheButtonDoesAtRest) {
  Widget& widget = Add<Widget>("button");
  widget.object().Add<BoxCollider>();
  Button& button = widget.object().Add<Button>();
  button.pressed = {0.5f, 0.5f, 0.5f, 1};
  button.clickIsScale = true;
  Frames(1);
  // Turns the copy on, gives it time to settle and expects full size and white. The copy is
  // destroyed at once so that it does not lie over the button for the next round.
  const auto expectRest = [&](SceneObject& copy) {
    copy.Get<Button>()->SetIsEnabled(true);
    Frames(10);
    EXPECT_EQ(copy.transform().localScale, kOne);
    EXPECT_EQ(copy.Get<Widget>()->color(), (Color{1, 1, 1, 1}));
    copy.DestroyNow();
  };
  // The touch stays down from here on, so the first copy is taken halfway to the pressed look and
  // the second at its end.
  Hold(widget.object(), 2);  // still on its way
  expectRest(Scene::Clone(widget.object(), &panel.object()));
  // The ten frames in expectRest went on for the original too, which must still be pressed: its
  // copy coming to rest may not release it.
  EXPECT_NEAR(widget.transform().localScale.x, 0.95f, 1e-4f);
  expectRest(Scene::Clone(widget.object(), &panel.object()));
  // The third copy is taken from a button that is off, which is why expectRest has to turn copies
  // on first.
  button.SetIsEnabled(false);
  Frames(10);
  expectRest(Scene::Clone(widget.object(), &panel.object()));
}

TEST_F(Widgets, AButtonThatShrinksWhenPressedKeepsTheSizeThatItWasGiven) {
  Widget& widget = Add<Widget>("button");
  widget.object().Add<BoxCollider>();
  Button& button = widget.object().Add<Button>();
  button.clickIsScale = true;
  // A reference, so the comparisons below read the scale of the moment.
  Vector3& scale = widget.transform().localScale;
  Frames(1);
  Click(widget.object());
  Frames(10);
  scale = kOne * 2;  // since its last click
  Hold(widget.object(), 10);
  // Shrinking goes by the size it has now: 0.95 * 2 = 1.9, and after the release back to 2, not to
  // the 1 of the click before.
  EXPECT_NEAR(scale.x, 1.9f, 1e-4f);
  Touch(Input::Touch::Phase::Ended, widget.transform().position());
  Frames(10);
  EXPECT_NEAR(scale.x, 2, 1e-4f);

  // It is still on its way there.
  TweenScale::Begin(widget.object(), 1, kOne);
  Frames(1);
  Click(widget.object());
  Frames(20);
  EXPECT_EQ(scale, kOne);

  // By its own click.
  button.onClick.Add([&] { scale = kOne * 1.5f; });
  Click(widget.object());
  Frames(20);
  EXPECT_EQ(scale, kOne * 1.5f);
}

TEST_F(Widgets, WhatAPressPlaysBackIsNotTheButtonsOwnColour) {
  Widget& widget = Add<Widget>("button");
  widget.object().Add<BoxCollider>();
  widget.object().Add<Button>().pressed = {0.5f, 0.5f, 0.5f, 1};
  TweenRotation& turn = widget.object().Add<TweenRotation>();
  turn.to = {0, 0, 20};
  turn.duration = 0.1f;
  // Kept off so that it does not turn by itself; PlayTween starts it on the press and plays it
  // back on the release.
  turn.SetEnabled(false);
  widget.object().Add<PlayTween>().trigger = PlayTween::Trigger::OnPress;
  Frames(1);
  Hold(widget.object(), 10);
  EXPECT_NEAR(widget.transform().localEulerAngles().z, 20, 0.01f);
  EXPECT_EQ(widget.color().r, 0.5f);
  Touch(Input::Touch::Phase::Ended, widget.transform().position());
  Frames(10);
  EXPECT_NEAR(widget.transform().localEulerAngles().z, 0, 0.01f);
  // The rotation playing backwards must not keep the button from finding its own colour again: the
  // two run side by side.
  EXPECT_EQ(widget.color(), (Color{1, 1, 1, 1}));
}

TEST_F(Widgets, AButtonThatMovesWhenTouchedStaysWhereItIsPut) {
  Widget& widget = Add<Widget>("button");
  widget.object().Add<BoxCollider>();
  widget.object().Add<ButtonMotion>().pressedOffset = {0, -4, 0};
  Frames(1);
  Click(widget.object());
  Frames(10);
  // Set after the first click. The second must return here and not to the place remembered from
  // before.
  widget.transform().localPosition = {50, 0, 0};  // by a list, for example
  Click(widget.object());
  Frames(10);
  EXPECT_EQ(widget.transform().localPosition, (Vector3{50, 0, 0}));
  widget.transform().localPosition = {90, 0, 0};
  // Turning the panel off at rest must not move the button back to an older place.
  panel.object().SetActive(false);
  EXPECT_EQ(widget.transform().localPosition, (Vector3{90, 0, 0}));
  panel.object().SetActive(true);
  Frames(1);
  Hold(widget.object(), 10);
  EXPECT_EQ(widget.transform().localPosition, (Vector3{90, -4, 0}));
  // Turned off while pressed, it must lose the offset of -4 at once, as no frames run to bring it
  // back.
  panel.object().SetActive(false);
  EXPECT_EQ(widget.transform().localPosition, (Vector3{90, 0, 0}));
}

TEST_F(Widgets, CopiesOfWidgetsInUseStandAlone) {
  Sprite& track = AddSprite("plain", Type::Simple, 100, 10);
  track.object().Add<BoxCollider>();
  Slider& slider = track.object().Add<Slider>();
  slider.foreground = &track;
  Button& button = track.object().Add<Button>();
  int sounds = 0;
  ButtonHandler::OnUISoundPlay = [&](int) { ++sounds; };
  Frames(2);
  Click(track.object());
  EXPECT_EQ(sounds, 1);
  // Set after the click, as a touch on the track may move the slider too.
  slider.SetValue(0.5f);

  // The listener is in use by now, so the clone must have handlers that act on its own slider and
  // button, not on those of the original.
  SceneObject& copy = Scene::Clone(track.object(), &panel.object());
  Frames(2);
  EventListener& listener = EventListener::Get(copy);
  listener.onKey(copy, Input::kRightArrow);
  // One key press moves the slider by 0.125. Eighths are exact in a float, so plain equality
  // works.
  EXPECT_EQ(copy.Get<Slider>()->value(), 0.625f);
  EXPECT_EQ(slider.value(), 0.5f);
  copy.Get<Button>()->OnClick();
  EXPECT_EQ(sounds, 2);
  // With the original gone, a handler of the copy that still referred to it would use a destroyed
  // object.
  button.object().DestroyNow();
  listener.onKey(copy, Input::kRightArrow);
  EXPECT_EQ(copy.Get<Slider>()->value(), 0.75f);
  ButtonHandler::OnUISoundPlay = nullptr;
}

TEST_F(Widgets, AHoldRepeatsAsOftenAsAsked) {
  Widget& widget = Add<Widget>("held");
  widget.object().Add<BoxCollider>();
  UILongPressTrigger& trigger = widget.object().Add<UILongPressTrigger>();
  trigger.triggerTime = 2;
  int calls = 0, ends = 0;
  trigger.onLongPress.Add([&] { ++calls; });
  trigger.onLongPressFinished.Add([&] { ++ends; });
  Frames(1);
  Click(widget.object());
  // A click is too short to trigger, and then there is no finish either.
  EXPECT_EQ(std::pair(calls, ends), std::pair(0, 0));
  Hold(widget.object(), 30);
  Touch(Input::Touch::Phase::Ended, widget.transform().position());
  // The hold is long enough for two calls, but its end is reported once.
  EXPECT_EQ(std::pair(calls, ends), std::pair(2, 1));

  // One in a list that is closed while it is dragged.
  trigger.withScrollView = true;
  const Vector3 at = widget.transform().position();
  Touch(Input::Touch::Phase::Began, at);
  Touch(Input::Touch::Phase::Moved, at + Vector3{0, 0.2f, 0});
  // The object goes off in the middle of a drag and so does not hear the touch end. No trace of
  // the drag may remain, and the next hold has to give two more calls, four in all.
  panel.object().SetActive(false);
  Touch(Input::Touch::Phase::Ended, at);
  panel.object().SetActive(true);
  Frames(1);
  Hold(widget.object(), 30);
  Touch(Input::Touch::Phase::Ended, at);
  EXPECT_EQ(calls, 4);
}

}  // namespace
}  // namespace engine::UI
