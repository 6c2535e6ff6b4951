/*
 * Picks a child of a container and springs the panel of its scroll view until that child sits in
 * the middle. Recenter binds the views, hooks itself to the ends of their drags and lets
 * CenterAmongChildren pick the child; the public CenterOn overloads take a given target, and both
 * ways end in the private one, which starts the spring. centered_ remembers the last choice, and
 * the next swipe is judged against it. onCenter tells of the choice at once, onFinished when the
 * spring is done.
 */
#include "engine/ui/ui_center_on_child.h"

#include "engine/add_once.h"
#include "engine/log.h"
#include "engine/ui/grid.h"
#include "engine/ui/scroll_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/spring.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/wrap_content.h"

namespace engine::UI {
namespace {

Vector3 MiddleOf(const Panel& panel) {
  const auto corners = panel.worldCorners();
  return (corners[0] + corners[2]) * 0.5f;
}

}  // namespace

// Stores a view found above in the caller's pointer, so the search is done only while that is
// empty. Returns whether the view has a panel; without a view the component disables itself.
bool UICenterOnChild::Bind(Ptr<ScrollView>& view, bool registers) {
  if (!view) view = object().GetInParents<ScrollView>();
  if (!view) {
    Log::Warning(std::string(type().name) + " requires " + std::string(SimpleName<ScrollView>()) +
                 " on a parent object in order to work");
    SetEnabled(false);
    return false;
  }
  if (registers) {
    view->centerOnChild = this;
    // Keeps a repeated Recenter from hooking the same view again.
    if (std::ranges::find(registered_, view) == registered_.end()) {
      registered_.push_back(view);
      const Event<>::Handler recenter = engine::Bind<&UICenterOnChild::OnDragFinished>(this);
      AddOnce(view->onDragFinished, recenter);
      if (view->horizontalScrollBar) AddOnce(view->horizontalScrollBar->onDragFinished, recenter);
      if (view->verticalScrollBar) AddOnce(view->verticalScrollBar->onDragFinished, recenter);
    }
  }
  return view->panel();
}
bool UICenterOnChild::Bind(bool registers) {
  if (!m_MulitScrollViewMode) return Bind(mScrollView, registers);
  return !m_ScrollViews.empty() &&
         std::ranges::all_of(m_ScrollViews, [&](Ptr<ScrollView>& view) { return Bind(view, registers); });
}

void UICenterOnChild::SetCenterOf(UICenterOnChild* center) {
  const std::vector<Ptr<ScrollView>> one{mScrollView};
  for (const Ptr<ScrollView>& view : m_MulitScrollViewMode ? m_ScrollViews : one) {
    if (view) view->centerOnChild = center;
  }
}
void UICenterOnChild::OnStart() {
  nextPageThreshold = std::abs(nextPageThreshold);
  if (Bind(false)) Recenter();
}
void UICenterOnChild::OnEnable() {
  const bool allThere = m_MulitScrollViewMode
                            ? std::ranges::all_of(m_ScrollViews, [](const auto& view) { return !!view; })
                            : !!mScrollView;
  SetCenterOf(this);
  // Views not yet set are left to OnStart, which looks for them first.
  if (allThere && !(m_MulitScrollViewMode && m_ScrollViews.empty())) Recenter();
}
void UICenterOnChild::OnDisable() {
  SetCenterOf(nullptr);
}

void UICenterOnChild::OnDragFinished() {
  // The hooks outlive a disable, so drags that end meanwhile are dropped here.
  if (enabled()) Recenter();
}
void UICenterOnChild::Recenter() {
  if (!Bind(true)) return;
  if (!m_MulitScrollViewMode) return CenterAmongChildren(transform(), *mScrollView);
  for (std::size_t i = 0; i < m_grids.size() && i < m_ScrollViews.size(); ++i) {
    if (m_grids[i] && m_ScrollViews[i]) CenterAmongChildren(m_grids[i]->transform(), *m_ScrollViews[i]);
  }
}

void UICenterOnChild::CenterAmongChildren(Transform& container, ScrollView& view) {
  if (container.childCount() == 0) return;
  const Vector3 center = MiddleOf(*view.panel());
  Vector3 momentum = view.currentMomentum * view.momentumAmount;
  const Vector3 picking = center - SpringDampen(momentum, 9, 2) * 0.01f;  // where it would come to rest

  std::vector<Transform*> children;
  if (const Grid* const grid = container.object().Get<Grid>()) {
    children = grid->GetChildList();
  } else {
    for (std::size_t i = 0; i < container.childCount(); ++i) children.push_back(&container.child(i));
  }
  // Inactive children go before the search, since winner and its neighbours below are places in
  // this filtered list.
  std::erase_if(children, [](const Transform* child) { return !child->object().active(); });
  const auto found = std::ranges::min_element(
      children, {}, [&](const Transform* child) { return (child->position() - picking).SquaredLength(); });
  const int winner = static_cast<int>(found - children.begin());
  Transform* nearest = found == children.end() ? nullptr : *found;

  const Pointer* const pointer = TouchCamera::pointer();
  // A swipe goes one on only if the nearest child is still the centred one; otherwise the drag
  // itself has already reached another.
  if (nextPageThreshold > 0 && pointer && centered_ && nearest && centered_.get() == &nearest->object()) {
    const Vector3 swipe = transform().rotation() * Vector3{pointer->totalDelta.x, pointer->totalDelta.y, 0};
    const float way = view.movement == ScrollView::Movement::Horizontal ? swipe.x
                      : view.movement == ScrollView::Movement::Vertical ? swipe.y
                                                                        : swipe.Length();
    const bool wraps = container.object().Get<WrapContent>();
    const int last = static_cast<int>(children.size()) - 1;
    int next = winner;
    // A positive way goes back one. With five children and a threshold of 50, a way of -80 from
    // place 2 gives 3; 80 from place 0 gives 4 with WrapContent and stays at 0 without.
    if (way > nextPageThreshold) next = winner > 0 ? winner - 1 : wraps ? last : 0;
    if (way < -nextPageThreshold) next = winner < last ? winner + 1 : wraps ? 0 : last;
    if (next != winner || std::abs(way) > nextPageThreshold) nearest = children[static_cast<std::size_t>(next)];
  }
  CenterOn(nearest, center, &view);
}

void UICenterOnChild::CenterOn(Transform* target, Vector3 panelCenter, ScrollView* view) {
  Panel* const panel = view ? view->panel() : nullptr;
  centered_ = target && panel ? &target->object() : nullptr;
  if (centered_) {
    const Transform& space = panel->transform();
    // Both points are taken into the panel's space, and the panel moves the opposite way: a target
    // at x 300 with the middle at 100 moves it by -200. An axis the view cannot scroll stays put.
    const Vector3 way = space.ToLocal(target->position()) - space.ToLocal(panelCenter);
    const Vector3 move{view->canMoveHorizontally() ? way.x : 0, view->canMoveVertically() ? way.y : 0, 0};
    // The view may be gone when the spring ends, hence the pointer that is checked there.
    SpringPanel::Begin(panel->object(), space.localPosition - move, springStrength)
        .onFinished.Add(Event<>::Handler::While(this, [this, view = Ptr<ScrollView>(view)] {
          onFinished();
          if (view) view->onCenterStopped();
        }));
  }
  // Null is told too, when there was no target or no panel.
  onCenter(centered_.get());
}
void UICenterOnChild::CenterOn(Transform* target, ScrollView* view) {
  if (view && view->panel()) CenterOn(target, MiddleOf(*view->panel()), view);
}
void UICenterOnChild::CenterOn(Transform* target) {
  if (!m_MulitScrollViewMode) return CenterOn(target, mScrollView.get());
  for (std::size_t i = 0; i < m_ScrollViews.size(); ++i) CenterOn(target, m_ScrollViews[i].get());
}
void UICenterOnChild::CenterOn(Transform* target, int index) {
  if (!m_MulitScrollViewMode) return CenterOn(target, mScrollView.get());
  if (index >= 0 && static_cast<std::size_t>(index) < m_ScrollViews.size()) {
    CenterOn(target, m_ScrollViews[static_cast<std::size_t>(index)].get());
  }
}

}  // namespace engine::UI
