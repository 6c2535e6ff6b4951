/*
 * Shows a long list with a small ring of cloned items that take over new entries as the view
 * scrolls. SpawnNewList clones the template, SetSize switches on as many clones as the entries
 * need, and LayOut gives them consecutive entries, lets Prepare refresh and measure them, and
 * chains their positions. When the panel moves, OnMove takes an item from one end of the ring to
 * the other. Callbacks and activation can run scripts that call back into the table, so Clear,
 * SetSize and LayOut raise revision_, and work that finds it changed stops.
 */
#include "ui/lists/super_scroll_table_wrapper.h"

#include "common/math_utils.h"
#include "engine/add_once.h"
#include "engine/clock.h"
#include "engine/physics/box_collider.h"
#include "engine/scene/scene.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/ex_lumo_math.h"
#include "engine/ui/panel.h"
#include "engine/ui/widget.h"

using engine::Bounds;
using engine::SceneObject;
using engine::Transform;
using engine::Vector3;

namespace {

constexpr int kMostInstances = 1000;  // many more than can be seen at once

}  // namespace

engine::UI::Panel* SuperScrollTableWrapper::Panel() const {
  return ScrollView() ? ScrollView()->panel() : nullptr;
}
// Without a scroll view or panel this is false, and the layout runs downwards. Panel() is null
// when the scroll view is, so testing it also guards the access to movement.
bool SuperScrollTableWrapper::IsHorScroll() const {
  return Panel() && ScrollView()->movement == engine::UI::ScrollView::Movement::Horizontal;
}

void SuperScrollTableWrapper::OnCreate() {
  // Measured against itself, an item has bounds in its own space, which Behind and Before add to
  // localPosition. A measure set before OnCreate is replaced.
  calculateWidgetBounds = [](Transform& item) {
    return engine::UI::ExLumoMath::NewCalculateRelativeWidgetBounds(&item, &item);
  };
  engine::UI::ScrollView* const view = ScrollView();
  if (!view) return;
  engine::AddOnce(view->onDragStarted, engine::Bind<&SuperScrollTableWrapper::OnDragStarted>(this));
  engine::AddOnce(view->onDragFinished, engine::Bind<&SuperScrollTableWrapper::OnDragFinished>(this));
  engine::AddOnce(view->onStoppedMoving, engine::Bind<&SuperScrollTableWrapper::CheckEdge>(this));
  view->onMomentumMove.Add(engine::Bind<&SuperScrollTableWrapper::CheckEdge>(this));
  if (!Panel()) return;
  Panel()->clipMoved.Add(
      engine::Event<engine::UI::Panel&>::Handler::While(this, [this](engine::UI::Panel&) { OnMove(); }));
}

// --- Instances ----------------------------------------------------------------------------------------------

void SuperScrollTableWrapper::InitItems(const SceneObject& itemTemplate) {
  // Cloning the table or an object around it would put a copy of the table into its own items.
  // SpawnNewList clears first, so a refused template leaves the table empty.
  for (const Transform* around = &transform(); around; around = around->parent()) {
    if (&around->object() == &itemTemplate) throw std::invalid_argument("a table cannot be an item of itself");
  }
  // Clones wait inactive and without an entry until SetSize needs them. A maxItemCount of 5000
  // makes 1000 clones, zero or less makes none.
  for (int i = 0; i < std::min(maxItemCount, kMostInstances); ++i) {
    SceneObject& go = engine::Scene::Clone(itemTemplate, &object());
    go.name = itemTemplate.name + std::to_string(i);
    go.SetLayerOfAll(object().layer);
    go.SetActive(false);
    items_.push_back({&go, -1, {}});
    if (!go.Get<engine::BoxCollider>()) continue;
    auto& onClick = engine::UI::EventListener::Get(go).onClick;
    onClick.Clear();
    onClick.Add(engine::Bind<&SuperScrollTableWrapper::OnClickItem>(this));
  }
}

void SuperScrollTableWrapper::Clear() {
  // The state is reset and the ring taken out of items_ before a script can run, so one that asks
  // the table while its item is switched off finds it empty.
  ++revision_;
  active_ = dataSize_ = 0;
  first_ = last_ = -1;
  for (const Item& item : std::exchange(items_, {})) {  // scripts hear of it
    if (!item.go) continue;
    item.go->SetActive(false);
    if (item.go) item.go->Destroy();
  }
}

void SuperScrollTableWrapper::SpawnNewList(const SceneObject& itemTemplate, int dataSize, float defaultProgress) {
  Clear();
  InitItems(itemTemplate);
  Resize(dataSize, defaultProgress);
}

