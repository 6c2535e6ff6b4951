/*
 * Compares the cost of calling a bound C++ method from Lua through script::Class with bindings
 * written directly on the Lua API. Each variant leaves one counter object on top of the stack, and
 * Run then times the same script loop on it. The variants differ in how the method is found and
 * whether the userdata's type is checked.
 */
#include <benchmark/benchmark.h>

#include "script/host/binding.h"
#include "script/host/lua_instance.h"

/// A script calls a method of a host object a thousand times, with a number in and a number out.
namespace {

class Counter : public engine::Object {
 public:
  int Add(int amount) { return count += amount; }
  int count = 0;
};

struct HandWritten {
  Counter* counter;
};
template <bool checked>
int AddByHand(lua_State* lua) {
  // luaL_checkudata compares the metatable with the one registered as "Counter" and raises a Lua
  // error if they differ. lua_touserdata leaves out that comparison and accepts any userdata.
  void* argument = checked ? luaL_checkudata(lua, 1, "Counter") : lua_touserdata(lua, 1);
  Counter* counter = static_cast<HandWritten*>(argument)->counter;
  if (!counter) return luaL_error(lua, "the counter is gone");
  lua_pushinteger(lua, counter->Add(static_cast<int>(luaL_checkinteger(lua, 2))));
  return 1;
}

constexpr char kLoop[] = R"(
  local counter = ...
  local sum = 0
  for i = 1, 1000 do sum = sum + counter:Add(1) end
  return sum)";

/// Calls the loop with the value on top of the stack.
void Run(benchmark::State& state, lua_State* lua) {
  luaL_loadstring(lua, kLoop);
  for (auto _ : state) {
    lua_pushvalue(lua, -1);
    // The stack now holds value, chunk and chunk again, so -3 is the value. The call consumes the
    // copy and its argument, and popping the result restores the stack for the next round.
    lua_pushvalue(lua, -3);
    lua_call(lua, 1, 1);
    lua_pop(lua, 1);
  }
}

template <bool withField>
void Ours(benchmark::State& state) {
  script::LuaState interpreter;
  Counter counter;
  {
    script::Class<Counter> description(interpreter.L(), "Counter");
    description.Method<&Counter::Add>("Add");
    if (withField) description.Field<&Counter::count>("count");
  }
  script::Push(interpreter.L(), &counter);
  Run(state, interpreter.L());
}
BENCHMARK(Ours<false>)->Name("script_calls_host_1000x/ours");
// A class with fields has its names looked up by the host.
BENCHMARK(Ours<true>)->Name("script_calls_host_with_fields_1000x/ours");

/// A method of the base class.
void Inherited(benchmark::State& state) {
  class Special : public Counter {};
  script::LuaState interpreter;
  Special counter;
  // Add is registered for the base only, so a call on a Special has to find it through Counter.
  script::Class<Counter>(interpreter.L(), "Counter").Method<&Counter::Add>("Add");
  script::Class<Special, Counter>(interpreter.L(), "Special");
  script::Push(interpreter.L(), &counter);
  Run(state, interpreter.L());
}
BENCHMARK(Inherited)->Name("script_calls_inherited_1000x/ours");

template <bool checked>
void ByHand(benchmark::State& state) {
  script::LuaState interpreter;
  lua_State* lua = interpreter.L();
  Counter counter;
  static_cast<HandWritten*>(lua_newuserdatauv(lua, sizeof(HandWritten), 0))->counter = &counter;
  luaL_newmetatable(lua, "Counter");
  lua_createtable(lua, 0, 1);
  lua_pushcfunction(lua, AddByHand<checked>);
  lua_setfield(lua, -2, "Add");
  // __index is a plain table, so the interpreter finds Add itself, without calling into C. This
  // and the next call pop what they store, which leaves the userdata on top for Run.
  lua_setfield(lua, -2, "__index");
  lua_setmetatable(lua, -2);
  Run(state, lua);
}
BENCHMARK(ByHand<true>)->Name("script_calls_host_1000x/by_hand");
// The same function runs under three names, so that each variant of ours has a counterpart in its
// own group.
BENCHMARK(ByHand<true>)->Name("script_calls_host_with_fields_1000x/by_hand");
BENCHMARK(ByHand<true>)->Name("script_calls_inherited_1000x/by_hand");
BENCHMARK(ByHand<false>)->Name("script_calls_host_1000x/by_hand_trusting_the_script");

}  // namespace
