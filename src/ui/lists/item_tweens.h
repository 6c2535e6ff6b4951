#pragma once

#include <optional>
#include <vector>

#include "engine/ui/tweener.h"

/// The tweens in an item of a list, which let it appear.
class ItemTweens {
 public:
  ItemTweens() = default;
  explicit ItemTweens(const engine::SceneObject& item) {
    for (engine::UI::Tweener* tweener : item.GetAllBelow<engine::UI::Tweener>(true)) tweeners_.emplace_back(tweener);
  }

  void ShowEnd() const {
    for (const auto& tweener : tweeners_) {
      if (tweener) tweener->SetCurrentValueToEnd();
    }
  }
  /// Puts them back to their beginnings, where they wait; `delay` replaces their own.
  void ShowBeginning(std::optional<float> delay = {}) const {
    for (const auto& tweener : tweeners_) {
      if (!tweener) continue;
      tweener->SetCurrentValueToStart();
      tweener->ResetToBeginning();
      if (delay) tweener->delay = *delay;
    }
  }

 private:
  std::vector<engine::Ptr<engine::UI::Tweener>> tweeners_;
};
