/*
 * Turns entry indices into places and the scrolled way back into indices, and rebinds a limited
 * set of instances to the entries around the view. Lines have a fixed length or, where entries
 * differ in size, take their places from begins_, which FindPlaces extends on demand and
 * ForgetPlaces cuts off; arcs are measured in degrees. WrapContent does the rebinding, and JumpTo
 * calls it after moving the contents. Ways along a line are measured from origin_. Size callbacks
 * and item scripts can change the list in the middle of a layout.
 */
#include <cmath>
#include <limits>

#include "engine/clock.h"
#include "engine/ui/panel.h"
#include "engine/ui/spring.h"
#include "ui/lists/ui_list_view.h"

/// Where the items of a list lie, and how the list moves.
using engine::Clock;
using engine::Vector3;

namespace {

constexpr Vector3 kNowhere{10000, 10000, 0};  // for items beyond the ends of an arc

}  // namespace

// --- Places -------------------------------------------------------------------------------------------------

float UIListView::LengthOfLine() const {
  if (isArc()) return scrollView_->itemAngle;
  // A horizontal list with several rows advances by itemWidth, because itemSize is then the step
  // down from row to row.
  return static_cast<float>(isVertical() || rows() == 1 ? itemSize : itemWidth);
}
int UIListView::SizeOf(int index) const {
  if (onGetItemSize) return onGetItemSize(index);
  UIListItem* const item = dynamicItemSize ? GetInstance(index) : nullptr;
  // An entry without an instance counts as itemSize, and that guess stays in begins_ until
  // ForgetPlaces drops it.
  return item ? item->GetWidthOrHeight() : itemSize;
}

/// An entry ends where the next one begins. Scripts are asked in order, and may change the list: then they are asked
/// again from there on, but not for ever.
void UIListView::FindPlaces(std::size_t count, float place) {
  const bool byPosition = onGetItemPosition && (dynamicTableItemSize || !onGetItemSize);
  // Sizes 30, 50 and 20 give the beginnings 0, 30, 80 and 100; the fourth is the end of the last
  // entry.
  for (std::size_t asked = 0; begins_.size() < count && (begins_.empty() || begins_.back() <= place); ++asked) {
    const std::size_t next = begins_.size();
    const int entry = static_cast<int>(next);
    float begin = begins_.empty() ? 0 : begins_.back();
    if (byPosition && entry < dataCount) {
      begin = static_cast<float>(onGetItemPosition(entry));
    } else if (entry > 0 && entry <= dataCount) {
      begin += static_cast<float>(SizeOf(entry - 1));
    }
    // If a callback has cut begins_ meanwhile, the answer is stale and is dropped. After more than
    // `count` questions it is stored regardless, so that the loop ends.
    if (begins_.size() == next || asked > count) begins_.resize(next + 1, begin);
  }
}
UIListView::Stretch UIListView::StretchOf(int index) {
  if (!isDynamic()) {
    const float length = LengthOfLine(), begin = length * static_cast<float>(index / rows());
    return {begin, begin + length};
  }
  // The end of an entry is the beginning of the next, hence two more than the index.
  const auto needed = static_cast<std::size_t>(index) + 2;
  FindPlaces(needed, std::numeric_limits<float>::infinity());
  return {begins_[needed - 2], begins_[needed - 1]};
}
void UIListView::ForgetPlaces(int index) {
  begins_.resize(std::min(begins_.size(), static_cast<std::size_t>(std::max(index, 0))));
}

int UIListView::EntryAt(float place) {
  if (!isDynamic()) {
    const float length = LengthOfLine();
    const float line = length > 0 ? std::floor(place / length) : 0;
    return static_cast<int>(std::clamp(line, -1.0f, static_cast<float>(dataCount))) * rows();
  }
  FindPlaces(static_cast<std::size_t>(dataCount) + 1, place);
  // With beginnings 0, 30 and 80, place 45 gives entry 1; a place before the first beginning gives
  // -1.
  return static_cast<int>(std::ranges::upper_bound(begins_, place) - begins_.begin()) - 1;
}

