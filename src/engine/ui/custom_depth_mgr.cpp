#include "engine/ui/custom_depth_mgr.h"

#include "engine/ui/widget.h"

namespace engine::UI {

void CustomDepthMgr::RegisterDepth(IUICustomDepth& depth, Widget& widget) {
  const auto same = [&](const Entry& entry) { return entry.owner && entry.depth == &depth; };
  if (std::ranges::any_of(entries_, same)) return;
  std::erase_if(entries_, [](const Entry& entry) { return !entry.owner; });
  entries_.push_back({dynamic_cast<Object*>(&depth), &depth, &widget});
  widget.MarkAsChanged();
}
void CustomDepthMgr::RemoveDepth(IUICustomDepth& depth) {
  std::erase_if(entries_, [&](const Entry& entry) { return entry.depth == &depth; });
}
bool CustomDepthMgr::IsCustomWidget(const Widget& widget) const {
  return std::ranges::any_of(entries_,
                             [&](const Entry& entry) { return entry.owner && entry.widget.get() == &widget; });
}
void CustomDepthMgr::UpdataRenderQueue() {
  for (std::size_t i = 0; i < entries_.size(); ++i) {  // which may register others
    if (entries_[i].owner) entries_[i].depth->UpdataRenderQueue();
  }
}

}  // namespace engine::UI
