#include <cmath>

#include "engine/clock.h"
#include "engine/ui/panel.h"
#include "engine/ui/spring.h"
#include "ui/lists/ui_list_view.h"

/// Where the items of a list lie, and how the list moves.
using engine::Clock;
using engine::Vector3;

namespace {

constexpr Vector3 kNowhere{10000, 10000, 0};  // for items beyond the ends of an arc

int DivideUp(int count, int by) {
  return count / by + (count % by != 0);
}

}  // namespace

// --- Places -------------------------------------------------------------------------------------------------

Vector3 UIListView::GetPosition(int index) {
  if (index < 0 || index >= dataCount) return {};
  if (!isLine()) return PositionOnArc(index);
  if (dynamicTableItemSize || dynamicItemSize) {
    const float offset = OffsetOf(index);
    return isVertical() ? Vector3{0, -offset, 0} : Vector3{offset, 0, 0};
  }
  const auto line = static_cast<float>(index / rows()), place = static_cast<float>(index % rows());
  const auto width = static_cast<float>(itemWidth), size = static_cast<float>(itemSize);
  if (isVertical()) return {place * width, -line * size, 0};
  return {line * (rows() > 1 ? width : size), -place * size, 0};
}

float UIListView::OffsetOf(int index) {
  if (onGetItemPosition && (dynamicTableItemSize || !onGetItemSize)) {
    return static_cast<float>(onGetItemPosition(index));
  }
  if (dynamicTableItemSize) return 0;
  float offset = 0;
  if (onGetItemSize) {
    for (int i = 0; i < index; ++i) offset += static_cast<float>(onGetItemSize(i));
    return offset;
  }
  if (index > GetChildInstanceCount()) {
    engine::Log::Warning(
        "!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!! some logic error(maybe maxInstanceCount not "
        "enough)!!!!!!!!!!!!!!!!!!!!!!!!!!!");
    return 0;
  }
  for (int i = 0; i < index; ++i) {
    if (UIListItem* const item = children_[static_cast<std::size_t>(i)].get()) {
      offset += static_cast<float>(item->GetWidthOrHeight());
    }
  }
  return offset;
}

float UIListView::ArcAngle(int index) const {
  const engine::UI::ScrollView& view = *scrollView_;
  const float way = view.itemAngle * static_cast<float>(index);
  return (view.clockwise ? view.endAngle - way : view.startAngle + way) + view.currentAngle;
}
Vector3 UIListView::PositionOnArc(int index) const {
  if (movement() != Movement::Arc && movement() != Movement::Hexagon) return {};
  const float angle = ArcAngle(index);
  if (!(angle >= 0 && angle <= 360)) return kNowhere;
  float radius = scrollView_->radius;
  if (movement() == Movement::Hexagon) {  // 0.866: from the middle to a side, as a share of that to a corner
    radius *= 0.866f / std::cos(std::abs(std::fmod(angle, 60.0f) - 30) * engine::kDegreesToRadians);
  }
  const float radians = angle * engine::kDegreesToRadians;
  return scrollView_->arcCenter + Vector3{std::cos(radians), std::sin(radians), 0} * radius;
}

/// Half the length of what the instances cover.
float UIListView::GetExtents() {
  if (dynamicTableItemSize) {
    if (!onGetItemPosition || children_.empty()) return 0;
    const int first = children_.front()->index(), last = children_.back()->index();
    return static_cast<float>(onGetItemPosition(last) - onGetItemPosition(first)) * 0.5f;
  }
  if (dynamicItemSize) {
    int size = 0;
    for (const engine::Ptr<UIListItem>& item : children_) size += item ? item->GetWidthOrHeight() : 0;
    return static_cast<float>(size) * 0.5f;
  }
  const auto lines = static_cast<float>(DivideUp(GetChildInstanceCount(), rows()));
  return lines * static_cast<float>(isVertical() ? itemSize : itemWidth) * 0.5f;
}

// --- The window ---------------------------------------------------------------------------------------------

void UIListView::WrapContent(bool forceInit) {
  if (!uiPanel()) return;
  SortByIndex();
  if (isLine()) {
    WrapLine(forceInit);
  } else if (movement() == Movement::Arc || movement() == Movement::Hexagon) {
    WrapArc();
  }
  SortByIndex();
}

