/*
 * Runs scripts that misbehave or act at awkward moments and checks that the interpreter and the
 * host carry on. Finalizers ask for a restart, tables pass through timers and events, scripts use
 * up memory or loop forever, and callbacks change a pool that is being worked on. Tests usually
 * run a fragment, force a collection or a turn of the interpreter, and then look at Lua globals or
 * the log. Interrupts are global to LuaState, so tests that raise one have to lift it again before
 * going on.
 */
#include "common/events/client_event_manager.h"
#include "common/pools/common_pool.h"
#include "common/time/timer_manager.h"
#include "engine/animation/animation.h"
#include "script/host/script_calls.h"
#include "startup/lua_ctrl.h"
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
  // The interpreter cannot be closed while one of its own finalizers runs, so the request must
  // only be noted at this point.
  EXPECT_EQ(&state(), first);
  // This global marks the present interpreter. Once Update has carried out the request, the mark
  // is gone, which shows that a new interpreter has taken over.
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
  // Refresh is found only through the metatable, so the host must hand back the same table and not
  // a copy, despite the cycle through child. GetParam counts from 0 as the host does, while
  // eventParams is a Lua list starting at 1.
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
  // Thirty steps of 0.05 make 1.5, enough for the timer to fire once. With the event's own call
  // the count is 2.
  for (int i = 0; i < 30; ++i) TimerManager::GetInstance().UpdateFrame(0.05f);
  Run("assert(panel.count == 2)");
}

TEST_F(CarelessScripts, TheHostReadsTablesAsListsAndMaps) {
  core::Value kept;
  ClientEventManager::GetInstance().RegisterEvent(7, [&](const ClientEvent& event) {
    EXPECT_EQ(event.GetParameter<core::List>(0), (core::List{1, core::Map{{"a", 2}}}));
    // The table with gaps has entries at 1, 3, 4 and 10. Read as a map it has these four, as nil
    // leaves no entry.
    EXPECT_EQ(event.GetParameter<core::Map>(1).size(), 4);
    EXPECT_EQ(event.GetParameter<engine::Vector3>(2), (engine::Vector3{1, 2, 3}));
    kept = event.GetParam(0);
  });
  Run(R"(
    local gap = {1, nil, 3, 4}
    gap[10] = 5
    Game.Common.Events.ClientEventManager.GetInstance():PushEvent(7, {{1, {a = 2}}, gap, Engine.Vector3(1, 2, 3)})
  )");
  EXPECT_FALSE(log.Has("calling an event handler"));
  LuaInstance::Instance().Init("/");
  // The kept value refers to a table of the interpreter that has just been replaced. It must read
  // as nil, both when copied and when pushed into the new one.
  EXPECT_TRUE(kept.foreign().Copy().isNil());
  state().PushObj(kept);
  EXPECT_TRUE(state().IsNil(-1));
}

