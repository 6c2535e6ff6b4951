#include "script/host/binding.h"
#include "script/host/exposures.h"
#include "script/host/lua_instance.h"

namespace script {

void ExposeScriptHost(lua_State* lua) {
  Class<LuaInstance>(lua, "LuaInstance")
      .Property<&LuaInstance::Instance>("Instance")
      .Method<&LuaInstance::HasInstance>("HasInstance")
      .Method<&LuaInstance::Init>("Init")
      .Method<&LuaInstance::Dispose>("Dispose")
      .Method<&LuaInstance::Clear>("Clear")
      .Method<&LuaInstance::Update>("Update")
      .Method<&LuaInstance::Get>("Get")
      .Method<&LuaInstance::InitAliasIndex>("InitAliasIndex")
      .Method<&LuaInstance::AddAliasConfig>("AddAliasConfig")
      .Method<&LuaInstance::GetAliasFilePath>("GetAliasFilePath")
      .Method<&LuaInstance::StackDump>("StackDump")
      .Property<&LuaInstance::aliasIndex>("aliasIndex");
}

}  // namespace script
