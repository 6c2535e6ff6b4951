#include "engine/ui/grid.h"

#include "engine/ui/scroll_view.h"
#include "engine/ui/spring.h"

namespace engine::UI {

std::vector<Transform*> Grid::Children(const Transform& parent, bool hideInactive, Sorting sorting) {
  std::vector<Transform*> children;
  for (std::size_t i = 0; i < parent.childCount(); ++i) {
    Transform& child = parent.child(i);
    if (child.object().doomed() || (hideInactive && !child.object().activeSelf())) continue;
    children.push_back(&child);
  }
  const auto before = [sorting](const Transform* a, const Transform* b) {
    if (sorting == Sorting::Alphabetic) return a->object().name < b->object().name;
    if (sorting == Sorting::Horizontal) return a->localPosition.x < b->localPosition.x;
    if (sorting == Sorting::Vertical) return a->localPosition.y > b->localPosition.y;
    return false;
  };
  std::ranges::stable_sort(children, before);
  return children;
}

std::vector<Transform*> Grid::GetChildList() const {
  if (arrangement == Arrangement::CellSnap) return Children(transform(), hideInactive, Sorting::None);
  std::vector<Transform*> children = Children(transform(), hideInactive, sorting);
  if (sorting == Sorting::Custom && onCustomSort) {
    std::ranges::stable_sort(children, [this](auto* a, auto* b) { return onCustomSort(*a, *b); });
  }
  return children;
}
Transform* Grid::GetChild(int index) const {
  const std::vector<Transform*> children = GetChildList();
  return index >= 0 && static_cast<std::size_t>(index) < children.size() ? children[static_cast<std::size_t>(index)]
                                                                         : nullptr;
}
int Grid::GetIndex(const Transform& child) const {
  const std::vector<Transform*> children = GetChildList();
  const auto found = std::ranges::find(children, &child);
  return found == children.end() ? -1 : static_cast<int>(found - children.begin());
}
void Grid::AddChild(Transform& child, bool sort) {
  child.SetParent(&transform(), false);
  if (!sort) return Place(GetChildList());
  Reposition();
}
bool Grid::RemoveChild(Transform& child) {
  std::vector<Transform*> children = GetChildList();
  if (std::erase(children, &child) == 0) return false;
  Place(children);
  return true;
}

bool Grid::Reposition() {
  Place(GetChildList());
  if (ScrollView* const view = keepWithinPanel ? object().GetInParents<ScrollView>() : nullptr) {
    view->InvalidateBounds();
    view->RestrictWithinBounds(true, true, true);
  }
  onReposition();
  return true;
}

void Grid::Place(const std::vector<Transform*>& children) {
  const bool across = arrangement == Arrangement::Horizontal;
  const auto perLine = static_cast<std::size_t>(std::max(maxPerLine, 0));
  std::size_t longest = 0, lines = 0;
  std::vector<Vector3> places;
  for (std::size_t i = 0; i < children.size(); ++i) {
    const std::size_t at = perLine > 0 ? i % perLine : i, line = perLine > 0 ? i / perLine : 0;
    longest = std::max(longest, at);
    lines = line;
    const auto x = static_cast<float>(across ? at : line), y = static_cast<float>(across ? line : at);
    places.push_back({x * cellWidth, -y * cellHeight, 0});
  }
  const Vector2 share = OffsetOf(pivot);
  const auto columns = static_cast<float>(across ? longest : lines),
             rows = static_cast<float>(across ? lines : longest);
  const Vector3 shift{-columns * cellWidth * share.x, rows * cellHeight * (1 - share.y), 0};
  for (std::size_t i = 0; i < children.size(); ++i) {
    Transform& child = *children[i];
    const Vector3 now = child.localPosition;
    Vector3 place = places[i] + shift;
    if (arrangement == Arrangement::CellSnap) {
      place = {cellWidth > 0 ? std::round(now.x / cellWidth) * cellWidth : now.x,
               cellHeight > 0 ? std::round(now.y / cellHeight) * cellHeight : now.y, 0};
    }
    place.z = now.z;
    if (animateSmoothly && !(place == now)) {
      SpringPosition::Begin(child.object(), place, 15);
    } else {
      child.localPosition = place;
    }
  }
}

}  // namespace engine::UI
