#include "script/host/function.h"

#include "script/host/guard.h"

namespace script {
namespace {

struct ScriptCallable final : core::Callable {
  explicit ScriptCallable(std::shared_ptr<const Function> function) : function(std::move(function)) {}

  core::Value Call(std::span<const core::Value> arguments) override {
    if (!engine::OnMainThread()) throw std::logic_error("a script can only be asked on the main thread");
    return function->CallWith(arguments);
  }
  bool Same(const core::Callable& other) const override {
    const auto* callable = dynamic_cast<const ScriptCallable*>(&other);
    return callable && *callable->function == *function;
  }

  std::shared_ptr<const Function> function;
};

}  // namespace

bool Kept::Push(lua_State* lua) const {
  if (reference_.state() != &LuaState::Of(lua)) return false;
  lua_rawgeti(lua, LUA_REGISTRYINDEX, reference_.id());
  return true;
}

core::Value Function::CallWith(std::span<const core::Value> arguments) const {
  LuaState* state = reference_.state();
  if (!state) return {};
  StackGuard guard(*state);
  state->PushReference(reference_.id());
  NeedRoom(state->L(), static_cast<int>(arguments.size()) + 4);
  for (const core::Value& argument : arguments) script::Push(state->L(), argument);
  return CallTop<core::Value>(*state, static_cast<int>(arguments.size())).value_or(core::Value());
}

bool FitsFunction(lua_State* lua, int index) {
  if (lua_isfunction(lua, index) || lua_isnil(lua, index)) return true;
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
  if (callable && callable->function->Push(lua)) return;
  PushHostFunction(lua, [function](lua_State* l) {
    std::vector<core::Value> arguments(static_cast<std::size_t>(lua_gettop(l)));
    for (std::size_t i = 0; i < arguments.size(); ++i) {
      arguments[i] = Convert<core::Value>::Read(l, static_cast<int>(i) + 1);
    }
    script::Push(l, function->Call(arguments));
    return 1;
  });
}

core::Function Convert<core::Function>::Read(lua_State* lua, int index) {
  std::shared_ptr<const Function> function = KeepFunction(lua, index);
  return function ? std::make_shared<ScriptCallable>(std::move(function)) : nullptr;
}

}  // namespace script
