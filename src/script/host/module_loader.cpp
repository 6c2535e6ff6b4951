#include "core/data_folder.h"
#include "engine/device/application.h"
#include "engine/log.h"
#include "script/host/convert.h"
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
///
/// Scripts arrive by download and run on a person's machine as guests: they reach files of the data folder only, start
/// no programs, and cannot take the interpreter apart.
constexpr char kSetUp[] = R"(
local fromPackage, inDataFolder, quit = ...
local load, loadfile = load, loadfile

function _G.load(chunk, name, _, ...) return load(chunk, name, "t", ...) end
function _G.loadfile(path, _, ...)
  local full, message = inDataFolder(path)
  if full then return loadfile(full, "t", ...) end
  return nil, message
end
function _G.dofile(path) return assert(_G.loadfile(path))() end

local function fromPath(name)
  local path, missing = package.searchpath(name, package.path)
  if not path then return missing end
  local chunk, message = loadfile(path, "t")
  if chunk then return chunk, path end
  error("error loading module '" .. name .. "' from file '" .. path .. "':\n\t" .. message, 0)
end

package.searchers = {package.searchers[1], fromPackage, fromPath}
package.cpath, package.loadlib = "", nil

local function guard(library, name, paths, fails)
  local call = library[name]
  library[name] = function(first, second, ...)
    local message
    if type(first) == "string" then first, message = inDataFolder(first) end
    if paths == 2 and first then second, message = inDataFolder(second) end
    if not message then return call(first, second, ...) end
    if fails then error(message, 2) end
    return nil, message
  end
end
guard(io, "open", 1)
guard(io, "lines", 1, true)
guard(io, "input", 1, true)
guard(io, "output", 1, true)
guard(os, "remove", 1)
guard(os, "rename", 2)
io.popen, io.tmpfile, os.execute, os.tmpname, os.setlocale = nil
os.exit = quit

local getinfo = debug.getinfo
local function describe(first, ...)
  if type(first) == "number" then first = first + 2 end  -- above this function and its caller
  local info = getinfo(first, ...)
  if info then info.func = nil end  -- functions of the host are no script's business
  return info
end
local traceback = debug.traceback
for name in pairs(debug) do debug[name] = nil end
function debug.getinfo(...)
  local info = describe(...)
  return info
end
debug.traceback = traceback
)";

/// The full path, or nil and why there is none.
int FindInDataFolder(lua_State* lua) {
  return Guarded(lua, [lua] {
    try {
      Push(lua, core::InDataFolder(TextAt(lua, 1)));
      return 1;
    } catch (const std::exception& failure) {
      lua_pushnil(lua);
      Push(lua, std::string(failure.what()));
      return 2;
    }
  });
}

/// The game ends after this frame: true, false and no status mean what they do in other programs.
int Quit(lua_State* lua) {
  const bool failed = lua_isboolean(lua, 1) && !lua_toboolean(lua, 1);
  engine::Application::RequestQuit(failed ? 1 : static_cast<int>(WholeAt(lua, 1)));
  return 0;
}

}  // namespace

void InstallLoader(lua_State* lua) {
  luaL_loadbufferx(lua, kSetUp, sizeof kSetUp - 1, "set up", "t");
  lua_pushcfunction(lua, [](lua_State* l) { return Guarded(l, [l] { return Search(l); }); });
  lua_pushcfunction(lua, FindInDataFolder);
  lua_pushcfunction(lua, Quit);
  lua_call(lua, 3, 0);
}

}  // namespace script
