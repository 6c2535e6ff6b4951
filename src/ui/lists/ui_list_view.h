#pragma once

#include <functional>
#include <vector>

#include "core/value.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/scroll_view.h"
#include "ui/lists/ui_list_item.h"

/// Shows a list of any length with a few instances of a template: those that scroll out of the window around the view
/// come back at its other end with another entry. Stands beside a scroll view and its panel. It needs instances for all
/// that can be seen at once, and for one line more.
class UIListView : public engine::Component {
 public:
  static constexpr int kMostEntries = 1'000'000;
  using ItemSizeDelegate = std::function<int(int dataIndex)>;

  bool bRotateChild = false;  // on an arc or hexagon, items turn with it
  bool Static = false;        // the items are the children that are there
  /// For items that differ in size: how long one is, or where it begins. Along the list. Asked once, until entries are
  /// added, removed or changed.
  ItemSizeDelegate onGetItemSize, onGetItemPosition;
  bool dynamicItemSize = false;       // places are sums of sizes
  bool dynamicTableItemSize = false;  // places are what onGetItemPosition says
  bool repositionNow = false;         // the contents go back to their pivot after this frame's updates
  int itemSize = 100, itemWidth = 100;
  int mRowCount = 1;  // items side by side
  engine::Ptr<engine::SceneObject> mPrefabTem;
  engine::Ptr<engine::Transform> mItemParent;
  int maxInstanceCount = 10;
  int dataCount = 0;
  bool fadeIn = false;
  float fadeInInterval = 0;  // seconds from one item to the next
  bool ForceInit = false;    // items are shown anew after a move by a distance that had to wait

  engine::UI::Panel* uiPanel() const { return scrollView_ ? scrollView_->panel() : nullptr; }
  engine::UI::ScrollView* scrollView() const { return scrollView_.get(); }

  /// Returns nil outside of the list.
  const core::Value& GetData(int index) const;
  /// Adds entries without data at the end. Their instances become a T when the template has none.
  template <std::derived_from<UIListItem> T>
  void AddItem(int count, bool moveEnd) {
    AddItem(count, moveEnd, [](engine::SceneObject& object, bool add) -> UIListItem* {
      return add ? &object.GetOrAdd<T>() : object.Get<T>();
    });
  }
  void ChangeItem(int index);
  void ChangeItem(int index, core::Value data);
  virtual void Clear();
  virtual void RemoveItem(int index);

  void MoveToStart(bool immediately);
  void MoveToEnd(bool immediately);
  /// Moves to an entry. With `isLaterUpdate` a later frame does it, and the index must be above 0.
  virtual void MoveTo(int index, bool immediately, bool isLaterUpdate);
  virtual void MoveToByDistance(float distance, bool immediately, bool isLaterUpdate);
  engine::Vector3 GetTotalSize(int index, int length);
  /// Makes the present place the one where the list begins.
  void ResetPosition() { origin_ = transform().localPosition; }

  int GetChildInstanceCount() const { return static_cast<int>(children_.size()); }
  int GetMinInstanceIndex() const;  // -1 without instances
  int GetMaxInstanceIndex() const;
  /// Return the first free index above, or below, the instances that follow each other.
  int GetChildrenFront(int itemIndex) const;
  int GetChildrenBack(int itemIndex) const;
  /// Returns the instance that shows an entry, or null.
  UIListItem* GetInstance(int index) const;
  const std::vector<engine::Ptr<UIListItem>>& instances() const { return children_; }
  /// Returns where the item of an index lies, below mItemParent.
  engine::Vector3 GetPosition(int index);

  /// Makes the instances show the entries around what can be seen. `forceInit`: all are shown anew.
  void WrapContent(bool forceInit);
  void OnAngleChanged(engine::UI::ScrollView& scrollView);
  void OnFadeInFinished(int dataIndex);

