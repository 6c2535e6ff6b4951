/*
 * Fills scrolled lists from C++ and from Lua, and checks which entries can be seen, where they
 * stand and how many objects serve them. The fixture builds one scroll view with a template item;
 * Make adds the list under test to it, Frames lets time pass, and Seen reads the labels back.
 * Items run the script in modules->texts["Item"], so a test that needs another one replaces that
 * text before it makes its list. Many of the later tests let items or callbacks change, clear or
 * destroy the list in the middle of its own work, and then check that it is consistent or gone.
 */
#include "engine/physics/box_collider.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "tests/support/interpreter.h"
#include "tests/support/player.h"
#include "tests/support/widgets.h"
#include "ui/lists/lua_ui_list_item.h"
#include "ui/lists/lua_ui_list_view.h"
#include "ui/lists/super_scroll_lua_table.h"
#include "ui/lists/ui_scroll_animation_list2.h"

namespace {

using namespace engine;
using namespace engine::UI;

/// A view of 400 x 500 units, in which scripts fill lists.
struct Lists : WidgetTest<support::Interpreter> {
  Lists() {
    // A text starts with the entry's index and a blank, so std::stoi can read the index back from
    // a label. Data that is a table is read at index + 1, because entries count from 0 and Lua
    // arrays from 1.
    modules->texts["Item"] = R"(
      Item = { count = 0 }
      function Item:OnInitItem(index, data)
        Item.count = Item.count + 1
        self.label.text = index .. ' ' .. (type(data) == 'table' and data[index + 1] or tostring(data))
      end
      function Item:SetSelect(selected) self.selected = selected end
      return Item)";
    ScrollView& view = Add<Panel>("list").object().Add<ScrollView>();
    view.movement = ScrollView::Movement::Vertical;
    Panel& panel = *view.panel();
    panel.clipping = Panel::Clipping::Hard;
    // The numbers are a centre and a size: y runs from -200 + 250 = 50 down to -450. That holds
    // exactly five items of 100 units, with their centres at 0 to -400.
    panel.SetBaseClipRegion({0, -200, 400, 500});  // from 50 above the list's origin on
    item = &view.object().AddChild("item");
    item->layer = root.layer;
    Widget& area = item->Add<Widget>();
    area.SetWidth(400);
    area.SetHeight(100);
    item->Add<BoxCollider>();
    item->Add<DragScrollView>();
    Label& label = item->Add<Label>();
    auto& behaviour = item->Add<script::LuaBehaviour>();
    behaviour.scriptShortPath = "Item";
    // The script reaches the label as self.label by this name.
    behaviour.luaVals = {{"label", item, &label, 0}};
  }
  template <class List>
  List& Make() {
    List& list = this->list().Add<List>();
    // The lists name their template differently, so the branch is chosen by whether the type has
    // mPrefabTem. Twelve instances are more than the five or six items that fit into the view,
    // which leaves some to scroll in.
    if constexpr (requires { list.mPrefabTem; }) {
      list.mPrefabTem = item;
      list.mItemParent = &this->list().transform();
      list.maxInstanceCount = 12;
    } else {
      list.elementPrefab = item;
    }
    return list;
  }
  // The template stays below the scroll view's object, so its parent leads there before and after
  // a list is added.
  SceneObject& list() { return item->transform().parent()->object(); }
  /// A list whose items have started, and show their entries at once. Their script knows it as Item.list.
  LuaUIListView& MakeLively(int items) {
    LuaUIListView& made = Make<LuaUIListView>();
    made.dynamicItemSize = true;
    made.onGetItemSize = [](int) { return 100; };
    made.AddItem(items, false);
    // The global Item exists once the script's text has run, so the items have to start before the
    // next line can set a field in it.
    Frames(2);
    Run("Item.list = Engine.Scene.Find('UI Root').transform:Find('panel/list').object:GetComponent('LuaUIListView')");
    return made;
  }

  /// The texts that can be seen, from top to bottom.
  std::vector<std::string> Seen() {
    // Descending keys give the order from top to bottom. Two labels at the same height would
    // replace each other, so this suits lists of one column.
    std::map<float, std::string, std::greater<>> seen;
    const Panel& view = *list().Get<Panel>();
    for (Label* label : list().GetAllBelow<Label>(false)) {
      const float y = view.transform().ToLocal(label->transform().position()).y;
      // 250 is half the view and 50 half an item, so an item counts as soon as a part of it is
      // inside. One that just touches the edge does not: entry 5 at -500 is exactly 300 from the
      // centre at -200.
      if (std::abs(y - view.finalClipRegion().y) < 250 + 50) seen[y] = label->text();
    }
    std::vector<std::string> texts;
    for (const auto& [y, text] : seen) texts.push_back(text);
    return texts;
  }