Vector3 UIListView::GetPosition(int index) {
  if (index < 0 || index >= dataCount) return {};
  if (!isLine()) return PositionOnArc(index);
  // Without callbacks sizes come from the instances alone, so an index beyond their number cannot
  // be measured.
  if (dynamicItemSize && !dynamicTableItemSize && !onGetItemSize && !onGetItemPosition &&
      index > GetChildInstanceCount()) {
    engine::Log::Warning(
        "!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!! some logic error(maybe maxInstanceCount not "
        "enough)!!!!!!!!!!!!!!!!!!!!!!!!!!!");
    return {};
  }
  const float begin = StretchOf(index).begin, place = static_cast<float>(index % rows());
  // Contents run downwards, so y is negative: index 7 with 3 rows, itemSize 100 and itemWidth 120
  // lies at (120, -200).
  if (isVertical()) return {place * static_cast<float>(itemWidth), -begin, 0};
  return {begin, -place * static_cast<float>(itemSize), 0};
}

float UIListView::ArcAngle(int index) const {
  const engine::UI::ScrollView& view = *scrollView_;
  const float way = view.itemAngle * static_cast<float>(index);
  return (view.clockwise ? view.endAngle - way : view.startAngle + way) + view.currentAngle;
}
Vector3 UIListView::PositionOnArc(int index) const {
  if (!isArc()) return {};
  const float angle = ArcAngle(index);
  // The negated test also sends an angle that is not a number out of sight.
  if (!(angle >= 0 && angle <= 360)) return kNowhere;
  float radius = scrollView_->radius;
  if (movement() == Movement::Hexagon) {  // 0.866: from the middle to a side, as a share of that to a corner
    // At 30 degrees, the middle of a side, the factor is 0.866; at 0 or 60 degrees, a corner, it
    // is 1.
    radius *= 0.866f / std::cos(std::abs(std::fmod(angle, 60.0f) - 30) * engine::kDegreesToRadians);
  }
  const float radians = angle * engine::kDegreesToRadians;
  return scrollView_->arcCenter + Vector3{std::cos(radians), std::sin(radians), 0} * radius;
}

void UIListView::Place(UIListItem& item) {
  if (item.index() >= dataCount) return;  // a static item without an entry stays where the template has it
  item.transform().localPosition = GetPosition(item.index());
  if (!isArc() || !bRotateChild) return;
  const engine::UI::ScrollView& view = *scrollView_;
  const float angle = ArcAngle(item.index());
  if (angle < view.startAngle - view.itemAngle || angle > view.endAngle + view.itemAngle) return;
  item.transform().localRotation = engine::Quaternion::AngleAxis(angle - 90, engine::kForward);
}

// --- The window ---------------------------------------------------------------------------------------------

UIListView::Stretch UIListView::Seen() const {
  if (isArc()) {
    const engine::UI::ScrollView& view = *scrollView_;
    // Counterpart of ArcAngle: clockwise, an entry 60 degrees into the list reaches endAngle when
    // currentAngle is 60, otherwise it reaches startAngle at -60.
    const float begin = view.clockwise ? view.currentAngle : -view.currentAngle;
    return {begin, begin + view.endAngle - view.startAngle};
  }
  const engine::Vector4 view = uiPanel()->sides();
  const bool apart = mItemParent && mItemParent.get() != &transform();
  const Vector3 shift = apart ? mItemParent->localPosition : Vector3();
  return isVertical() ? Stretch{shift.y - view.w, shift.y - view.y} : Stretch{view.x - shift.x, view.z - shift.x};
}

/// In a column half of the instances wait below what can be seen, elsewhere on both sides of it; unless all are needed.
int UIListView::FirstOfWindow() {
  const Stretch seen = Seen();
  const int lines = (GetChildInstanceCount() + rows() - 1) / rows();
  const float middle = isVertical() ? seen.end : (seen.begin + seen.end) / 2;
  // In a column of 10 instances with lines of 100 and a view from 1000 to 1500, the first term
  // gives 15 - 4 = 11. The second, 10, wins, so that the first entry in view is never left out.
  return std::min(EntryAt(middle) + (1 - lines / 2) * rows(), EntryAt(seen.begin));
}

