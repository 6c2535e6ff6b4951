#include "core/utf8.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/particle_system.h"
#include "engine/physics/box_collider.h"
#include "engine/ui/button.h"
#include "engine/ui/cached_geometries.h"
#include "engine/ui/draw_call.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/ex_lumo_math.h"
#include "engine/ui/input_field.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/root.h"
#include "engine/ui/scroll_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/spring.h"
#include "engine/ui/sprite.h"
#include "engine/ui/table.h"
#include "engine/ui/toggle.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui_anim_progress_bar.h"
#include "engine/ui/ui_center_on_child.h"
#include "engine/ui/ui_long_press_trigger.h"
#include "engine/ui/ui_particle_adapter_resolution.h"
#include "engine/ui/ui_particle_widget.h"
#include "tests/support/packaged.h"
#include "tests/support/widgets.h"

namespace engine::UI {
namespace {

using Type = UIBasicSprite::Type;
using Flip = UIBasicSprite::Flip;
using Direction = UIBasicSprite::FillDirection;

using Widgets = WidgetTest<>;

TEST_F(Widgets, SpritesFillTheirRectangleByType) {
  const struct {
    const char* name;
    Type type;
    int width, height;
    std::size_t quads;
    const char *first, *last;  // positions, then hundredths of the texture
  } cases[] = {
      {"plain", Type::Simple, 100, 40, 1, "-50,-20-50,20 50,80-80,100", ""},
      {"framed", Type::Simple, 100, 40, 1, "-50,-20-50,20 0,50-50,100", ""},
      {"plain", Type::Sliced, 100, 40, 1, "-50,-20-50,20 50,80-80,100", ""},
      {"framed", Type::Sliced, 100, 40, 9, "-50,-20--40,-15 0,50-10,55", "30,5-50,20 30,85-50,100"},
      {"plain", Type::Tiled, 100, 20, 4, "-50,-10--20,10 50,80-80,100", "40,-10-50,10 50,80-60,100"},
      {"plain", Type::MirroredSimple_LR, 100, 40, 2, "-50,-20-0,20 50,80-80,100", "0,-20-50,20 80,80-50,100"},
      {"plain", Type::MirroredSimple_UD, 100, 40, 2, "-50,0-50,20 50,80-80,100", "-50,-20-50,0 50,100-80,80"},
      {"plain", Type::MirroredCrossSimple, 100, 40, 4, "-50,0-0,20 50,80-80,100", "50,0-0,-20 50,80-80,100"},
      {"framed", Type::MirroredSliced_LR, 100, 40, 18, "-50,-20--40,-15 0,50-10,55", "40,5-50,20 10,85-0,100"},
      {"plain", Type::MirroredSliced_UD, 100, 40, 2, "-50,0-50,20 50,80-80,100", "-50,-20-50,0 50,100-80,80"},
      {"framed", Type::MirroredCrossSliced, 200, 200, 36, "-100,0--90,5 0,50-10,55", "90,-5-100,0 10,55-0,50"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(std::string(each.name) + " " + std::to_string(static_cast<int>(each.type)));
    Sprite& sprite = AddSprite(each.name, each.type, each.width, each.height);
    Frames(1);
    ASSERT_EQ(sprite.shape().points.size(), 4 * each.quads);
    EXPECT_EQ(Quad(sprite.shape(), 0), each.first);
    if (each.quads > 1) {
      EXPECT_EQ(Quad(sprite.shape(), each.quads - 1), each.last);
    }
    sprite.object().DestroyNow();
  }
  Sprite& hollow = AddSprite("framed", Type::Sliced, 100, 40);
  hollow.centerType = UIBasicSprite::AdvancedType::Invisible;
  hollow.SetFlip(Flip::Horizontally);
  Frames(1);
  EXPECT_EQ(hollow.shape().points.size(), 32u);
  EXPECT_EQ(Quad(hollow.shape(), 0), "-50,-20--30,-15 50,50-30,55");
  atlas.sprites.push_back({"dot", 90, 90, 4, 4, {}, {}});
  const Sprite& screen = AddSprite("dot", Type::Tiled, 1280, 720);
  Frames(1);
  EXPECT_EQ(screen.shape().points.size(), 4u * 320 * 180);
}

TEST_F(Widgets, FilledSpritesShowTheirShare) {
  const struct {
    Direction direction;
    float amount;
    bool invert;
    std::size_t quads;
    float area;  // of 100 x 100
  } cases[] = {{Direction::Horizontal, 0.25f, false, 1, 2500},  {Direction::Vertical, 0.7f, true, 1, 7000},
               {Direction::Radial90, 0.9995f, false, 1, 10000}, {Direction::Radial90, 0.0005f, false, 0, 0},
               {Direction::Radial90, 0.5f, false, 1, 5000},     {Direction::Radial180, 0.5f, false, 1, 5000},
               {Direction::Radial360, 0.3f, false, 2, 0},       {Direction::Radial360, 0.75f, true, 3, 7500},
               {Direction::Radial360, 1.5f, false, 1, 10000},   {Direction::Horizontal, NAN, false, 0, 0}};
  for (const auto& each : cases) {
    SCOPED_TRACE(std::to_string(static_cast<int>(each.direction)) + " " + std::to_string(each.amount));
    Sprite& sprite = AddSprite("plain", Type::Filled, 100, 100);
    sprite.SetFillDirection(each.direction);
    sprite.SetFillAmount(each.amount);
    sprite.SetInvert(each.invert);
    Frames(1);
    const std::vector<Vector3>& at = sprite.shape().points;
    ASSERT_EQ(at.size(), 4 * each.quads);
    float area = 0;
    for (std::size_t i = 0; i < at.size(); ++i) {
      const Vector3 next = at[i % 4 == 3 ? i - 3 : i + 1];
      area += (at[i].y * next.x - at[i].x * next.y) / 2;
    }
    if (each.area > 0) {
      EXPECT_NEAR(area, each.area, 1);
    }
    sprite.object().DestroyNow();
  }
}

TEST_F(Widgets, SlicedSpritesKeepRoomForTheirBorders) {
  const std::pair<float, int> cases[] = {{7, 8}, {2.5f, 2}, {3.5f, 4}};
  for (const auto& [border, least] : cases) {
    atlas.sprites[1].border = {border, 0, 0, 0};
    EXPECT_EQ(AddSprite("plain", Type::Sliced, 100, 40).minWidth(), least) << border;
  }
  Sprite& cross = AddSprite("plain", Type::MirroredCrossSimple, 10, 10);
  cross.CheckMarginFIxed();
  EXPECT_TRUE(cross.marginFixRight && cross.marginFixBottom && !cross.marginFixLeft && !cross.marginFixTop);
}

TEST_F(Widgets, ListsOfGeometryAreUsedAgain) {
  CachedGeometries::Clear();
  std::vector<Color> list;
  CachedGeometries::PullFromCachedGeometries(4, list);
  EXPECT_EQ(list.capacity(), 32u);
  std::vector<Color> large[2];
  for (auto& each : large) {
    each.reserve(64);
    each.resize(3);
    CachedGeometries::PushToCachedGeometries(each);
  }
  CachedGeometries::PushToCachedGeometries(list);
  CachedGeometries::PullFromCachedGeometries(36, list);
  EXPECT_EQ(std::pair(list.capacity(), list.size()), std::pair(std::size_t{64}, std::size_t{0}));
  CachedGeometries::PullFromCachedGeometries(65, large[0]);
  EXPECT_EQ(large[0].capacity(), 65u);
  EXPECT_EQ(CachedGeometries::count<Color>(), 2u);
}

TEST_F(Widgets, ContentsAreKeptWithinTheirView) {
  const struct {
    float min, max, area;
    float x;  // to the left
  } cases[] = {{50, 150, 300, -50}, {-50, 350, 300, 0}, {-150, 250, 300, 50}, {120, 520, 300, -120}};
  for (const auto& each : cases) {
    EXPECT_EQ(ExLumoMath::ConstrainRect({each.min, 0}, {each.max, 10}, {0, 0}, {each.area, 10}).x, each.x) << each.min;
  }
  EXPECT_EQ(ExLumoMath::ConstrainRect({0, 0}, {10, 40}, {0, 0}, {10, 100}).y, 60);  // the smaller goes to the top
}

TEST_F(Widgets, MeasuresCountClippingPanelsAsTheirRegion) {
  EXPECT_EQ(ExLumoMath::NewCalculateRelativeWidgetBounds(&panel.transform(), &panel.transform()), Bounds());
  AddSprite("plain", Type::Simple, 100, 40);
  Panel& inner = Add<Panel>("inner", {200, 0, 0});
  inner.clipping = Panel::Clipping::Hard;
  inner.SetBaseClipRegion({0, 0, 60, 60});
  Add<Sprite>("large", {}, &inner.object()).SetWidth(5000);
  const Bounds bounds = ExLumoMath::NewCalculateRelativeWidgetBounds(&panel.transform(), &panel.transform());
  EXPECT_NEAR(bounds.min().x, -50, 0.01f);
  EXPECT_NEAR(bounds.max().x, 230, 0.01f);
  inner.SetEnabled(false);
  EXPECT_NEAR(ExLumoMath::NewCalculateRelativeWidgetBounds(&panel.transform(), &panel.transform()).max().x, 50, 0.01f);
}

TEST_F(Widgets, TheRootFitsTheDesignToAnyScreen) {
  const struct {
    int width, height;
    Root::Scaling scaling;
    float x, y;  // the screen in units
  } cases[] = {{1280, 720, Root::Scaling::Constrained, 1280, 720},
               {2560, 1080, Root::Scaling::Constrained, 1706.67f, 720},
               {1024, 768, Root::Scaling::Constrained, 1280, 960},
               {640, 480, Root::Scaling::Flexible, 640, 480},
               {3200, 3072, Root::Scaling::Flexible, 1600, 1536}};
  for (const auto& each : cases) {
    Screen::SetResolution(each.width, each.height, false);
    Root::current()->scaling = each.scaling;
    EXPECT_NEAR(Root::size().x, each.x, 0.1f) << each.width;
    EXPECT_NEAR(Root::size().y, each.y, 0.1f) << each.width;
  }
}

TEST_F(Widgets, ANestedPanelIsClippedByThoseAroundIt) {
  panel.clipping = Panel::Clipping::Soft;
  panel.SetBaseClipRegion({0, 0, 200, 200});
  Panel& inner = Add<Panel>("inner", {80, 0, 0});
  inner.depth = -1;
  Widget& near = Add<Widget>("near", {-50, 0, 0}, &inner.object());
  Widget& far = Add<Widget>("far", {100, 0, 0}, &inner.object());
  Frames(2);
  EXPECT_TRUE(near.visible());
  EXPECT_FALSE(far.visible());
  EXPECT_FALSE(inner.IsVisible(far.transform().position()));
}

TEST_F(Widgets, AreDrawnWhereTheyGoWhenTheirPanelCloses) {
  SceneObject& closing = root.AddChild("closing");
  closing.Add<Panel>();
  auto& picture = Add<Sprite>("picture", {}, &closing);
  picture.SetAtlas(&atlas);
  picture.SetSpriteName("plain");
  auto& frame = Add<Widget>("frame");
  frame.SetEnabled(false);
  panel.SetAlpha(0.5f);
  Frames(1);
  picture.transform().SetParent(&frame.transform());
  closing.SetActive(false);
  Frames(2);
  ASSERT_EQ(picture.panel(), &panel);
  EXPECT_EQ(picture.shape().colors[0].a, 128) << "as faded as its new panel";
}

TEST_F(Widgets, TouchesReachWhatTheyHit) {
  Widget &back = Add<Widget>("back"), &front = Add<Widget>("front", {30, 0, 0}),
         &aside = Add<Widget>("aside", {300, 0, 0});
  front.SetDepth(1);
  std::string heard;
  for (Widget* widget : {&back, &front, &aside}) {
    widget->object().Add<BoxCollider>();
    EventListener& listener = EventListener::Get(widget->object());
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
  EXPECT_EQ(std::exchange(heard, ""), "front+ front clicked front clicked front twice ");
  Drag(front.object(), {270, 0, 0});
  EXPECT_EQ(std::exchange(heard, ""), "front dragged aside got front ");
  Hold(aside.object(), 12);
  Touch(Input::Touch::Phase::Canceled, aside.transform().position());
  EXPECT_EQ(std::exchange(heard, ""), "front- aside+ aside long ");
  TouchHandler::clickFilter = [&](SceneObject& clicked, Component&) { return &clicked == &aside.object(); };
  Click(aside.object());
  EXPECT_EQ(heard, "");
  TouchCamera::Select(nullptr);  // while there is somebody to hear it
  EXPECT_EQ(heard, "aside- ");
}

TEST_F(Widgets, ADoubleClickHitsNothingThatTheFirstClickHasBrought) {
  Widget &behind = Add<Widget>("behind"), &front = Add<Widget>("front");
  front.SetDepth(1);
  for (Widget* widget : {&behind, &front}) widget->object().Add<BoxCollider>();
  EventListener::Get(front.object()).onClick.Add([](SceneObject& clicked) { clicked.SetActive(false); });
  int clicks = 0;
  EventListener::Get(behind.object()).onClick.Add([&](SceneObject& clicked) {
    ++clicks;
    clicked.SetActive(false);
  });
  Frames(1);
  for (int i = 0; i < 2; ++i) Click(behind.object());
  EXPECT_EQ(clicks, 0);
  Frames(8);
  Click(behind.object());
  EXPECT_EQ(clicks, 1);
  Touch(Input::Touch::Phase::Began, behind.transform().position());
  EXPECT_TRUE(Input::pointerOverUi());  // nor does the world hear of the second one
  Touch(Input::Touch::Phase::Moved, behind.transform().position());
  EXPECT_TRUE(Input::pointerOverUi());
  Touch(Input::Touch::Phase::Ended, behind.transform().position());
  Frames(8);
  Touch(Input::Touch::Phase::Began, behind.transform().position());
  EXPECT_FALSE(Input::pointerOverUi());
  Touch(Input::Touch::Phase::Ended, behind.transform().position());
  behind.object().SetActive(true);  // the world has answered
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
  EXPECT_EQ(std::exchange(heard, ""), "wall ");
  window.transform().localScale = part.transform().localScale = {};
  Frames(1);
  Click(aside.object());
  EXPECT_EQ(heard, "aside ");
}

TEST_F(Widgets, CollidersWithoutAWidgetLieBehindWhatIsBelowThem) {
  SceneObject& area = panel.object().AddChild("area");
  area.layer = root.layer;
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
  b.transform().SetParent(&panel.transform());  // they change places
  a.transform().SetParent(&b.transform());
  a.SetAlpha(0.5f);
  b.SetAlpha(0.5f);
  Frames(1);
  EXPECT_EQ(a.finalAlpha(), 0.25f);
  EXPECT_EQ(a.shape().colors[0].a, 64);
  panel.object().Destroy(*a.drawCall());  // as a script may that looks for renderers
  Frames(2);
  ASSERT_TRUE(a.drawCall());
  EXPECT_EQ(panel.drawCalls()[0], a.drawCall());
  a.filled.Add([&](Widget&, Shape&) { a.SetEnabled(false); });
  a.MarkAsChanged();
  b.SetWidth(50);
  Frames(1);
  EXPECT_FALSE(a.drawCall());
  EXPECT_EQ(b.shape().placed[3].x - b.shape().placed[0].x, 50);
}

TEST_F(Widgets, ATouchMayEndAllTouches) {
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
  ButtonHandler::OnUISoundPlay = [&](int type) { sound = type; };
  button.onClick.Add([&] { ++clicks; });
  Frames(1);
  Hold(widget.object(), 5);
  EXPECT_NEAR(widget.transform().localScale.x, 0.95f, 1e-4f);
  EXPECT_NEAR(widget.color().r, 0.5f, 1e-4f);
  Touch(Input::Touch::Phase::Ended, widget.transform().position());
  Input::touches.clear();
  Frames(5);
  EXPECT_NEAR(widget.transform().localScale.x, 1, 1e-4f);
  EXPECT_EQ(widget.color().r, 1);
  EXPECT_EQ(std::pair(sound, clicks), std::pair(7, 1));
  button.SetIsEnabled(false);
  Click(widget.object());
  EXPECT_EQ(clicks, 1);
  ButtonHandler::OnUISoundPlay = nullptr;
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
  slider.SetValue(0.5f);

  SceneObject& copy = Scene::Clone(track.object(), &panel.object());
  Frames(2);
  EventListener& listener = EventListener::Get(copy);
  listener.onKey(copy, Input::kRightArrow);
  EXPECT_EQ(copy.Get<Slider>()->value(), 0.625f);
  EXPECT_EQ(slider.value(), 0.5f);
  copy.Get<Button>()->OnClick();
  EXPECT_EQ(sounds, 2);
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
  EXPECT_EQ(std::pair(calls, ends), std::pair(0, 0));
  Hold(widget.object(), 30);
  Touch(Input::Touch::Phase::Ended, widget.transform().position());
  EXPECT_EQ(std::pair(calls, ends), std::pair(2, 1));
}

TEST_F(Widgets, AScrollViewFollowsTheFingerAndComesBack) {
  panel.clipping = Panel::Clipping::Hard;
  panel.SetBaseClipRegion({0, 0, 200, 200});
  ScrollView& view = panel.object().Add<ScrollView>();
  view.movement = ScrollView::Movement::Vertical;
  std::vector<Widget*> rows;
  for (int i = 0; i < 10; ++i) {
    rows.push_back(&Add<Widget>("row", {0, 50.0f - 100.0f * static_cast<float>(i), 0}));
    rows.back()->object().Add<BoxCollider>();
    rows.back()->object().Add<DragScrollView>();
  }
  ScrollBar& bar = Add<ScrollBar>("bar");
  bar.SetFillDirection(ProgressBar::FillDirection::TopToBottom);
  view.verticalScrollBar = &bar;
  Frames(2);
  view.ResetPosition();
  EXPECT_EQ(panel.transform().localPosition.y, 0);
  EXPECT_NEAR(bar.barSize(), 0.2f, 0.01f);
  Drag(rows[1]->object(), {30, 80, 0});
  EXPECT_EQ(panel.transform().localPosition.x, 0);
  EXPECT_NEAR(panel.transform().localPosition.y, 80, 25);  // and on by its momentum
  EXPECT_NEAR(panel.clipOffset().y, -panel.transform().localPosition.y, 0.01f);
  view.SetDragAmount(0, 1, true);
  EXPECT_NEAR(panel.transform().localPosition.y, 800, 0.5f);
  EXPECT_NEAR(bar.value(), 1, 0.01f);
  Frames(1);
  Drag(rows[9]->object(), {0, 60, 0});  // beyond the end
  EXPECT_GT(panel.transform().localPosition.y, 800);
  Frames(60);
  EXPECT_NEAR(panel.transform().localPosition.y, 800, 1);
}

TEST_F(Widgets, AfterADragTheNearestChildIsCentred) {
  panel.clipping = Panel::Clipping::Hard;
  panel.SetBaseClipRegion({0, 0, 300, 100});
  ScrollView& view = panel.object().Add<ScrollView>();
  SceneObject& items = panel.object().AddChild("items");
  std::vector<Widget*> all;
  for (int i = 0; i < 5; ++i) {
    all.push_back(&Add<Widget>("item", {100.0f * static_cast<float>(i), 0, 0}, &items));
    all.back()->object().Add<BoxCollider>();
    all.back()->object().Add<DragScrollView>();
  }
  UICenterOnChild& center = items.Add<UICenterOnChild>();
  int stopped = 0;
  view.onCenterStopped.Add([&] { ++stopped; });
  FramesUntil([&] { return stopped > 0; });
  EXPECT_EQ(center.centeredObject(), &all[0]->object());
  Drag(all[1]->object(), {-120, 0, 0}, 10);
  FramesUntil([&] { return stopped > 1; });
  ASSERT_TRUE(center.centeredObject());
  EXPECT_NE(center.centeredObject(), &all[0]->object());
  EXPECT_NEAR(center.centeredObject()->transform().position().x, 0, 0.01f);
}

TEST_F(Widgets, GridsAndTablesArrangeTheirChildren) {
  Grid& grid = Add<Grid>("grid");
  grid.maxPerLine = 2;
  grid.cellWidth = grid.cellHeight = 100;
  for (const char* name : {"c", "a", "b"}) grid.object().AddChild(name);
  grid.sorting = Grid::Sorting::Alphabetic;
  Frames(2);
  EXPECT_FALSE(grid.enabled());
  EXPECT_EQ(grid.transform().Find("b")->localPosition, (Vector3{100, 0, 0}));
  EXPECT_EQ(grid.transform().Find("c")->localPosition, (Vector3{0, -100, 0}));

  Table& table = Add<Table>("table");
  table.columns = 2;
  for (const int width : {50, 80, 100}) Add<Widget>("cell", {}, &table.object()).SetWidth(width);
  Frames(2);
  EXPECT_EQ(table.transform().child(1).localPosition, (Vector3{140, -50, 0}));
  EXPECT_EQ(table.transform().child(2).localPosition, (Vector3{50, -150, 0}));

  std::string order;
  grid.repositionExecuteOrder = 1;
  table.repositionExecuteOrder = 5;
  grid.onReposition.Add([&] { order += "grid "; });
  table.onReposition.Add([&] { order += "table "; });
  grid.SetRepositionNow(true);
  table.SetRepositionNow(true);
  Frames(1);
  EXPECT_EQ(order, "table grid ");
  EXPECT_TRUE(grid.IsFinished() && !table.enabled());

  // Who fails stops no other, and who asks again meanwhile is served again.
  support::LogCapture log;
  table.onReposition.Add([&, once = true]() mutable { table.SetRepositionNow(std::exchange(once, false)); });
  grid.sorting = Grid::Sorting::Custom;
  grid.onCustomSort = [](const Transform&, const Transform&) -> bool { throw std::runtime_error("no order"); };
  grid.repositionExecuteOrder = 9;
  table.transform().child(0).object().Destroy();
  grid.SetRepositionNow(true);
  table.SetRepositionNow(true);
  order.clear();
  Frames(2);
  EXPECT_EQ(order, "table table ");
  EXPECT_TRUE(log.Has("no order"));
  grid.onCustomSort = nullptr;
  grid.SetRepositionNow(true);
  Frames(1);
  EXPECT_EQ(order, "table table grid ");
}

TEST_F(Widgets, TweensRunAsTheirStyleSays) {
  Widget& widget = Add<Widget>("moved");
  int ends = 0;
  TweenPosition& tween = TweenPosition::Begin(widget.object(), 0.2f, {100, 0, 0});
  tween.onFinished.Add([&] { ++ends; });
  Frames(2);
  EXPECT_NEAR(widget.transform().localPosition.x, 50, 0.01f);
  Frames(3);
  EXPECT_EQ(std::tuple(widget.transform().localPosition.x, ends, tween.enabled()), std::tuple(100.0f, 1, false));
  tween.style = Tweener::Style::PingPong;
  tween.Play(false);
  Frames(5);
  EXPECT_NEAR(widget.transform().localPosition.x, 50, 0.01f);
  EXPECT_TRUE(tween.enabled() && tween.forward());
  TweenRotation& turn = TweenRotation::Begin(widget.object(), 0, {0, 0, 450});
  EXPECT_FALSE(turn.enabled());
  EXPECT_NEAR(widget.transform().localEulerAngles().z, 90, 0.01f);
}

TEST_F(Widgets, OfAGroupOneToggleIsOn) {
  Toggle* toggles[3];
  for (Toggle*& toggle : toggles) {
    Widget& widget = Add<Widget>("toggle", {200.0f * static_cast<float>(&toggle - toggles), 0, 0});
    widget.object().Add<BoxCollider>();
    toggle = &widget.object().Add<Toggle>();
    toggle->group = 4;
  }
  toggles[0]->SetValue(true);
  Frames(1);
  Click(toggles[1]->object());
  EXPECT_EQ(Toggle::GetActiveToggle(4), toggles[1]);
  Click(toggles[1]->object());
  EXPECT_TRUE(toggles[1]->value() && !toggles[0]->value());
}

TEST_F(Widgets, BarsRunUpToTheirValue) {
  Sprite& fill = AddSprite("plain", Type::Filled, 100, 10);
  UIAnimProgressBar& laps = Add<UIAnimProgressBar>("laps");
  laps.foreground = &fill;
  laps.speed = 5;
  laps.SetValue(0);
  Frames(2);
  laps.IsAnim = true;
  laps.SetTotleValue(2.25f);
  int drops = 0;
  laps.onChange.Add([&, last = 0.0f]() mutable { drops += laps.value() < std::exchange(last, laps.value()); });
  Frames(30);
  EXPECT_NEAR(laps.value(), 0.25f, 0.01f);
  EXPECT_NEAR(fill.fillAmount(), 0.25f, 0.01f);
  EXPECT_EQ(drops, 2);

  ProgressBar& bar = Add<ProgressBar>("bar");
  bar.SetValue(0.4f);
  UISliderAutoChangeValue& run = bar.object().Add<UISliderAutoChangeValue>();
  int ends = 0;
  run.AutoPlay(2, [&] { ++ends; });
  Frames(20);
  EXPECT_NEAR(bar.value(), 0.7f, 0.01f);
  Frames(30);
  EXPECT_EQ(std::pair(bar.value(), ends), std::pair(1.0f, 1));
}

TEST_F(Widgets, ParticlesFindTheirPlaceBetweenWidgets) {
  Shader shader("effect", "uniform vec4 _Area;\nvoid main() { pixel = tint; }");
  Material material(&shader);
  panel.clipping = Panel::Clipping::Soft;
  panel.SetBaseClipRegion({0, 0, 360, 180});
  AddSprite("plain", Type::Simple, 10, 10);
  AddSprite("plain", Type::Simple, 10, 10).SetDepth(5);
  AddSprite("plain", Type::Simple, 10, 10).SetDepth(20);
  UIParticleWidget& effect = Add<UIParticleWidget>("effect");
  effect.SetDepth(15);
  ParticleSystem& system = Add<ParticleSystem>("sparks", {}, &effect.object());
  system.SetSharedMaterials({&material});
  effect.InitParticleSystem();
  Frames(3);
  ASSERT_EQ(panel.drawCalls().size(), 3u);
  EXPECT_EQ(panel.drawCalls()[1], effect.drawCall());
  EXPECT_EQ(system.material()->queue, effect.drawCall()->renderQueue());
  EXPECT_EQ(system.material()->Get<Vector4>("_Area"), (Vector4{-0.5f, -0.25f, 0.5f, 0.25f}));
  Panel& behind = Add<Panel>("behind", {}, &root);
  behind.depth = -1;
  AddSprite("plain", Type::Simple, 10, 10).transform().SetParent(&behind.transform());
  Frames(2);
  EXPECT_EQ(behind.drawCalls().size(), 1u);
  EXPECT_EQ(system.material()->queue, effect.drawCall()->renderQueue());  // all of them have moved on
  effect.Clear();
  effect.SetEnabled(false);
  panel.customDepth.ClearAll();
  panel.Rearrange();
  Frames(1);
  ASSERT_EQ(panel.drawCalls().size(), 1u);
  EXPECT_EQ(FindRenderQueue(panel, -1), panel.startingRenderQueue() - 1);
  EXPECT_EQ(FindRenderQueue(panel, 10), panel.startingRenderQueue() - 1);  // within the only one
  EXPECT_EQ(FindRenderQueue(panel, 25), panel.startingRenderQueue() + 1);
}

TEST_F(Widgets, OlderParticlesShrinkOnNarrowScreens) {
  Screen::SetResolution(1024, 768, false);
  UIParticleAdapterResolution& effect = Add<UIParticleAdapterResolution>("effect");
  effect.SetEnabled(false);
  ParticleSystem& system = effect.object().Add<ParticleSystem>();
  Material material(nullptr);
  system.SetSharedMaterials({&material});
  system.startSize = 2;
  system.startLifetime = 4;
  effect.OnCreate();
  effect.SetEnabled(true);
  Frames(2);
  EXPECT_EQ(std::tuple(system.startSize, system.startLifetime, system.startDelay), std::tuple(1.5f, 3.0f, -1.0f));
  EXPECT_EQ(system.material()->Get<Vector4>("_MyClip"), (Vector4{-9999, 9999, 9999, -9999}));
  EXPECT_EQ(ExLumoMath::NewCalculateRelativeWidgetBounds(&panel.transform(), &panel.transform()), Bounds());
}

TEST_F(Widgets, ACopyOfAnOpenListChoosesForItself) {
  const support::PackagedArchive archive{"ui/font/bold"};
  Widget& field = Add<Widget>("field");
  PopupList& list = field.object().Add<PopupList>();
  list.font = &archive.Load<Font>();
  list.items = {"a", "b"};
  list.Show();
  SceneObject& copy = Scene::Clone(field.object(), &panel.object());
  EventListener::Get(copy.transform().Find("Drop-down List/b")->object()).OnPress(true);
  EXPECT_EQ(list.value(), "");
  Frames(1);
  EXPECT_EQ(copy.transform().childCount(), 0u);  // it begins closed
}

struct Texts : Widgets {
  Label& AddLabel(std::string text, Label::Overflow overflow, int width, int height) {
    Label& label = Add<Label>("label");
    label.SetFont(&font);
    label.SetFontSize(20);
    label.SetOverflow(overflow);
    label.SetWidth(width);
    label.SetHeight(height);
    label.SetText(std::move(text));
    return label;
  }
  const support::PackagedArchive archive{"ui/font/bold"};
  Font& font = archive.Load<Font>();
};

TEST_F(Texts, BreakBetweenWordsAndWithinChinese) {
  const auto lines = [&](std::string_view text, float width, int most = 0) {
    const TextLayout layout(text, {&font, 20, {}, width, most, true, true});
    std::string found;
    for (const TextLayout::Line& line : layout.lines()) {
      for (std::size_t i = line.begin; i < line.end; ++i) core::AppendUtf8(found, layout.letters()[i].character);
      found += "|";
    }
    return found + (layout.complete() ? "" : "!");
  };
  const auto width = [&](std::string_view text) {
    return TextLayout(text, {&font, 20, {}, 0, 0, true, true}).size().x;
  };
  EXPECT_EQ(lines("the quick fox", width("the quick") + 1), "the quick |fox|");
  EXPECT_EQ(lines("the\nquick", 0), "the|quick|");
  EXPECT_EQ(lines("unbreakable", width("unbreak") + 1), "unbreak|able|!");
  EXPECT_EQ(lines("the quick brown fox", width("the quick") + 1, 1), "the quick |!");
  EXPECT_EQ(lines("英雄联盟，开始", width("英雄联") + 1), "英雄联|盟，开|始|");
  EXPECT_EQ(lines("[ff0000]a[-]b[b]c[/b][x]", 0), "abc[x]|");

  font.defaultSize = 20;  // a tag takes no room, and what only looks like one does
  EXPECT_EQ(LumoExTools::GetSplitAtLength("[ff0000]中[-]文", &font, 25), "[ff0000]中");
  EXPECT_EQ(LumoExTools::GetSplitAtLength("[中文]a", &font, static_cast<int>(width("[中")) + 2), "[中");
}

TEST_F(Texts, OverflowAsTheLabelSays) {
  const std::string text = "Many words that need several lines in a small label";
  const Label& shrunk = AddLabel(text, Label::Overflow::ShrinkContent, 120, 40);
  EXPECT_LT(shrunk.finalFontSize(), 20);
  EXPECT_LE(shrunk.printedSize().y, 40.5f);
  const Label& clamped = AddLabel(text, Label::Overflow::ClampContent, 120, 50);
  EXPECT_EQ(clamped.finalFontSize(), 20);
  EXPECT_LE(clamped.printedSize().y, 50);
  const Label& high = AddLabel(text, Label::Overflow::ResizeHeight, 120, 10);
  EXPECT_GT(high.height(), 80);
  EXPECT_EQ(high.width(), 120);
  const Label& free = AddLabel(text, Label::Overflow::ResizeFreely, 10, 10);
  EXPECT_EQ(free.width(), static_cast<int>(std::ceil(free.printedSize().x)));
  Label& notice = AddLabel(text, Label::Overflow::ResizeFreely, 10, 10);
  notice.SetMaxWidth(120);
  EXPECT_LE(notice.width(), 120);
  EXPECT_EQ(notice.height(), high.height());
}

TEST_F(Texts, HiddenOnesFollowLettersThatMove) {
  const Label& seen = AddLabel("2", Label::Overflow::ResizeFreely, 10, 10);
  Label& hidden = AddLabel("2", Label::Overflow::ResizeFreely, 10, 10);
  Frames(1);
  hidden.object().SetActive(false);
  const auto before = seen.shape().uvs;
  const int side = font.texture().width();
  for (int size = 30; font.texture().width() == side; ++size) font.Find(U'A', size);
  Frames(1);
  EXPECT_NE(seen.shape().uvs, before);
  hidden.object().SetActive(true);
  Frames(1);
  EXPECT_EQ(hidden.shape().uvs, seen.shape().uvs);
}

TEST_F(Texts, LinksAreFoundUnderAPoint) {
  Label& label = AddLabel("see [url=12,shop]here[/url] now", Label::Overflow::ResizeFreely, 10, 10);
  Frames(1);
  const Vector4 at = label.sides();
  const auto url = [&](float share) { return label.UrlAt(label.transform().ToWorld({Lerp(at.x, at.z, share), 0, 0})); };
  EXPECT_EQ(url(0.1f), "");
  EXPECT_EQ(url(0.5f), "12,shop");
  EXPECT_EQ(url(0.95f), "");
  EXPECT_EQ(label.CharacterIndexAt(label.transform().ToWorld({at.z + 50, 0, 0}), true), -1);
}

TEST_F(Texts, AFieldTakesWhatItsValidationAllows) {
  Label& label = AddLabel("", Label::Overflow::ClampContent, 200, 30);
  label.object().Add<BoxCollider>();
  InputField& field = label.object().Add<InputField>();
  field.validation = InputField::Validation::Integer;
  field.characterLimit = 4;
  std::string submitted;
  field.onSubmit.Add([&] { submitted = field.value(); });
  Frames(1);
  const auto type = [&](const char* text, int key) {
    Input::typed = text;
    Input::pressed.clear();
    if (key) Input::pressed.insert(key);
    Frames(1);
    Input::typed.clear();
    Input::pressed.clear();
  };
  type("1", 0);
  EXPECT_EQ(field.value(), "");  // nobody has chosen it
  Click(label.object());
  type("-1a2[b]", 0);
  type("", Input::kBackspace);
  type("345", 0);
  EXPECT_EQ(label.text(), "-134");
  type("", Input::kReturn);
  EXPECT_EQ(submitted, "-134");
  EXPECT_FALSE(field.isSelected());
}

TEST_F(Texts, AFieldShowsWhatIsBeforeTheCaretOfALongText) {
  Label& label = AddLabel("", Label::Overflow::ClampContent, 200, 30);
  InputField& field = label.object().Add<InputField>();
  Frames(1);
  std::string text;
  for (int i = 0; i < 5000; ++i) text += static_cast<char>('a' + i % 26);
  field.SetValue(text);
  const std::string seen = label.text();
  EXPECT_TRUE(text.ends_with(seen));
  const auto width = [&](std::string_view part) {
    return TextLayout(part, {&font, 20, {}, 0, 0, false, true}).size().x;
  };
  EXPECT_LE(width(seen), 200);
  EXPECT_GT(width(text.substr(text.size() - seen.size() - 1)), 197);
}

}  // namespace
}  // namespace engine::UI