void UIListView::WrapLine(bool forceInit) {
  const engine::Vector4 view = uiPanel()->sides();
  const bool apart = mItemParent && mItemParent.get() != &transform();
  const Vector3 shift = apart ? mItemParent->localPosition : Vector3();
  const float middle = isVertical() ? view.y + shift.y : (view.x + view.z) * 0.5f - shift.x;
  const float extents = GetExtents();
  bool allWithinRange = true;
  for (std::size_t i = 0; i < children_.size(); ++i) {  // scripts may change the list meanwhile
    const engine::Ptr<UIListItem> item = children_[i];
    if (!item) continue;
    const Vector3 at = item->transform().localPosition;
    const float distance = (isVertical() ? at.y : at.x) - middle;
    if (distance + 0.1f > extents) {
      allWithinRange &= isVertical() ? ChangeToBack(*item) : ChangeToFront(*item);
    } else if (distance < -extents) {
      allWithinRange &= isVertical() ? ChangeToFront(*item) : ChangeToBack(*item);
    }
    if (forceInit && item) InitItem(*item);
  }
  if (!allWithinRange) scrollView_->restrictWithinPanel = true;
  scrollView_->InvalidateBounds();
}

void UIListView::WrapArc() {
  const engine::UI::ScrollView& view = *scrollView_;
  const float span = view.itemAngle * static_cast<float>(maxInstanceCount - 1);
  const float room = view.endAngle - view.startAngle - span;
  bool allWithinRange = true;
  for (std::size_t i = 0; i < children_.size(); ++i) {
    const engine::Ptr<UIListItem> item = children_[i];
    if (!item) continue;
    const float way = view.itemAngle * static_cast<float>(item->index());
    const float place = view.clockwise ? way - view.currentAngle : way + view.currentAngle;
    if (place < room) {
      allWithinRange &= view.clockwise ? ChangeToBack(*item) : ChangeToFront(*item);
    } else if (place > span) {
      allWithinRange &= view.clockwise ? ChangeToFront(*item) : ChangeToBack(*item);
    }
    if (!item) continue;
    item->transform().localPosition = GetPosition(item->index());
    const float angle = ArcAngle(item->index());
    if (bRotateChild && angle >= view.startAngle - view.itemAngle && angle <= view.endAngle + view.itemAngle) {
      item->transform().localRotation = engine::Quaternion::AngleAxis(angle - 90, engine::kForward);
    }
  }
  if (!allWithinRange) scrollView_->restrictWithinPanel = true;
}

void UIListView::OnAngleChanged(engine::UI::ScrollView& scrollView) {
  if (&scrollView == scrollView_.get() && !isLine()) WrapContent(false);
}

// --- Moves --------------------------------------------------------------------------------------------------

void UIListView::ShowUpTo(int last) {
  SortByIndex();
  const int count = GetChildInstanceCount();
  last = std::max(std::min(last, dataCount - 1), count - 1);
  for (int place = count - 1; place >= 0; --place) {
    const engine::Ptr<UIListItem> item = children_[static_cast<std::size_t>(place)];
    if (item && (item->index() > last || item->index() <= last - count)) Place(*item, last - place);
  }
  SortByIndex();
}

void UIListView::JumpTo(Vector3 place) {
  const Vector3 way = place - transform().localPosition;
  transform().localPosition = place;
  engine::UI::SpringPanel::Stop(object());
  if (!uiPanel()) return;
  uiPanel()->SetClipOffset(uiPanel()->clipOffset() - engine::Vector2{way.x, way.y});
  scrollView_->UpdateScrollbars(false);
}
void UIListView::SpringTo(Vector3 place) {
  engine::UI::SpringPanel::Begin(object(), place, 8);
}

void UIListView::MoveToStart(bool immediately) {
  if (!immediately) return SpringTo(origin_);
  ShowUpTo(GetChildInstanceCount() - 1);
  JumpTo(origin_);
}

