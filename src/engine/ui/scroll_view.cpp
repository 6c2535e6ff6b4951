#include "engine/ui/scroll_view.h"

#include "engine/add_once.h"
#include "engine/clock.h"
#include "engine/ui/ex_lumo_math.h"
#include "engine/ui/scroll_bar.h"
#include "engine/ui/spring.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/ui_center_on_child.h"

namespace engine::UI {

Panel* ScrollView::panel() const {
  return object().Get<Panel>();
}
Bounds ScrollView::bounds() {
  if (!bounds_) {
    bounds_ = customBounds ? customBounds(transform(), transform())
                           : ExLumoMath::NewCalculateRelativeWidgetBounds(&transform(), &transform());
  }
  return *bounds_;
}
bool ScrollView::shouldMoveHorizontally() {
  return panel() && bounds().size().x > panel()->viewSize().x + 0.5f;
}
bool ScrollView::shouldMoveVertically() {
  return panel() && bounds().size().y > panel()->viewSize().y + 0.5f;
}
bool ScrollView::MayMove() {
  if (!disableDragIfFits || byAngle()) return true;
  return (canMoveHorizontally() && shouldMoveHorizontally()) || (canMoveVertically() && shouldMoveVertically());
}

void ScrollView::OnStart() {
  for (const Ptr<ProgressBar>& bar : {horizontalScrollBar, verticalScrollBar}) {
    if (bar) AddOnce(bar->onChange, Bind<&ScrollView::ReadBars>(this));
  }
  if (!byAngle() && panel() && panel()->clipping != Panel::Clipping::None) UpdateScrollbars(true);
}

void ScrollView::MoveToAbsoluteAngle(float angle) {
  currentAngle = clockwise ? angle : -angle;
  angleChanged(*this);
}

Vector2 ScrollView::ConstrainOffset() {
  const Vector3 min = bounds().min(), max = bounds().max();
  return panel() ? panel()->ConstrainOffset({min.x, min.y}, {max.x, max.y}) : Vector2();
}
bool ScrollView::RestrictWithinBounds(bool instant, bool horizontal, bool vertical) {
  if (byAngle() || !panel()) return false;
  Vector2 way = ConstrainOffset();
  if (!horizontal) way.x = 0;
  if (!vertical) way.y = 0;
  if (way.Length() <= 0.1f) return false;
  if (instant || dragEffect != DragEffect::MomentumAndSpring) {
    MoveRelative({way.x, way.y, 0});
    currentMomentum = {};
    scroll_ = 0;
  } else {
    const Vector3 place = transform().localPosition + Vector3{way.x, way.y, 0};
    SpringPanel::Begin(object(), {std::round(place.x), std::round(place.y), place.z}, 13);
  }
  return true;
}
void ScrollView::DisableSpring() {
  SpringPanel::Stop(object());
}

void ScrollView::MoveRelative(Vector3 way) {
  transform().localPosition += way;
  if (Panel* const view = panel()) view->SetClipOffset(view->clipOffset() - Vector2{way.x, way.y});
  UpdateScrollbars(false);
}
void ScrollView::MoveAbsolute(Vector3 way) {
  const Transform* const parent = transform().parent();
  MoveRelative(parent ? parent->ToLocal(way) - parent->ToLocal({}) : way);
}

void ScrollView::SetDragAmount(float x, float y, bool updateScrollbars) {
  DisableSpring();
  Panel* const view = panel();
  const Bounds all = bounds();
  if (!view || all.extents.x == 0 || all.extents.y == 0) return;
  const bool soft = view->clipping == Panel::Clipping::Soft;
  const Vector2 edge = soft ? view->clipSoftness : Vector2();
  const Vector4 clip = view->finalClipRegion();
  const Vector2 half{clip.z / 2 - edge.x, clip.w / 2 - edge.y};
  const float left = all.min().x + half.x, right = all.max().x - half.x;
  const float bottom = all.min().y + half.y, top = all.max().y - half.y;
  const Vector2 middle{left + (right - left) * x, top + (bottom - top) * y};
  const Vector2 way{canMoveHorizontally() ? clip.x - middle.x : 0, canMoveVertically() ? clip.y - middle.y : 0};
  transform().localPosition += {way.x, way.y, 0};
  view->SetClipOffset(view->clipOffset() - way);
  if (updateScrollbars) UpdateScrollbars(false);
}
void ScrollView::ResetPosition() {
  InvalidateBounds();
  const Vector2 share = OffsetOf(contentPivot);
  SetDragAmount(share.x, 1 - share.y, true);
}

void ScrollView::ShowBar(ProgressBar* bar, float before, float after, float contents, float view, bool needed) {
  if (!bar) return;
  const float hidden = std::max(before, 0.0f) + std::max(after, 0.0f);
  bar->SetValue(hidden > 0.001f ? std::max(before, 0.0f) / hidden : 0);
  if (auto* const sized = dynamic_cast<ScrollBar*>(bar)) sized->SetBarSize(contents > 0 ? Clamp01(view / contents) : 1);
  if (showScrollBars == ShowCondition::OnlyIfNeeded) bar->SetAlpha(needed ? 1.0f : 0.0f);
}
void ScrollView::UpdateScrollbars(bool recalculateBounds) {
  if (recalculateBounds) InvalidateBounds();
  if (!panel() || (!horizontalScrollBar && !verticalScrollBar)) return;
  const Bounds all = bounds();
  const Vector4 at = panel()->sides();
  const bool before = std::exchange(updatesBars_, true);
  ShowBar(horizontalScrollBar.get(), at.x - all.min().x, all.max().x - at.z, all.size().x, at.z - at.x,
          shouldMoveHorizontally());
  ShowBar(verticalScrollBar.get(), all.max().y - at.w, at.y - all.min().y, all.size().y, at.w - at.y,
          shouldMoveVertically());
  updatesBars_ = before;
}
void ScrollView::ReadBars() {
  if (updatesBars_) return;
  updatesBars_ = true;
  SetDragAmount(horizontalScrollBar ? horizontalScrollBar->value() : 0,
                verticalScrollBar ? verticalScrollBar->value() : 0, false);
  updatesBars_ = false;
}

void ScrollView::Press(bool pressed) {
  if (!activeAndEnabled()) letGo_ |= !pressed && pressed_;
  if (!activeAndEnabled() || pressed == pressed_) return;
  pressed_ = pressed;
  SpringPanel* const spring = object().Get<SpringPanel>();
  if (pressed) {
    currentMomentum = {};
    scroll_ = turns_ = 0;
    holdsSpring_ = spring && spring->enabled();
    DisableSpring();
    InvalidateBounds();
    dragging_ = false;
    return;
  }
  const bool held = std::exchange(holdsSpring_, false);
  if (!std::exchange(dragging_, false)) {
    if (held && spring) spring->SetEnabled(true);  // a click only stops it for a moment
    return;
  }
  if (restrictWithinPanel && dragEffect == DragEffect::MomentumAndSpring && !centerOnChild) {
    RestrictWithinBounds(false, canMoveHorizontally(), canMoveVertically());
  }
  onDragFinished();
}

void ScrollView::Drag() {
  const Pointer* const pointer = TouchCamera::pointer();
  if (!pointer || !pressed_ || !MayMove()) return;
  if (!std::exchange(dragging_, true)) onDragStarted();
  moving_ = true;
  if (byAngle()) return Turn(pointer->lastWorld, pointer->world);
  // Only along the axes on which it can move.
  const Transform* const parent = transform().parent();
  const auto local = [&](Vector3 point) { return parent ? parent->ToLocal(point) : point; };
  Vector3 way = local(pointer->world) - local(pointer->lastWorld);
  way.z = 0;
  if (movement == Movement::Custom) way = {way.x * customMovement.x, way.y * customMovement.y, 0};
  if (!canMoveHorizontally()) way.x = 0;
  if (!canMoveVertically()) way.y = 0;

  const bool limits = restrictWithinPanel && panel() && panel()->clipping != Panel::Clipping::None;
  if (limits && dragEffect == DragEffect::MomentumAndSpring) {
    Vector2 beyond = ConstrainOffset();  // it follows only half as far there
    if (!canMoveHorizontally()) beyond.x = 0;
    if (!canMoveVertically()) beyond.y = 0;
    if (beyond.Length() > 1) way *= 0.5f;
  }
  MoveRelative(way);
  const Vector3 moved = parent ? parent->ToWorld(way) - parent->ToWorld({}) : way;
  const Vector3 faster = currentMomentum + moved * (0.01f * momentumAmount);
  currentMomentum = dragEffect == DragEffect::None ? Vector3() : Lerp(currentMomentum, faster, 0.67f);
  if (limits && dragEffect != DragEffect::MomentumAndSpring) {
    RestrictWithinBounds(true, canMoveHorizontally(), canMoveVertically());
  }
}

void ScrollView::Turn(Vector3 from, Vector3 to) {
  const auto angle = [&](Vector3 world) {
    const Vector3 at = transform().ToLocal(world) - arcCenter;
    return std::atan2(at.y, at.x) * kRadiansToDegrees;
  };
  const float way = std::remainder(angle(to) - angle(from), 360.0f);
  currentAngle += way;
  turned_ = true;
  turns_ = dragEffect == DragEffect::None || Clock::unscaledDelta() <= 0 ? 0 : way / Clock::unscaledDelta();
  angleChanged(*this);
}

void ScrollView::Scroll(float notches) {
  if (!activeAndEnabled() || scrollWheelFactor == 0 || !MayMove()) return;
  DisableSpring();
  if (scroll_ * notches < 0) scroll_ = 0;
  scroll_ += notches * scrollWheelFactor;
}

void ScrollView::OnLateUpdate() {
  const float seconds = Clock::unscaledDelta();
  if (std::exchange(letGo_, false)) {  // now its contents can be measured
    InvalidateBounds();
    dragging_ |= std::exchange(holdsSpring_, false);
    Press(false);
  }
  FadeBars(seconds);
  if (!pressed_ || !std::exchange(turned_, false)) {  // it also slows down under a finger that rests
    Vector3 speed{turns_, 0, 0};
    SpringDampen(speed, dampenStrength, seconds);
    turns_ = speed.x;
  }
  if (pressed_) {
    scroll_ = 0;
    SpringDampen(currentMomentum, dampenStrength, seconds);
  } else if (byAngle()) {
    const float angle = clockwise ? currentAngle : -currentAngle, inside = std::clamp(angle, 0.0f, mostAngle);
    if (restrictWithinPanel && angle != inside) {
      turns_ = 0;
      MoveToAbsoluteAngle(std::abs(angle - inside) < 0.01f ? inside : SpringLerp(angle, inside, 13, seconds));
    } else if (std::abs(turns_) > 1) {
      currentAngle += turns_ * seconds;
      angleChanged(*this);
    }
  } else {
    Glide(seconds);
  }
}

void ScrollView::Glide(float seconds) {
  if (currentMomentum.Length() > 0.0001f || std::abs(scroll_) > 0.0001f) {
    const float left = SpringLerp(scroll_, 0.0f, 20, seconds);
    const float push = (scroll_ - left) * 0.17f;  // the same in all, however long the frames are
    currentMomentum += canMoveVertically() ? Vector3{0, -push, 0} : Vector3{push, 0, 0};
    scroll_ = left;
    MoveAbsolute(SpringDampen(currentMomentum, dampenStrength, seconds));
    moving_ = true;
    if (restrictWithinPanel && panel() && panel()->clipping != Panel::Clipping::None) {
      if (!centerOnChild) {
        RestrictWithinBounds(false, canMoveHorizontally(), canMoveVertically());
      } else if (centerOnChild->nextPageThreshold != 0) {
        currentMomentum = {};
        scroll_ = 0;
      } else {
        centerOnChild->Recenter();
      }
    }
    onMomentumMove();
    return;
  }
  scroll_ = 0;
  currentMomentum = {};
  const SpringPanel* const spring = object().Get<SpringPanel>();
  if (moving_ && !(spring && spring->enabled())) {
    moving_ = false;
    onStoppedMoving();
  }
}

void ScrollView::FadeBars(float seconds) {
  if (showScrollBars != ShowCondition::WhenDragging) return;
  const float step = pressed_ || moving_ ? seconds * 6 : -seconds * 3;
  if (horizontalScrollBar) horizontalScrollBar->SetAlpha(Clamp01(horizontalScrollBar->alpha() + step));
  if (verticalScrollBar) verticalScrollBar->SetAlpha(Clamp01(verticalScrollBar->alpha() + step));
}

ScrollView* DragScrollView::Find() {
  if (!scrollView) scrollView = object().GetInParents<ScrollView>();
  return scrollView.get();
}
void DragScrollView::OnPress(bool pressed) {
  pressed_ = pressed;
  if (ScrollView* const view = Find()) view->Press(pressed);
}
void DragScrollView::OnDrag(Vector2) {
  ScrollView* const view = Find();
  if (!view) return;
  view->Press(pressed_ = true);  // another finger may have let it go
  view->Drag();
}
void DragScrollView::OnScroll(float notches) {
  if (ScrollView* const view = Find()) view->Scroll(notches);
}
void DragScrollView::OnDisable() {
  if (std::exchange(pressed_, false) && scrollView) scrollView->Press(false);
}

}  // namespace engine::UI
