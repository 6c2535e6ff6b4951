/*
 * Keeps the entries and the pool of instances that show them, through adding, changing, removing
 * and clearing. AddItem extends data_ and dataCount but makes instances only up to
 * MostInstances(); WrapContent binds them to further entries as the list scrolls. Released
 * instances wait inactive in cache_ until FetchInstance takes them again. Item scripts run in
 * between and may change the list, so clearings_, copied vectors and tests of Ptr guard the steps
 * that follow. Later moves and the marking of widgets wait in fields for OnLateUpdate.
 */
#include "ui/lists/ui_list_view.h"

#include "engine/clock.h"
#include "engine/scene/scene.h"
#include "engine/ui/panel.h"
#include "engine/ui/spring.h"
#include "engine/ui/widget.h"

using engine::Clock;
using engine::Vector3;

void UIListView::OnCreate() {
  for (std::size_t i = 0; Static && i < transform().childCount(); ++i) {
    engine::SceneObject& child = transform().child(i).object();
    UIListItem* const item = child.activeSelf() ? child.Get<UIListItem>() : nullptr;
    if (!item) continue;
    item->mListView = this;
    // The count before the item is added is its index, so the children get 0, 1, 2 and so on.
    item->SetIndex(GetChildInstanceCount());
    children_.emplace_back(item);
  }
  // An origin within 0.00001 of zero counts as not set, and the present place is taken.
  if (origin_.SquaredLength() < 1e-10f) ResetPosition();
  scrollView_ = object().Get<engine::UI::ScrollView>();
}

void UIListView::OnStart() {
  if (uiPanel()) {
    uiPanel()->clipMoved.Add(
        engine::Event<engine::UI::Panel&>::Handler::While(this, [this](engine::UI::Panel&) { WrapContent(false); }));
    scrollView_->angleChanged.Add(engine::Bind<&UIListView::OnAngleChanged>(this));
  }
  // A template that is an asset of its own is nobody's to change.
  if (mPrefabTem && &mPrefabTem->transform().root() == &transform().root()) mPrefabTem->SetActive(false);
  WrapContent(false);
}

void UIListView::OnLateUpdate() {
  if (std::exchange(repositionNow, false) && scrollView_) scrollView_->ResetPosition();
  // Renewed in each late update, because the limit depends on dataCount.
  if (isArc()) scrollView_->mostAngle = MostOnArc();
  // A move asked for in frame 10 runs in frame 11. Setting movedIn_ again then holds back a
  // waiting distance until frame 12, so the two never run in the same frame.
  if (laterIndex_ > 0 && movedIn_ != Clock::frame()) {
    MoveTo(std::exchange(laterIndex_, -1), true, false);
    WrapContent(false);
    movedIn_ = Clock::frame();
  }
  if (laterDistance_ != 0 && movedIn_ != Clock::frame()) {
    MoveToByDistance(std::exchange(laterDistance_, 0.0f), true, false);
    WrapContent(ForceInit);
    movedIn_ = Clock::frame();
  }
  if (!std::exchange(setAllItems_, false)) return;
  WrapContent(false);
  MarkAllAsChanged();
}

void UIListView::MarkAllAsChanged() {
  for (const engine::Ptr<UIListItem>& item : children_) {
    if (!item) continue;
    for (engine::UI::Widget* widget : item->object().GetAllBelow<engine::UI::Widget>(true)) widget->MarkAsChanged();
  }
}

// --- Entries ------------------------------------------------------------------------------------------------

const core::Value& UIListView::GetData(int index) const {
  // Gives the returned reference something that outlives the call.
  static const core::Value nil;
  return index >= 0 && static_cast<std::size_t>(index) < data_.size() ? data_[static_cast<std::size_t>(index)] : nil;
}

void UIListView::AddItem(int count, bool moveEnd, ItemOf itemOf) {
  lastFadeInIndex_ = fadeIn ? -1 : count;
  if (count < 1) return;
  // Must come before dataCount is read, since it may set it to 0.
  DestroyCopies();
  // Compared with the room that is left, so that the sum is not formed before it is known to fit.
  if (count > kMostEntries - dataCount) throw std::length_error("a list of more than a million entries");
  const int first = dataCount, clearings = clearings_;
  dataCount += count;
  data_.resize(static_cast<std::size_t>(std::max(dataCount, 0)));
  ForgetPlaces(first);
  AddInstances(first, count, itemOf);
  if (clearings != clearings_) return;  // the script of an item has cleared the list; it may also have added some
  DestroySurplus();
  const std::vector<engine::Ptr<UIListItem>> items = children_;  // scripts that tell sizes may change the list
  for (const engine::Ptr<UIListItem>& item : items) {
    if (!item || item->index() < first) continue;
    item->transform().SetParent(mItemParent.get(), false);
    Reveal(*item);
  }
  setAllItems_ = true;
  if (moveEnd) MoveToEnd(true);
}

