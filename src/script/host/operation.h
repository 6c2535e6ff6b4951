#pragma once

#include <algorithm>
#include <functional>
#include <span>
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

template <class Numbers, class R, class... P>
struct Numbered {};
template <class R, class... P>
using Signature = Numbered<std::index_sequence_for<P...>, R, P...>;  // with the object first

template <class T, class Function>
struct SignatureOf;
template <class T, class R, class... P, bool noThrow>
struct SignatureOf<T, R (*)(P...) noexcept(noThrow)> : std::type_identity<Signature<R, P...>> {};
template <class T, class R, class C, class... P, bool noThrow>
struct SignatureOf<T, R (C::*)(P...) noexcept(noThrow)> : std::type_identity<Signature<R, T&, P...>> {};
template <class T, class R, class C, class... P, bool noThrow>
struct SignatureOf<T, R (C::*)(P...) const noexcept(noThrow)> : std::type_identity<Signature<R, T&, P...>> {};

template <class Call>
struct LambdaSignature;
template <class Lambda, class R, class... P, bool noThrow>
struct LambdaSignature<R (Lambda::*)(P...) const noexcept(noThrow)> : std::type_identity<Signature<R, P...>> {};
template <class T, class Lambda>
requires std::is_class_v<Lambda>
struct SignatureOf<T, Lambda> : LambdaSignature<decltype(&Lambda::operator())> {
};

/// Whether a parameter takes an object of a class, or of its base.
template <class T, class P>
constexpr bool kTakes = std::is_convertible_v<T*, std::remove_cv_t<std::remove_pointer_t<P>>*>;
template <class T, class P>
constexpr bool kTakes<T, engine::Ptr<P>> = kTakes<T, P>;
template <class T, class P>
constexpr bool kTakes<T, std::shared_ptr<P>> = kTakes<T, P>;
/// Whether an operation does not begin with an object of its class.
template <class T, class Function>
constexpr bool kIsOfClass = false;
template <class T, class R, bool noThrow>
constexpr bool kIsOfClass<T, R (*)() noexcept(noThrow)> = true;
template <class T, class R, class First, class... P, bool noThrow>
constexpr bool kIsOfClass<T, R (*)(First, P...) noexcept(noThrow)> = !kTakes<T, std::remove_cvref_t<First>>;
template <class T, class Lambda>
requires std::is_class_v<Lambda>
constexpr bool kIsOfClass<T, Lambda> = kIsOfClass<T, decltype(+std::declval<const Lambda&>())>;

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

/// The classes of values that scripts must know to call an operation.
template <class P>
constexpr const HostType* UsedBy() {
  if constexpr (std::is_void_v<P> || ByReference<std::remove_cvref_t<P>> || kIsSeveral<P>) {
    return nullptr;  // at worst scripts can only pass it on
  } else {
    return Needs<std::remove_cvref_t<P>>();
  }
}

/// The operation F as a member of T.
template <class T, auto F,
          class = typename detail::SignatureOf<T, std::remove_const_t<decltype(detail::Form<F>::kFunction)>>::type>
class Operation;
template <class T, auto F, std::size_t... I, class R, class... P>
class Operation<T, F, detail::Numbered<std::index_sequence<I...>, R, P...>> {
  static constexpr auto kFunction = detail::Form<F>::kFunction;
  static constexpr auto kDefaults = detail::Form<F>::kDefaults;

 public:
  static constexpr int kParameters = (0 + ... + !kIsOut<P>);
  static constexpr int kRequired = kParameters - static_cast<int>(std::tuple_size_v<decltype(kDefaults)>);
  static constexpr const HostType* kUses[] = {UsedBy<R>(), UsedBy<P>()...};

