#pragma once

#include "core/value.h"
#include "engine/ui/play_tween.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/lists/item_tweens.h"
#include "ui/lists/super_scroll_table_wrapper.h"

/// A table of which all items share one data object, and whose items have scripts:
///
///   table:AddItem(200)
///   table:LuaChangeAllItem(heroes, 0)
///   table:ChangeItem(7, heroes)        -- the eighth has changed, perhaps its size
class SuperScrollLuaTable final : public SuperScrollTableWrapper {
 public:
  engine::Ptr<engine::SceneObject> elementPrefab;
  bool fadeIn = false;
  float fadeInInterval = 0;    // seconds from one item to the next
  bool fixedCellSize = false;  // items are not measured
  int cellWidth = 0, cellHeight = 0;

  /// Says how many entries there are from the next LuaChangeAllItem on.
  void AddItem(int count);
  void LuaChangeAllItem(core::Value data, int firstIndex);
  bool ChangeItem(int index);  // false when nothing shows it
  void ChangeItem(int index, core::Value data);
  void MoveToIndex(int index) {
    if (!data_.isNil()) MoveTo(index);
  }
  const core::Value& GetData(int /*index*/) const { return data_; }
  void OnClick_GoToLeft() { Refresh(0, true); }
  void OnClick_GoToRight() { Refresh(1, true); }
  void OnFadeInFinished(int /*dataIndex*/) { --fadingCount_; }

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    SuperScrollTableWrapper::Fields(self, field);
    field("elementPrefab", self.elementPrefab);
    field("fadeIn", self.fadeIn);
    field("fadeInInterval", self.fadeInInterval);
    field("fixedCellSize", self.fixedCellSize);
    field("cellWidth", self.cellWidth);
    field("cellHeight", self.cellHeight);
  }

 private:
  void ItemRefresh(engine::SceneObject& go, int dataIndex);
  engine::Bounds GetScrollViewBounds(const engine::Transform& root, const engine::Transform& child);

  core::Value data_{core::Map()};
  int wantedSize_ = 50;
  int lastFadeInIndex_ = -1, fadingCount_ = 0;  // how many are still fading in
  bool isResetSize_ = false;                    // the instances are made anew with the next data
};

/// Shows an entry of such a table with the script beside it: OnInitItem(index, the table's data). The script's
/// component comes first on the object.
class SuperScrollTableItem : public engine::Component {
 public:
  engine::Ptr<script::LuaBehaviour> m_LuaBehaviour;

  virtual void OnInitItem(int dataIndex, bool /*fadeIn*/, float /*fadeInDelayTime*/) { OnInitItem(dataIndex); }
  virtual void OnInitItem(int dataIndex);
  void SetSuperScrollTable(SuperScrollLuaTable* SuperScroll) { table_ = SuperScroll; }
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) { field("m_LuaBehaviour", self.m_LuaBehaviour); }

 protected:
  int index_ = -1;
  engine::Ptr<SuperScrollLuaTable> table_;

 private:
  script::Reference onInitItem_;
};

/// One that its tweens let appear.
class SuperScrollTableItemTween final : public SuperScrollTableItem {
 public:
  engine::Ptr<engine::UI::PlayTween> playTween;

  using SuperScrollTableItem::OnInitItem;
  void OnInitItem(int dataIndex, bool fadeIn, float fadeInDelayTime) override;
  /// Called when an item's tweens end: the items behind it wait less from then on.
  void OnFadeInFinished();
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    SuperScrollTableItem::Fields(self, field);
    field("playTween", self.playTween);
  }

 private:
  ItemTweens tweens_;
  bool isFinished_ = true;
};
