/*
 * Carries functions across the border in both directions. A script function is held through a
 * registry slot and called with its arguments pushed behind it; a host function lives in a
 * userdata that a Lua closure holds. Wrappers are recognized on the way back, so the original is
 * pushed instead of a second layer.
 */
#include "script/host/function.h"

#include "script/host/guard.h"
#include "script/host/rest.h"

namespace script {
namespace {

struct ScriptCallable final : core::Callable {
  explicit ScriptCallable(std::shared_ptr<const Function> function) : function(std::move(function)) {}

  core::Value Call(std::span<const core::Value> arguments) override {
    // The caller waits for a result, so the call cannot be queued for the main thread.
    if (!engine::OnMainThread()) throw std::logic_error("a script can only be asked on the main thread");
    return function->CallWith(arguments);
  }
  bool Same(const core::Callable& other) const override {
    const auto* callable = dynamic_cast<const ScriptCallable*>(&other);
    // Compares the kept script values, so two wrappers made from the same function in the same
    // interpreter are equal.
    return callable && *callable->function == *function;
  }

  std::shared_ptr<const Function> function;
};

enum Part { kValue = 1, kOwnersList = 2 };

/// Replaces the box on top by a part of it; by nil when that is gone.
void Unbox(lua_State* lua, Part part) {
  // The parts are keys and their numbers the values, so this searches by value. A collected part
  // has lost its entry, and the loop ends without a match.
  for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) {
    if (lua_tointeger(lua, -1) != part) continue;
    lua_pop(lua, 1);
    return lua_remove(lua, -2);
  }
  lua_pop(lua, 1);
  lua_pushnil(lua);
}

}  // namespace

Kept::~Kept() {
  LuaState* const state = isOwned_ ? reference_.state() : nullptr;
  // Four slots suffice: box, its copy, and the key and value of the search. A destructor must not
  // raise, hence lua_checkstack.
  if (!state || !lua_checkstack(state->L(), 4)) return;
  lua_State* const lua = state->L();
  lua_rawgeti(lua, LUA_REGISTRYINDEX, reference_.id());
  lua_pushvalue(lua, -1);
  Unbox(lua, kOwnersList);
  lua_insert(lua, -2);
  lua_pushnil(lua);
  // Without a list there is no entry to remove, so the box and the nil are just dropped.
  if (lua_istable(lua, -3)) {
    lua_rawset(lua, -3);
  } else {
    lua_pop(lua, 2);
  }
  lua_pop(lua, 1);
}

bool Kept::Push(lua_State* lua) const {
  // A registry index means something only in the interpreter that gave it out.
  if (reference_.state() != &LuaState::Of(lua)) return false;
  NeedRoom(lua, 4);
  lua_rawgeti(lua, LUA_REGISTRYINDEX, reference_.id());
  if (isOwned_) Unbox(lua, kValue);
  return true;
}

void Kept::LiveWith(lua_State* lua, int owner) const {
  // The first owner stays; later calls change nothing.
  if (isOwned_ || !OwnedAt(lua, owner)) return;
  NeedRoom(lua, 6);
  PushOwnersList(lua, owner);
  // The box keeps nothing alive. Its parts are keys, since a finalizer that keeps the handle would find no values.
  PushWeakTable(lua, "k", 2);
  const auto put = [lua](Part part) {  // the value on top, into the box below it
    lua_pushinteger(lua, part);
    lua_rawset(lua, -3);
  };
  lua_pushvalue(lua, -2);
  put(kOwnersList);
  lua_rawgeti(lua, LUA_REGISTRYINDEX, reference_.id());
  put(kValue);
  lua_pushvalue(lua, -1);
  lua_rawgeti(lua, LUA_REGISTRYINDEX, reference_.id());
  lua_rawset(lua, -4);  // list[box] = value
  // The box takes over the slot last, because until then the slot is what the value is read from.
  // From here on the list holds the value.
  lua_rawseti(lua, LUA_REGISTRYINDEX, reference_.id());
  lua_pop(lua, 1);
  isOwned_ = true;
}

core::Value Function::CallWith(std::span<const core::Value> arguments) const {
  LuaState* state = reference_.state();
  if (!state) return {};
  StackGuard guard(*state);
  Push(state->L());
  // Two arguments, for example, ask for six slots.
  NeedRoom(state->L(), static_cast<int>(arguments.size()) + 4);
  for (const core::Value& argument : arguments) script::Push(state->L(), argument);
  return CallTop<core::Value>(*state, static_cast<int>(arguments.size())).value_or(core::Value());
}

bool FitsFunction(lua_State* lua, int index) {
  if (lua_isfunction(lua, index) || lua_isnil(lua, index)) return true;
  // A __call field of any type but nil is enough; luaL_getmetafield pushes nothing when it is
  // missing.
  if (!lua_istable(lua, index) || luaL_getmetafield(lua, index, "__call") == LUA_TNIL) return false;
  lua_pop(lua, 1);
  return true;
}

std::shared_ptr<const Function> KeepFunction(lua_State* lua, int index) {
  if (IsNil(lua, index)) return nullptr;
  if (!FitsFunction(lua, index)) Refuse(lua, index, "a function");
  return Keep<Function>(lua, index);
}

void PushHostFunction(lua_State* lua, std::function<int(lua_State*)> function) {
  using Held = std::function<int(lua_State*)>;
  NeedRoom(lua, 4);
  new (lua_newuserdatauv(lua, sizeof(Held), 0)) Held(std::move(function));
  if (luaL_newmetatable(lua, "host function")) {
    lua_pushcfunction(lua, [](lua_State* l) {
      *static_cast<Held*>(lua_touserdata(l, 1)) = nullptr;
      return 0;
    });
    // Has to happen before the metatable is set, since Lua marks an object for finalization only
    // if __gc is there by then.
    lua_setfield(lua, -2, "__gc");
  }
  SetMetatable(lua);
  lua_pushcclosure(
      lua,
      [](lua_State* l) {
        return Guarded(l, [l] { return (*static_cast<Held*>(lua_touserdata(l, lua_upvalueindex(1))))(l); });
      },
      1);
}

void Convert<core::Function>::Push(lua_State* lua, const core::Function& function) {
  if (!function) return lua_pushnil(lua);
  const auto* callable = dynamic_cast<const ScriptCallable*>(function.get());
  // Fails for a function from another interpreter, which is then wrapped like a host function.
  if (callable && callable->function->Push(lua)) return;
  PushHostFunction(lua, [function](lua_State* l) {
    script::Push(l, function->Call(Convert<Rest>::Read(l, 1)));
    return 1;
  });
}

core::Function Convert<core::Function>::Read(lua_State* lua, int index) {
  std::shared_ptr<const Function> function = KeepFunction(lua, index);
  return function ? std::make_shared<ScriptCallable>(std::move(function)) : nullptr;
}

}  // namespace script