  static void Fill(LuaUIListView& list, int entries) { list.Clear(), list.AddItem(entries, false); }
  // For a table these two calls replace the entries there were: FillACopy goes from 3 to 2 to 4
  // without a Clear in between.
  static void Fill(SuperScrollLuaTable& list, int entries) {
    list.AddItem(entries), list.LuaChangeAllItem(core::Map(), 0);
  }
  // Clones a filled list and refills the copy with fewer and then with more entries than it came
  // with. Items taken over from the original must neither remain as extras nor be shared, so the
  // original is counted again at the end.
  template <class List>
  void FillACopy() {
    const auto items = [](const SceneObject& object) { return object.GetAllBelow<Label>(false).size(); };
    Fill(Make<List>(), 3);
    Frames(3);
    SceneObject& copy = Scene::Clone(list(), &panel.object());
    Frames(3);
    EXPECT_EQ(items(copy), 3u);
    for (const int entries : {2, 4}) {
      Fill(*copy.Get<List>(), entries);
      Frames(3);
      EXPECT_EQ(items(copy), entries);
    }
    EXPECT_EQ(items(list()), 3u);
  }

  SceneObject* item = nullptr;
};

TEST_F(Lists, ACopyShowsWhatTheListDidUntilItIsFilledItself) {
  FillACopy<LuaUIListView>();
}
TEST_F(Lists, ACopyOfATableDoesSoAsWell) {
  FillACopy<SuperScrollLuaTable>();
}

TEST_F(Lists, TenThousandEntriesScrollUnderAFingerWithTheItemsOfAFewScreens) {
  support::Player player;
  LuaUIListView& heroes = Make<LuaUIListView>();
  Run(R"(
    heroes = Engine.Scene.Find('UI Root').transform:Find('panel/list').object:GetComponent('LuaUIListView')
    heroes:AddItem(10000)
    for i = 0, 9999 do heroes:LuaChangeItem(i, 'hero ' .. i) end)");
  Frames(3);
  // Counted once the first items are made. The same number after the scrolling shows that items
  // were reused and no objects added.
  const std::size_t objects = list().transform().childCount();
  EXPECT_EQ(heroes.GetChildInstanceCount(), 12);
  EXPECT_EQ(Seen().front(), "0 hero 0");
  // The script gets one object that has the method of its own Item as well as the index and data
  // of the entry.
  Run("local hero = heroes:GetInstance(3) hero:SetSelect(true) assert(hero.index == 3 and hero.data == 'hero 3')");

  // Forty strokes upwards, each a little slower at its end; then one that flings the list.
  for (int stroke = 0; stroke < 40; ++stroke) {
    player.Finger(SDL_FINGERDOWN, 1, 640, 150);
    for (float y = 180; y <= 480; y += 60) {
      player.Finger(SDL_FINGERMOTION, 1, 640, y);
      Frames(1, 0.016f);
      const std::vector<std::string> seen = Seen();
      // Five items fill the view when they are aligned with it, and six show when it cuts through
      // the first and last.
      ASSERT_GE(seen.size(), 5u) << "a gap in stroke " << stroke;
      // Neighbours must differ by one, which finds skipped, repeated and misplaced entries while
      // the list is still moving.
      for (std::size_t i = 1; i < seen.size(); ++i)
        ASSERT_EQ(std::stoi(seen[i]), std::stoi(seen[0]) + static_cast<int>(i));
    }
    player.Finger(SDL_FINGERUP, 1, 640, 480);
    Frames(1, 0.016f);
  }
  // Nearly a second without a finger lets the fling run on before the result is read.
  Frames(60, 0.016f);
  EXPECT_GT(std::stoi(Seen().front()), 100);
  EXPECT_EQ(list().transform().childCount(), objects);
  const std::string last = Seen().back();
  // Index and data must still belong together after the item has served many entries.
  EXPECT_EQ(last, std::to_string(std::stoi(last)) + " hero " + std::to_string(std::stoi(last)));
}

// The cases run in order on one list, and each starts where the one before it ended. An immediate
// MoveTo puts an entry outside the view at its lower end, so 500 shows 496 to 500, while 498 is
// then in view already and moves nothing. Near the beginning the list stops at its start, so 2
// shows 0 to 4. The move by a spring puts its entry first instead: 40 shows 40 to 44.
TEST_F(Lists, MovesShowWhatWasAskedFor) {
  LuaUIListView& heroes = Make<LuaUIListView>();
  heroes.AddItem(1000, false);
  Frames(2);
  const struct {
    const char* how;
    std::function<void()> move;
    int first, last;  // that are seen
  } cases[] = {
      {"to the end", [&] { heroes.MoveToEnd(true); }, 995, 999},
      {"down to an entry", [&] { heroes.MoveTo(500, true, false); }, 496, 500},
      {"one that is seen", [&] { heroes.MoveTo(498, true, false); }, 496, 500},
      {"up to one right above", [&] { heroes.MoveTo(494, true, false); }, 490, 494},
      {"near the beginning", [&] { heroes.MoveTo(2, true, false); }, 0, 4},
      {"by a distance", [&] { heroes.MoveToByDistance(700, true, false); }, 7, 11},
      {"back by more than there is", [&] { heroes.MoveToByDistance(-9000, true, false); }, 0, 4},
      {"later", [&] { heroes.MoveTo(300, true, true); }, 296, 300},
      {"to the start", [&] { heroes.MoveToStart(true); }, 0, 4},
      {"by a spring", [&] { heroes.MoveTo(40, false, false), Frames(100); }, 40, 44},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.how);
    each.move();
    Frames(3);
    std::set<int> seen;
    for (const std::string& text : Seen()) seen.insert(std::stoi(text));
    for (int index = each.first; index <= each.last; ++index) EXPECT_TRUE(seen.contains(index)) << index;
    // The entry after the last one starts right at the lower edge and is not judged; the one
    // behind it must be out of view.
    EXPECT_FALSE(seen.contains(each.last + 2));
  }
}

