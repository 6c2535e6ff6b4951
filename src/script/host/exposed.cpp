/*
 * Fills an interpreter with what the host offers scripts about itself: a test for destroyed
 * objects, a JSON class, and the classes that run scripts and control the game. Each is registered
 * under a dotted name that scripts then use.
 */
#include "rpc/json.h"
#include "script/host/binding.h"
#include "script/host/game_control.h"
#include "script/host/lua_instance.h"

namespace script {

void ExposeScriptHost(lua_State* lua) {
  // A destroyed object is not nil to scripts.
  AddFunction(lua, "Engine", "IsAlive", [](lua_State* l) {
    lua_pushboolean(l, ObjectAt(l, 1) != nullptr);
    return 1;
  });
  using com::zemo::common::Json;
  // It captures nothing and is constexpr, so Method can take it as a template argument. A value of
  // kind Foreign is copied before it is written; others go in as they are.
  constexpr auto write = [](const core::Value& value) {
    const bool isTable = value.kind() == core::Value::Kind::Foreign;
    return Json::ToString(isTable ? value.foreign().Copy() : value);
  };
  Class<Json>(lua, "Engine.Json").Methods<&Json::Parse>().Method<write>("ToString");
  Class<LuaInstance>(lua, "LuaInstance")
      .Properties<&LuaInstance::Instance>()
      .Methods<&LuaInstance::HasInstance, &LuaInstance::Init, &LuaInstance::Dispose, &LuaInstance::Clear,
               &LuaInstance::Update, &LuaInstance::Get, &LuaInstance::InitAliasIndex, &LuaInstance::AddAliasConfig,
               &LuaInstance::GetAliasFilePath, &LuaInstance::StackDump>()
      .Properties<&LuaInstance::aliasIndex>();
  Class<GameControl>(lua, "Game.Common.GameControl")
      .Singleton()
      .Methods<&GameControl::SetLanguage, &GameControl::Dispose>();
}

}  // namespace script
