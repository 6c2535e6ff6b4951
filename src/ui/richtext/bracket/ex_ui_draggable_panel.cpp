/*
 * Scrolls a clipped panel by moving its contents one way and its clip offset the other, so that
 * the window seems to stand still. Touches arrive through ExUIDragPanelContents as Press, then
 * Drag, then Press(false). A drag gathers momentum, which OnLateUpdate spends after the release.
 * Contents beyond the window return at once or by a SpringExPanel on the same object. The spring
 * moves the same position and clip offset, so code that reads these must first settle a running
 * glide.
 */
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"

#include "engine/clock.h"
#include "engine/device/screen.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/ex_lumo_math.h"
#include "engine/ui/spring.h"
#include "engine/ui/touch_camera.h"

using engine::Clock;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;
using engine::UI::Panel;
using engine::UI::TouchCamera;

namespace {

Vector3 Rounded(Vector3 place) {
  return {std::nearbyint(place.x), std::nearbyint(place.y), place.z};
}

}  // namespace

void ExUIDraggablePanel::OnCreate() {
  object().GetOrAdd<Panel>();
  const Vector3 at = transform().localPosition;
  mOldPos_ = {at.x, at.y};
  // The older setting is used up here, and it counts only while contentPivot is still TopLeft.
  // Shares become thirds: (0.5, 1) gives column 1 and row 2, so pivot 3 * 2 + 1 = 7.
  const Vector2 place = std::exchange(relativePositionOnReset, {});
  if (contentPivot != Pivot::TopLeft) return;
  const auto third = [](float share) { return share == 0 ? 0 : share == 1 ? 2 : 1; };
  contentPivot = static_cast<Pivot>(3 * third(place.y) + third(place.x));
}
Panel& ExUIDraggablePanel::panel() const {
  return object().GetOrAdd<Panel>();
}

const engine::Bounds& ExUIDraggablePanel::bounds() {
  // Measured against the contents' own transform, the bounds do not change when the contents
  // scroll, so they can be kept. Contents that grow or shrink are noticed after Press or
  // ResetPosition, which drop the kept value.
  if (!mBounds_) {
    mBounds_ = engine::UI::ExLumoMath::NewCalculateRelativeWidgetBounds(&transform(), &transform());
  }
  return *mBounds_;
}
bool ExUIDraggablePanel::shouldMoveHorizontally() {
  // Soft edges count on both sides: contents 190 wide with a softness of 10 need 210, which is
  // more than a window of 200.
  const float soft = panel().clipping == Panel::Clipping::Soft ? panel().clipSoftness.x : 0;
  return bounds().size().x + 2 * soft > panel().baseClipRegion().z;
}
bool ExUIDraggablePanel::shouldMoveVertically() {
  const float soft = panel().clipping == Panel::Clipping::Soft ? panel().clipSoftness.y : 0;
  return bounds().size().y + 2 * soft > panel().baseClipRegion().w;
}
bool ExUIDraggablePanel::shouldMove() {
  if (!disableDragIfFits) return true;
  // The region holds its middle in x and y and its size in z and w. A size of 0 stands for the
  // whole screen.
  const Vector4 window = panel().finalClipRegion();
  const float x = (window.z == 0 ? static_cast<float>(engine::Screen::width) : window.z) / 2;
  const float y = (window.w == 0 ? static_cast<float>(engine::Screen::height) : window.w) / 2;
  const Vector3 low = bounds().min(), high = bounds().max();
  return (canMoveHorizontally() && (low.x < window.x - x || high.x > window.x + x)) ||
         (canMoveVertically() && (low.y < window.y - y || high.y > window.y + y));
}
int ExUIDraggablePanel::MaxPage() {
  const float width = panel().baseClipRegion().z;
  // The fraction is dropped, so contents 500 wide in a window of 200 give 2. The limits keep the
  // cast to int within range.
  return width > 0 ? static_cast<int>(engine::Within(bounds().size().x / width, 0, 1e6f)) : 0;
}
void ExUIDraggablePanel::SetCurrentMomentum(Vector3 momentum) {
  mMomentum_ = momentum;
  // Without this, OnLateUpdate would let the momentum fade without moving the contents.
  mShouldMove_ = true;
}

void ExUIDraggablePanel::MoveRelative(Vector3 relative) {
  transform().localPosition += relative;
  // The offset goes the opposite way by the same amount: contents that rise by 30 lower the offset
  // by 30.
  panel().SetClipOffset(panel().clipOffset() - Vector2{relative.x, relative.y});
  UpdateCollider();
}
void ExUIDraggablePanel::MoveAbsolute(Vector3 absolute) {
  // The difference of two converted points leaves a distance without a position. ToLocal divides
  // by the panel's own scale, but localPosition is measured outside that scale, hence the
  // multiplication.
  MoveRelative(Scale(transform().ToLocal(absolute) - transform().ToLocal({}), transform().localScale));
}
void ExUIDraggablePanel::UpdateCollider() {
  auto* const collider = mChangeBoxCollider ? object().Get<engine::BoxCollider>() : nullptr;
  if (!collider) return;
  const Vector4 window = panel().finalClipRegion();
  // The clip region moves within the contents' space as they scroll, so the collider has to follow
  // it to stay on the window.
  collider->center = {window.x, window.y};
}

