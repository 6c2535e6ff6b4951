#pragma once

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace engine::UI {

class Panel;

/// Makes few children look like many: one that leaves the view of its panel on one side comes back on the other.
class WrapContent final : public Component {
 public:
  int itemSize = 100;              // from one to the next
  int minIndex = 0, maxIndex = 0;  // the same: without end
  bool cullContent = true;         // what is out of sight is deactivated
  bool horizontal = false;
  /// A child, its number among them, and the one of what it shows: 0, 1, 2 to the right, 0, -1, -2 downwards.
  Event<SceneObject&, int, int> onInitializeItem;

  void OnStart() override;
  /// Sorts them in the order of the children.
  void SortBasedOnScrollMovement();
  void WrapItems();

  static void Fields(auto& self, auto&& field) {
    field("itemSize", self.itemSize);
    field("minIndex", self.minIndex);
    field("maxIndex", self.maxIndex);
    field("cullContent", self.cullContent);
    field("horizontal", self.horizontal);
  }

 private:
  void Initialize(Transform& child, std::size_t index);

  Ptr<Panel> panel_;
};

}  // namespace engine::UI