int UIListView::MostInstances() const {
  constexpr int kMost = 10'000;  // more would keep the player waiting
  return std::clamp(std::min(maxInstanceCount, dataCount), 0, kMost);
}
void UIListView::AddInstances(int index, int count, ItemOf itemOf) {
  // With room for 10 instances and 4 present, 20 new entries bring 6 more; when there is no room
  // the loop does not run.
  const int wanted = std::min(count, MostInstances() - GetChildInstanceCount());
  const int clearings = clearings_;
  for (int i = 0; i < wanted && clearings == clearings_ && mPrefabTem && mItemParent; ++i) {
    UIListItem* const item = FetchInstance(itemOf);
    if (!item) return engine::Log::Error("ExUIListView GetInstance error");
    // The list was cleared while this one was made. It is not in children_ yet, so Clear missed
    // it; it goes to the cache.
    if (clearings != clearings_) return DestroyItem(*item);
    children_.emplace_back(item);
    item->SetIndex(std::max(index + i, GetMaxInstanceIndex() + 1));  // a script may have moved the list
  }
}

UIListItem* UIListView::FetchInstance(ItemOf itemOf) {
  while (!cache_.empty()) {
    const engine::Ptr<UIListItem> cached = std::move(cache_.back());
    cache_.pop_back();
    if (!cached) continue;
    // Asked without adding, so a cached object that lacks the wanted component is ended instead of
    // being given a second one.
    if (itemOf(cached->object(), false) != cached.get()) {
      cached->object().Destroy();  // of another kind than before
      continue;
    }
    cached->object().SetActive(true);
    return cached.get();
  }
  engine::SceneObject& made = engine::Scene::Clone(*mPrefabTem, &mItemParent->object());
  made.SetLayerOfAll(object().layer);
  made.transform().localPosition = {};
  made.transform().localScale = engine::kOne;
  made.SetActive(true);
  UIListItem* const item = itemOf(made, true);
  if (!item) return nullptr;
  item->isDynamicItemSize = dynamicItemSize;
  item->mListView = this;
  return item;
}

void UIListView::ChangeItem(int index) {
  ForgetPlaces(index);
  if (isDynamic()) setAllItems_ = true;  // those behind it may have to move
  // An entry without an instance is shown with its new data once it scrolls in.
  if (UIListItem* const item = GetInstance(index)) InitItem(*item);
}
void UIListView::ChangeItem(int index, core::Value data) {
  if (index >= 0 && static_cast<std::size_t>(index) < data_.size()) {
    data_[static_cast<std::size_t>(index)] = std::move(data);
  }
  // Also runs when the index is outside data_, though the data is then dropped.
  ChangeItem(index);
}

void UIListView::RemoveItem(int index) {
  if (index < 0 || index >= dataCount) return;
  if (static_cast<std::size_t>(index) < data_.size()) data_.erase(data_.begin() + index);
  --dataCount;
  ForgetPlaces(index);
  // All items have their entries before the first script runs, which may remove another one.
  const int low = GetMinInstanceIndex(), high = GetMaxInstanceIndex();
  const engine::Ptr<UIListItem> freed = GetInstance(index);
  std::vector<engine::Ptr<UIListItem>> later = children_;
  std::erase_if(later, [&](const auto& item) { return !item || item->index() <= index; });
  for (const engine::Ptr<UIListItem>& item : later) item->SetIndex(item->index() - 1);
  if (freed && GetChildInstanceCount() > dataCount) {
    DestroyItem(*freed);
  } else if (freed) {
    // If 5 to 14 of 100 entries are shown and 7 goes, the later items move down by one and the
    // freed one takes 14. If 90 to 99 are shown, nothing is left at the end and it takes 89.
    Bind(*freed, high < dataCount || low < 1 ? high : low - 1);
  }
  for (const engine::Ptr<UIListItem>& item : later) {
    if (item) Reveal(*item);
  }
  DestroySurplus();
  // Before StayWithinContents, which on a line acts only with restrictWithinPanel set; WrapContent
  // sets it when the window meets an end of the list.
  WrapContent(false);
  StayWithinContents();
}

void UIListView::DestroyItem(UIListItem& item) {
  const engine::Ptr<UIListItem> kept = &item;  // scripts that hear of it may end it
  std::erase(children_, kept);
  item.object().SetActive(false);
  // Otherwise SetIndex would take a reused item that gets its old index for unchanged, and it
  // would not be shown.
  item.SetIndex(-1);
  if (item.isDynamicItemSize) item.UIListItem::OnUpdate();
  // Keeps an item in the cache from showing an entry when it is next updated.
  item.mChanged = false;
  if (kept) cache_.push_back(kept);
}

/// Scripts that add or remove entries while others are added or removed can leave too many.
void UIListView::DestroySurplus() {
  // Sorted anew on each pass, because ending an item can run scripts; the highest index goes
  // first.
  for (SortByIndex(); !Static && GetChildInstanceCount() > MostInstances(); SortByIndex()) {
    DestroyItem(*children_.back());
  }
}

