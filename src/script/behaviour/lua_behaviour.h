#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"
#include "script/host/call.h"
#include "script/host/reference.h"

namespace script {

class LuaBehaviour;

/// Something of the scene that a component shows to its script under a name.
struct LuaGameObject {
  std::string Name;  // empty: that of the object
  engine::Ptr<engine::SceneObject> Obj;
  engine::Ptr<engine::Object> regObj;  // what the script gets, mostly a component of Obj
  int TypeIndex = 0;                   // for the editor

  static void Fields(auto& self, auto&& field) {
    field("Name", self.Name);
    field("Obj", self.Obj);
    field("regObj", self.regObj);
    field("TypeIndex", self.TypeIndex);
  }
};

/// A child component that is bound with this one and shown to its script.
struct LuaBehav {
  engine::Ptr<LuaBehaviour> Behav;
  std::string Name;  // empty: that of its object

  static void Fields(auto& self, auto&& field) {
    field("Behav", self.Behav);
    field("Name", self.Name);
  }
};

/// Gives a scene object a script of its own: a table whose class is a module, or a global table. The script hears of
/// the component's life, and of clicks and other events on it and its children: a click on the child "Close" calls
/// OnClickClose. Bound when created if the scene names a module, else by DelayInitLua.
class LuaBehaviour : public engine::Component {
 public:
  bool IsOnClickPassGameObject = false;  // click functions get the clicked object
  std::vector<LuaGameObject> luaVals;
  std::vector<LuaBehav> luaBehavs;
  std::string scriptName;       // a global table, for want of a module
  std::string scriptShortPath;  // a module

  /// Whether it is bound, by the interpreter that runs now.
  bool isInited() const { return table_.state() != nullptr; }
  /// Makes the component's table without a class.
  void InitLua();
  void DelayInitLua();
  void DelayInitLua(const std::string& shortPath, const std::string& tableName);
  /// Pushes the component's table; nil, and a warning, when it is not bound.
  void Push(lua_State* lua) const;

  /// Calls the script's function, if it has one of that name.
  void CallFunction(std::string_view funcName);
  /// Calls with arguments and a result; a missing function is logged, and R's default returned.
  template <class R, class... Args>
  R CallFunction(std::string_view funcName, Args&&... args) {
    LuaState* const state = table_.state();
    if (!state) return R();
    const StackGuard guard(*state);
    if (!PushMethod(*state, funcName)) {
      LogMissing(funcName);
      return R();
    }
    return Finish<R>(CallTop<R>(*state, 1, std::forward<Args>(args)...));
  }
  /// Calls a function that was kept by reference.
  template <class R = void, class... Args>
  R CallFunction(const Reference& function, Args&&... args) {
    LuaState* const state = function.state();
    if (!state) return R();
    const StackGuard guard(*state);
    state->PushReference(function.id());
    state->PushReference(table_.id());
    return Finish<R>(CallTop<R>(*state, 1, std::forward<Args>(args)...));
  }
  void CallFunctionWithParams(std::string_view funcName, const core::List& luaParams);
  void CallFunctionWithParams(const Reference& function, const core::List& luaParams);
  /// The script's function of that name, to be called often; empty when there is none.
  Reference FindFunction(std::string_view funcName);

  // What widgets tell: a text writes `EventListener { onPress = {"OnPressed", "OnReleased"} }`.
  void OnClicked(engine::SceneObject& go);
  /// Does the same without asking whether somebody else takes it.
  void CallClick(engine::SceneObject& go);
  void OnDeselected(engine::SceneObject& go) { CallFunction("OnDeselected" + go.name); }
  void OnDoubleClicked(engine::SceneObject& go) { CallFunction("OnDoubleClicked" + go.name); }
  void OnHoverOuted(engine::SceneObject& go) { CallFunction("OnHoverOuted" + go.name); }
  void OnSelected(engine::SceneObject& go) { CallFunction("OnSelected" + go.name); }
  void OnDragEnded(engine::SceneObject& go) { Tell("OnDragEnded", go); }
  void OnDragged(engine::SceneObject& go) { Tell("OnDragged", go); }
  void OnDragOuted(engine::SceneObject& go) { Tell("OnDragOuted", go); }
  void OnDragOvered(engine::SceneObject& go) { Tell("OnDragOvered", go); }
  void OnDragStarted(engine::SceneObject& go) { Tell("OnDragStarted", go); }
  void OnFinished(engine::SceneObject& go) { Tell("OnFinished", go); }
  void OnHovered(engine::SceneObject& go) { Tell("OnHovered", go); }
  void OnLongPressed(engine::SceneObject& go) { Tell("OnLongPressed", go); }
  void OnLongPressFinished(engine::SceneObject& go) { Tell("OnLongPressFinished", go); }
  void OnPressed(engine::SceneObject& go) { Tell("OnPressed", go); }
  void OnReleased(engine::SceneObject& go) { Tell("OnReleased", go); }
  void OnValueChanged(engine::SceneObject& go) { Tell("OnValueChanged", go); }

  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override { Run(Enable); }
  void OnLateUpdate() override { Run(LateUpdate); }
  void OnDisable() override { Run(Disable); }
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("IsOnClickPassGameObject", self.IsOnClickPassGameObject);
    field("luaVals", self.luaVals);
    field("luaBehavs", self.luaBehavs);
    field("scriptName", self.scriptName);
    field("scriptShortPath", self.scriptShortPath);
  }

 protected:
  enum Life { Awake, Start, Enable, Update, FixedUpdate, LateUpdate, Disable, Destroy, kLives };

  /// Calls the script's function for a moment of its life, if it has one.
  void Run(Life life) {
    if (functions_[life].id() != -1) CallFunction(functions_[life]);
  }

 private:
  template <class R, class Result>
  static R Finish(Result&& result) {
    if constexpr (!std::is_void_v<R>) return std::forward<Result>(result).value_or(R());
  }
  static void LogMissing(std::string_view funcName);
  /// Pushes the function and the component's table; false when there is no such function.
  bool PushMethod(LuaState& state, std::string_view funcName) const;
  /// Pushes the class; false, and nothing pushed, when there is none.
  bool PushClass(LuaState& state) const;
  void Publish(LuaState& state);
  void Tell(const char* event, engine::SceneObject& go);

  Reference table_;
  std::array<Reference, kLives> functions_;
  bool hasStarted_ = false;  // perhaps before the script was there
};

/// The same for a script with "Update".
class LuaBehaviourUpdate final : public LuaBehaviour {
 public:
  void OnUpdate() override { Run(Update); }
};
/// The same for a script with "FixedUpdate".
class LuaBehaviourFixedUpdate final : public LuaBehaviour {
 public:
  void OnFixedUpdate() override { Run(FixedUpdate); }
};

/// Passes the events of animation clips on to a script.
class LuaAnimationEvent final : public engine::Component {
 public:
  engine::Ptr<LuaBehaviour> luaBehaviour;

  void ShowCompleteEvent() { luaBehaviour->CallFunction("ShowCompleteEvent"); }
  void OnSwitchAvatar() { luaBehaviour->CallFunction("OnSwitchAvatar"); }
  void OnAnimationStart() { luaBehaviour->CallFunction("OnAnimationStart"); }

  static void Fields(auto& self, auto&& field) { field("luaBehaviour", self.luaBehaviour); }
};

}  // namespace script