// Scrolls 40 entries through the view in small steps and compares every entry whose place lies
// inside it with a place worked out independently. With sizes of 100 and 60 in turn, for example,
// entry 3 stands at -160 - 100 = -260, behind 100 + 60 + 100. In two rows entry 5 is the second of
// the third column, at 200 * 2 = 400 and -50.
TEST_F(Lists, WhatCanBeSeenIsThereHoweverTheListIsLaidOut) {
  LuaUIListView& heroes = Make<LuaUIListView>();
  // Both are centre and size: the row reaches from -100 to 500 in x and from -60 to 60 in y,
  // enough for two rows 50 apart.
  const Vector4 column{0, -200, 400, 500}, row{200, 0, 600, 120};
  const struct {
    const char* how;
    const char* options;
    Vector4 view;
    std::function<Vector3(int)> place;
  } cases[] = {
      {"sizes from a script",
       "dynamicItemSize = true, onGetItemSize = function(i) calls = calls + 1 return 100 - i % 2 * 40 end", column,
       [](int i) {
         return Vector3{0, -160.0f * (i / 2) - 100.0f * (i % 2), 0};
       }},
      {"places from a script", "dynamicTableItemSize = true, onGetItemPosition = function(i) return 80 * i end", column,
       [](int i) {
         return Vector3{0, -80.0f * i, 0};
       }},
      {"one row", "itemSize = 200", row,
       [](int i) {
         return Vector3{200.0f * i, 0, 0};
       }},
      {"two rows", "mRowCount = 2, itemWidth = 200, itemSize = 50", row,
       [](int i) {
         return Vector3{200.0f * (i / 2), -50.0f * (i % 2), 0};
       }},
      {"few instances", "maxInstanceCount = 7", column,
       [](int i) {
         return Vector3{0, -100.0f * i, 0};
       }},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.how);
    const bool down = each.view == column;
    heroes.Clear();
    heroes.scrollView()->movement = down ? ScrollView::Movement::Vertical : ScrollView::Movement::Horizontal;
    heroes.uiPanel()->SetBaseClipRegion(each.view);
    // The list is used again for each case, so the options that earlier cases set are put back
    // first. The case's own options become a Lua table; pairs visits it in no fixed order, so they
    // must not depend on each other. AddItem comes last and finds them all in place.
    Run(std::string(R"(
      calls = 0
      local list = Engine.Scene.Find('UI Root').transform:Find('panel/list').object:GetComponent('LuaUIListView')
      list.dynamicItemSize, list.dynamicTableItemSize, list.mRowCount, list.itemSize = false, false, 1, 100
      for name, value in pairs {)") +
        each.options + "} do list[name] = value end list:AddItem(40)");
    for (int step = 0; step < 50; ++step) {
      // Far more than the length of the list, so it has to stop at its end.
      if (step == 40) heroes.MoveToByDistance(down ? 99999 : -99999, true, false);
      Frames(1);
      const Vector4 at = heroes.uiPanel()->sides();
      int seen = 0;
      for (int i = 0; i < 40; ++i) {
        const Vector3 place = each.place(i);
        // Entries whose place is outside the view may have no item, so nothing is asked of them.
        if (down ? place.y > at.w || place.y < at.y : place.x < at.x || place.x > at.z) continue;
        const LuaUIListItem* const item = heroes.GetInstance(i);
        ASSERT_TRUE(item) << i << " in step " << step;
        EXPECT_EQ(item->transform().localPosition, place) << i;
        EXPECT_EQ(std::stoi(item->object().Get<Label>()->text()), i);
        ++seen;
      }
      // Guards against a loop that skipped everything. The widest items, 200 units in a view of
      // 600, still leave three.
      ASSERT_GE(seen, 3) << step;
      // A step of 37 divides none of the sizes used, so the edges of the view cut the items at
      // changing points. After the jump to the end there is one more push, and then the list is
      // left to settle.
      heroes.scrollView()->MoveRelative(step > 40 ? Vector3{} : down ? Vector3{0, 37, 0} : Vector3{-37, 0, 0});
    }
    Run("assert(calls <= 41, calls)");  // an entry is asked for its size once
  }
}