Vector3 UIListView::GetTotalSize(int index, int length) {
  const Vector3 first = GetPosition(index);
  const int end = length > 0 && index + length < dataCount ? index + length - 1 : dataCount - 1;
  Vector3 size = GetPosition(end) - first;
  if (!isLine()) return size;
  const bool sized = (dynamicItemSize || dynamicTableItemSize) && onGetItemSize && end >= 0;
  const auto last = static_cast<float>(sized ? onGetItemSize(end) : isVertical() ? itemSize : itemWidth);
  return isVertical() ? Vector3{0, size.y - last, size.z} : Vector3{size.x + last, size.y, size.z};
}

std::optional<Vector3> UIListView::PlaceToShowEnd(Vector3 size) const {
  const Vector3 at = transform().localPosition, moved = origin_ - at;
  const engine::Vector4 clip = uiPanel()->finalClipRegion();
  if (isVertical()) {
    const float end = size.y - moved.y;  // below the upper edge of the view
    if (end <= 0 && end > -clip.w) return std::nullopt;
    return Vector3{at.x, std::max(at.y - end - clip.w, origin_.y), at.z};
  }
  const float end = size.x - moved.x;
  if (end >= 0 && end < clip.z) return std::nullopt;
  return Vector3{std::min(at.x - end + clip.z, origin_.x), at.y, at.z};
}

void UIListView::MoveToEnd(bool immediately) {
  if (!uiPanel() || !isLine()) return;
  const std::optional<Vector3> place = PlaceToShowEnd(GetTotalSize(0, 0));
  if (!place) return;
  if (!immediately) return SpringTo(*place);
  ShowUpTo(dataCount - 1);
  JumpTo(*place);
}

void UIListView::MoveTo(int index, bool immediately, bool isLaterUpdate) {
  if (isLaterUpdate) {
    laterIndex_ = index;
    movedIn_ = Clock::frame();
    return;
  }
  if (!uiPanel()) return;
  if (!isLine()) return MoveOnArc(index);
  if (index < 1) return MoveToStart(immediately);
  if (index >= dataCount - 1) return MoveToEnd(immediately);
  if (!immediately) {
    Vector3 before = GetTotalSize(0, index);
    if (isVertical() && index % rows() != 0) before.y += static_cast<float>(itemSize);
    return SpringTo(origin_ - before);
  }
  const std::optional<Vector3> place = PlaceToShowEnd(GetTotalSize(0, index + 1));
  if (!place) return;
  ShowUpTo(index);
  JumpTo(*place);
}

void UIListView::MoveOnArc(int index) {
  engine::UI::ScrollView& view = *scrollView_;
  const float angle = view.itemAngle * static_cast<float>(std::max(std::min(index, dataCount - 1), 0));
  const float most = view.itemAngle * static_cast<float>(dataCount - 1) - (view.endAngle - view.startAngle);
  view.MoveToAbsoluteAngle(std::min(angle, most));
}

void UIListView::MoveToByDistance(float distance, bool, bool isLaterUpdate) {
  if (distance == 0) return;
  if (isLaterUpdate) {
    laterDistance_ = distance;
    movedIn_ = Clock::frame();
    return;
  }
  mRowCount = rows();
  if (!isLine()) {
    return engine::Log::Error("UIListView：scrollView 暂不支持 movement 为 Horizontal 和 Vertical 以外的列表模式");
  }
  if (!uiPanel()) return;
  const engine::Vector2 view = uiPanel()->viewSize(), soft = uiPanel()->clipSoftness;
  const auto length = static_cast<float>(itemSize * DivideUp(dataCount, mRowCount));
  Vector3 place = transform().localPosition;
  if (isVertical()) {
    const float last = std::max(origin_.y + length - view.y + soft.y, origin_.y);
    place.y = std::clamp(place.y + distance, origin_.y, last);
  } else {
    const float last = std::min(origin_.x - (length - view.x + soft.x), origin_.x);
    place.x = std::clamp(place.x + distance, last, origin_.x);
  }
  const Vector3 moved = place - origin_;
  const float lines = itemSize > 0 ? std::ceil(std::abs(isVertical() ? moved.y : moved.x) / itemSize) : 0;
  ShowUpTo(mRowCount * static_cast<int>(lines));
  JumpTo(place);
}
