#pragma once

#include <functional>

#include "engine/delegate.h"
#include "engine/ui/ui_repositionable.h"
#include "engine/ui/widget.h"

namespace engine::UI {

/// Lays its children out in cells of one size.
class Grid : public UIRepositionable {
 public:
  enum class Arrangement { Horizontal, Vertical, CellSnap };  // the last: each goes to the cell that it is nearest to
  enum class Sorting { None, Alphabetic, Horizontal, Vertical, Custom };

  Arrangement arrangement = Arrangement::Horizontal;
  Sorting sorting = Sorting::None;
  Pivot pivot = Pivot::TopLeft;  // where in the grid its object is
  int maxPerLine = 0;            // 0: all in one
  float cellWidth = 200, cellHeight = 200;
  bool animateSmoothly = false;  // the children spring to their places
  bool hideInactive = true;      // whether inactive ones leave no gap
  bool keepWithinPanel = false;
  std::function<bool(const Transform&, const Transform&)> onCustomSort;  // whether the first comes before
  Event<> onReposition;

  /// Returns what lies below `parent`, in that order; Custom leaves it as it is.
  static std::vector<Transform*> Children(const Transform& parent, bool hideInactive, Sorting sorting);
  /// Returns them in the order in which they are laid out.
  std::vector<Transform*> GetChildList() const;
  Transform* GetChild(int index) const;        // null when there is none
  int GetIndex(const Transform& child) const;  // -1 when it is none of them
  void AddChild(Transform& child, bool sort);
  bool RemoveChild(Transform& child);
  bool Reposition() override;

  static void Fields(auto& self, auto&& field) {
    UIRepositionable::Fields(self, field);
    field("arrangement", self.arrangement);
    field("sorting", self.sorting);
    field("pivot", self.pivot);
    field("maxPerLine", self.maxPerLine);
    field("cellWidth", self.cellWidth);
    field("cellHeight", self.cellHeight);
    field("animateSmoothly", self.animateSmoothly);
    field("hideInactive", self.hideInactive);
    field("keepWithinPanel", self.keepWithinPanel);
  }

 private:
  void Place(const std::vector<Transform*>& children);
};

}  // namespace engine::UI
