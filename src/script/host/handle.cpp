#include "script/host/handle.h"

#include <lua.hpp>

#include "engine/type_name.h"
#include "script/host/lua_state.h"
#include "script/host/script_calls.h"
#include "script/host/stack.h"

namespace script {
namespace {

constexpr char kHandles = 0;  // its address names the table of handles by object; weak, so that unused ones go
constexpr char kLate = 0;     // names the list of userdata made while the interpreter closes
constexpr char kMark = 0;     // marks the metatables of handles
constexpr char kShared = 0;   // names the table of handles that only the host's share keeps
constexpr char kPlain = 0;    // names the metatable for objects of no visible class

ObjectHandle* ObjectHandleAt(lua_State* lua, int index) {
  Handle* handle = HandleAt(lua, index);
  return handle && (!handle->type || handle->type->cast) ? static_cast<ObjectHandle*>(handle) : nullptr;
}

/// Pushes the object's handle, made when there is none.
ObjectHandle& PushHandle(lua_State* lua, engine::Object& object) {
  NeedRoom(lua, 4);
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kHandles);
  if (lua_rawgetp(lua, -1, &object) == LUA_TUSERDATA) {
    auto* known = static_cast<ObjectHandle*>(lua_touserdata(lua, -1));
    if (known->object.get() == &object) {  // not of an earlier object at the same address
      lua_remove(lua, -2);
      return *known;
    }
  }
  lua_pop(lua, 1);
  const HostType* type = LuaState::Of(lua).hostClasses.Of(object);
  auto* handle = new (lua_newuserdatauv(lua, sizeof(ObjectHandle), 1)) ObjectHandle;
  handle->type = type;
  handle->exact = type ? type->cast(&object) : nullptr;
  handle->object = &object;
  lua_rawgetp(lua, LUA_REGISTRYINDEX, type ? static_cast<const void*>(type) : &kPlain);
  SetMetatable(lua);
  lua_pushvalue(lua, -1);
  lua_rawsetp(lua, -3, &object);
  lua_remove(lua, -2);
  return *handle;
}

/// Scripts have dropped the handle at 1. False if handlers live with it that the host may still call.
bool MayGo(lua_State* lua, const ObjectHandle& handle) {
  if (handle.owned.use_count() < 2 || !LuaState::Of(lua).open()) return true;
  const bool hasNone = lua_getiuservalue(lua, 1, 1) != LUA_TTABLE;
  lua_pop(lua, 1);
  return hasNone;
}
/// Keeps it until the host has let go of the object, too.
void Stay(lua_State* lua, const ObjectHandle& handle) {
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kHandles);
  lua_pushvalue(lua, 1);
  lua_rawsetp(lua, -2, handle.object.get());
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kShared);
  lua_pushvalue(lua, 1);
  lua_pushboolean(lua, true);
  lua_rawset(lua, -3);
  lua_getmetatable(lua, 1);
  lua_setmetatable(lua, 1);  // or it would not be finalized again
}

}  // namespace

void HostClasses::Add(const HostType& type, std::vector<const HostType*> bases) {
  known_.push_back({&type, std::move(bases)});
  found_.clear();
}

bool HostClasses::Knows(const HostType* type) const {
  return std::any_of(known_.begin(), known_.end(), [type](const Class& known) { return known.type == type; });
}

const HostType* HostClasses::OfValue(const std::type_info& id) const {
  for (const Class& known : known_) {
    if (!known.type->cast && *known.type->id == id) return known.type;
  }
  return nullptr;
}

void HostClasses::CheckUses() {
  std::string missing;
  for (const Used& use : std::exchange(used_, {})) {
    if (Knows(use.type) || std::ranges::find(named_, use.type) != named_.end()) continue;
    missing += "\n  " + engine::Demangled(*use.type->id) + ", used by " + use.owner + "." + std::string(use.member);
  }
  if (!missing.empty()) throw std::logic_error("scripts cannot see these types:" + missing);
}

const HostType* HostClasses::Of(engine::Object& object) {
  const auto [entry, isNew] = found_.try_emplace(typeid(object), nullptr);
  for (std::size_t i = known_.size(); isNew && !entry->second && i-- > 0;) {
    const HostType* type = known_[i].type;
    if (type->cast && type->cast(&object)) entry->second = type;
  }
  return entry->second;
}

