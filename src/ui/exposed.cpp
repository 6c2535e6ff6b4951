/*
 * Registers the panel manager, the panel classes, the safe area settings and the back key types
 * with Lua under the names that scripts use. The lambdas at the top adapt calls whose script form
 * differs from the C++ signature: they fill in what was left out, accept names in two shapes and
 * turn sheet rows into tables. ExposePanels is the way in and runs the three groups one after
 * another.
 */
#include "engine/ui/panel.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/config/panel_sheets.h"
#include "script/host/binding.h"
#include "script/host/rest.h"
#include "ui/adapt_controller.h"
#include "ui/escape_button.h"
#include "ui/game_ui_manager.h"
#include "ui/lua_ui_panel.h"
#include "ui/main_mask_panel.h"
#include "ui/main_navigation_adjust.h"
#include "ui/safe_area_adapter_config.h"

namespace script {
namespace {

using namespace Game::Common;
using engine::Component;

/// Scripts name the panel and whether it opens; then, as far as they care, its opener, its closer and its arguments.
template <auto open>
constexpr auto kOpen = [](GameUIManager& panels, const std::string& panelName, bool active, const Rest& rest) {
  // A missing argument and one that is not text both become an empty string, so a script can pass
  // nil for the opener and still name a closer.
  const auto text = [&](std::size_t i) {
    return i < rest.size() && rest[i].isText() ? std::string(rest[i].text()) : std::string();
  };
  // Up to two extra values are set aside as opener and closer, and the rest become the arguments.
  // Extras of ("a", nil, 5) give opener "a", no closer and the list {5}; with a single extra the
  // count is 1, which keeps the start of the list from passing its end.
  const std::size_t related = std::min<std::size_t>(rest.size(), 2);
  (panels.*open)(panelName, active, text(0), text(1),
                 {rest.begin() + static_cast<std::ptrdiff_t>(related), rest.end()});
};
// Leaving out the list stores an empty one, which replaces the earlier arguments.
constexpr auto kSetPanelArgs = [](GameUIManager& panels, const std::string& panelName, std::optional<core::List> args) {
  panels.SetPanelArgs(panelName, args.value_or(core::List()));
};

/// One list of names, or each on its own.
constexpr auto kCheckOnlyThese = [](const GameUIManager& panels, const Rest& rest) {
  GameUIManager::Names names;
  for (const core::Value& each : rest) {
    // Each value is first read as a whole list; if that fails, a new name is appended and filled
    // from it.
    if (!core::FromValue(each, names)) core::FromValue(each, names.emplace_back());
  }
  return panels.CheckOnlyThesePanelOnShow(names);
};

/// A row of a sheet, as a table with all its columns.
template <auto find>
constexpr auto kRow = [](const core::Value& key) -> core::Value {
  using Key = std::conditional_t<std::is_invocable_v<decltype(find), int>, int, std::string>;
  // The key type follows the lookup: int when it can be called with one, otherwise string. A key
  // that does not convert skips the lookup and gives an empty value, as a missing row does.
  Key id{};
  const auto row = core::FromValue(key, id) ? find(id) : nullptr;
  return row ? RowType::Of<std::remove_cvref_t<decltype(*row)>>().Describe(*row) : core::Value();
};

void ExposeManager(lua_State* lua) {
  using M = GameUIManager;
  // Members bound without a string have nothing but their C++ name to go by, so renaming one also
  // changes what scripts must call. The adapted and overloaded ones spell out their script name,
  // and DestroyPanel takes either a panel or a name under the same one.
  Class<M>(lua, "Game.Common.GameUIManager")
      .Singleton()
      .Method<kOpen<&M::ShowPanel>>("ShowPanel")
      .Method<kOpen<&M::ShowAutoPanel>>("ShowAutoPanel")
      .Method<kOpen<&M::OpenPanel>>("OpenPanel")
      .Method<kSetPanelArgs>("SetPanelArgs")
      .Methods<&M::OnShowPanelSureCallback, &M::OnShowPanelCancelCallback, &M::IsPanelVisible, &M::GetPanel,
               &M::IsHavePanel, &M::IsDestroy, &M::GetPanelLayer, &M::GetPanelDepth, &M::SetPanelDepth,
               &M::PreLoadPanel, &M::LoadPanelAssets, &M::PeekStackPaneName, &M::IsInStack, &M::GetInStackCount,
               &M::RemoveFromStack>()
      .Method<kRow<&M::GetPanelInfo>>("GetPanelInfo")
      // With many panels.
      .Method<kRow<&M::GetConfUIMap>>("GetConfUIMap")
      .Method<Overload<void(UIPanelBase*)>(&M::DestroyPanel), Overload<void(const std::string&)>(&M::DestroyPanel)>(
          "DestroyPanel")
      .Methods<&M::UpdateFrame, &M::DestroyAllPanel, &M::DestroyAllHidePanel, &M::Clear, &M::ClearStack, &M::CloseAll,
               &M::CloseAllUIAndOpenHud, &M::CloseAllPanelCreaterDepth, &M::ReturnMainUIScene, &M::ClosePanelBehind,
               &M::CheckSceneUIIsActive, &M::CheckSceneUI, &M::RefreshUI, &M::CheckOnlyPanelOnShow, &M::PrintStackInfo,
               &M::CancelWaitLoadingPanel>()
      .Method<kCheckOnlyThese>("CheckOnlyThesePanelOnShow");
}

void ExposePanel(lua_State* lua) {
  using P = UIPanelBase;
  Class<PanelParams>(lua, "Game.Common.PanelParams")
      .Constructor<core::List>()
      .Methods<&PanelParams::Get, &PanelParams::Set>()
      .Properties<&PanelParams::Length>();
  Class<P, Component>(lua, "Game.Common.UIPanelBase")
      .Fields<&P::panelParams, &P::isBackFromStack, &P::panelName, &P::groupId, &P::autoRemove, &P::deleteTime,
              &P::lowHardOnEnable, &P::layer, &P::closeTime, &P::closeType, &P::isStacked, &P::isAdapt,
              &P::PreloadObjects>()
      .Properties<&P::uiPanel>()
      .Methods<&P::SetDepth, &P::Refresh, &P::RegisterEvent, &P::OnCloseClick>();
  // Adds no members of its own; what scripts can use comes from the base class bound just above.
  Class<LuaUIPanel, P>(lua, "Game.Common.LuaUIPanel");
  Enumeration<P::EUIEventType>(lua, "Game.Common.EUIEventType");
  // The same enum under a second name, so scripts can reach it either on its own or nested in the
  // panel class.
  Enumeration<P::EUIEventType>(lua, "Game.Common.UIPanelBase.EUIEventType");
}

void ExposeScreen(lua_State* lua) {
  using Safe = Adapt::SafeAreaAdapterConfig;
  Class<Safe>(lua, "Adapt.SafeAreaAdapterConfig")
      .Methods<&Safe::Init>()
      .Property<&Safe::SafeAreaX, &Safe::SetSafeAreaX>("SafeAreaX")
      .Fields<&Safe::MaxSafeAreaX>();
  Enumeration<Adapt::SafeAreaAdapterType>(lua, "Adapt.SafeAreaAdapterType");
  // Bound without members, so that scripts can hold a button and hand it to the manager's Add and
  // Remove.
  Class<Escape::EscapeButton, Component>(lua, "Game.Common.Escape.EscapeButton");
  // Enable starts out false and the manager ignores the key until it is set, which scripts can do
  // through the field bound here.
  Class<Escape::EscapeManager, Component>(lua, "Game.Common.Escape.EscapeManager")
      .Singleton()
      .Methods<&Escape::EscapeManager::Add, &Escape::EscapeManager::Remove>()
      .Fields<&Escape::EscapeManager::Enable>();
}

}  // namespace

void ExposePanels(lua_State* lua) {
  ExposePanel(lua);
  ExposeManager(lua);
  ExposeScreen(lua);
}

}  // namespace script
