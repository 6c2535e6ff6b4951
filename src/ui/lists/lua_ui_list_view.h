#pragma once

#include <string>

#include "ui/lists/ui_list_view.h"

class LuaUIListItem;

/// A list whose items have a script. New instances get the one that is named here, or keep that of the template.
class LuaUIListView : public UIListView {
 public:
  std::string childItemScriptName, childItemScriptShortPath;

  /// Adds so many entries. With `preview` new instances get no script.
  void AddItem(int count, bool preview);
  LuaUIListItem* GetInstance(int index) const;
  void LuaChangeItem(int index, core::Value data) { ChangeItem(index, std::move(data)); }
  /// Gives all entries the same data.
  virtual void LuaChangeAllItem(const core::Value& data);
  /// Returns the place that the item of an index has, or would have.
  engine::Vector3 GetWorldPosition(int index);

  void OnCreate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    UIListView::Fields(self, field);
    field("childItemScriptName", self.childItemScriptName);
    field("childItemScriptShortPath", self.childItemScriptShortPath);
  }

 private:
  engine::Bounds GetBounds(const engine::Transform& root, const engine::Transform& child) const;
};
