/*
 * Lays out and moves widgets with simulated fingers, clicks and frames, and compares positions
 * that can be worked out by hand. The scroll view cases cover dragging, springing back, the wheel,
 * turning on an arc and centring on a child. Grids and tables are then arranged through a shared
 * queue, where order, failures and repeated requests matter. Toggles and bars close the set.
 * Several cases hide the panel in the middle of an action, since the state must still be right
 * when it is shown again.
 */
#include "engine/physics/box_collider.h"
#include "engine/ui/scroll_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/table.h"
#include "engine/ui/toggle.h"
#include "engine/ui/ui_anim_progress_bar.h"
#include "engine/ui/ui_center_on_child.h"
#include "tests/support/widgets.h"

namespace engine::UI {
namespace {

using Type = UIBasicSprite::Type;
using Widgets = WidgetTest<>;

TEST_F(Widgets, AScrollViewFollowsTheFingerAndComesBack) {
  panel.clipping = Panel::Clipping::Hard;
  panel.SetBaseClipRegion({0, 0, 200, 200});
  ScrollView& view = panel.object().Add<ScrollView>();
  view.movement = ScrollView::Movement::Vertical;
  std::vector<Widget*> rows;
  // Ten rows, 100 apart, fill a height of 1000 behind a window of 200. The bar therefore shows 200
  // / 1000 = 0.2, and the panel can move by at most 800.
  for (int i = 0; i < 10; ++i) {
    rows.push_back(&Add<Widget>("row", {0, 50.0f - 100.0f * static_cast<float>(i), 0}));
    rows.back()->object().Add<BoxCollider>();
    // Passes the drags on a row to the scroll view; the collider is what the finger hits.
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
  // The sideways part of the drag is ignored, since the view moves vertically.
  EXPECT_EQ(panel.transform().localPosition.x, 0);
  EXPECT_NEAR(panel.transform().localPosition.y, 80, 25);  // and on by its momentum
  // The clip region moves against the panel, so the window stays in place while its contents go
  // by.
  EXPECT_NEAR(panel.clipOffset().y, -panel.transform().localPosition.y, 0.01f);
  view.SetDragAmount(0, 1, true);
  EXPECT_NEAR(panel.transform().localPosition.y, 800, 0.5f);
  EXPECT_NEAR(bar.value(), 1, 0.01f);
  Frames(1);
  Drag(rows[9]->object(), {0, 60, 0});  // beyond the end
  EXPECT_GT(panel.transform().localPosition.y, 800);
  Click(rows[9]->object());  // while it comes back
  // A click on the way back neither stops the spring nor jumps to its end.
  EXPECT_GT(panel.transform().localPosition.y, 801);
  Frames(60);
  EXPECT_NEAR(panel.transform().localPosition.y, 800, 1);

  // The panel may close under the finger.
  const Vector3 at = rows[9]->transform().position();
  Touch(Input::Touch::Phase::Began, at);
  Touch(Input::Touch::Phase::Moved, at + Vector3{0, 0.2f, 0});
  EXPECT_GT(panel.transform().localPosition.y, 801);
  // The panel is hidden before the finger lifts, so the view may miss the end of the touch. It
  // must still come back once it is shown again.
  panel.object().SetActive(false);
  Touch(Input::Touch::Phase::Ended, at);
  Input::touches.clear();
  panel.object().SetActive(true);
  Frames(60);
  EXPECT_NEAR(panel.transform().localPosition.y, 800, 1);

  for (const float frame : {0.008f, 0.1f}) {  // the wheel moves it as far on any machine
    view.ResetPosition();
    view.Scroll(-1);
    // Both rounds last about two seconds, as 250 short frames or 20 long ones. One step of the
    // wheel has to move the view by 100 either way.
    Frames(static_cast<int>(2 / frame), frame);
    EXPECT_NEAR(panel.transform().localPosition.y, 100, 5) << frame;
  }
  panel.object().SetActive(false);
  // Must not spoil the measured bounds: the next step of the wheel still goes on from 100 to 200.
  view.UpdateScrollbars(true);  // nothing can be measured now
  panel.object().SetActive(true);
  view.Scroll(-1);
  Frames(40);
  EXPECT_NEAR(panel.transform().localPosition.y, 200, 5);

  view.ResetPosition();  // now another finger taps on it meanwhile
  Frames(1);
  const Vector3 from = eye.WorldToScreen(rows[1]->transform().position());
  for (const float way : {0, 60, 120, 121, 70, 40}) {
    using Phase = Input::Touch::Phase;
    Input::touches = {{0, {from.x, from.y + way}, way == 0 ? Phase::Began : Phase::Moved}};
    // The second finger touches down when the first is at 120 and lifts at 121, while the first
    // stays on and goes back to 40. The view must keep following the first finger.
    if (way >= 120) Input::touches.push_back({1, {from.x, from.y + 60}, way == 120 ? Phase::Began : Phase::Ended});
    Frames(1);
  }
  EXPECT_NEAR(panel.transform().localPosition.y, 40, 40);  // it has glided on for a frame
}

TEST_F(Widgets, AnArcTurnsOnUnlessTheFingerRests) {
  ScrollView& view = panel.object().Add<ScrollView>();
  view.movement = ScrollView::Movement::Arc;
  view.restrictWithinPanel = false;
  Widget& area = Add<Widget>("area");
  area.SetWidth(800);
  area.SetHeight(600);
  area.object().Add<BoxCollider>();
  area.object().Add<DragScrollView>();
  Frames(1);
  // The number of frames the finger rests before it lifts: none at all, or 40.
  for (const int frames : {0, 40}) {
    for (int i = 0; i < 5; ++i) {
      const auto phase = i == 0 ? Input::Touch::Phase::Began : Input::Touch::Phase::Moved;
      Touch(phase, panel.transform().ToWorld({200, 30.0f * static_cast<float>(i), 0}));
    }
    // Without this the touch would go on as moved during the rest.
    Input::touches[0].phase = Input::Touch::Phase::Stationary;
    Frames(frames);
    const float before = view.currentAngle;
    Input::touches[0].phase = Input::Touch::Phase::Ended;
    Frames(1);
    Input::touches.clear();
    Frames(40);
    // Lifted at once, the arc must turn by more than 5 further; after the rest it must not.
    EXPECT_EQ(view.currentAngle > before + 5, frames == 0) << view.currentAngle - before;
  }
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
  // The first centring happens without a drag and has to end before the finger comes, or its stop
  // would be counted for the drag.
  FramesUntil([&] { return stopped > 0; });
  EXPECT_EQ(center.centeredObject(), &all[0]->object());
  Drag(all[1]->object(), {-120, 0, 0}, 10);
  FramesUntil([&] { return stopped > 1; });
  ASSERT_TRUE(center.centeredObject());
  EXPECT_NE(center.centeredObject(), &all[0]->object());
  EXPECT_NEAR(center.centeredObject()->transform().position().x, 0, 0.01f);

  all[0]->object().SetActive(false);
  center.CenterOn(&all[2]->transform());
  FramesUntil([&] { return stopped > 2; });
  center.nextPageThreshold = 20;
  // A way of 30 is less than half of the distance of 100, so the nearest child would still be
  // number 2. It is more than the threshold of 20, though, and so the swipe moves on by one.
  Drag(all[2]->object(), {-30, 0, 0}, 10);
  EXPECT_EQ(center.centeredObject(), &all[3]->object());  // a swipe goes on by one of those that are seen
}

TEST_F(Widgets, GridsAndTablesArrangeTheirChildren) {
  Grid& grid = Add<Grid>("grid");
  grid.maxPerLine = 2;
  grid.cellWidth = grid.cellHeight = 100;
  for (const char* name : {"c", "a", "b"}) grid.object().AddChild(name);
  grid.sorting = Grid::Sorting::Alphabetic;
  Frames(2);
  // The grid switches itself off when it is done, and a new request wakes it.
  EXPECT_FALSE(grid.enabled());
  EXPECT_EQ(grid.transform().Find("b")->localPosition, (Vector3{100, 0, 0}));
  // Sorted by name, a and b fill the first line of two, and c starts the next one, 100 further
  // down.
  EXPECT_EQ(grid.transform().Find("c")->localPosition, (Vector3{0, -100, 0}));

  Table& table = Add<Table>("table");
  table.columns = 2;
  for (const int width : {50, 80, 100}) Add<Widget>("cell", {}, &table.object()).SetWidth(width);
  Frames(2);
  // The first column is as wide as its widest cell, 100, and cells are placed by their middle: the
  // second one lies at 100 + 80 / 2 = 140, the third at 100 / 2 = 50 one row below.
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
  // The larger execute order goes first, so the table with 5 comes before the grid with 1,
  // although the grid asked earlier.
  EXPECT_EQ(order, "table grid ");
  EXPECT_TRUE(grid.IsFinished() && !table.enabled());

  // Who fails stops no other, and who asks again meanwhile is served again.
  support::LogCapture log;
  // The first call asks for another round from within the callback and the second does not, so the
  // table is arranged exactly twice.
  table.onReposition.Add([&, once = true]() mutable { table.SetRepositionNow(std::exchange(once, false)); });
  grid.sorting = Grid::Sorting::Custom;
  grid.onCustomSort = [](const Transform&, const Transform&) -> bool { throw std::runtime_error("no order"); };
  // Puts the failing grid ahead of the table, so its exception would stop the table if it were not
  // caught in between.
  grid.repositionExecuteOrder = 9;
  table.transform().child(0).object().Destroy();
  grid.SetRepositionNow(true);
  table.SetRepositionNow(true);
  order.clear();
  Frames(2);
  // The grid has not reported, since its callback runs only after arranging has succeeded.
  EXPECT_EQ(order, "table table ");
  EXPECT_TRUE(log.Has("no order"));
  grid.onCustomSort = nullptr;
  grid.SetRepositionNow(true);
  // A grid that failed once can be arranged again as soon as the cause is gone.
  Frames(1);
  EXPECT_EQ(order, "table table grid ");

  // What is hidden has no size yet.
  const Vector3 place = table.transform().child(1).localPosition;
  table.object().SetActive(false);
  // Arranging now would measure cells without a size and push them together, so the places must
  // stay as they were.
  table.Reposition();
  table.object().SetActive(true);
  Frames(1);
  EXPECT_EQ(table.transform().child(1).localPosition, place);
}

TEST_F(Widgets, OfAGroupOneToggleIsOn) {
  Toggle* toggles[3];
  for (Toggle*& toggle : toggles) {
    // The pointer difference is the index, which puts the toggles at 0, 200 and 400 so that a
    // click hits only one.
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
  // A click on the toggle that is on does not turn it off, so the group keeps one.
  EXPECT_TRUE(toggles[1]->value() && !toggles[0]->value());
  panel.object().SetActive(false);
  toggles[2]->SetValue(true);  // while nobody sees them
  panel.object().SetActive(true);
  // The group must stay consistent even if the change was made while its members were inactive.
  EXPECT_TRUE(toggles[2]->value() && !toggles[1]->value());
}

TEST_F(Widgets, BarsRunUpToTheirValue) {
  Sprite& fill = AddSprite("plain", Type::Filled, 100, 10);
  UIAnimProgressBar& laps = Add<UIAnimProgressBar>("laps");
  laps.foreground = &fill;
  laps.speed = 5;
  laps.SetValue(0);
  Frames(2);
  laps.IsAnim = true;
  // The total counts whole laps: 2.25 means running full twice and stopping at a quarter.
  laps.SetTotleValue(2.25f);
  int drops = 0;
  // Counts how often the value falls below the one before, which happens once for each full lap.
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
  // After 20 frames the bar is halfway from 0.4 to 1, which is 0.4 + 0.6 / 2 = 0.7.
  EXPECT_NEAR(bar.value(), 0.7f, 0.01f);
  Frames(30);
  // The value stops exactly at 1, and the callback is not repeated in the frames that follow.
  EXPECT_EQ(std::pair(bar.value(), ends), std::pair(1.0f, 1));
}

}  // namespace
}  // namespace engine::UI