void UIListView::DestroyCopies() {
  if (!mItemParent || std::exchange(isFilled_, true) || !children_.empty()) return;
  const auto found = mItemParent->object().GetAllBelow<UIListItem>(true);
  const std::vector<engine::Ptr<UIListItem>> items(found.begin(), found.end());  // scripts may destroy some
  for (const engine::Ptr<UIListItem>& item : items) {
    // Items of another list below the same parent are left alone.
    if (!item || item->mListView != this) continue;
    item->object().DestroyNow();
    dataCount = 0;
  }
}

void UIListView::Clear() {
  // Raised first, so that an AddItem whose script led here notices and stops.
  ++clearings_;
  DestroyCopies();
  lastFadeInIndex_ = fadeIn ? -1 : 0;
  dataCount = 0;
  maxInitDataIndex_ = 0;
  data_.clear();
  ForgetPlaces(0);
  const std::vector<engine::Ptr<UIListItem>> items = std::exchange(children_, {});  // scripts may fill the list anew
  for (const engine::Ptr<UIListItem>& item : items) {
    if (item) item->Clear();
  }
  // Backwards, because FetchInstance takes from the end of the cache: the item that showed entry 0
  // is the first to be used again.
  for (std::size_t i = items.size(); i-- > 0;) {
    if (items[i]) DestroyItem(*items[i]);
  }
  MoveToStart(true);
}

// --- Instances ----------------------------------------------------------------------------------------------

UIListItem* UIListView::GetInstance(int index) const {
  for (const engine::Ptr<UIListItem>& item : children_) {
    if (item && item->index() == index) return item.get();
  }
  return nullptr;
}
int UIListView::GetMinInstanceIndex() const {
  // When none of the items has an index of 0 or more, the result is dataCount.
  int least = children_.empty() ? -1 : dataCount;
  for (const engine::Ptr<UIListItem>& item : children_) {
    if (item && item->index() >= 0) least = std::min(least, item->index());
  }
  return least;
}
int UIListView::GetMaxInstanceIndex() const {
  int most = -1;
  for (const engine::Ptr<UIListItem>& item : children_) {
    if (item) most = std::max(most, item->index());
  }
  return most;
}
int UIListView::GetChildrenFront(int itemIndex) const {
  int free = itemIndex;
  // Instances 3, 4 and 5 with itemIndex 10 give 6; without 4 the run ends at the gap and gives 4.
  for (const engine::Ptr<UIListItem>& item : children_) {  // in ascending order
    if (item && item->index() <= free) free = item->index() + 1;
  }
  return std::min(free, itemIndex);
}
int UIListView::GetChildrenBack(int itemIndex) const {
  int free = itemIndex;
  // Instances 3, 4 and 5 with itemIndex 0 give 2.
  for (std::size_t i = children_.size(); i-- > 0;) {
    if (children_[i] && children_[i]->index() >= free) free = children_[i]->index() - 1;
  }
  return std::max(free, itemIndex);
}

void UIListView::SortByIndex() {
  // Ended items go first, as the comparison reads the index of both sides.
  std::erase_if(children_, [](const engine::Ptr<UIListItem>& item) { return !item; });
  const auto before = [](const engine::Ptr<UIListItem>& a, const engine::Ptr<UIListItem>& b) {
    return a->index() < b->index();
  };
  if (!std::ranges::is_sorted(children_, before)) std::stable_sort(children_.begin(), children_.end(), before);
}

void UIListView::Bind(UIListItem& item, int index) {
  const engine::Ptr<UIListItem> kept = &item;  // scripts that show it may end it
  item.SetIndex(index);
  Reveal(item);
  if (kept) InitItem(item);
}
void UIListView::Reveal(UIListItem& item) {
  // Shown before it is placed, because SizeOf may ask the item for its length. The qualified call
  // passes by an override of OnUpdate.
  if (item.isDynamicItemSize) item.UIListItem::OnUpdate();  // without fading in
  Place(item);
}

void UIListView::InitItem(UIListItem& item) {
  const int index = item.index();
  const bool fades = index > lastFadeInIndex_ && item.object().active();
  // With nothing faded in yet (-1) and an interval of 0.1, entry 2 waits 0.3 seconds.
  const float delay = fadeInInterval * static_cast<float>(index - lastFadeInIndex_);
  maxInitDataIndex_ = std::max(maxInitDataIndex_, index);
  item.OnInitItem(fades, delay);
}
void UIListView::OnFadeInFinished(int dataIndex) {
  // Once the last instance has finished, the entries shown so far count as faded in and do not
  // fade again when scrolled back to.
  if (dataIndex >= GetMaxInstanceIndex()) lastFadeInIndex_ = std::max(lastFadeInIndex_, maxInitDataIndex_);
}
