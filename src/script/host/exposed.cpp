#include "script/host/binding.h"
#include "script/host/lua_instance.h"

namespace script {

void ExposeScriptHost(lua_State* lua) {
  // A destroyed object is not nil to scripts.
  AddFunction(lua, "Engine", "IsAlive", [](lua_State* l) {
    lua_pushboolean(l, ObjectAt(l, 1) != nullptr);
    return 1;
  });
  Class<LuaInstance>(lua, "LuaInstance")
      .Properties<&LuaInstance::Instance>()
      .Methods<&LuaInstance::HasInstance, &LuaInstance::Init, &LuaInstance::Dispose, &LuaInstance::Clear,
               &LuaInstance::Update, &LuaInstance::Get, &LuaInstance::InitAliasIndex, &LuaInstance::AddAliasConfig,
               &LuaInstance::GetAliasFilePath, &LuaInstance::StackDump>()
      .Properties<&LuaInstance::aliasIndex>();
}

}  // namespace script