void UIListView::WrapContent(bool forceInit) {
  if (!uiPanel() || (!isLine() && !isArc())) return;
  if (forceInit) ForgetPlaces(0);
  const int wanted = FirstOfWindow();
  SortByIndex();
  // Counted only now, since size callbacks in FirstOfWindow may change the list and SortByIndex
  // drops ended items. With 100 entries and 10 instances the window begins at 90 at the latest.
  const int count = GetChildInstanceCount(), first = std::clamp(wanted, 0, std::max(dataCount - count, 0));
  if (first != wanted) scrollView_->restrictWithinPanel = true;

  // Who shows an entry of the window keeps it; the others take those that are left.
  std::vector<engine::Ptr<UIListItem>> window(children_.size()), others;
  for (const engine::Ptr<UIListItem>& item : children_) {
    const int place = item->index() - first;
    // Of two items with the same index the second is free for another entry.
    const bool stays = place >= 0 && place < count && !window[static_cast<std::size_t>(place)];
    (stays ? window[static_cast<std::size_t>(place)] : others.emplace_back()) = item;
  }
  // On a line of equal sizes the place depends on the index alone, so items that keep their entry
  // need no placing.
  const bool moves = isArc() || isDynamic();  // also with the entry that they have
  const int revision = ++revision_;
  for (int place = 0; place < count; ++place) {
    if (const engine::Ptr<UIListItem>& item = window[static_cast<std::size_t>(place)]) {
      if (moves) Place(*item);
      if (item && forceInit) InitItem(*item);
    } else if (!others.empty()) {
      const engine::Ptr<UIListItem> free = std::move(others.back());
      others.pop_back();
      if (free) Bind(*free, first + place);
    }
    if (revision != revision_ || !scrollView_) return;  // a script has laid it out anew, or ended it
  }
  // Rebound items have changed ends, and GetChildrenFront and GetChildrenBack need ascending
  // order.
  SortByIndex();
  scrollView_->InvalidateBounds();
}

void UIListView::OnAngleChanged(engine::UI::ScrollView& scrollView) {
  if (&scrollView == scrollView_.get() && isArc()) WrapContent(false);
}

// --- Moves --------------------------------------------------------------------------------------------------

float UIListView::Scrolled() const {
  const Vector3 at = transform().localPosition;
  // Positive into the list: a column moves up as it scrolls, a row moves left.
  return isVertical() ? at.y - origin_.y : origin_.x - at.x;
}
Vector3 UIListView::PlaceWhenScrolled(float way) const {
  const Vector3 at = transform().localPosition;
  return isVertical() ? Vector3{at.x, origin_.y + way, at.z} : Vector3{origin_.x - way, at.y, at.z};
}

void UIListView::JumpTo(Vector3 place) {
  const Vector3 way = place - transform().localPosition;
  transform().localPosition = place;
  engine::UI::SpringPanel::Stop(object());
  if (!uiPanel()) return;
  // The clip goes against the contents, so that the view stays where it is on the screen.
  uiPanel()->SetClipOffset(uiPanel()->clipOffset() - engine::Vector2{way.x, way.y});
  WrapContent(false);
  if (scrollView_) scrollView_->UpdateScrollbars(false);
}
void UIListView::SpringTo(Vector3 place) {
  engine::UI::SpringPanel::Begin(object(), place, 8);
}

void UIListView::MoveToStart(bool immediately) {
  immediately ? JumpTo(origin_) : SpringTo(origin_);
}

Vector3 UIListView::GetTotalSize(int index, int length) {
  // Widened to 64 bits, as the sum of two large ints could overflow. A length of 0 or less, or one
  // too long, means up to the last entry.
  const int end = length > 0 && std::int64_t{index} + length < dataCount ? index + length - 1 : dataCount - 1;
  const Vector3 size = GetPosition(end) - GetPosition(index);
  if (!isLine() || end < 0) return size;
  const Stretch last = StretchOf(end);
  // The places differ by beginnings only, so the length of the last entry is added. Three entries
  // of 100 in a column give y = -200 - 100 = -300.
  return isVertical() ? Vector3{0, size.y - (last.end - last.begin), size.z}
                      : Vector3{size.x + last.end - last.begin, size.y, size.z};
}

