#include "engine/log.h"
#include "script/host/guard.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"

namespace script {
namespace {

std::optional<std::string> LoadFromFileSystem(const std::string& name) {
  ModuleSource& source = ModuleSource::Current();
  const std::string plain = LuaInstance::Instance().GetAliasFilePath(name);
  const std::string path = source.Preferred(plain);
  if (source.IsCompatible()) engine::Log::Info("xxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxscriptPath=" + path);
  return source.Read(source.Exists(path) ? path : plain);
}

/// Pushes the module's function and its name, or why there is none.
int Search(lua_State* lua) {
  const std::string name = TextAt(lua, 1);
  const std::optional<std::string> text = LoadFromFileSystem(name);
  if (!text) {
    lua_pushfstring(lua, "no script '%s'", name.c_str());
    return 1;
  }
  if (luaL_loadbufferx(lua, text->data(), text->size(), name.c_str(), "t") != LUA_OK) {
    throw ScriptError("error loading module '" + name + "':\n\t" + TextAt(lua, -1));
  }
  lua_pushvalue(lua, 1);
  return 2;
}

/// Modules are source text: from the package first, then from loose files. Machine code and compiled chunks are not
/// checked by the interpreter, so nothing loads them.
constexpr char kSetUp[] = R"(
local fromPackage = ...
local load, loadfile = load, loadfile

function _G.load(chunk, name, _, ...) return load(chunk, name, "t", ...) end
function _G.loadfile(path, _, ...) return loadfile(path, "t", ...) end
function _G.dofile(path) return assert(loadfile(path, "t"))() end

local function fromPath(name)
  local path, missing = package.searchpath(name, package.path)
  if not path then return missing end
  local chunk, message = loadfile(path, "t")
  if chunk then return chunk, path end
  error("error loading module '" .. name .. "' from file '" .. path .. "':\n\t" .. message, 0)
end

package.searchers = {package.searchers[1], fromPackage, fromPath}
package.cpath, package.loadlib = "", nil

local exit = os.exit
function os.exit(code) exit(code) end  -- without closing the interpreter, which is the host's
)";

}  // namespace

void InstallLoader(lua_State* lua) {
  luaL_loadbufferx(lua, kSetUp, sizeof kSetUp - 1, "set up", "t");
  lua_pushcfunction(lua, [](lua_State* l) { return Guarded(l, [l] { return Search(l); }); });
  lua_call(lua, 1, 0);
}

}  // namespace script