// Seven items 30 degrees apart fill a half circle from 0 to 180 degrees, and the eighth instance
// is a spare. Clockwise the first stands at 180 degrees and the third at 180 - 2 * 30 = 120; the
// other way they stand at 0 and 60.
TEST_F(Lists, AnArcIsFullInBothDirections) {
  LuaUIListView& heroes = Make<LuaUIListView>();
  ScrollView& view = *heroes.scrollView();
  view.movement = ScrollView::Movement::Arc;
  heroes.maxInstanceCount = 8;
  heroes.AddItem(30, false);
  for (const bool clockwise : {true, false}) {
    view.clockwise = clockwise;
    // 23 is the last entry that can come first and still fill the arc, with 23 to 29. The order
    // mixes short and long moves in both directions.
    for (const int first : {0, 1, 4, 10, 23, 3, 0}) {
      heroes.MoveTo(first, true, false);
      Frames(1);
      for (int i = first; i < first + 7; ++i) {
        const LuaUIListItem* const item = heroes.GetInstance(i);
        ASSERT_TRUE(item) << i;
        const auto angle = static_cast<float>(clockwise ? 180 - (i - first) * 30 : (i - first) * 30);
        const Vector3 place = Quaternion::AngleAxis(angle, kForward) * Vector3{view.radius, 0, 0};
        EXPECT_LT((item->transform().localPosition - place).Length(), 0.01f) << i;
      }
    }
    for (const float angle : {-400.0f, 1200.0f}) {  // swiped beyond an end: it comes back
      view.MoveToAbsoluteAngle(angle);
      Frames(60);
      EXPECT_NEAR(heroes.GetInstance(angle < 0 ? 0 : 29)->transform().localPosition.Length(), view.radius, 0.1f);
    }
  }
}

// The middle lies at -200, where entry 2 stands, so its distance is 0 and the curve gives 2. The
// neighbours are 100 units away, beyond the near end of the curve, and must not reach that scale.
TEST_F(Lists, ItemsGrowTowardsTheMiddle) {
  UIScrollAnimationList2& heroes = Make<UIScrollAnimationList2>();
  heroes.mTargetObj = &Add<Widget>("view", {0, -200, 0}).object().AddChild("middle").transform();
  Run(R"(
    local list = Engine.Scene.Find('UI Root').transform:Find('panel/list').object:GetComponent('UIScrollAnimationList2')
    local near, far = Engine.Key(), Engine.Key()
    near.value, far.time, far.value = 2, 1, 1
    list.mScaleCurve = {near, far}
    list:AddItem(5)
    list:LuaChangeAllItem('x'))");
  Frames(2);
  for (int i = 0; i < 5; ++i) {
    EXPECT_EQ(heroes.GetInstance(i)->transform().localScale.x == 2, i == 2) << i;
  }
}

