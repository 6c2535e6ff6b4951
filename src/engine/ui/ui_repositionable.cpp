/*
 * Serves the shared queue: whichever waiting component updates first arranges all that are in it,
 * so the others find it empty.
 */
#include "engine/ui/ui_repositionable.h"

#include "engine/log.h"
#include "engine/scene/scene_object.h"

namespace engine::UI {

void UIRepositionable::OnUpdate() {
  std::vector<Ptr<UIRepositionable>> waiting(queue_.begin(), queue_.end());
  queue_.clear();
  std::stable_sort(waiting.begin(), waiting.end(),
                   [](const auto& a, const auto& b) { return a->repositionExecuteOrder > b->repositionExecuteOrder; });
  // Arranging one may destroy another, so each is checked just before its turn.
  for (const Ptr<UIRepositionable>& each : waiting) {
    if (each) Guard("arranging " + each->object().name, [&] { each->executeReposition(); });
  }
}

}  // namespace engine::UI