  /// Reads the arguments from the stack, calls, and pushes what is returned.
  static int Run(lua_State* lua) {
    if constexpr (kRequired == sizeof...(P)) {
      return Call(lua, ReadRequired<P>(lua, static_cast<int>(I) + 1)...);
    } else if constexpr (kParameters == sizeof...(P)) {
      return Call(lua, Read<P, PlaceOf(I)>(lua)...);
    } else {
      std::tuple<std::conditional_t<kIsOut<P>, std::remove_reference_t<P>, char>...> out{};
      const int results = Call(lua, Pass<P, PlaceOf(I)>(lua, std::get<I>(out))...);
      ((kIsOut<P> ? script::Push(lua, std::get<I>(out)) : void()), ...);
      return results + static_cast<int>(sizeof...(P)) - kParameters;
    }
  }

  /// Whether it takes the first `count` values on the stack. Nil stands for a default. There may be more, for
  /// parameters that it fills in.
  static bool Fits([[maybe_unused]] lua_State* lua, int count) {
    return count >= kRequired && count <= static_cast<int>(sizeof...(P)) && (FitsAt<P, PlaceOf(I)>(lua, count) && ...);
  }

 private:
  /// Where on the stack the parameter of that number stands: scripts do not pass those that the operation fills in.
  static constexpr int PlaceOf(std::size_t parameter) {
    constexpr bool out[] = {kIsOut<P>..., false};
    return static_cast<int>(parameter + 1 - std::count(out, out + parameter, true));
  }

  template <class... A>
  static int Call(lua_State* lua, A&&... arguments) {
    if constexpr (std::is_void_v<R>) {
      std::invoke(kFunction, std::forward<A>(arguments)...);
      return 0;
    } else {
      return PushResults(lua, std::invoke(kFunction, std::forward<A>(arguments)...));
    }
  }

  /// Functions of libraries, which are of no class, take nil for the number 0.
  template <class Type>
  static decltype(auto) ReadRequired(lua_State* lua, int index) {
    if constexpr (std::is_void_v<T> && std::is_arithmetic_v<Type>) {
      if (IsNil(lua, index)) return Type();
    }
    return ReadArgument<Type>(lua, index);
  }
  template <class Type, int index>
  static bool FitsAt(lua_State* lua, int count) {
    if (kIsOut<Type> || index > count || (index > kRequired && lua_isnil(lua, index))) return true;
    return FitsArgument<Type>(lua, index);
  }
  template <class Type, int index, class Out>
  static decltype(auto) Pass(lua_State* lua, Out& out) {
    if constexpr (kIsOut<Type>) {
      return (out);
    } else {
      return Read<Type, index>(lua);
    }
  }
  template <class Type, int index>
  static decltype(auto) Read(lua_State* lua) {
    if constexpr (index <= kRequired) {
      return ReadArgument<Type>(lua, index);
    } else {
      using Plain = std::remove_cvref_t<Type>;
      constexpr auto value = std::get<index - 1 - kRequired>(kDefaults);
      if (!lua_isnoneornil(lua, index)) return Plain(ReadArgument<Type>(lua, index));
      if constexpr (std::is_same_v<decltype(value), const Empty>) {
        return Plain();
      } else {
        return Plain(value);
      }
    }
  }
};

/// One of several forms of an operation.
struct OperationForm {
  int parameters;
  bool (*fits)(lua_State* lua, int count);
  lua_CFunction run;
};
/// Runs the first form that takes the arguments.
int RunFitting(lua_State* lua, std::span<const OperationForm> forms);

/// The first of several forms that takes the arguments, as a function for the interpreter.
template <class T, auto... forms>
int Thunk(lua_State* lua) {
  if constexpr (sizeof...(forms) == 1) {
    return (RunGuarded(lua, Operation<T, forms>::Run), ...);
  } else {
    static constexpr OperationForm kForms[] = {
        {Operation<T, forms>::kParameters, Operation<T, forms>::Fits, Operation<T, forms>::Run}...};
    return RunFitting(lua, kForms);
  }
}

}  // namespace script