/// Each is tried on its own; whatever it does or fails to do, the interpreter stays sound.
TEST_F(CarelessScripts, HostileScriptsHarmNobody) {
  const support::TemporaryFolder folder;
  // File access by scripts is tied to this folder: relative names end up here, as the last lines
  // of the test confirm, and paths outside it must fail.
  engine::Application::SetDataPath(folder.path());
  script::LuaCtrl::RegisterClass();
  for (const char* script : {
           // taking the interpreter apart
           "assert(not debug.getmetatable and not debug.getregistry and not debug.setupvalue and not debug.getupvalue)",
           "for name in pairs(debug) do assert(name == 'getinfo' or name == 'traceback') end",
           "local seen = load(function() local info = debug.getinfo(2, 'f') assert(not info or not info.func) end)",
           "assert(not load(string.dump(function() end)))",
           "getmetatable(Engine.Scene.Create('x')).__gc()",
           "local key = next(getmetatable(Engine.SceneObject)) Engine.Scene.Create('x'):GetComponent({[key] = 1})",
           "Engine.Scene.Create('x'):GetComponent(setmetatable({}, {__index = Engine.SceneObject}))",
           // reaching out
           "os.execute('true')",
           "io.popen('true')",
           "package.loadlib('libc.so.6', '*')",
           "assert(not io.open('/etc/passwd') and not io.open('../x', 'w') and not loadfile('/etc/passwd'))",
           "for line in io.lines('/etc/passwd') do end",
           "assert(not os.remove('/etc/hostname') and not os.rename('a', '/a'))",
           // using up memory
           "local t = {} for i = 0, 40 do t[2 ^ i] = 1 end Game.Common.Events.ClientEventManager.GetInstance()"
           ":PushEvent(1, true, 0, t)",
           "local t = {} for i = 1, 60 do t = {t, t} end Engine.Json.ToString(t)",
           "local t, text = {}, ('x'):rep(2 ^ 25) for i = 1, 1e5 do t[i] = text end "
           "LuaInstance.Instance:AddAliasConfig('x', t)",
           "local t, text = {}, ('x'):rep(2 ^ 25) for i = 1, 1e4 do t[i] = text end "
           "Game.Common.GameUIManager.GetInstance():CheckOnlyThesePanelOnShow(table.unpack(t))",
           "local o for i = 1, 200000 do o = Engine.Scene.Create('x', o) end",
           "local o = Engine.Scene.Create('x') for i = 1, 40 do Engine.Scene.Clone(o, o) end",
           "local o = Engine.Scene.Create('x') o.layer = 2 ^ 40",
           "Engine.Scene.Create('x').layer = math.huge",
           // out of turn
           "local a = Engine.Scene.Create('a') local b = Engine.Scene.Create('b', a) a:SetActive(false)"
           "Back = {OnEnable = function() b.transform:SetParent(a.transform) end}"
           "b:AddComponent(LuaBehaviour):DelayInitLua('', 'Back') a.transform:DetachChildren()",
           "LuaUtil.CreateObjectArray() LuaUtil.CreateStringArray() LuaUtil.CreateIntList()",
           "Game.Logic.Service.ServiceManager.instance:LoadServerListSuc()",
       }) {
    // Raising a script error and finishing are both acceptable. An exception of another type is
    // not caught here and fails the test.
    try {
      Run(script);
    } catch (const script::ScriptError&) {
    }
    // The collection runs finalizers after each script, so that damage shows next to its cause.
    // The scripts share one interpreter, which must still be able to create an object.
    state().FullGc();
    Run("assert(Engine.Scene.Create('still'):GetComponent(Engine.Component) == nil)");
  }
  Run("local f = assert(io.open('notes.txt', 'w')) f:write('mine') f:close()");
  EXPECT_TRUE(std::filesystem::exists(folder / "notes.txt"));
}

TEST_F(CarelessScripts, WhoeverTakesAllMemoryFailsAndTheOthersGoOn) {
  // Appending the count makes each text a new one of about 16 MB, so the table really uses up
  // memory and does not just repeat one string.
  Run("function Fill(kept) local text = ('x'):rep(2 ^ 24) while true do kept[#kept + 1] = text .. #kept end end");
  const auto fails = [](std::string_view script) {
    try {
      Run(script);
    } catch (const script::ScriptError& error) {
      // Only the memory error counts; another error or a normal end gives false.
      return std::string_view(error.what()).find("not enough memory") != std::string_view::npos;
    }
    return false;
  };
  EXPECT_TRUE(fails("return ('x'):rep(2 ^ 30)"));
  EXPECT_TRUE(fails("Fill({})"));
  // The tables passed here are temporary, so their memory can be reclaimed after pcall or resume
  // has caught the failure.
  Run("assert(not pcall(Fill, {}) and not coroutine.resume(coroutine.create(Fill), {}))");
  Run("setmetatable({}, {__gc = function() Fill({}) end})");
  state().FullGc();
  EXPECT_TRUE(log.Has("not enough memory"));
  // The table is global this time, so the memory stays in use for the next step.
  EXPECT_TRUE(fails("kept = {} Fill(kept)"));
  // Scripts are at their limit, yet the host must still be able to push 32 MB. Once kept is nil, a
  // script can get a text of the same size again.
  state().PushString(std::string(1 << 25, 'x'));  // the host gets what it needs
  state().Pop(1);
  Run("kept = nil assert(#('x'):rep(2 ^ 25) == 2 ^ 25)");
}