void InstallHandles(lua_State* lua) {
  PushWeakTable(lua, "v");
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &kHandles);

  lua_newtable(lua);
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &kShared);

  PushObjectMetatable(lua, "object");
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &kPlain);

  // A closing interpreter finalizes nothing new. The list does so itself: older than all scripts, it is finalized last.
  lua_newtable(lua);
  lua_createtable(lua, 0, 1);
  lua_pushcfunction(lua, [](lua_State* l) {
    for (lua_pushnil(l); lua_next(l, 1); lua_pop(l, 1)) {
      if (luaL_callmeta(l, -1, "__gc")) lua_pop(l, 1);
    }
    return 0;
  });
  lua_setfield(lua, -2, "__gc");
  lua_setmetatable(lua, -2);
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &kLate);
}

void SetMetatable(lua_State* lua) {
  lua_setmetatable(lua, -2);
  if (LuaState::Of(lua).open()) return;
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kLate);
  lua_pushvalue(lua, -2);
  lua_rawseti(lua, -2, static_cast<lua_Integer>(lua_rawlen(lua, -2)) + 1);
  lua_pop(lua, 1);
}

void PushMetatable(lua_State* lua, const char* name, int (*collect)(lua_State*)) {
  lua_newtable(lua);
  lua_pushboolean(lua, true);
  lua_rawsetp(lua, -2, &kMark);
  lua_pushcfunction(lua, collect);
  lua_setfield(lua, -2, "__gc");
  for (const char* field : {"__name", "__metatable"}) {  // scripts get the name in place of the table
    lua_pushstring(lua, name);
    lua_setfield(lua, -2, field);
  }
}

void PushObjectMetatable(lua_State* lua, const char* name) {
  PushMetatable(lua, name, [](lua_State* l) {
    const ScriptCalls::Asking asking(l);
    auto* handle = static_cast<ObjectHandle*>(lua_touserdata(l, 1));
    if (!MayGo(l, *handle)) {
      Stay(l, *handle);
      return 0;
    }
    handle->object = nullptr;  // a script's own finalizer may still come with this handle
    handle->owned.reset();
    return 0;
  });
  lua_pushcfunction(lua, [](lua_State* l) {
    if (const engine::Object* object = ObjectAt(l, 1)) {
      luaL_getmetafield(l, 1, "__name");
      lua_pushfstring(l, "%s: %p", lua_tostring(l, -1), object);
    } else {
      lua_pushliteral(l, "null");
    }
    return 1;
  });
  lua_setfield(lua, -2, "__tostring");
}

void DropMissingHandles(lua_State* lua) {
  NeedRoom(lua, 5);
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kHandles);
  for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) {
    if (static_cast<ObjectHandle*>(lua_touserdata(lua, -1))->object) continue;
    lua_pushvalue(lua, -2);
    lua_pushnil(lua);
    lua_rawset(lua, -5);
  }
  lua_pop(lua, 1);
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kShared);
  for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) {
    if (static_cast<ObjectHandle*>(lua_touserdata(lua, -2))->owned.use_count() > 1) continue;
    lua_pushvalue(lua, -2);
    lua_pushnil(lua);
    lua_rawset(lua, -5);
  }
  lua_pop(lua, 1);
}

void PushObject(lua_State* lua, engine::Object* object) {
  if (object) {
    PushHandle(lua, *object);
  } else {
    lua_pushnil(lua);
  }
}

void PushOwned(lua_State* lua, std::shared_ptr<engine::Object> object) {
  if (!object) return lua_pushnil(lua);
  ObjectHandle& handle = PushHandle(lua, *object);
  handle.owned = std::move(object);
}

void PushOwnersList(lua_State* lua, int index) {
  index = lua_absindex(lua, index);
  if (lua_getiuservalue(lua, index, 1) == LUA_TTABLE) return;
  lua_pop(lua, 1);
  lua_newtable(lua);
  lua_pushvalue(lua, -1);
  lua_setiuservalue(lua, index, 1);
}

std::shared_ptr<engine::Object> OwnedAt(lua_State* lua, int index) {
  const ObjectHandle* handle = ObjectHandleAt(lua, index);
  return handle ? handle->owned : nullptr;
}

Handle* HandleAt(lua_State* lua, int index) {
  if (lua_type(lua, index) != LUA_TUSERDATA || !lua_getmetatable(lua, index)) return nullptr;
  const bool ours = lua_rawgetp(lua, -1, &kMark) != LUA_TNIL;
  lua_pop(lua, 2);
  return ours ? static_cast<Handle*>(lua_touserdata(lua, index)) : nullptr;
}

engine::Object* ObjectAt(lua_State* lua, int index) {
  const ObjectHandle* handle = ObjectHandleAt(lua, index);
  return handle ? handle->object.get() : nullptr;
}

bool IsDestroyed(lua_State* lua, int index) {
  const ObjectHandle* handle = ObjectHandleAt(lua, index);
  return handle && !handle->object;
}

}  // namespace script