TEST_F(Lists, RemovedEntriesCloseTheGap) {
  LuaUIListView& heroes = Make<LuaUIListView>();
  heroes.AddItem(14, false);
  for (int i = 0; i < 14; ++i) heroes.LuaChangeItem(i, i);
  // Each index counts in what the removals before it left. Of the data 0 to 13, this takes 0, then
  // 13 and then 6; -1 and 99 name no entry and change nothing. Eleven are left, with 7 at index 5.
  for (const int index : {0, 12, 5, -1, 99}) heroes.RemoveItem(index);
  Frames(2);
  EXPECT_EQ(heroes.dataCount, 11);
  EXPECT_EQ(heroes.GetChildInstanceCount(), 11);  // the twelfth waits for a new entry
  EXPECT_EQ(heroes.GetData(0).To<int>(), 1);
  EXPECT_EQ(heroes.GetData(5).To<int>(), 7);
  EXPECT_EQ(Seen().front(), "0 1");
  const std::size_t objects = list().transform().childCount();
  heroes.AddItem(1, true);
  heroes.MoveToEnd(true);
  // The count is read anew each time, as it shrinks. Twelve entries become seven, and the last of
  // them is index 6 with the data 8.
  for (int i = 0; i < 5; ++i) heroes.RemoveItem(heroes.dataCount - 1);  // all that could be seen
  Frames(1);
  EXPECT_EQ(Seen().back(), "6 8");
  heroes.Clear();
  EXPECT_EQ(heroes.GetChildInstanceCount(), 0);
  heroes.AddItem(3, false);
  Frames(2);
  EXPECT_EQ(Seen(), (std::vector<std::string>{"0 nil", "1 nil", "2 nil"}));
  // Removing, clearing and filling again must get by with the items that were already made.
  EXPECT_EQ(list().transform().childCount(), objects);
  heroes.AddItem(40, false);
  // The spring has just been set off towards entry 30 when the entries shrink from 43 to 8, so its
  // goal no longer exists.
  heroes.MoveTo(30, false, false);
  while (heroes.dataCount > 8) heroes.RemoveItem(0);
  Frames(60);
  EXPECT_GE(Seen().size(), 5u);  // the move ends with what is left
  EXPECT_THROW(heroes.AddItem(2'000'000'000, false), std::length_error);
}

// The list asks for sizes while it works out positions, and the callback changes entries in the
// middle of that. The positions must afterwards fit the entries that are left, with no sum from
// before the change mixed in.
TEST_F(Lists, AskingForSizesMayChangeTheList) {
  LuaUIListView& heroes = Make<LuaUIListView>();
  heroes.dynamicItemSize = true;
  const std::function<void()> changes[] = {[&] { heroes.ChangeItem(1); }, [&] { heroes.RemoveItem(2); }};
  for (const auto& change : changes) {
    heroes.Clear();
    bool once = true;
    heroes.onGetItemSize = [&](int index) {
      // The flag is cleared before the change runs, because the change can ask for the same size
      // again and would otherwise start itself anew.
      if (index == 5 && std::exchange(once, false)) change();
      return 60;
    };
    heroes.AddItem(12, false);
    // One of the changes removes an entry, so the bound is the list's own count and not 12.
    for (int i = 0; i < heroes.dataCount; ++i) EXPECT_EQ(heroes.GetPosition(i).y, -60.0f * i) << i;
  }
  // Here every answer makes another change, so the list itself has to bring the asking to an end.
  // Just the direction of the result is checked.
  heroes.onGetItemSize = [&](int) { return heroes.ChangeItem(0), 60; };  // each time
  heroes.ChangeItem(0);
  EXPECT_LT(heroes.GetPosition(5).y, 0);
  heroes.onGetItemSize = [&](int) { return heroes.dynamicItemSize = false, 60; };
  heroes.WrapContent(true);
  // The callback switched itself off, so the fixed size of 100 counts for the whole list: 5 * 100,
  // and not 5 * 60.
  EXPECT_EQ(heroes.GetPosition(5).y, -500);
}

// Clears the list at two moments of the same AddItem: when an item is enabled, and when entry 3 is
// filled. The script forgets its order before it carries it out, so it clears once. The clear has
// to win over the rest of the AddItem, which leaves no entries, and the list must then take new
// ones.
TEST_F(Lists, AnItemMayClearTheListWhileItemsAreMade) {
  modules->texts["Item"] = R"(
    Item = {}
    local function Clear(when)
      if Item.clears ~= when then return end
      Item.clears = nil
      Item.list:Clear()
    end
    function Item:OnEnable() Clear('OnEnable') end
    function Item:OnInitItem(index)
      self.label.text = index
      if index == 3 then Clear('OnInitItem') end
    end
    return Item)";
  LuaUIListView& heroes = MakeLively(4);
  for (const char* when : {"OnEnable", "OnInitItem"}) {
    SCOPED_TRACE(when);
    Run("Item.clears = '" + std::string(when) + "'");
    heroes.AddItem(12, false);
    EXPECT_EQ(heroes.dataCount, 0);
    EXPECT_EQ(heroes.GetChildInstanceCount(), 0);
    heroes.AddItem(3, false);
    Frames(2);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(heroes.GetInstance(i)) << i;
  }
}

/// The next item that is shown calls Item.change.
constexpr const char* kChangesOnce = R"(
  Item = {}
  function Item:OnInitItem(index, data)
    self.label.text = tostring(data)
    local change = Item.change
    Item.change = nil
    if change then change() end
  end
  return Item)";

TEST_F(Lists, AnItemMayAddOthersWhileItemsAreMade) {
  modules->texts["Item"] = kChangesOnce;
  LuaUIListView& heroes = MakeLively(4);
  heroes.Clear();
  // The script drops Item.change before it calls it, so the items shown by the inner AddItem do
  // not add more. Two entries and three from within make five.
  Run("function Item.change() Item.list:AddItem(3) end");
  heroes.AddItem(2, false);
  for (int i = 0; i < 5; ++i) heroes.ChangeItem(i, core::Value(i));
  Frames(1);
  EXPECT_EQ(Seen(), (std::vector<std::string>{"0", "1", "2", "3", "4"}));
}

// Tries all twenty pairs. The second index counts in the list without the first entry: for 1, then
// 2, the entries 0 2 3 4 remain and 3 goes, which leaves 0 2 4.
TEST_F(Lists, AnItemMayRemoveAnotherEntryWhileOneIsRemoved) {
  modules->texts["Item"] = kChangesOnce;
  LuaUIListView& heroes = MakeLively(5);
  for (int first = 0; first < 5; ++first) {
    for (int second = 0; second < 4; ++second) {
      SCOPED_TRACE(std::to_string(first) + ", then " + std::to_string(second));
      heroes.Clear();
      heroes.AddItem(5, false);
      for (int i = 0; i < 5; ++i) heroes.ChangeItem(i, core::Value(i));
      // Set after the data, since the first item shown from here on uses it up.
      Run("function Item.change() Item.list:RemoveItem(" + std::to_string(second) + ") end");
      heroes.RemoveItem(first);
      Frames(1);
      std::vector<std::string> left{"0", "1", "2", "3", "4"};
      left.erase(left.begin() + first);
      left.erase(left.begin() + second);
      EXPECT_EQ(Seen(), left);
    }
  }
}

