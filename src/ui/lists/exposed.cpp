/*
 * Binds the list views, the scroll tables, their items and two small data components to Lua. One
 * helper binds the views and another the tables; ExposeItemLists runs both and adds the rest. A
 * derived class names its C++ base as the second template argument and is bound after it.
 */
#include "common/objects/object_common.h"
#include "script/host/binding.h"
#include "ui/lists/lua_ui_list_item.h"
#include "ui/lists/padding_setting.h"
#include "ui/lists/super_scroll_lua_table.h"
#include "ui/lists/ui_scroll_animation_list2.h"

namespace script {
namespace {

using engine::Component;
using Game::Common::ObjectCommon;

void ExposeListViews(lua_State* lua) {
  using L = UIListView;
  // A script's write to dataCount passes through the setter, which clamps it: -3 becomes 0, and
  // anything above kMostEntries becomes kMostEntries. C++ code that writes the field directly gets
  // no such limit.
  Class<L, Component>(lua, "UIListView")
      .Fields<&L::bRotateChild, &L::Static, &L::onGetItemSize, &L::onGetItemPosition, &L::dynamicItemSize,
              &L::dynamicTableItemSize, &L::repositionNow, &L::itemSize, &L::itemWidth, &L::mRowCount, &L::mPrefabTem,
              &L::mItemParent, &L::maxInstanceCount, &L::fadeIn, &L::fadeInInterval, &L::ForceInit>()
      .Property<[](L& list) { return list.dataCount; },
                [](L& list, int count) { list.dataCount = std::clamp(count, 0, L::kMostEntries); }>("dataCount")
      .Properties<&L::uiPanel>()
      .Method<Overload<void(int)>(&L::ChangeItem), Overload<void(int, core::Value)>(&L::ChangeItem)>("ChangeItem")
      .Methods<&L::GetData, &L::Clear, &L::RemoveItem, &L::MoveToStart, &L::MoveToEnd, &L::MoveTo, &L::MoveToByDistance,
               &L::GetTotalSize, &L::GetChildInstanceCount, &L::GetMinInstanceIndex, &L::GetMaxInstanceIndex,
               &L::GetChildrenFront, &L::GetChildrenBack, &L::WrapContent, &L::ResetPosition, &L::OnAngleChanged,
               &L::OnFadeInFinished>();
  using I = LuaUIListItem;
  // Overload picks one signature where the bare method name would be ambiguous. Of OnInitItem only
  // the form without parameters is bound; it is virtual, so on a LuaUIListItemTween it also
  // restores the scale.
  Class<I, Component>(lua, "LuaUIListItem")
      .Properties<&I::data, &I::tran, &I::index, &I::listView>()
      .Fields<&I::mSelectIndex>()
      .Method<Overload<void()>(&I::DelayInitLua),
              Overload<void(const std::string&, const std::string&)>(&I::DelayInitLua)>("DelayInitLua")
      .Method<Overload<void()>(&I::OnInitItem)>("OnInitItem")
      .Methods<&I::Clear, &I::SetSelect>();
  using Lua = LuaUIListView;
  // WithDefaults supplies `preview` when a script leaves it out: AddItem(5) acts as AddItem(5,
  // false), so new instances get their script.
  Class<Lua, L>(lua, "LuaUIListView")
      .Fields<&Lua::childItemScriptName, &Lua::childItemScriptShortPath>()
      .Method<WithDefaults<&Lua::AddItem, false>{}>("AddItem")
      .Methods<&Lua::GetInstance, &Lua::LuaChangeItem, &Lua::LuaChangeAllItem, &Lua::GetWorldPosition>();
  using S = UIScrollAnimationList2;
  // JumpToCenter accepts an index, a transform or a scene object; the lambda turns the last into
  // its transform.
  Class<S, Lua>(lua, "UIScrollAnimationList2")
      .Fields<&S::mTargetObj, &S::mScaleCurve, &S::mCenterOnChild>()
      .Methods<&S::GetObjectIndex>()
      .Method<Overload<void(int)>(&S::JumpToCenter), Overload<void(engine::Transform*)>(&S::JumpToCenter),
              [](S& list, engine::SceneObject& target) { list.JumpToCenter(&target.transform()); }>("JumpToCenter");
}

void ExposeTables(lua_State* lua) {
  using W = SuperScrollTableWrapper;
  // The callbacks are writable fields. On a SuperScrollLuaTable, replacing onItemRefresh
  // disconnects ItemRefresh, and with it the passing of data to items and the fading in.
  Class<W, Component>(lua, "SuperScrollTableWrapper")
      .Fields<&W::maxItemCount, &W::padding, &W::onItemRefresh, &W::onItemClick, &W::OnResize,
              &W::calculateWidgetBounds, &W::OnCheckEdge, &W::OnMoveToAction, &W::EdgeList>()
      .Properties<&W::DataSize, &W::IsHorScroll, &W::ScrollView, &W::Panel>()
      .Methods<&W::SpawnNewList, &W::Resize, &W::Refresh, &W::MoveTo, &W::UpdatePositionFromDataIndex, &W::CheckEdge,
               &W::Clear, &W::SetRefreshCallback, &W::SetClickCallback, &W::SetCalculateWidgetBoundsFunc,
               &W::SetOnEdgeCheckCallBack>();
  using T = SuperScrollLuaTable;
  // The two ChangeItem forms differ in more than their arguments: with an index alone it tells
  // whether that entry has an instance; with a value it replaces the data of the whole table and
  // returns nothing.
  Class<T, W>(lua, "SuperScrollLuaTable")
      .Fields<&T::elementPrefab, &T::fadeIn, &T::fadeInInterval, &T::fixedCellSize, &T::cellWidth, &T::cellHeight>()
      .Method<Overload<bool(int)>(&T::ChangeItem), Overload<void(int, core::Value)>(&T::ChangeItem)>("ChangeItem")
      .Methods<&T::AddItem, &T::LuaChangeAllItem, &T::MoveToIndex, &T::GetData, &T::OnClick_GoToLeft,
               &T::OnClick_GoToRight, &T::OnFadeInFinished>();
  using I = SuperScrollTableItem;
  Class<I, Component>(lua, "SuperScrollTableItem")
      .Fields<&I::m_LuaBehaviour>()
      .Method<Overload<void(int)>(&I::OnInitItem), Overload<void(int, bool, float)>(&I::OnInitItem)>("OnInitItem")
      .Methods<&I::SetSuperScrollTable>();
  Class<SuperScrollTableItemTween, I>(lua, "SuperScrollTableItemTween")
      .Fields<&SuperScrollTableItemTween::playTween>()
      .Methods<&SuperScrollTableItemTween::OnFadeInFinished>();
}

}  // namespace

void ExposeItemLists(lua_State* lua) {
  ExposeListViews(lua);
  ExposeTables(lua);
  // Lua cannot pass template arguments, so the UIListView instantiation gets a name of its own.
  Class<ObjectCommon>(lua, "ObjectCommon").Method<&ObjectCommon::GetChildComponent<UIListView>>("GetChildUIListView");
  Class<PaddingSetting, Component>(lua, "PaddingSetting")
      .Fields<&PaddingSetting::Left, &PaddingSetting::Right, &PaddingSetting::Top, &PaddingSetting::Bottom>();
  Class<PlaceHolder, Component>(lua, "PlaceHolder").Fields<&PlaceHolder::param>();
}

}  // namespace script
