#pragma once

#include "engine/ui/grid.h"

namespace engine::UI {

/// Lays its children out in rows and columns, each as wide and high as what is in it.
class Table : public UIRepositionable {
 public:
  enum class Direction { Down, Up };

  int columns = 0;  // 0: all in one row
  Direction direction = Direction::Down;
  Grid::Sorting sorting = Grid::Sorting::None;
  Pivot pivot = Pivot::TopLeft;          // where in the table its object is
  Pivot cellAlignment = Pivot::TopLeft;  // where in its cell each child lies
  bool hideInactive = true;              // whether inactive ones leave no gap
  bool keepWithinPanel = false;
  Vector2 padding;  // around each child
  Event<> onReposition;

  std::vector<Transform*> GetChildList() const;
  bool Reposition() override;

  static void Fields(auto& self, auto&& field) {
    UIRepositionable::Fields(self, field);
    field("columns", self.columns);
    field("direction", self.direction);
    field("sorting", self.sorting);
    field("pivot", self.pivot);
    field("cellAlignment", self.cellAlignment);
    field("hideInactive", self.hideInactive);
    field("keepWithinPanel", self.keepWithinPanel);
    field("padding", self.padding);
  }
};

/// The nearest grid or table above an object arranges its children anew; nothing without one.
void RepositionAround(const SceneObject& object);

}  // namespace engine::UI