void SuperScrollTableWrapper::Resize(int size, float progress) {
  SetSize(size);
  Refresh(progress, false);
}
// Going from 10 active items to 7 entries switches off places 9, 8 and 7. Those that stay on keep
// their dataIndex, by which LayOut knows whether they need a refresh. There is no first or last
// item until LayOut has run.
void SuperScrollTableWrapper::SetSize(int size) {
  const int revision = ++revision_;
  dataSize_ = std::max(size, 0);
  first_ = last_ = -1;
  const int wanted = std::min(dataSize_, static_cast<int>(items_.size()));
  while (active_ != wanted && revision == revision_) {  // scripts hear of it
    const bool more = active_ < wanted;
    // The count changes before SetActive runs scripts, so a nested SetSize starts from the right
    // number, and its new revision ends this loop.
    Item& item = items_[static_cast<std::size_t>(more ? active_++ : --active_)];
    item.dataIndex = -1;
    if (item.go) item.go->SetActive(more);
  }
}

SuperScrollTableWrapper::Item* SuperScrollTableWrapper::GetInstance(int dataIndex) {
  for (int i = 0; i < active_; ++i) {
    Item& item = items_[static_cast<std::size_t>(i)];
    if (item.dataIndex == dataIndex && item.go) return &item;
  }
  return nullptr;
}

void SuperScrollTableWrapper::OnClickItem(SceneObject& go) {
  for (int i = 0; i < active_; ++i) {
    // The entry is looked up at the click, since an instance changes entries while scrolling. The
    // copy outlives a handler that rebuilds the ring.
    const Item item = items_[static_cast<std::size_t>(i)];
    if (item.go.get() == &go) return onItemClick(go, item.dataIndex);
  }
}

// --- Layout -------------------------------------------------------------------------------------------------

bool SuperScrollTableWrapper::Prepare(int place, bool refresh) {
  // A copy, because the refresh callback may replace items_ and leave a reference dangling.
  const Item item = items_[static_cast<std::size_t>(place)];
  const int before = revision_;
  if (refresh && item.go) onItemRefresh(*item.go, item.dataIndex);
  if (before != revision_ || !item.go) return false;
  // Anchored widgets must follow the refreshed content before the item is measured, or its
  // neighbours are placed by outdated bounds.
  for (engine::UI::Widget* widget : item.go->GetAllBelow<engine::UI::Widget>(true)) {
    if (widget->isAnchored()) widget->UpdateAnchors();
  }
  // Without a measure the earlier bounds stay. The measure can be set from outside and may change
  // the layout too, hence the second check after it.
  const Bounds bounds = calculateWidgetBounds ? calculateWidgetBounds(item.go->transform()) : item.bounds;
  if (before != revision_ || !item.go) return false;
  items_[static_cast<std::size_t>(place)].bounds = bounds;
  return true;
}

// In a column, a previous item at y -100 with bounds -50 to 50, a padding of 10 and an item with
// bounds -30 to 30 give -100 - 50 - 10 - 30 = -190. The item's top is then at -160, 10 below the
// other's bottom at -150.
Vector3 SuperScrollTableWrapper::Behind(const Item& item, const Item& previous) const {
  Vector3 at = previous.go->transform().localPosition;
  if (IsHorScroll()) {
    at.x += previous.bounds.max().x + padding - item.bounds.min().x;
  } else {
    at.y += previous.bounds.min().y - padding - item.bounds.max().y;
  }
  return at;
}
Vector3 SuperScrollTableWrapper::Before(const Item& item, const Item& next) const {
  Vector3 at = next.go->transform().localPosition;
  if (IsHorScroll()) {
    at.x += next.bounds.min().x - padding - item.bounds.max().x;
  } else {
    at.y += next.bounds.max().y + padding - item.bounds.min().y;
  }
  return at;
}

