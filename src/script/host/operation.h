#pragma once

#include <functional>
#include <tuple>
#include <utility>

#include "script/host/convert.h"
#include "script/host/function.h"
#include "script/host/guard.h"

/// How a host operation is called by scripts. An operation is a pointer to a method, a free or static function, or a
/// lambda without captures whose first parameter may be the object.
namespace script {

/// Stands for a parameter's own default value, such as an empty text.
struct Empty {};

/// An operation whose last parameters may be left out: WithDefaults<&TimerManager::Start, 1.0f, true>{}
template <auto Function, auto... defaults>
struct WithDefaults {
  static constexpr auto kFunction = Function;
  static constexpr std::tuple kDefaults{defaults...};
};

/// Names one of several overloads: Overload<void(int)>(&Panel::Show)
template <class Signature, class T>
constexpr auto Overload(Signature T::*method) {
  return method;
}
template <class Signature>
constexpr auto Overload(Signature* function) {
  return function;
}

namespace detail {

template <class R, class... P>
struct Parameters {
  using Result = R;
  using Types = std::tuple<P...>;  // with the object first
};

template <class T, class Function>
struct SignatureOf;
template <class T, class R, class... P>
struct SignatureOf<T, R (*)(P...)> : Parameters<R, P...> {};
template <class T, class R, class C, class... P>
struct SignatureOf<T, R (C::*)(P...)> : Parameters<R, T&, P...> {};
template <class T, class R, class C, class... P>
struct SignatureOf<T, R (C::*)(P...) const> : Parameters<R, T&, P...> {};

template <class Call>
struct LambdaSignature;
template <class Lambda, class R, class... P>
struct LambdaSignature<R (Lambda::*)(P...) const> : Parameters<R, P...> {};
template <class T, class Lambda>
requires std::is_class_v<Lambda>
struct SignatureOf<T, Lambda> : LambdaSignature<decltype(&Lambda::operator())> {
};

template <auto F>
struct Form {
  static constexpr auto kFunction = F;
  static constexpr std::tuple<> kDefaults{};
};
template <auto F>
requires requires {
  decltype(F)::kDefaults;
}
struct Form<F> {
  static constexpr auto kFunction = decltype(F)::kFunction;
  static constexpr auto kDefaults = decltype(F)::kDefaults;
};

}  // namespace detail

template <class R>
int PushResults(lua_State* lua, R&& result) {
  Push(lua, std::forward<R>(result));
  return 1;
}
/// Several results, as scripts take them: `local a, b = object:Operation()`.
template <class... R>
int PushResults(lua_State* lua, std::tuple<R...> results) {
  std::apply([lua](const auto&... result) { (Push(lua, result), ...); }, results);
  return sizeof...(R);
}

/// The operation F as a member of T.
template <class T, auto F>
class Operation {
  static constexpr auto kFunction = detail::Form<F>::kFunction;
  static constexpr auto kDefaults = detail::Form<F>::kDefaults;
  using Signature = detail::SignatureOf<T, std::remove_const_t<decltype(kFunction)>>;
  using Types = typename Signature::Types;
  template <std::size_t I>
  using Type = std::tuple_element_t<I, Types>;

 public:
  static constexpr int kParameters = std::tuple_size_v<Types>;
  static constexpr int kRequired = kParameters - static_cast<int>(std::tuple_size_v<decltype(kDefaults)>);

  /// Reads the arguments from the stack, calls, and pushes what is returned.
  static int Run(lua_State* lua) {
    return [lua]<std::size_t... I>(std::index_sequence<I...>) {
      if constexpr (std::is_void_v<typename Signature::Result>) {
        std::invoke(kFunction, Read<I>(lua)...);
        return 0;
      } else {
        return PushResults(lua, std::invoke(kFunction, Read<I>(lua)...));
      }
    }
    (std::make_index_sequence<kParameters>());
  }

  /// Whether it takes the arguments on the stack. Nil beyond the last parameter does not count.
  static bool Fits(lua_State* lua) {
    int count = lua_gettop(lua);
    while (count > kParameters && lua_isnil(lua, count)) --count;
    if (count < kRequired || count > kParameters) return false;
    return [&]<std::size_t... I>(std::index_sequence<I...>) {
      return ((static_cast<int>(I) >= count || FitsArgument<Type<I>>(lua, static_cast<int>(I) + 1)) && ...);
    }
    (std::make_index_sequence<kParameters>());
  }

 private:
  template <std::size_t I>
  static decltype(auto) Read(lua_State* lua) {
    constexpr int index = static_cast<int>(I) + 1;
    if constexpr (index <= kRequired) {
      return ReadArgument<Type<I>>(lua, index);
    } else {
      using Plain = std::remove_cvref_t<Type<I>>;
      constexpr auto value = std::get<I - kRequired>(kDefaults);
      if (!lua_isnone(lua, index)) return Plain(ReadArgument<Type<I>>(lua, index));
      if constexpr (std::is_same_v<decltype(value), const Empty>) {
        return Plain();
      } else {
        return Plain(value);
      }
    }
  }
};

/// The first of several forms that takes the arguments, as a function for the interpreter.
template <class T, auto... forms>
int Thunk(lua_State* lua) {
  return Guarded(lua, [lua] {
    if constexpr (sizeof...(forms) == 1) {
      return (Operation<T, forms>::Run(lua), ...);
    } else {
      int results = 0;
      const bool found = ((Operation<T, forms>::Fits(lua) && (results = Operation<T, forms>::Run(lua), true)) || ...);
      if (!found) throw core::BadValue("no form of the operation takes these arguments");
      return results;
    }
  });
}

}  // namespace script
