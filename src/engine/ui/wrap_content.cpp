#include "engine/ui/wrap_content.h"

#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"

namespace engine::UI {

void WrapContent::OnStart() {
  panel_ = object().GetInParents<Panel>();
  if (ScrollView* const view = object().GetInParents<ScrollView>()) {
    horizontal = view->movement == ScrollView::Movement::Horizontal;
    if (minIndex == maxIndex) view->restrictWithinPanel = false;
  }
  if (panel_) panel_->clipMoved.Add(Event<Panel&>::Handler::While(this, [this](Panel&) { WrapItems(); }));
  SortBasedOnScrollMovement();
  WrapItems();
}

void WrapContent::SortBasedOnScrollMovement() {
  for (std::size_t i = 0; i < transform().childCount(); ++i) {
    const float way = static_cast<float>(i) * static_cast<float>(itemSize);
    transform().child(i).localPosition = horizontal ? Vector3{way, 0, 0} : Vector3{0, -way, 0};
    Initialize(transform().child(i), i);
  }
}

void WrapContent::WrapItems() {
  if (!panel_ || itemSize <= 0) return;
  const auto corners = panel_->worldCorners();
  const Vector3 middle = transform().ToLocal((corners[0] + corners[2]) * 0.5f);
  const float around = static_cast<float>(itemSize) * static_cast<float>(transform().childCount());
  for (std::size_t i = 0; i < transform().childCount(); ++i) {
    Transform& child = transform().child(i);
    float& place = horizontal ? child.localPosition.x : child.localPosition.y;
    const float away = place - (horizontal ? middle.x : middle.y);
    const float moved = place - std::round(away / around) * around;
    const auto index = static_cast<int>(std::lround(moved / static_cast<float>(itemSize)));
    if (moved != place && (minIndex == maxIndex || (index >= minIndex && index <= maxIndex))) {
      place = moved;
      Initialize(child, i);
    }
    if (!cullContent) continue;
    const float half = (horizontal ? panel_->viewSize().x : panel_->viewSize().y) / 2 + static_cast<float>(itemSize);
    child.object().SetActive(std::abs(place - (horizontal ? middle.x : middle.y)) < half);
  }
}

void WrapContent::Initialize(Transform& child, std::size_t index) {
  const float place = horizontal ? child.localPosition.x : child.localPosition.y;
  onInitializeItem(child.object(), static_cast<int>(index),
                   static_cast<int>(std::lround(place / static_cast<float>(std::max(itemSize, 1)))));
}

}  // namespace engine::UI
