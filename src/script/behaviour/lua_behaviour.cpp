/*
 * Binds a component to a Lua table and forwards engine and widget events to it. DelayInitLua
 * creates the table, attaches its class, publishes children and scene objects, caches the life
 * functions and then runs Awake. Life events afterwards go through those cached references, while
 * widget events look up a function by its composed name on each call. Nearly everything depends on
 * table_: without a live state behind it, calls by name do nothing.
 */
#include "script/behaviour/lua_behaviour.h"

#include "common/log/game_debug_log.h"
#include "engine/ui/button.h"
#include "script/host/convert.h"
#include "script/host/lua_instance.h"
#include "showcase/peak_arena_utils.h"

namespace script {

using Game::Common::GameDebugLog;

void LuaBehaviour::InitLua() {
  LuaState* const state = RunningState();
  if (state && !isInited()) table_ = Reference::NewTable(*state);
}

// On a component that is already bound this changes just the two names; the table keeps the class
// it has.
void LuaBehaviour::DelayInitLua(const std::string& shortPath, const std::string& tableName) {
  scriptShortPath = shortPath;
  scriptName = tableName;
  DelayInitLua();
}

bool LuaBehaviour::PushClass(LuaState& state) const {
  if (!scriptShortPath.empty()) {
    state.GetGlobal("require");
    state.PushString(scriptShortPath);
    // One argument, one result: success and failure both leave a single value, so one Pop clears
    // whatever is not a table before the global is tried.
    state.PCall(1, 1, 0);  // a failure, which is logged, leaves its message
    if (state.IsTable(-1)) return true;
    state.Pop(1);
  }
  if (scriptName.empty()) return false;
  state.GetGlobal(scriptName.c_str());
  if (state.IsTable(-1)) return true;
  state.Pop(1);
  return false;
}

void LuaBehaviour::DelayInitLua() {
  // Also ends cycles: table_ is set before Publish, so a child that lists this component returns
  // here.
  if (isInited()) return;
  InitLua();
  LuaState* const state = table_.state();
  if (!state) return;
  {
    const StackGuard guard(*state);
    if (PushClass(*state)) {
      // The class serves as its own metatable: with __index pointing to itself, names missing in
      // the component's table are looked up in the class. The stack goes from class, to class and
      // table, to class, table and class, and SetMetaTable takes the last.
      state->PushValue(-1);
      state->SetField(-2, "__index");
      state->PushReference(table_.id());
      state->PushValue(-2);
      state->SetMetaTable(-2);
    }
    Publish(*state);
  }
  // Must keep the order of Life, since the position of a name is its index in functions_.
  static constexpr const char* kNames[] = {"Awake",       "Start",      "OnEnable",  "Update",
                                           "FixedUpdate", "LateUpdate", "OnDisable", "OnDestroy"};
  // Looked up once, before Awake, so a life function that the script assigns later is not picked
  // up by Run.
  for (int life = 0; life < kLives; ++life) functions_[static_cast<std::size_t>(life)] = FindFunction(kNames[life]);
  Run(Awake);
  // OnStart came before the binding and found no function, so Start is made up for here.
  if (hasStarted_) Run(Start);
}

// Leaves the component's table on the stack for the caller's StackGuard to drop.
void LuaBehaviour::Publish(LuaState& state) {
  state.PushReference(table_.id());
  for (std::size_t i = 0; i < luaBehavs.size(); ++i) {  // binding runs scripts
    // A copy, because the scripts run by DelayInitLua may change luaBehavs; for the same reason
    // child and index are tested again afterwards.
    const engine::Ptr<LuaBehaviour> child = luaBehavs[i].Behav;
    if (!child) continue;
    child->DelayInitLua();
    if (!child || i >= luaBehavs.size()) continue;
    child->Push(state.L());
    state.SetField(-2, (luaBehavs[i].Name.empty() ? child->object().name : luaBehavs[i].Name).c_str());
  }
  for (const LuaGameObject& value : luaVals) {
    if (!value.Obj) continue;
    state.PushObj(core::Value(value.regObj));
    state.SetField(-2, (value.Name.empty() ? value.Obj->name : value.Name).c_str());
  }
}

// Pushes exactly one value in either case, which the SetField in Publish relies on.
void LuaBehaviour::Push(lua_State* lua) const {
  if (LuaState* state = table_.state()) return state->PushReference(table_.id());
  GameDebugLog::LogWarning(" LuaBehaviour Not Init: " + object().name + scriptName);
  LuaState::Of(lua).PushNil();
}

// Turns table, function into function, table, so that the table becomes the first argument, self.
// On failure two values stay on the stack, so callers need a StackGuard.
bool LuaBehaviour::PushMethod(LuaState& state, std::string_view funcName) const {
  state.PushReference(table_.id());
  state.GetField(-1, std::string(funcName).c_str());
  if (!state.IsFunction(-1)) return false;
  state.Insert(-2);
  return true;
}

Reference LuaBehaviour::FindFunction(std::string_view funcName) {
  LuaState* const state = table_.state();
  if (!state) return {};
  const StackGuard guard(*state);
  state->PushReference(table_.id());
  state->GetField(-1, std::string(funcName).c_str());
  return state->IsNil(-1) ? Reference() : Reference(state->L(), -1);
}

// A missing function is passed over silently here, unlike in the forms that take arguments.
void LuaBehaviour::CallFunction(std::string_view funcName) {
  LuaState* const state = table_.state();
  if (!state) return;
  const StackGuard guard(*state);
  if (PushMethod(*state, funcName)) CallTop<void>(*state, 1);
}

void LuaBehaviour::CallFunctionWithParams(std::string_view funcName, const core::List& luaParams) {
  LuaState* const state = table_.state();
  if (!state) return;
  const StackGuard guard(*state);
  if (!PushMethod(*state, funcName)) return LogMissing(funcName);
  for (const core::Value& parameter : luaParams) state->PushObj(parameter);
  // Self counts as an argument: two parameters make three.
  CallTop<void>(*state, 1 + static_cast<int>(luaParams.size()));
}

void LuaBehaviour::CallFunctionWithParams(const Reference& function, const core::List& luaParams) {
  LuaState* const state = function.state();
  if (!state) return;
  const StackGuard guard(*state);
  state->PushReference(function.id());
  state->PushReference(table_.id());
  for (const core::Value& parameter : luaParams) state->PushObj(parameter);
  CallTop<void>(*state, 1 + static_cast<int>(luaParams.size()));
}

void LuaBehaviour::LogMissing(std::string_view funcName) {
  GameDebugLog::LogError(std::string(funcName) + " not exist.");
}

void LuaBehaviour::OnClicked(engine::SceneObject& go) {
  if (!ClientCode::GameLogic::PeakArena::PeakArenaUtils::CheckIsLimit(go, *this)) CallClick(go);
}
void LuaBehaviour::CallClick(engine::SceneObject& go) {
  const std::string name = "OnClick" + (&go == &object() ? "" : go.name);
  // This form logs an error if the function is missing; the path below warns just for a bound
  // component and an object with a Button.
  if (IsOnClickPassGameObject) return CallFunction<void>(name, &go);
  if (isInited() && go.Get<engine::UI::Button>() && !FindFunction(name).state()) {
    engine::Log::Warning((scriptShortPath.empty() ? scriptName : scriptShortPath) + " has no " + name);
  }
  CallFunction(name);
}

void LuaBehaviour::Tell(const char* event, engine::SceneObject& go) {
  CallFunction(event + (&go == &object() ? "" : go.name));
}

void LuaBehaviour::OnCreate() {
  if (!scriptShortPath.empty()) DelayInitLua();
}

void LuaBehaviour::OnStart() {
  // Set even while unbound, so that a later DelayInitLua knows to run Start.
  hasStarted_ = true;
  Run(Start);
}

void LuaBehaviour::OnDestroy() {
  // Comes first, as it needs both the cached function and the table, which are released next.
  Run(Destroy);
  for (Reference& function : functions_) function = {};
  table_ = {};
  luaVals.clear();
  // The list is moved out first, so a script that touches luaBehavs cannot disturb the loop.
  for (const LuaBehav& child : std::exchange(luaBehavs, {})) {
    if (child.Behav) child.Behav->Run(Destroy);
  }
}

}  // namespace script