void ExUIDraggablePanel::DisableSpring() {
  // The contents stay where the glide had brought them, whereas SpringExPanel::Stop puts them at
  // its target.
  if (auto* const spring = object().Get<SpringExPanel>()) spring->SetEnabled(false);
}
void ExUIDraggablePanel::StopSpringExPanel() {
  mShouldMove_ = false;
  SpringExPanel::Stop(object());
}

void ExUIDraggablePanel::Press(bool pressed) {
  if (!activeAndEnabled()) return;
  mBounds_.reset();
  // This comes before the early return, so that a release counts even when the contents now fit
  // and may not move. Otherwise OnLateUpdate would go on treating the finger as down.
  if (!pressed) mPressed_ = false;
  mShouldMove_ = shouldMove();
  if (!mShouldMove_) return;
  mPressed_ = pressed;
  if (pressed) {
    mMomentum_ = {};
    if (m_IsDisableSpring) DisableSpring();
    mLastPos_ = TouchCamera::lastWorldPosition;
    const Vector2 offset = panel().clipOffset();
    // Offset and position are both rounded to whole pixels, so that a drag starts on the pixel
    // grid.
    panel().SetClipOffset({std::nearbyint(offset.x), std::nearbyint(offset.y)});
    transform().localPosition = Rounded(transform().localPosition);
    return;
  }
  const bool clips = panel().clipping != Panel::Clipping::None;
  // With the spring effect, contents may be dragged past the edge and are brought back on release.
  // The other effects are held inside by Drag itself.
  if (restrictWithinPanel && clips && dragEffect == DragEffect::MomentumAndSpring) {
    RestrictWithinBounds(false, canMoveHorizontally(), canMoveVertically());
  }
  onDragFinished();
}

void ExUIDraggablePanel::Drag() {
  if (!mEnableDrag || !activeAndEnabled() || !mShouldMove_) return;
  using Pointer = engine::UI::Pointer;
  if (TouchCamera::pointer()) TouchCamera::pointer()->clickNotification = Pointer::ClickNotification::BasedOnDelta;
  const Vector3 hit = TouchCamera::lastWorldPosition;
  // The exchange stores the new touch place, so each call moves by the distance since the last
  // one.
  Vector3 way = hit - std::exchange(mLastPos_, hit);
  Vector3 follows = scale;
  if (canMoveHorizontally() && canMoveVertically()) {
    // The first drag picks the axis, and Press does not clear it, so it stays for later drags too.
    // A tie goes to vertical. The locked axis follows the finger fully, whatever the size of
    // scale.
    if (mLockedTo_ == Vector2()) mLockedTo_ = std::abs(way.x) > std::abs(way.y) ? Vector2{1, 0} : Vector2{0, 1};
    follows = {mLockedTo_.x, mLockedTo_.y, 0};
  }
  const engine::Quaternion turned = transform().rotation();
  // The way is turned into the panel's axes, weighted there and turned back, so that scale also
  // holds for a rotated panel.
  way = turned * Scale(turned.Inverse() * way, follows);
  // With the default amount of 35, a drag of 10 adds 10 * 0.01 * 35 * 0.67, about 2.3, to the
  // momentum.
  mMomentum_ += way * (0.01f * momentumAmount * 0.67f);
  MoveAbsolute(way);
  const bool clips = panel().clipping != Panel::Clipping::None;
  if (restrictWithinPanel && clips && dragEffect != DragEffect::MomentumAndSpring) {
    RestrictWithinBounds(true, canMoveHorizontally(), canMoveVertically());
  }
}

void ExUIDraggablePanel::OnLateUpdate() {
  constexpr float kStill = 0.0001f, kDampen = 9;
  // A panel hidden under the finger could not take the release, so it is made up for here, once it
  // runs again.
  if (std::exchange(letGo_, false)) Press(false);
  if (!mShouldMove_ || mPressed_) {
    // The distance that SpringDampen returns is dropped: momentum fades under a resting finger, so
    // holding still before letting go ends the throw.
    engine::UI::SpringDampen(mMomentum_, kDampen, Clock::delta());
    return;
  }
  if (mMomentum_.Length() <= kStill) {
    mMomentum_ = {};
    return;
  }
  MoveAbsolute(engine::UI::SpringDampen(mMomentum_, kDampen, Clock::delta()));
  if (restrictWithinPanel && panel().clipping != Panel::Clipping::None) {
    RestrictWithinBounds(false, canMoveHorizontally(), canMoveVertically());
  }
  // The check above returns early from the next frame on, so a throw that fades out reports its
  // end once. This comes in addition to the event that Press sends on release.
  if (mMomentum_.Length() < kStill) onDragFinished();
}