TEST_F(CarelessScripts, AChangeToACopyThatIsDroppedIsReported) {
  // Reading localPosition gives a copy, so setting x on it changes nothing in the scene. The
  // report comes when the changed copy is collected without having been assigned back.
  Run("local o = Engine.Scene.Create('x')  o.transform.localPosition.x = 5");
  state().FullGc();
  EXPECT_TRUE(log.Has("a copy of localPosition"));
  log.lines.clear();
  // Neither case may be reported: the first copy is changed but written back, the second is passed
  // on unchanged.
  Run(R"(local at = Engine.Scene.Create('y').transform
         local p = at.localPosition  p.x = 5  at.localPosition = p  assert(at.localPosition.x == 5)
         Engine.RenderSettings.fogColor = Engine.RenderSettings.skyColor)");
  state().FullGc();
  EXPECT_FALSE(log.Has("a copy of"));
}

/// Calls a script when its object appears and when it goes.
struct Hearing : engine::Component {
  // Called without a check for being empty, so it must be set before the object becomes active.
  // The tests therefore deactivate the object before they add the component.
  std::function<void()> heard;
  void OnEnable() override { heard(); }
  void OnDisable() override { heard(); }
};

TEST_F(CarelessScripts, MayChangeAListThatTheClientGoesThrough) {
  engine::SceneObject& copy = engine::Scene::Create("copy");
  copy.SetActive(false);
  // Runs inside the pool's own calls, whenever the copy appears or goes. Forty new entries can
  // make the vector move its elements, so the pool must not hold a reference or iterator into the
  // list across the activation.
  copy.Add<Hearing>().heard = [] { Run("for i = 1, 40 do list[#list + 1] = CommonPool.CommonPoolItem() end"); };
  state().PushObj(core::Value(engine::Ptr<engine::Object>(&copy)));
  state().SetGlobal("copy");
  // The list also has a nil entry, which the pool has to pass over. The global list is set before
  // GetObject, because the component's script uses it during that call. An item that has come back
  // has index -1.
  Run(R"(
    local pool, item = CommonPool.CommonPool(), CommonPool.CommonPoolItem()
    item.m_Obj, pool.m_ObjectList = copy, {item, nil, item}
    list = pool.m_ObjectList
    assert(pool:GetObject().m_Obj == copy)
    pool:ReBackItem(0)
    assert(item.m_index == -1))");
}

TEST_F(CarelessScripts, KeepTheCopyThatTheyAskForWhileAllComeBack) {
  CommonPool::CommonPool pool;
  std::shared_ptr<CommonPool::CommonPoolItem> asked;
  bool comeBack = false;
  for (const char* name : {"first", "second"}) {
    engine::SceneObject& copy = engine::Scene::Create(name);
    copy.SetActive(false);
    copy.Add<Hearing>().heard = [&] {
      // Asks for a copy in the middle of ReBackAllItem, when the first copy is switched off. The
      // pool must not take this one back while it goes on through its list.
      if (comeBack && !asked) asked = pool.GetObject();
    };
    pool.m_ObjectList.emplace_back(std::make_shared<CommonPool::CommonPoolItem>())->m_Obj = &copy;
    pool.GetObject();
  }
  comeBack = true;
  pool.ReBackAllItem();
  ASSERT_TRUE(asked && asked->m_Obj->active());
  EXPECT_EQ(pool.m_useCount, 1);
  // The two copies taken in the loop had numbers 0 and 1, and the one asked for during the return
  // got 2. Starting again from 0 would let two copies in use share a number.
  EXPECT_EQ(pool.index, 3) << "the next copy must not get its number";
  pool.ReBackItem(asked->m_index);
  EXPECT_EQ(pool.m_useCount, 0);
}