bool SuperScrollTableWrapper::LayOut(int firstPlace, int firstDataIndex, bool refreshItems) {
  // A script asks while SetSize shows or hides items.
  if (active_ != std::min(dataSize_, static_cast<int>(items_.size()))) return false;
  const int revision = ++revision_;
  first_ = last_ = firstPlace;
  int previousPlace = firstPlace;  // scripts that show items may change last_
  for (int i = 0; i < active_; ++i) {
    const int place = Nearby(firstPlace, i), index = firstDataIndex + i;
    // An item that already showed this entry is measured again, but refreshed only if the caller
    // asks for it.
    const bool isNew = std::exchange(items_[static_cast<std::size_t>(place)].dataIndex, index) != index;
    const bool isThere = Prepare(place, refreshItems || isNew);
    if (revision != revision_) return false;
    // An item that is gone takes no room: the next one goes behind the last that was there.
    if (!isThere) continue;
    const Item& item = items_[static_cast<std::size_t>(place)];
    const Item& previous = items_[static_cast<std::size_t>(previousPlace)];
    item.go->transform().localPosition = i > 0 && previous.go ? Behind(item, previous) : Vector3();
    last_ = previousPlace = place;
  }
  return true;
}

// Progress only picks an end: 0.7 shows the beginning, as 0 does. With 23 entries and 5 items, the
// end starts at place 19 % 5 = 4 with entry 18, and entry 22 comes to place 3.
void SuperScrollTableWrapper::Refresh(float progress, bool refreshItem) {
  if (dataSize_ < 1 || active_ < 1) return;
  const bool toEnd = progress >= 1;
  const int place = toEnd ? (dataSize_ - active_ + 1) % active_ : 0;
  if (LayOut(place, toEnd ? dataSize_ - active_ : 0, refreshItem)) Show(toEnd ? 1 : 0);
}

void SuperScrollTableWrapper::Show(float amount) {
  engine::UI::ScrollView* const view = ScrollView();
  if (!view) return;
  // Leftover momentum would carry the view away again, and the amount refers to the content's
  // bounds, which the layout has just changed.
  view->currentMomentum = {};
  view->InvalidateBounds();
  view->SetDragAmount(amount, amount, false);
}

// With 50 entries and 10 items, index 45 lays out entries 40 to 49, so that no item lacks an
// entry. Scrolling to 45 waits for OnLateUpdate.
void SuperScrollTableWrapper::MoveTo(int index) {
  if (active_ < 1) return;
  index = std::max(index, 0);
  if (!LayOut(0, std::min(index, dataSize_ - active_), true)) return;
  moveToDataIndex = std::max(std::min(dataSize_ - 1, index), 0);
  OnMoveToAction = engine::Bind<&SuperScrollTableWrapper::UpdateMoveToPosition>(this);
}

void SuperScrollTableWrapper::UpdateMoveToPosition(int dataIndex) {
  const auto placeOf = [&](int index) {
    const Item* const item = GetInstance(index);
    const Vector3 at = item ? item->go->transform().localPosition : Vector3();
    return IsHorScroll() ? at.x : at.y;
  };
  // The amount is the target's share of the way from the first to the last entry laid out. With
  // entries 40, 45 and 49 at y 0, -500 and -900 it is 500 / 900, about 0.56.
  const float target = placeOf(dataIndex), end = placeOf(dataSize_ - 1);
  const float start = placeOf(std::min(dataIndex, dataSize_ - active_));
  Show(Game::Common::MathUtils::IsEquals(end, start) ? 0 : (target - start) / (end - start));
  CheckEdge();
}

void SuperScrollTableWrapper::UpdatePositionFromDataIndex(int dataIndex) {
  Item* item = GetInstance(dataIndex);
  if (dataIndex == 0 && item) return Refresh(0, true);
  // Walks on until an entry has no instance. An item whose predecessor is not shown keeps its
  // position and anchors the rest.
  for (; item; item = GetInstance(++dataIndex)) {
    const int place = static_cast<int>(item - items_.data());
    if (!Prepare(place, true)) return;
    if (const Item* const previous = GetInstance(dataIndex - 1)) {
      item->go->transform().localPosition = Behind(*item, *previous);
    }
    last_ = place;
  }
}

// --- Scrolling ----------------------------------------------------------------------------------------------

bool SuperScrollTableWrapper::ShowsBeforeFirst() {
  // The first item is still in view when its far edge lies past the panel's left or top edge, so
  // the entry before it is needed.
  const Item* const item = first();
  if (!item || !item->go || item->dataIndex <= 0) return false;
  const auto corners = Panel()->worldCorners();
  const Transform& at = item->go->transform();
  return IsHorScroll() ? at.ToWorld(item->bounds.max()).x > corners[0].x
                       : at.ToWorld(item->bounds.min()).y < corners[1].y;
}
bool SuperScrollTableWrapper::ShowsBehindLast() {
  if (!first() || !last() || !first()->go || last()->dataIndex >= dataSize_ - 1) return false;
  const Item& second = items_[static_cast<std::size_t>(Nearby(first_, 1))];
  if (!second.go) return false;
  const auto corners = Panel()->worldCorners();
  // The first item's bounds are tested at the second's position. With items of equal size, the
  // first thus moves only when the second has left the view too, and ShowsBeforeFirst does not
  // fetch it straight back.
  const Transform& at = second.go->transform();
  return IsHorScroll() ? at.ToWorld(first()->bounds.max()).x < corners[0].x
                       : at.ToWorld(first()->bounds.min()).y > corners[1].y;
}

