#pragma once

#include "core/value.h"
#include "engine/scene/scene_object.h"

class UIListView;

/// One instance of a list, which shows the entry that it is bound to. The list binds it to another one as it scrolls;
/// its object is named after the entry's index.
class UIListItem : public engine::Component {
 public:
  /// Returns the data of its entry; nil outside of the list.
  core::Value data() const;
  engine::Transform& tran() const { return transform(); }
  UIListView* listView() const { return mListView.get(); }
  int index() const { return index_; }
  /// Takes another entry, which it shows with the next frame.
  void SetIndex(int index);

  /// Shows the entry anew.
  virtual void OnInitItem() = 0;
  virtual void OnInitItem(bool /*fadeIn*/, float /*fadeInDelayTime*/) { OnInitItem(); }
  virtual void Clear() {}  // before it shows another entry, and when the list is emptied
  virtual void SetSelect(bool /*state*/) {}
  virtual int GetWidthOrHeight() { return 0; }  // along the list, for items that differ in size
  void OnUpdate() override;

  engine::Ptr<UIListView> mListView;
  bool isDynamicItemSize = false;  // as the list says
  int mSelectIndex = -1;           // the entry that is selected, for a selection that had to wait

  static void Fields(auto& self, auto&& field) { field("mListView", self.mListView); }

 protected:
  friend class UIListView;

  bool mChanged = false;

 private:
  int index_ = -1;
};
