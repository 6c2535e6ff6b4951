#include "common/client_event_manager.h"
#include "common/timer_manager.h"
#include "script/host/script_calls.h"
#include "tests/support/interpreter.h"

/// Scripts that ask for things at odd moments and in odd ways.
namespace {

using namespace Game::Common;
using script::LuaInstance;
using script::LuaState;

using CarelessScripts = support::Interpreter;

TEST_F(CarelessScripts, FinalizersThatCloseTheInterpreterWaitToo) {
  constexpr const char* kOnCollection = R"(
    local function ask(name) setmetatable({}, {__gc = function() LuaInstance.Instance[name](LuaInstance.Instance, "/") end}) end
    ask("Init")  ask("Dispose")  ask("Init")
    setmetatable({}, {__gc = function() new = Game.Common.Net.NetClient() end}))";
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

TEST_F(CarelessScripts, TablesComeBackAsThemselves) {
  Run(R"(
    local Panel = {}
    Panel.__index = Panel
    function Panel:Refresh() self.count = self.count + 1 end
    panel = setmetatable({count = 0}, Panel)
    panel.child = {parent = panel, again = panel}

    Game.Common.Timer.TimerManager.GetInstance():AddTimerTask(1, 1, nil, nil, function(data) data:Refresh() end, panel)
    local events = Game.Common.Events.ClientEventManager.GetInstance()
    events:RegisterEvent(7, function(event)
      event:GetParam(0):Refresh()
      assert(event:GetParam(0).child.parent == panel and event.eventParams[1] == panel)
      at = event:GetParam(1)
    end)
    events:PushEvent(7, true, 0, {panel, Engine.Vector3(1, 2, 3)})
    assert(at == Engine.Vector3(1, 2, 3))
  )");
  for (int i = 0; i < 30; ++i) TimerManager::GetInstance().UpdateFrame(0.05f);
  Run("assert(panel.count == 2)");
}

TEST_F(CarelessScripts, TheHostReadsTablesAsListsAndMaps) {
  core::Value kept;
  ClientEventManager::GetInstance().RegisterEvent(7, [&](const ClientEvent& event) {
    EXPECT_EQ(event.GetParameter<core::List>(0), (core::List{1, core::Map{{"a", 2}}}));
    EXPECT_EQ(event.GetParameter<core::Map>(1).size(), 4);
    core::Map none;
    EXPECT_FALSE(event.GetParameter(2, none));
    kept = event.GetParam(0);
  });
  Run(R"(
    local gap = {1, nil, 3, 4}
    gap[10] = 5
    Game.Common.Events.ClientEventManager.GetInstance():PushEvent(7, {{1, {a = 2}}, gap, Engine.Vector3()})
  )");
  EXPECT_FALSE(log.Has("calling an event handler"));
  LuaInstance::Instance().Init("/");
  EXPECT_TRUE(kept.foreign().Copy().isNil());
  state().PushObj(kept);
  EXPECT_TRUE(state().IsNil(-1));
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

TEST_F(CarelessScripts, EndingTheProcessLeavesTheInterpreterToTheHost) {
  EXPECT_EXIT(Run("os.exit(3, true)"), testing::ExitedWithCode(3), "");
}

}  // namespace
