/*
 * Fills the list of packaged resources from a Lua table, replacing what an earlier Init took.
 * Values are read through the Lua stack at fixed heights above `top`: the table at 1, the entry at
 * 2, a field at 3.
 */
#include "resources/downloads/small_pkg_res_config.h"

#include "common/log/game_debug_log.h"
#include "engine/device/application.h"
#include "script/host/lua_instance.h"

namespace Game::Common {

void SmallPkgResData::Set(int newId, int newPriority, const std::string& newPath, EPkgResPathType newType) {
  const std::size_t dot = newPath.find('.');
  id = newId;
  priority = newPriority;
  // Cuts at the first dot: "ui/icon.png" becomes "ui/icon". A path that begins with a dot, or has
  // none, stays whole.
  path = newPath.substr(0, dot == 0 ? newPath.npos : dot);
  pathType = newType;
}

void SmallPkgResConfig::Init(const std::string& luaScript) {
  Clear();
  script::LuaInstance& scripts = script::LuaInstance::Instance();
  if (!scripts.Get()) scripts.Init(engine::Application::packagePath + "/Script/");
  script::LuaState& state = *scripts.Get();
  state.Require(luaScript);
  const int top = state.GetTop();
  const auto read = [&](const char* name) {
    state.SetTop(top + 2);  // the table and its entry
    state.GetField(-1, name);
  };
  state.GetGlobal("ConfPkgResAndroid");
  state.GetField(-1, "count");
  const int count = state.ToInteger(-1);
  GameDebugLog::Log("ConfPkgRes.count:" + std::to_string(count));
  for (int i = 1; i <= count && state.IsTable(top + 1); ++i) {
    // Drops the entry and field of the last round, also after a `continue`, so that index -1 is
    // the table again.
    state.SetTop(top + 1);
    state.RawGetI(-1, i);
    if (!state.IsTable(-1)) continue;
    read("id");
    const int id = state.ToInteger(-1);
    read("priority");
    const int priority = state.ToInteger(-1);
    read("type");
    const auto type = static_cast<EPkgResPathType>(state.ToInteger(-1));
    read("path");
    const std::string path = state.ToString(-1);
    if (priority <= 0 && !path.empty()) dataList_.emplace_back().Set(id, priority, path, type);
  }
  state.SetTop(top);
}

}  // namespace Game::Common
