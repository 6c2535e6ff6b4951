#pragma once

#include <algorithm>
#include <span>
#include <string_view>
#include <vector>

#include "core/record_value.h"
#include "engine/delegate.h"
#include "engine/scene/component.h"

namespace engine {

/// Methods of components that content calls by name: the click of a button, the end of a tween, an event in a clip. A
/// subsystem adds its own in its described.cpp: Operations::Add<&LoginPanel::Close, &LoginPanel::Choose>(). A text then
/// writes `Button { onClick = "Close" }`. One that takes a SceneObject& hears whose event it is.
class Operations {
 public:
  struct Operation {
    std::string_view name, owner;  // and the class that it belongs to
    bool (*fits)(const Component& target);
    /// Arguments that are missing are zero or empty, those that are too many are ignored. Throws core::BadValue for one
    /// of another kind. `teller` is whose event it is; null when that is gone.
    void (*call)(Component& target, SceneObject* teller, std::span<const core::Value> arguments);
  };

  template <auto... methods>
  static void Add() {
    (Keep(Describe<methods>(methods)), ...);
  }
  /// Adds methods that hear an event such as onPress only when it says `state`.
  template <bool state, auto... methods>
  static void AddWhen() {
    (Keep(Describe<methods, state>(methods)), ...);
  }
  /// Null when the component has none of that name.
  static const Operation* Find(const Component& target, std::string_view name);
  /// Calls it on each component of the object that has it; false when none has. Failures are logged.
  static bool Send(SceneObject& object, std::string_view name, std::span<const core::Value> arguments = {});
  static std::vector<std::string_view> names();
  /// The classes that have an operation of that name, such as "LoginPanel or LuaUIPanel".
  static std::string OwnersOf(std::string_view name);

  /// An operation as a handler of any event of `teller`; copies of the target get it in copies of the handler.
  template <class Handler>
  static Handler Bind(Component& target, const Operation& operation, SceneObject& teller) {
    return Handler::For(target, teller, [call = operation.call](auto& object, auto* teller, const auto&... arguments) {
      const core::Value values[] = {ToArgument(arguments)..., {}};
      call(static_cast<Component&>(object), static_cast<SceneObject*>(teller), {values, sizeof...(arguments)});
    });
  }

 private:
  template <class T>
  static core::Value ToArgument(const T& argument) {
    if constexpr (std::derived_from<T, Object>) {
      return Ptr<Object>(const_cast<T*>(&argument));
    } else if constexpr (requires { core::ToValue(argument); }) {
      return core::ToValue(argument);
    } else {
      return {};
    }
  }
  template <class T>
  static T FromArgument(std::span<const core::Value> arguments, std::size_t index) {
    T value{};
    if (index >= arguments.size() || arguments[index].isNil()) return value;
    if constexpr (std::is_pointer_v<T>) {
      return arguments[index].object<std::remove_pointer_t<T>>();
    } else {
      if constexpr (std::is_same_v<T, bool>) {
        if (arguments[index].isNumber()) return arguments[index].To<double>() != 0;  // clips have numbers only
      }
      if (!core::FromValue(arguments[index], value)) throw core::BadValue("the argument is of another kind");
      return value;
    }
  }

  template <class T>
  static bool Is(const Component& target) {
    return dynamic_cast<const T*>(&target) != nullptr;
  }
  template <auto method, class T, class Result, class... Args>
  static Operation Describe(Result (T::*)(Args...)) {
    return {MemberName<method>(), SimpleName<T>(), Is<T>,
            [](Component& target, SceneObject*, [[maybe_unused]] std::span<const core::Value> arguments) {
              [&]<std::size_t... i>(std::index_sequence<i...>) {
                (dynamic_cast<T&>(target).*method)(FromArgument<std::remove_cvref_t<Args>>(arguments, i)...);
              }
              (std::index_sequence_for<Args...>());
            }};
  }
  template <auto method, class T, class Result, class... Args>
  static Operation Describe(Result (T::*)(Args...) const) {
    return Describe<method>(static_cast<Result (T::*)(Args...)>(nullptr));
  }
  template <auto method, bool... state, class T>
  static Operation Describe(void (T::*)(SceneObject&)) {
    return {MemberName<method>(), SimpleName<T>(), Is<T>,
            [](Component& target, SceneObject* teller, [[maybe_unused]] std::span<const core::Value> arguments) {
              if ((... || std::ranges::count(arguments, core::Value(!state)))) return;
              if (teller) (dynamic_cast<T&>(target).*method)(*teller);
            }};
  }
  static void Keep(const Operation& operation);
};

}  // namespace engine
