#pragma once

#include <lua.hpp>

#include "script/host/binding.h"

namespace engine {
class SceneObject;
}

/// Libraries of plain functions for scripts: global tables, apart from the classes. Some functions take their last
/// argument, however many come before it.
namespace script {

void AddLuaNetwork(lua_State* lua);
void AddLuaNTools(lua_State* lua);
void AddLuaUtil(lua_State* lua);
void AddLuaDebug(lua_State* lua);
void AddLuaVector3(lua_State* lua);

/// Pushes what scripts get of an object that they have made of that template: its own script's table. Returns how many
/// results that is; none, and a line in the log, when it has no script.
int PushScript(lua_State* lua, const engine::SceneObject& made, const std::string& original);

/// Adds functions to the global table of that name, which is its own "__index".
class Library {
 public:
  Library(lua_State* lua, const char* name) : lua_(lua), name_(name) {
    NeedRoom(lua, 3);
    lua_newtable(lua);
    lua_pushvalue(lua, -1);
    lua_setfield(lua, -2, "__index");
    lua_setglobal(lua, name);
  }

  /// The first form that takes the arguments, as for methods of classes.
  template <auto... forms>
  Library& Function(const char* name) {
    AddFunction(lua_, name_, name, Thunk<void, forms...>);
    return *this;
  }
  /// Adds one that reads its arguments from the stack itself and returns how many results it pushed.
  template <int (*function)(lua_State*)>
  Library& Plain(const char* name) {
    AddFunction(lua_, name_, name, [](lua_State* lua) { return RunGuarded(lua, function); });
    return *this;
  }

 private:
  lua_State* lua_;
  const char* name_;
};

}  // namespace script