void ExUIDraggablePanel::RestrictWithinBounds(bool instant, bool horizontal, bool vertical) {
  constexpr float kStrength = 13;
  const Vector3 low = bounds().min(), high = bounds().max();
  const Vector2 back = panel().ConstrainOffset({low.x, low.y}, {high.x, high.y});
  const Vector3 way{horizontal ? back.x : 0, vertical ? back.y : 0, 0};
  if (way.Length() <= 1) return;
  if (!instant && dragEffect == DragEffect::MomentumAndSpring) {
    // The spring gets a whole-pixel target, so the contents come to rest on the pixel grid.
    SpringExPanel::Begin(object(), Rounded(transform().localPosition + way), kStrength, mIsReverse);
    return;
  }
  MoveRelative(way);
  // Leftover momentum would push the contents out again in the next frame.
  mMomentum_ = {};
}

std::optional<Vector2> ExUIDraggablePanel::FindMiddle(float x, float y) {
  const Vector3 size = bounds().size();
  // Contents without width or height have no part to scroll to.
  if (size.x == 0 || size.y == 0) return std::nullopt;
  const Vector4 window = panel().finalClipRegion();
  const Vector2 half{std::nearbyint(window.z) / 2, std::nearbyint(window.w) / 2};
  const bool soft = panel().clipping == Panel::Clipping::Soft;
  const Vector2 more = soft ? panel().clipSoftness : Vector2();
  const Vector3 low = bounds().min(), high = bounds().max();
  // These are the outermost places for the window's middle. Contents from 0 to 500 in a hard
  // window of 200 give 100 and 400, so x = 0.5 gives 250. A soft window may go further by its
  // softness, which keeps the contents' edge out of the fading border.
  const float left = low.x + half.x - more.x, right = high.x - half.x + more.x;
  const float bottom = low.y + half.y - more.y, top = high.y - half.y + more.y;
  // The vertical ends are swapped because y grows upwards while a share of 0 means the top.
  return Vector2{std::nearbyint(engine::Lerp(left, right, x)), std::nearbyint(engine::Lerp(top, bottom, y))};
}
std::optional<Vector3> ExUIDraggablePanel::GetAmount(float x, float y) {
  const std::optional<Vector2> middle = FindMiddle(x, y);
  if (!middle) return std::nullopt;
  const Vector4 window = panel().finalClipRegion();
  return transform().localPosition + Vector3{canMoveHorizontally() ? std::nearbyint(window.x) - middle->x : 0,
                                             canMoveVertically() ? std::nearbyint(window.y) - middle->y : 0, 0};
}
void ExUIDraggablePanel::SetDragAmount(float x, float y, bool updateScrollbars) {
  // A glide left running would pull the contents back to its own target.
  DisableSpring();
  const std::optional<Vector2> middle = FindMiddle(x, y);
  if (!middle) return;
  const Vector4 window = panel().finalClipRegion();
  const Vector3 way{canMoveHorizontally() ? window.x - middle->x : 0, canMoveVertically() ? window.y - middle->y : 0};
  MoveRelative(way);
  if (updateScrollbars) transform().localPosition -= way;  // then only the window moves
}

void ExUIDraggablePanel::ResetPosition() {
  if (!activeAndEnabled()) return;
  // The contents may have changed since they were last measured, and SetDragAmount relies on the
  // kept bounds.
  mBounds_.reset();
  const Vector2 at = engine::UI::OffsetOf(contentPivot);
  // A pivot counts its height from the bottom, SetDragAmount from the top.
  SetDragAmount(at.x, 1 - at.y, false);
}
void ExUIDraggablePanel::MoveToTop() {
  // The pivot is kept, so later calls of ResetPosition and IsOriginePos go by the top as well.
  contentPivot = Pivot::Top;
  ResetPosition();
}
void ExUIDraggablePanel::MoveToBottom() {
  contentPivot = Pivot::Bottom;
  ResetPosition();
}
bool ExUIDraggablePanel::IsOriginePos() {
  // The place compared is the one that contentPivot asks for, not mOldPos_. Empty contents give
  // false.
  const Vector2 at = engine::UI::OffsetOf(contentPivot);
  const std::optional<Vector3> place = GetAmount(at.x, 1 - at.y);
  return place && (*place - transform().localPosition).SquaredLength() < 1e-10f;
}
void ExUIDraggablePanel::Reset() {
  // Stop jumps to the glide's target and changes position and offset, so it has to come before
  // both are read.
  SpringExPanel::Stop(object());
  const Vector3 at = transform().localPosition;
  panel().SetClipOffset(panel().clipOffset() + Vector2{at.x - mOldPos_.x, at.y - mOldPos_.y});
  transform().localPosition = {mOldPos_.x, mOldPos_.y, 0};
  UpdateCollider();
}
void ExUIDraggablePanel::MoveToIndex(int index) {
  SpringExPanel::Stop(object());
  const float y = mOldPos_.y + ItemSize.y * static_cast<float>(index);
  // The offset needs the old position, so it is set first. With items 80 high, index 3 puts the
  // contents 240 above their first place.
  panel().SetClipOffset(panel().clipOffset() - Vector2{0, y - transform().localPosition.y});
  transform().localPosition.y = y;
}