TEST_F(CarelessScripts, AClipPlaysInAnyLayer) {
  engine::AnimationClip clip;
  engine::Scene::Create("player").Add<engine::Animation>().Add(clip, "clip");
  Run(R"(
    local player = Engine.Scene.Find('player'):GetComponent(Engine.Animation)
    player:GetState('clip').layer = 2147483647
    player:Play('clip')
    assert(player:IsPlaying('clip')))");
}

TEST_F(CarelessScripts, ErrorsInFinalizersAreLogged) {
  // A finalizer has no caller that could receive its error, so the log is the only place where it
  // can appear.
  Run("setmetatable({}, {__gc = function() error('too late') end})");
  state().FullGc();
  EXPECT_TRUE(log.Has("too late"));
}

TEST_F(CarelessScripts, NoLoopOutlivesAnInterruption) {
  state().PushCSFunction([](lua_State*) {
    LuaState::Interrupt();  // as a signal would
    return 0;
  });
  state().SetGlobal("interrupt");
  // An interruption has to get past whatever would normally catch an error: pcall, a coroutine
  // that is resumed in a loop, and a finalizer run by a collection.
  for (const char* loop : {
           "interrupt() while true do end",
           "while true do pcall(interrupt) end",
           "coroutine.wrap(function() interrupt() while true do end end)()",
           "while true do coroutine.resume(coroutine.create(interrupt)) end",
           "setmetatable({}, {__gc = function() interrupt() while true do end end}) collectgarbage()",
       }) {
    SCOPED_TRACE(loop);
    EXPECT_THROW(Run(loop), script::ScriptError);
    // The interruption stays in force until it is lifted. After that, new coroutines must run as
    // usual; this one yields without a value, hence nil.
    LuaState::Resume();
    Run("assert(coroutine.wrap(function(a) return a + coroutine.yield() end)(1) == nil)");
  }
}

TEST_F(CarelessScripts, FinalizersRunOnceAndEndInTime) {
  state().PushCSFunction([](lua_State*) {
    LuaState::Interrupt();
    return 0;
  });
  state().SetGlobal("interrupt");
  // Finalizers run in reverse order of marking, so "b" comes before "a", and kept ends up holding
  // "a". Being kept does not earn it a second call; only setting the metatable again does, which
  // makes "baa". Setting it twice on "c" while it lives must not run its finalizer early. The last
  // object loops forever when the interpreter closes.
  Run(R"(
    calls = {}
    local Thing = {__gc = function(self) calls[#calls + 1] = self.name  kept = self end}
    local function make(name) return setmetatable({name = name}, Thing) end
    make("a") make("b")
    local c = setmetatable(make("c"), Thing)
    collectgarbage() collectgarbage()
    assert(table.concat(calls) == "ba" and Thing.__gc and c.name == "c")
    kept = setmetatable(kept, Thing)  -- which lives again, and dies again
    kept = nil
    collectgarbage()
    assert(table.concat(calls) == "baa")
    assert(not pcall(setmetatable, setmetatable({}, {__metatable = 1}), {}) and not pcall(setmetatable, 1, {}))
    setmetatable({}, {__gc = function() interrupt() while true do end end}))");
  LuaInstance::Instance().Init("/");  // closes the interpreter
  // Closing had to end in spite of that loop. The interruption it raised outlives the old
  // interpreter and is lifted here.
  LuaState::Resume();
  EXPECT_TRUE(log.Has("interrupted"));
}

TEST_F(CarelessScripts, CoroutinesHaveArgumentsAndLimitsOfTheirOwn) {
  state().PushCSFunction([](lua_State* lua) {
    // A coroutine has a stack of its own, so the arguments must be read from the state that was
    // passed in. The fixture's main state would not hold the 21.
    LuaState& state = LuaState::Of(lua);
    state.PushInteger(2 * state.ToInteger(1));
    return 1;
  });
  state().SetGlobal("double");
  // Each event starts a coroutine that pushes the event again, so host and script calls nest ever
  // deeper. The depth has to be counted across coroutines; if each began at zero, the recursion
  // would exhaust the native stack. Instead an error ends it before 200 levels, and the log
  // records it.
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