/// In any order, and inside each other.
TEST_F(Lists, ItemsMayChangeTheirListWheneverTheyAreShown) {
  // Every change can show items, and these make further changes. The counter allows eight changes
  // for one start and the depth four inside each other; without them this might not end. An empty
  // list can just be cleared, moved to its end or filled, because math.random(0, count - 1) has no
  // valid range when count is 0.
  modules->texts["Item"] = R"(
    Item = { calls = 0, depth = 0 }
    function Item.Change()
      if Item.calls <= 0 or Item.depth >= 4 then return end
      local list, count, kind = Item.list, Item.list.dataCount, math.random(6)
      Item.calls, Item.depth = Item.calls - 1, Item.depth + 1
      if kind == 1 then list:Clear()
      elseif kind == 2 then list:MoveToEnd(true)
      elseif kind == 3 or count == 0 then
        list:AddItem(math.random(6))
        for i = count, list.dataCount - 1 do list:LuaChangeItem(i, math.random(1000)) end
      elseif kind == 4 then list:RemoveItem(math.random(0, count - 1))
      elseif kind == 5 then list:LuaChangeItem(math.random(0, count - 1), math.random(1000))
      else list:MoveTo(math.random(0, count - 1), true, false) end
      Item.depth = Item.depth - 1
    end
    function Item:OnInitItem(index, data)
      self.label.text = tostring(data)
      Item.Change()
    end
    Item.OnEnable, Item.OnDisable = Item.Change, Item.Change
    return Item)";
  LuaUIListView& heroes = MakeLively(12);
  // The size depends on the data, so a changed entry can shift those behind it, and stale
  // positions are noticed.
  heroes.onGetItemSize = [&](int index) { return heroes.GetData(index).isNil() ? 60 : 100; };
  // Fixed seeds make a failure repeatable, together with the number of the change in the message.
  for (const int seed : {1, 228, 7906}) {
    SCOPED_TRACE(seed);
    Fill(heroes, 12);
    Run("math.randomseed(" + std::to_string(seed) + ")");
    for (int change = 0; change < 1000; ++change) {
      // The counter goes back to 0 before the frame, so the list is left in peace before it is
      // compared.
      Run("Item.calls = 8 Item.Change() Item.calls = 0");
      Frames(1);
      // These must hold after any mix of changes: as many items as entries, up to the limit; no
      // further labels left active; neighbouring indices without a gap; and text and position that
      // agree with what the list says about the entry.
      const int count = std::min(heroes.dataCount, heroes.maxInstanceCount);
      ASSERT_EQ(heroes.GetChildInstanceCount(), count) << change;
      ASSERT_EQ(list().GetAllBelow<Label>(false).size(), count) << change;
      for (int i = 0; i < count; ++i) {
        const UIListItem& shown = *heroes.instances()[i];
        const core::Value& data = heroes.GetData(shown.index());
        ASSERT_EQ(shown.index(), heroes.GetMinInstanceIndex() + i) << change;
        ASSERT_EQ(shown.object().Get<Label>()->text(), data.isNil() ? "nil" : data.ToString()) << change;
        ASSERT_EQ(shown.transform().localPosition, heroes.GetPosition(shown.index())) << change;
      }
    }
  }
}

TEST_F(Lists, AnItemMayEndItselfWhileItGoes) {
  modules->texts["Item"] = R"(
    Item = {}
    function Item:OnInitItem(index, data) self.label.text = tostring(data) end
    function Item:OnDisable() if Item.ends then self.label.object:DestroyNow() end end
    return Item)";
  LuaUIListView& heroes = MakeLively(3);
  Run("Item.ends = true");
  // Clearing hides the items, and each destroys its own object as it is hidden. The AddItem in the
  // same frame must not hand out one of these again.
  heroes.Clear();
  Run("Item.ends = false");
  heroes.AddItem(2, false);  // in the same frame
  for (int i = 0; i < 2; ++i) heroes.ChangeItem(i, core::Value(i));
  Frames(2);
  EXPECT_EQ(Seen(), (std::vector<std::string>{"0", "1"}));
}

TEST_F(Lists, AnItemMayEndItsListAndTheScriptThatShowedItGoesOn) {
  modules->texts["Item"] = R"(
    Item = {}
    function Item:OnInitItem() if Item.last then Item.last.object:DestroyNow() end end
    return Item)";
  LuaUIListView& heroes = Make<LuaUIListView>();
  heroes.AddItem(4, false);
  Frames(2);
  // Item.last is empty while the list is first filled, so the items do nothing then. WrapContent
  // shows them again and the first destroys the list from inside this very call. The line after it
  // must still run, and the next script looks for its mark.
  Run(R"(
    Item.last = Engine.Scene.Find('UI Root').transform:Find('panel/list').object:GetComponent('LuaUIListView')
    Item.last:WrapContent(true)
    goesOn = true)");
  Run("assert(goesOn and not Engine.Scene.Find('UI Root').transform:Find('panel/list'))");
}

