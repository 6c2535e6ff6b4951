/*
 * Registers the script components with Lua, so that scripts can bind them, call their functions
 * and pass them widget events. The engine's life-cycle overrides are left out of the registration.
 */
#include "script/behaviour/lua_behaviour.h"
#include "script/host/binding.h"

namespace script {

void ExposeBehaviours(lua_State* lua) {
  using B = LuaBehaviour;
  // Overload picks one signature of an overloaded name. The lambda does this for CallFunction,
  // settling on the form that takes just a name, without arguments or result.
  Class<B, engine::Component>(lua, "LuaBehaviour")
      .Fields<&B::IsOnClickPassGameObject, &B::scriptName, &B::scriptShortPath>()
      .Properties<&B::isInited>()
      .Method<Overload<void()>(&B::DelayInitLua),
              Overload<void(const std::string&, const std::string&)>(&B::DelayInitLua)>("DelayInitLua")
      .Method<[](B& behaviour, std::string_view name) { behaviour.CallFunction(name); }>("CallFunction")
      .Method<Overload<void(std::string_view, const core::List&)>(&B::CallFunctionWithParams)>("CallFunctionWithParams")
      .Methods<&B::InitLua, &B::OnClicked, &B::OnDeselected, &B::OnDoubleClicked, &B::OnHoverOuted, &B::OnSelected,
               &B::OnDragEnded, &B::OnDragged, &B::OnDragOuted, &B::OnDragOvered, &B::OnDragStarted, &B::OnFinished,
               &B::OnHovered, &B::OnLongPressed, &B::OnLongPressFinished, &B::OnPressed, &B::OnReleased,
               &B::OnValueChanged>();
  // Adds no members of its own; naming B as the base ties it to what is registered above.
  Class<LuaBehaviourUpdate, B>(lua, "LuaBehaviourUpdate");
  Class<LuaBehaviourFixedUpdate, B>(lua, "LuaBehaviourFixedUpdate");
}

}  // namespace script
