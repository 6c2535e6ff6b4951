#include "engine/ui/table.h"

#include <numeric>

#include "engine/ui/ex_lumo_math.h"
#include "engine/ui/scroll_view.h"

namespace engine::UI {

void RepositionAround(const SceneObject& object) {
  const Transform* const above = object.transform().parent();
  UIRepositionable* const around = above ? above->object().GetInParents<UIRepositionable>() : nullptr;
  if (around) around->SetRepositionNow(true);
}

std::vector<Transform*> Table::GetChildList() const {
  return Grid::Children(transform(), hideInactive, sorting);
}

bool Table::Reposition() {
  if (hideInactive && !object().active()) {  // its children cannot be measured before they are seen
    SetRepositionNow(true);
    return false;
  }
  const std::vector<Transform*> children = GetChildList();
  const std::size_t count = std::max<std::size_t>(children.size(), 1);
  const std::size_t perRow = columns > 0 ? std::min(static_cast<std::size_t>(columns), count) : count;
  std::vector<Bounds> sizes;
  std::vector<float> widths(perRow), heights((children.size() + perRow - 1) / perRow);
  for (std::size_t i = 0; i < children.size(); ++i) {
    Bounds bounds = ExLumoMath::NewCalculateRelativeWidgetBounds(children[i], !hideInactive);
    const Vector3 scale = children[i]->localScale;
    bounds = {Scale(bounds.center, scale), Scale(bounds.extents, scale)};
    sizes.push_back(bounds);
    widths[i % perRow] = std::max(widths[i % perRow], bounds.size().x + padding.x * 2);
    heights[i / perRow] = std::max(heights[i / perRow], bounds.size().y + padding.y * 2);
  }

  const float width = std::accumulate(widths.begin(), widths.end(), 0.0f);
  const float height = std::accumulate(heights.begin(), heights.end(), 0.0f);
  const Vector2 share = OffsetOf(pivot), inCell = OffsetOf(cellAlignment);
  const float left = -width * share.x, top = height * (1 - share.y);
  float x = left, y = direction == Direction::Down ? top : top - height;
  for (std::size_t i = 0; i < children.size(); ++i) {
    const std::size_t column = i % perRow, row = i / perRow;
    const float low = direction == Direction::Down ? y - heights[row] : y;
    const Vector3 min = sizes[i].min(), size = sizes[i].size();
    const float freeX = widths[column] - size.x - padding.x * 2, freeY = heights[row] - size.y - padding.y * 2;
    children[i]->localPosition = {x + padding.x + freeX * inCell.x - min.x, low + padding.y + freeY * inCell.y - min.y,
                                  children[i]->localPosition.z};
    x += widths[column];
    if (column + 1 < perRow) continue;
    x = left;
    y += direction == Direction::Down ? -heights[row] : heights[row];
  }
  if (ScrollView* const view = keepWithinPanel ? object().GetInParents<ScrollView>() : nullptr) {
    view->InvalidateBounds();
    view->RestrictWithinBounds(true, true, true);
  }
  onReposition();
  return true;
}

}  // namespace engine::UI