  void OnCreate() override;
  void OnStart() override;
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("bRotateChild", self.bRotateChild);
    field("Static", self.Static);
    field("dynamicItemSize", self.dynamicItemSize);
    field("dynamicTableItemSize", self.dynamicTableItemSize);
    field("repositionNow", self.repositionNow);
    field("itemSize", self.itemSize);
    field("itemWidth", self.itemWidth);
    field("mRowCount", self.mRowCount);
    field("mPrefabTem", self.mPrefabTem);
    field("mItemParent", self.mItemParent);
    field("maxInstanceCount", self.maxInstanceCount);
    field("dataCount", self.dataCount);
    field("fadeIn", self.fadeIn);
    field("fadeInInterval", self.fadeInInterval);
  }

 protected:
  /// The item component of an object, perhaps made; null when there is none.
  using ItemOf = UIListItem* (*)(engine::SceneObject& object, bool add);
  using Movement = engine::UI::ScrollView::Movement;

  void AddItem(int count, bool moveEnd, ItemOf itemOf);
  Movement movement() const { return scrollView_ ? scrollView_->movement : Movement::Custom; }

 private:
  /// A part of the list, from its beginning on: units, or degrees of an arc.
  struct Stretch {
    float begin, end;
  };

  bool isVertical() const { return movement() == Movement::Vertical; }
  bool isLine() const { return isVertical() || movement() == Movement::Horizontal; }
  bool isArc() const { return movement() == Movement::Arc || movement() == Movement::Hexagon; }
  bool isDynamic() const { return isLine() && (dynamicItemSize || dynamicTableItemSize); }
  int rows() const { return isLine() && !isDynamic() ? std::max(mRowCount, 1) : 1; }

  int MostInstances() const;
  void AddInstances(int index, int count, ItemOf itemOf);
  UIListItem* FetchInstance(ItemOf itemOf);
  void DestroyItem(UIListItem& item);
  void DestroySurplus();
  /// Removes what the list shows as a copy of a filled one, before it is filled itself.
  void DestroyCopies();
  void SortByIndex();
  void InitItem(UIListItem& item);
  void Bind(UIListItem& item, int index);
  /// Places an item that has another entry now. One that differs in size shows it first.
  void Reveal(UIListItem& item);
  void MarkAllAsChanged();

  /// Returns where an entry lies: all places, sizes and limits are worked out from this.
  Stretch StretchOf(int index);
  float LengthOfLine() const;
  int SizeOf(int index) const;  // where entries differ in size
  /// Finds where the first `count` entries begin, but none behind the first that begins beyond `place`.
  void FindPlaces(std::size_t count, float place);
  /// Returns the first entry of the line at a place.
  int EntryAt(float place);
  /// Sizes and places from this entry on are asked for again.
  void ForgetPlaces(int index);
  Stretch Seen() const;
  float TotalLength() { return dataCount > 0 ? StretchOf(dataCount - 1).end : 0; }
  /// Returns the entry that the first instance is to show.
  int FirstOfWindow();
  /// Puts the instance of an entry where it belongs, and turns it.
  void Place(UIListItem& item);
  float ArcAngle(int index) const;
  engine::Vector3 PositionOnArc(int index) const;

  /// Return how far the list has moved from its beginning, and where it is after such a way.
  float Scrolled() const;
  engine::Vector3 PlaceWhenScrolled(float way) const;
  float MostScrolled();
  void JumpTo(engine::Vector3 place);
  void SpringTo(engine::Vector3 place);
  void Show(int index, bool immediately);  // as the last that can be seen
  void MoveOnArc(float angle);
  float MostOnArc() const;
  /// Scrolls back to what is left after entries have gone.
  void StayWithinContents();

  engine::Ptr<engine::UI::ScrollView> scrollView_;
  engine::Vector3 origin_;  // where the list is while it shows its beginning
  core::List data_;
  std::vector<engine::Ptr<UIListItem>> children_;  // by index, after each change of the layout
  std::vector<engine::Ptr<UIListItem>> cache_;     // inactive, to be used again
  std::vector<float> begins_;                      // of the first entries, where they differ in size
  int lastFadeInIndex_ = -1;                       // the highest that has begun to fade in
  int maxInitDataIndex_ = 0;
  bool setAllItems_ = false;  // entries were added or changed: all is brought up to date after this frame's updates
  int revision_ = 0;          // rises with each change of the layout
  bool isFilled_ = false;     // it has had entries; a copy of it has not, whatever it shows
  int clearings_ = 0;         // how often the list was cleared
  int laterIndex_ = -1;       // moves that wait for a later frame than movedIn_
  float laterDistance_ = 0;
  int movedIn_ = -1;
};
