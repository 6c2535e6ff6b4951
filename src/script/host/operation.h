#pragma once

#include <algorithm>
#include <array>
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
template <class T, class R, class... P, bool noThrow>
struct SignatureOf<T, R (*)(P...) noexcept(noThrow)> : Parameters<R, P...> {};
template <class T, class R, class C, class... P, bool noThrow>
struct SignatureOf<T, R (C::*)(P...) noexcept(noThrow)> : Parameters<R, T&, P...> {};
template <class T, class R, class C, class... P, bool noThrow>
struct SignatureOf<T, R (C::*)(P...) const noexcept(noThrow)> : Parameters<R, T&, P...> {};

template <class Call>
struct LambdaSignature;
template <class Lambda, class R, class... P, bool noThrow>
struct LambdaSignature<R (Lambda::*)(P...) const noexcept(noThrow)> : Parameters<R, P...> {};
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

template <class T>
constexpr bool kIsSeveral = false;
template <class... R>
constexpr bool kIsSeveral<std::tuple<R...>> = true;

/// A parameter that the operation fills in: scripts do not pass it, but get it behind the result.
template <class P>
constexpr bool kIsOut =
    std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>> &&
    (std::is_arithmetic_v<std::remove_reference_t<P>> || std::is_enum_v<std::remove_reference_t<P>> ||
     std::is_same_v<std::remove_reference_t<P>, std::string>);

/// The operation F as a member of T.
template <class T, auto F>
class Operation {
  static constexpr auto kFunction = detail::Form<F>::kFunction;
  static constexpr auto kDefaults = detail::Form<F>::kDefaults;
  using Signature = detail::SignatureOf<T, std::remove_const_t<decltype(kFunction)>>;
  using Types = typename Signature::Types;
  using Result = typename Signature::Result;
  template <std::size_t I>
  using Type = std::tuple_element_t<I, Types>;
  static constexpr std::size_t kTypes = std::tuple_size_v<Types>;
  using Each = std::make_index_sequence<kTypes>;

  /// How many of the first `count` parameters scripts pass.
  static constexpr int Passed(std::size_t count) {
    return []<std::size_t... I>(std::size_t end, std::index_sequence<I...>) {
      return (0 + ... + (I < end && !kIsOut<Type<I>>));
    }
    (count, Each());
  }

 public:
  static constexpr int kParameters = Passed(kTypes);
  static constexpr int kRequired = kParameters - static_cast<int>(std::tuple_size_v<decltype(kDefaults)>);

  /// Reads the arguments from the stack, calls, and pushes what is returned.
  static int Run(lua_State* lua) {
    return [lua]<std::size_t... I>(std::index_sequence<I...>) {
      [[maybe_unused]] std::tuple<std::conditional_t<kIsOut<Type<I>>, std::remove_reference_t<Type<I>>, char>...> out{};
      int results = 0;
      if constexpr (std::is_void_v<Result>) {
        std::invoke(kFunction, Pass<I>(lua, std::get<I>(out))...);
      } else {
        results = PushResults(lua, std::invoke(kFunction, Pass<I>(lua, std::get<I>(out))...));
      }
      if constexpr (kParameters != kTypes) {
        ((kIsOut<Type<I>> ? (script::Push(lua, std::get<I>(out)), ++results) : 0), ...);
      }
      return results;
    }
    (Each());
  }

  /// Whether it takes the first `count` values on the stack. Nil stands for a default.
  static bool Fits(lua_State* lua, int count) {
    if (count < kRequired || count > kParameters) return false;
    return [&]<std::size_t... I>(std::index_sequence<I...>) {
      return (FitsAt<I>(lua, count) && ...);
    }
    (Each());
  }

  /// The classes that scripts must know to call it.
  static constexpr auto Uses() {
    return []<std::size_t... I>(std::index_sequence<I...>) {
      return std::array<const HostType*, kTypes + 1>{UsedBy<Result>(), UsedBy<Type<I>>()...};
    }
    (Each());
  }

 private:
  template <class P>
  static constexpr const HostType* UsedBy() {
    if constexpr (std::is_void_v<P>) {
      return nullptr;
    } else if constexpr (ByReference<std::remove_cvref_t<P>> || kIsSeveral<P>) {
      return nullptr;  // at worst scripts can only pass it on
    } else {
      return Needs<std::remove_cvref_t<P>>();
    }
  }
  template <std::size_t I>
  static bool FitsAt(lua_State* lua, int count) {
    constexpr int index = Passed(I) + 1;
    if (kIsOut<Type<I>> || index > count || (index > kRequired && lua_isnil(lua, index))) return true;
    return FitsArgument<Type<I>>(lua, index);
  }
  template <std::size_t I, class Out>
  static decltype(auto) Pass(lua_State* lua, Out& out) {
    if constexpr (kIsOut<Type<I>>) {
      return (out);
    } else {
      return Read<I>(lua);
    }
  }
  template <std::size_t I>
  static decltype(auto) Read(lua_State* lua) {
    constexpr int index = Passed(I) + 1;
    if constexpr (index <= kRequired) {
      return ReadArgument<Type<I>>(lua, index);
    } else {
      using Plain = std::remove_cvref_t<Type<I>>;
      constexpr auto value = std::get<index - 1 - kRequired>(kDefaults);
      if (!lua_isnoneornil(lua, index)) return Plain(ReadArgument<Type<I>>(lua, index));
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
      // Nil beyond the last parameter of all forms does not count; before it, it is an argument like others.
      constexpr int kMost = std::max({Operation<T, forms>::kParameters...});
      int count = lua_gettop(lua), results = 0;
      while (count > kMost && lua_isnil(lua, count)) --count;
      const bool found =
          ((Operation<T, forms>::Fits(lua, count) && (results = Operation<T, forms>::Run(lua), true)) || ...);
      if (!found) throw core::BadValue("no form of the operation takes these arguments");
      return results;
    }
  });
}

}  // namespace script