void UIListView::Show(int index, bool immediately) {
  const engine::Vector4 clip = uiPanel()->finalClipRegion();
  const float view = isVertical() ? clip.w : clip.z, end = StretchOf(index).end, way = Scrolled();
  if (end >= way && end < way + view) return;  // it can be seen
  // Entry 9 with lines of 100 ends at 1000; in a view of 500 the list scrolls to 500.
  const Vector3 place = PlaceWhenScrolled(std::max(end - view, 0.0f));
  immediately ? JumpTo(place) : SpringTo(place);
}

void UIListView::MoveToEnd(bool immediately) {
  if (uiPanel() && isLine()) Show(std::max(dataCount - 1, 0), immediately);
}

void UIListView::MoveTo(int index, bool immediately, bool isLaterUpdate) {
  if (isLaterUpdate) {
    laterIndex_ = index;
    movedIn_ = Clock::frame();
    return;
  }
  if (!uiPanel()) return;
  if (!isLine()) return MoveOnArc(scrollView_->itemAngle * static_cast<float>(std::min(index, dataCount - 1)));
  if (index < 1) return MoveToStart(immediately);
  if (index >= dataCount - 1) return MoveToEnd(immediately);
  // An immediate move brings the entry in as the last in view, or does nothing if its end is in
  // view already; a spring brings its beginning to the front.
  if (immediately) return Show(index, true);
  const float view = isVertical() ? uiPanel()->viewSize().y : uiPanel()->viewSize().x;
  SpringTo(PlaceWhenScrolled(std::max(std::min(StretchOf(index).begin, TotalLength() - view), 0.0f)));
}

void UIListView::MoveOnArc(float angle) {
  scrollView_->MoveToAbsoluteAngle(std::clamp(angle, 0.0f, MostOnArc()));
}
float UIListView::MostOnArc() const {
  const engine::UI::ScrollView& view = *scrollView_;
  // 20 entries 30 degrees apart on an arc of 180 can turn by 570 - 180 = 390; a list that fits
  // cannot turn.
  return std::max(view.itemAngle * static_cast<float>(dataCount - 1) - (view.endAngle - view.startAngle), 0.0f);
}

void UIListView::MoveToByDistance(float distance, bool, bool isLaterUpdate) {
  if (distance == 0) return;
  if (isLaterUpdate) {
    laterDistance_ = distance;
    movedIn_ = Clock::frame();
    return;
  }
  mRowCount = std::max(mRowCount, 1);
  if (!isLine()) {
    return engine::Log::Error("UIListView：scrollView 暂不支持 movement 为 Horizontal 和 Vertical 以外的列表模式");
  }
  if (!uiPanel()) return;
  // The distance is that of the contents: upwards leads further into a column, to the right leads
  // back in a row.
  JumpTo(PlaceWhenScrolled(std::clamp(Scrolled() + (isVertical() ? distance : -distance), 0.0f, MostScrolled())));
}
float UIListView::MostScrolled() {
  const engine::Vector2 view = uiPanel()->viewSize() - uiPanel()->clipSoftness;
  return std::max(TotalLength() - (isVertical() ? view.y : view.x), 0.0f);
}

void UIListView::StayWithinContents() {
  if (!uiPanel()) return;
  // MoveOnArc clamps, so handing it the present angle turns back only a list that is beyond its
  // end.
  if (isArc()) return MoveOnArc(Seen().begin);
  if (!isLine() || !scrollView_->restrictWithinPanel) return;
  scrollView_->RestrictWithinBounds(true, !isVertical(), isVertical());
  const auto* const spring = object().Get<engine::UI::SpringPanel>();
  if (!uiPanel() || !spring || !spring->enabled()) return;  // an item that was shown may have ended the list
  const Vector3 end = PlaceWhenScrolled(MostScrolled());
  // A spring that aims beyond the last entry is sent to the end instead; further on means a
  // greater y but a smaller x.
  if (isVertical() ? spring->target.y > end.y : spring->target.x < end.x) SpringTo(end);
}