TEST_F(Lists, AnItemMayEndItsListWhileAnEntryGoes) {
  modules->texts["Item"] = R"(
    Item = { shown = 0 }
    function Item:OnInitItem()
      Item.shown = Item.shown + 1
      if Item.shown == Item.last then self.label.transform.parent.object:DestroyNow() end
    end
    return Item)";
  for (const char* last : {"1", "2"}) {  // the second is shown while the list scrolls back to what is left
    // The list is destroyed in each pass, so it is a clone, and the fixture's own object and
    // template stay for the next one.
    SceneObject& object = Scene::Clone(list(), &panel.object());
    const Ptr<LuaUIListView> heroes = &object.Add<LuaUIListView>();
    heroes->mPrefabTem = item;
    heroes->mItemParent = &object.transform();
    heroes->maxInstanceCount = 3;  // too few for the view
    heroes->AddItem(20, false);
    Frames(2);
    heroes->MoveToEnd(true);
    // This scroll is not immediate and is still under way when the entry is removed.
    heroes->MoveToStart(false);
    // The count starts anew here, so the items shown while the list was set up do not matter.
    Run("Item.shown, Item.last = 0, " + std::string(last));
    heroes->RemoveItem(0);
    // The pointer turns empty when its list is destroyed, so this proves that the item did end it
    // during RemoveItem.
    EXPECT_FALSE(heroes) << last;
  }
}

TEST_F(Lists, ItemsOfATweenListAppearOneAfterTheOther) {
  // Added to the template before the list copies it, so that the items have it too.
  item->Add<LuaUIListItemTween>();
  LuaUIListView& heroes = Make<LuaUIListView>();
  heroes.fadeIn = true;
  heroes.fadeInInterval = 0.1f;
  heroes.AddItem(5, false);
  for (int i = 0; i < 5; ++i) heroes.LuaChangeItem(i, i);
  const auto shown = [&] {
    int count = 0;
    // An item that still waits for its turn has a scale of 0.
    for (const auto& each : heroes.instances()) count += each->transform().localScale.x > 0;
    return count;
  };
  EXPECT_EQ(shown(), 0);
  Frames(3);  // 0.15 s
  EXPECT_EQ(shown(), 1);
  Frames(6);
  // Nine frames are 0.45 s, in which four intervals of 0.1 s have passed.
  EXPECT_EQ(shown(), 4);
}

// The script sets the height of its own item, so the table has to place each item by what the one
// before it turned out to be. Entries whose index divides by 3 are 200 high and the others 60, so
// with the padding three of them take 210 + 70 + 70 = 350 units.
TEST_F(Lists, TablesPutItemsOfAnySizeBehindEachOther) {
  modules->texts["Item"] = R"(
    Item = {}
    function Item:OnInitItem(index, data)
      self.label.text = index .. ' ' .. data.name
      self.area.height = index % 3 == 0 and 200 or 60
    end
    return Item)";
  // Gives the script self.area, through which it sets the height.
  item->Get<script::LuaBehaviour>()->luaVals.push_back({"area", item, item->Get<Widget>(), 0});
  SuperScrollLuaTable& table = Make<SuperScrollLuaTable>();
  table.padding = 10;
  table.MoveToIndex(3);  // nothing to move yet
  Run(R"(
    heroes = Engine.Scene.Find('UI Root').transform:Find('panel/list').object:GetComponent('SuperScrollLuaTable')
    heroes:AddItem(100)
    heroes:LuaChangeAllItem({name = 'x'}, 0))");
  Frames(2);
  const auto places = [&] {
    std::map<int, float> found;  // by entry: its upper edge
    for (Label* label : list().GetAllBelow<Label>(false)) {
      // The items differ in height, so upper edges are compared and not centres. From one to the
      // next it is the height of the upper item plus the padding.
      const Widget& area = *label->object().Get<Widget>();
      found[std::stoi(label->text())] = area.transform().localPosition.y + area.sides().w;
    }
    return found;
  };
  const auto check = [&] {
    const std::map<int, float> found = places();
    // Also makes sure that there is a first entry, which the loop below relies on.
    ASSERT_EQ(found.size(), 10u);
    for (auto at = found.begin(), next = std::next(at); next != found.end(); ++at, ++next) {
      ASSERT_EQ(next->first, at->first + 1);
      ASSERT_NEAR(at->second - next->second, (at->first % 3 == 0 ? 200 : 60) + 10, 0.1f) << at->first;
    }
  };
  check();
  for (int i = 0; i < 60; ++i) {
    list().Get<ScrollView>()->MoveRelative({0, 50, 0});
    Frames(1);
    check();
  }
  // 60 moves of 50 are 3000 units, or about 25 entries.
  EXPECT_GT(places().begin()->first, 10);
  table.MoveToIndex(95);
  Frames(2);
  check();
  // Ten items are in use, so the last hundred entries can start no later than 90. The table still
  // remembers the 95 it was asked for.
  EXPECT_EQ(places().begin()->first, 90);
  EXPECT_EQ(table.moveToDataIndex, 95);
  Run("heroes:ChangeItem(92, {name = 'y'})");
  Frames(3);
  check();
  table.MoveToIndex(40);
  Frames(2);
  // The table stands at entry 40 when just three entries are left, so its position has to be given
  // up.
  Run("heroes:AddItem(3) heroes:LuaChangeAllItem({name = 'x'}, 0)");
  Frames(2);
  list().Get<ScrollView>()->MoveRelative({0, 900, 0});
  EXPECT_TRUE(list().Get<ScrollView>()->restrictWithinPanel);  // it comes back
}

