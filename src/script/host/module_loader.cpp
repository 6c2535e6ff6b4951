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

/// Whether the module's own text requires it, maybe through others. A script may end such a ring itself after a round.
bool RequiresItself(lua_State* lua, const std::string& name) {
  constexpr int kMost = 1000;  // levels: finding each takes longer, and the interpreter ends longer rings itself
  int rounds = 0;
  lua_Debug at;
  for (int level = 0; level < kMost && lua_getstack(lua, level, &at); ++level) {
    lua_getinfo(lua, "S", &at);
    rounds += at.what == std::string_view("main") && at.source == name;
  }
  return rounds > 5;
}

/// Pushes the module's function and its name, or why there is none.
int Search(lua_State* lua) {
  const std::string name = TextAt(lua, 1);
  if (RequiresItself(lua, name)) {
    luaL_where(lua, 2);  // behind `require`
    throw ScriptError(TextAt(lua, -1) + "module '" + name + "' requires itself, maybe through others");
  }
  const std::optional<std::string> text = LoadFromFileSystem(name);
  if (!text) {
    lua_pushfstring(lua, "no script '%s'", name.c_str());
    return 1;
  }
  if (!Load(lua, *text, name.c_str())) {
    throw ScriptError("error loading module '" + name + "':\n\t" + TextAt(lua, -1));
  }
  lua_pushvalue(lua, 1);
  return 2;
}

/// Modules are source text: from the package first, then from loose files. Machine code and compiled chunks are not
/// checked by the interpreter, so nothing loads them.
///
/// Scripts arrive by download and run on a person's machine as guests: they reach files of the data folder only, and
/// modules of the package; they start no programs, and cannot take the interpreter apart.
constexpr char kSetUp[] = R"(
local fromPackage, inDataFolder, toRead, resume, quit = ...
local load, loadfile, searchpath = load, loadfile, package.searchpath
local pack, unpack = table.pack, table.unpack

function _G.load(chunk, name, _, ...) return load(chunk, name, "t", ...) end
function _G.loadfile(path, _, ...)
  local full, message = inDataFolder(path)
  if full then return loadfile(full, "t", ...) end
  return nil, message
end
function _G.dofile(path) return assert(_G.loadfile(path))() end

local function search(name, path, ...)
  local missing = ""
  for template in path:gmatch("[^;]+") do
    local inside = toRead(template)
    local found = inside and searchpath(name, inside, ...)
    if found and toRead(found) then return found end  -- the name may lead elsewhere
    missing = missing .. "\n\tno file for '" .. template .. "'"
  end
  return nil, missing
end
local function fromPath(name)
  local path, missing = search(name, package.path)
  if not path then return missing end
  local chunk, message = loadfile(path, "t")
  if chunk then return chunk, path end
  error("error loading module '" .. name .. "' from file '" .. path .. "':\n\t" .. message, 0)
end

package.searchers = {package.searchers[1], fromPackage, fromPath}
package.searchpath, package.cpath, package.loadlib = search, "", nil

local function guard(library, name, paths, fails)
  local call = library[name]
  library[name] = function(...)
    local arguments = pack(...)
    for i = 1, paths do
      local message
      local isPath = type(arguments[i]) == "string" or type(arguments[i]) == "number"
      if isPath then arguments[i], message = inDataFolder(arguments[i]) end
      if message and fails then error(message, 2) end
      if message then return nil, message end
    end
    return call(unpack(arguments, 1, arguments.n))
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

coroutine.resume = resume
local create, close = coroutine.create, coroutine.close
local function results(inner, done, ...)
  if done then return ... end
  close(inner)
  error((...), 0)
end
function coroutine.wrap(call)
  local inner = create(call)
  return function(...) return results(inner, resume(inner, ...)) end
end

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
template <std::string (*inside)(const std::string&)>
int FindPath(lua_State* lua) {
  return Guarded(lua, [lua] {
    try {
      Push(lua, inside(TextAt(lua, 1)));
      return 1;
    } catch (const std::exception& failure) {
      lua_pushnil(lua);
      Push(lua, std::string(failure.what()));
      return 2;
    }
  });
}

/// Resumes a coroutine with the library's own function, which it carries. The host knows meanwhile which one runs, and
/// can interrupt it.
int Resume(lua_State* lua) {
  luaL_argexpected(lua, lua_isthread(lua, 1), 1, "coroutine");
  const LuaState::Running running(lua, lua_tothread(lua, 1));
  lua_pushvalue(lua, lua_upvalueindex(1));
  lua_insert(lua, 1);
  lua_call(lua, lua_gettop(lua) - 1, LUA_MULTRET);
  return lua_gettop(lua);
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
  lua_pushcfunction(lua, FindPath<core::InDataFolder>);
  lua_pushcfunction(lua, FindPath<core::InDataFolderOrPackage>);
  lua_getglobal(lua, "coroutine");
  lua_getfield(lua, -1, "resume");
  lua_remove(lua, -2);
  lua_pushcclosure(lua, Resume, 1);
  lua_pushcfunction(lua, Quit);
  lua_call(lua, 5, 0);
}

}  // namespace script