bool SuperScrollTableWrapper::MoveLastToFront() {
  const int before = first_;
  // With 5 items, first_ 0 and last_ 4 become 4 and 3. The item must be prepared before it is
  // placed, as Before needs its new bounds.
  first_ = std::exchange(last_, Nearby(last_, -1));
  const Item& next = items_[static_cast<std::size_t>(before)];
  first()->dataIndex = next.dataIndex - 1;
  if (!Prepare(first_, true)) return false;
  first()->go->transform().localPosition = Before(*first(), next);
  return true;
}
bool SuperScrollTableWrapper::MoveFirstToBack() {
  const int before = last_;
  last_ = std::exchange(first_, Nearby(first_, 1));
  const Item& previous = items_[static_cast<std::size_t>(before)];
  last()->dataIndex = previous.dataIndex + 1;
  if (!Prepare(last_, true)) return false;
  last()->go->transform().localPosition = Behind(*last(), previous);
  return true;
}

void SuperScrollTableWrapper::OnMove() {
  if (!ScrollView()) return;  // a script has taken it away
  if (dataSize_ == active_) {
    ScrollView()->restrictWithinPanel = true;  // it may have been longer before
    return;
  }
  if (OnMoveToAction) return;
  if (IsHorScroll()) {
    bool moved = false;
    int turns = 100'000;  // items without a size never fill the view
    while (--turns > 0 && ShowsBeforeFirst() && MoveLastToFront()) moved = true;
    // Both loops share the turns, and this one is skipped when the first has moved something. A
    // column moves at most one item per call.
    while (--turns > 0 && !moved && ShowsBehindLast() && MoveFirstToBack()) {
    }
  } else if (ShowsBeforeFirst()) {
    MoveLastToFront();
  } else if (ShowsBehindLast()) {
    MoveFirstToBack();
  }
  // The view may be held to its content only where that content ends the list. Elsewhere more
  // entries follow, and holding it would stop the scrolling.
  ScrollView()->restrictWithinPanel =
      !first() || first()->dataIndex == 0 || (last() && last()->dataIndex == dataSize_ - 1);
}

/// The entry at a marker is the last one that begins before it.
void SuperScrollTableWrapper::CheckEdge() {
  for (std::size_t edge = 0; edge < EdgeList.size(); ++edge) {
    if (!EdgeList[edge]) continue;
    const Vector3 marker = EdgeList[edge]->position();
    // With tops at y 200, 100 and 0 for entries 0 to 2, a marker at 50 finds entry 1. Items
    // without an entry have -1 and are not reported.
    int found = -1;
    for (int i = 0; i < active_; ++i) {
      const Item& item = items_[static_cast<std::size_t>(i)];
      if (!item.go) continue;
      const Transform& at = item.go->transform();
      const bool begins =
          IsHorScroll() ? at.ToWorld(item.bounds.min()).x <= marker.x : at.ToWorld(item.bounds.max()).y >= marker.y;
      if (begins) found = std::max(found, item.dataIndex);
    }
    if (found > -1) OnCheckEdge(static_cast<int>(edge), found);
  }
}

void SuperScrollTableWrapper::OnUpdate() {
  if (!OnResize) return;
  if (resizeSeenIn_ < 0) resizeSeenIn_ = engine::Clock::frame();
  if (resizeSeenIn_ == engine::Clock::frame()) return;
  resizeSeenIn_ = -1;
  // Both members are emptied before the call, so the handler can ask for another resize without
  // losing it.
  std::exchange(OnResize, nullptr)(std::exchange(resizeParam, 0));
}
void SuperScrollTableWrapper::OnLateUpdate() {
  if (const engine::Delegate<int> action = OnMoveToAction) {
    action(moveToDataIndex);  // still there meanwhile: nothing is to move to the other end
    if (OnMoveToAction == action) OnMoveToAction = nullptr;
  }
  // Covers the drag itself; momentum and the stop call CheckEdge through the view's events.
  if (isDragStarted_) CheckEdge();
}