// A script may set the count directly to a negative or huge number. With a size for every entry
// such a count could ask for enormous tables, so it has to be kept to at most a million.
TEST_F(Lists, NoNumberFromAScriptTakesAllMemory) {
  const LuaUIListView& heroes = Make<LuaUIListView>();
  for (const char* count : {"-1", "2147483647"}) {
    Run(std::string("count = ") + count + R"(
      local list = Engine.Scene.Find('UI Root').transform:Find('panel/list').object:GetComponent('LuaUIListView')
      list.dynamicItemSize, list.onGetItemSize = true, function() return 100 end
      list:AddItem(20)
      list.dataCount = count)");
    Frames(2);
    list().Get<ScrollView>()->MoveRelative({0, 370, 0});
    Frames(2);
    EXPECT_LE(heroes.dataCount, 1'000'000);
  }
}

TEST_F(Lists, TablesOutliveItemsThatChangeThem) {
  SuperScrollTableWrapper& table = list().Add<SuperScrollTableWrapper>();
  std::map<int, int> shown;  // by entry
  std::function<void()> meddle;
  table.SetRefreshCallback([&](SceneObject& object, int index) {
    ++shown[index];
    object.Get<Label>()->SetText(std::to_string(index));
    // The action is moved out before it runs. It can then set a new one without replacing the
    // function that is running, and the items it shows itself do not start it again.
    if (const auto once = std::exchange(meddle, nullptr)) once();
  });
  table.SpawnNewList(*item, 20, 0);
  // Of the 20 entries ten get an item at first.
  EXPECT_EQ(shown.size(), 10u);
  // When the next list replaces this item it is hidden, and asks for a refresh in the middle of
  // that.
  list().transform().child(1).object().Add<support::OnHidden>().act = [&] { table.Refresh(0, true); };
  table.SpawnNewList(*item, 20, 0);
  table.MoveTo(12);
  Frames(2);
  table.Resize(15, 0);
  Frames(1);
  const std::vector<std::string> beginning{"0", "1", "2", "3", "4"}, end{"10", "11", "12", "13", "14"};
  // The table had moved to 12, and the resize to 15 entries brings it back to its beginning.
  EXPECT_EQ(Seen(), beginning);
  meddle = [&] { meddle = [&] { table.UpdatePositionFromDataIndex(4); }; };  // while the second one is shown
  table.Refresh(0, true);
  EXPECT_EQ(Seen(), beginning);
  meddle = [&] { table.Refresh(1, true); };
  table.MoveTo(3);
  Frames(1);
  // The last five of 15 entries are seen and not those around 3: the refresh made from within
  // MoveTo has the last word.
  EXPECT_EQ(Seen(), end);
  const std::function<void()> changes[] = {[&] { table.Resize(0, 0); }, [&] { table.Clear(); },
                                           [&] { table.SpawnNewList(*item, 12, 1); }};
  for (const auto& change : changes) {
    table.SpawnNewList(*item, 20, 0);
    meddle = change;
    // 1000 units are ten entries, enough for a new one to be shown, and that runs the change in
    // the middle of the scrolling.
    for (int i = 0; i < 20; ++i) {
      list().Get<ScrollView>()->MoveRelative({0, 50, 0});
      Frames(1);
    }
    EXPECT_FALSE(meddle);
    meddle = change;
    table.SpawnNewList(*item, 20, 0);
    // The change from within must stand. The outer call, which asked for 20, may not go on and put
    // its own number back.
    EXPECT_NE(table.DataSize(), 20);
  }
  table.maxItemCount = 2'000'000'000;
  table.SpawnNewList(*item, 20, 0);
  // The huge limit does not make items; the entries and the view decide how many there are.
  EXPECT_EQ(Seen().size(), 5u);
  list().Destroy(*list().Get<ScrollView>());
  Frames(1);
  list().Get<Panel>()->SetClipOffset({0, 10});  // there is nothing left to scroll
}

}  // namespace