void ExUIDragPanelContents::OnCreate() {
  if (panel && !draggablePanel) draggablePanel = &panel->object().GetOrAdd<ExUIDraggablePanel>();
  // The panel served only to find or make the draggable one, and a given draggablePanel wins over
  // it.
  panel = nullptr;
  SetChildBoxCllider();
}
void ExUIDragPanelContents::SetChildBoxCllider() {
  using engine::UI::EventListener;
  for (const engine::BoxCollider* collider : object().GetAllBelow<engine::BoxCollider>(false)) {
    // The object's own touches already reach OnPress and OnDrag directly.
    if (&collider->object() == &object()) continue;
    EventListener& listener = EventListener::Get(collider->object());
    using Press = engine::Event<engine::SceneObject&, bool>::Handler;
    using Drag = engine::Event<engine::SceneObject&, Vector2>::Handler;
    // Clearing drops whatever handlers the listener had. This runs once, at creation, so colliders
    // added later do not forward their touches.
    listener.onPress.Clear();
    listener.onPress.Add(Press::While(this, [this](engine::SceneObject&, bool pressed) { OnPress(pressed); }));
    listener.onDrag.Clear();
    listener.onDrag.Add(Drag::While(this, [this](engine::SceneObject&, Vector2 way) { OnDrag(way); }));
  }
}
ExUIDraggablePanel* ExUIDragPanelContents::Find() {
  // The search upwards is repeated until it finds a panel, which is then kept.
  if (!draggablePanel) draggablePanel = object().GetInParents<ExUIDraggablePanel>();
  return activeAndEnabled() ? draggablePanel.get() : nullptr;
}
void ExUIDragPanelContents::OnPress(bool pressed) {
  if (ExUIDraggablePanel* const panel = Find()) panel->Press(pressed);
}
void ExUIDragPanelContents::OnDrag(Vector2) {
  // The distance is not passed on, since Drag works it out from the touch camera's last place.
  if (ExUIDraggablePanel* const panel = Find()) panel->Drag();
}

SpringExPanel& SpringExPanel::Begin(engine::SceneObject& panel, Vector3 pos, float strength, bool isReverse) {
  SpringExPanel& spring = panel.GetOrAdd<SpringExPanel>();
  const float y = panel.transform().localPosition.y;
  // For example, contents at 40 with a window offset of -100 and a target of 70 glide to 40 - 100
  // = -60.
  if (!isReverse && pos.y > y) pos.y = y + panel.GetOrAdd<Panel>().clipOffset().y;
  spring.target = pos;
  spring.strength = strength;
  // Handlers of an earlier glide are dropped, so a caller adds its own after Begin.
  spring.onFinished.Clear();
  spring.threshold_ = 0;
  spring.SetEnabled(true);
  return spring;
}
void SpringExPanel::Stop(engine::SceneObject& panel) {
  auto* const spring = panel.Get<SpringExPanel>();
  if (!spring || !spring->enabled()) return;
  spring->MoveTo(spring->target);
  // The spring is off before the event is sent, so a handler may begin a new glide without having
  // it switched off afterwards.
  spring->SetEnabled(false);
  spring->onFinished();
}
void SpringExPanel::MoveTo(Vector3 place) {
  const Vector3 way = place - std::exchange(transform().localPosition, place);
  Panel& panel = object().GetOrAdd<Panel>();
  panel.SetClipOffset(panel.clipOffset() - Vector2{way.x, way.y});
}
void SpringExPanel::OnUpdate() {
  const Vector3 before = transform().localPosition;
  // Half a percent of the whole way counts as near: 400 pixels give 2. The lower limit keeps the
  // value from staying 0 when the glide starts at its target.
  if (threshold_ == 0) threshold_ = std::max((target - before).Length() * 0.005f, 1e-5f);
  const Vector3 after = engine::UI::SpringLerp(before, target, strength, Clock::unscaledDelta());
  const bool there = (after - target).Length() <= threshold_;
  // The last step lands exactly on the target instead of creeping towards it.
  MoveTo(there ? target : after);
  if (!there) return;
  SetEnabled(false);
  onFinished();
}
