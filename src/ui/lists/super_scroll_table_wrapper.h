#pragma once

#include <functional>
#include <vector>

#include "engine/bounds.h"
#include "engine/delegate.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/scroll_view.h"

/// A long row or column of items that may differ in size, shown by a ring of a few instances: each item is measured and
/// put right behind the one before it. Stands beside a scroll view.
class SuperScrollTableWrapper : public engine::Component {
 public:
  using OnItemRefresh = engine::Delegate<engine::SceneObject&, int>;  // an instance, and the entry it shows

  int maxItemCount = 10;
  float padding = 0;  // between items
  OnItemRefresh onItemRefresh, onItemClick;
  engine::Delegate<int> OnResize;  // called once, in a later frame, with resizeParam
  int resizeParam = 0;
  std::function<engine::Bounds(engine::Transform&)> calculateWidgetBounds;  // measures an item
  engine::Delegate<int, int> OnCheckEdge;                                   // (which of EdgeList, the entry there)
  engine::Delegate<int> OnMoveToAction;  // called once, after this frame's updates, with moveToDataIndex
  int moveToDataIndex = 0;
  std::vector<engine::Ptr<engine::Transform>> EdgeList;

  int DataSize() const { return dataSize_; }
  bool IsHorScroll() const;
  engine::UI::ScrollView* ScrollView() const { return object().Get<engine::UI::ScrollView>(); }
  engine::UI::Panel* Panel() const;

  /// Instances of another template, and so many entries.
  void SpawnNewList(const engine::SceneObject& itemTemplate, int dataSize, float defaultProgress);
  /// Progress 1 shows the end of the list, less its beginning. Items that show another entry than before are refreshed.
  void Resize(int size, float progress);
  void Refresh(float progress, bool refreshItem);
  void MoveTo(int index);
  /// Shows this entry and those behind it anew, and where they now belong.
  void UpdatePositionFromDataIndex(int dataIndex);
  void CheckEdge();
  virtual void Clear();

  void SetRefreshCallback(OnItemRefresh refreshCallback) { onItemRefresh = std::move(refreshCallback); }
  void SetClickCallback(OnItemRefresh clickCallback) { onItemClick = std::move(clickCallback); }
  void SetCalculateWidgetBoundsFunc(std::function<engine::Bounds(engine::Transform&)> calculate) {
    calculateWidgetBounds = std::move(calculate);
  }
  void SetOnEdgeCheckCallBack(engine::Delegate<int, int> onEdgeCheck) { OnCheckEdge = std::move(onEdgeCheck); }

  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDestroy() override { Clear(); }

  static void Fields(auto& self, auto&& field) {
    field("maxItemCount", self.maxItemCount);
    field("padding", self.padding);
    field("EdgeList", self.EdgeList);
    field("items", self.items_);
  }

 protected:
  struct Item {
    engine::Ptr<engine::SceneObject> go;
    int dataIndex = -1;
    engine::Bounds bounds;  // in its own space

    /// A copy of the table has instances, but shows nothing with them yet.
    static void Fields(auto& self, auto&& field) { field("go", self.go); }
  };

  void InitItems(const engine::SceneObject& itemTemplate);
  /// Makes room for so many entries, with as many instances as they need. Lays out nothing yet.
  void SetSize(int size);
  /// Returns the instance that shows an entry, or null.
  Item* GetInstance(int dataIndex);
  Item* first() { return first_ < 0 ? nullptr : &items_[static_cast<std::size_t>(first_)]; }
  Item* last() { return last_ < 0 ? nullptr : &items_[static_cast<std::size_t>(last_)]; }

 private:
  void OnDragStarted() { isDragStarted_ = true; }
  void OnDragFinished() { isDragStarted_ = false; }
  int Nearby(int place, int offset) const { return (place + offset + active_) % active_; }
  void OnMove();
  /// Measures an item, which perhaps shows its entry anew before. False when it is gone, or a script has changed the
  /// layout meanwhile: then it is right, and nobody may go on with what he knew of it.
  bool Prepare(int place, bool refresh);
  bool MoveLastToFront();
  bool MoveFirstToBack();
  /// Whether the last instance is needed before the first, or the first behind the last.
  bool ShowsBeforeFirst();
  bool ShowsBehindLast();
  /// False when a script has laid it out anew meanwhile, or asks while the number of items changes.
  bool LayOut(int firstPlace, int firstDataIndex, bool refreshItems);
  /// Scrolls to the beginning, 0, or the end, 1, of what the instances cover.
  void Show(float amount);
  /// Return where an item belongs that comes right behind, or before, another one.
  engine::Vector3 Behind(const Item& item, const Item& previous) const;
  engine::Vector3 Before(const Item& item, const Item& next) const;
  void UpdateMoveToPosition(int dataIndex);
  void OnClickItem(engine::SceneObject& go);

  std::vector<Item> items_;     // the ring; those beyond active_ are inactive
  int active_ = 0;              // how many show something
  int first_ = -1, last_ = -1;  // places in the ring; -1: none
  int dataSize_ = 0;
  int revision_ = 0;  // of the layout
  bool isDragStarted_ = false;
  int resizeSeenIn_ = -1;  // the frame in which OnResize was first seen
};
