#include "core/client_event_manager.h"
#include "core/timer_manager.h"
#include "script/host/script_calls.h"
#include "tests/script/interpreter.h"

/// Scripts that ask for things at odd moments and in odd ways.
namespace {

using namespace Game::Common;
using script::LuaInstance;
using script::LuaState;

class CarelessScripts : public support::Interpreter {
 protected:
  ~CarelessScripts() override {
    ClientEventManager::DestroyInstance();
    TimerManager::DestroyInstance();
  }
};

TEST_F(CarelessScripts, FinalizersThatCloseTheInterpreterWaitToo) {
  constexpr const char* kOnCollection = R"(
    local function ask(name) setmetatable({}, {__gc = function() LuaInstance.Instance[name](LuaInstance.Instance, "/") end}) end
    ask("Init")  ask("Dispose")  ask("Init"))";
  Run(kOnCollection);
  LuaState* const first = &state();
  state().FullGc();
  EXPECT_EQ(&state(), first);
  Run("old = true");
  LuaInstance::Instance().Update();
  Run("assert(not old)");

  Run(kOnCollection);
  LuaInstance::Instance().Init("/");  // they ask while the interpreter closes
  Run("new = true");
  LuaInstance::Instance().Update();
  Run("assert(not new)");
}

TEST_F(CarelessScripts, CoroutinesHaveArgumentsAndLimitsOfTheirOwn) {
  state().PushCSFunction([](lua_State* lua) {
    LuaState& state = LuaState::Of(lua);
    state.PushInteger(2 * state.ToInteger(1));
    return 1;
  });
  state().SetGlobal("double");
  Run(R"(
    assert(coroutine.wrap(function(number) return double(number) end)(21) == 42)

    local events = Game.Common.Events.ClientEventManager.GetInstance()
    local depth = 0
    events:RegisterEvent(7, function()
      depth = depth + 1
      coroutine.wrap(function() events:PushEvent(7) end)()
    end)
    events:PushEvent(7)
    assert(depth > 10 and depth < 200)
  )");
  EXPECT_TRUE(log.Has("C stack overflow"));
}

}  // namespace
