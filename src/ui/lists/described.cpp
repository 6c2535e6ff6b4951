/*
 * Registers what the asset side needs for the item lists: methods that can be called as
 * operations, and the component classes.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "engine/ui/button.h"
#include "ui/lists/lua_ui_grid.h"
#include "ui/lists/lua_ui_list_item.h"
#include "ui/lists/padding_setting.h"
#include "ui/lists/super_scroll_lua_table.h"
#include "ui/lists/ui_help_line.h"
#include "ui/lists/ui_item_normal_scr.h"
#include "ui/lists/ui_scroll_animation_list2.h"

namespace assets {

void DescribeItemLists() {
  engine::Operations::Add<&SuperScrollTableItemTween::OnFadeInFinished, &SuperScrollLuaTable::OnClick_GoToLeft,
                          &SuperScrollLuaTable::OnClick_GoToRight>();
  // In these calls a base class stands before the classes derived from it, as UIListView does
  // before LuaUIListView and UIScrollAnimationList2.
  Classes::Add<UIListView, LuaUIListView, UIScrollAnimationList2, UIScrollAnimationScaleTarget>();
  Classes::Add<LuaUIListItem, LuaUIListItemTween, LuaUIGrid>();
  Classes::Add<SuperScrollTableWrapper, SuperScrollLuaTable, SuperScrollTableItem, SuperScrollTableItemTween>();
  Classes::Add<UIItemNormalScr, UIHelpLine, PaddingSetting, PlaceHolder>();
}

}  // namespace assets
