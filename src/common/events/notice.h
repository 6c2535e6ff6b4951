#pragma once

#include <functional>
#include <optional>
#include <tuple>
#include <type_traits>
#include <utility>

#include "common/events/client_event_manager.h"

namespace Game::Common {

namespace detail {

/// Declared only, for the types of what a handler takes.
template <class Result, class Target, class... Taken>
std::tuple<Taken...> TakenBy(Result (Target::*)(Taken...));
template <class Result, class Target, class... Taken>
std::tuple<Taken...> TakenBy(Result (Target::*)(Taken...) const);
template <class Result, class... Taken>
std::tuple<Taken...> TakenBy(Result (*)(Taken...));

template <class T>
struct Bare {
  using type = T;
};
template <class T>
struct Bare<std::optional<T>> {
  using type = T;
};

/// Hands the first arguments of an event to a handler.
template <auto Handler, class Given, class Taken = decltype(TakenBy(Handler))>
struct Reader;
template <auto Handler, class Given, class... Taken>
struct Reader<Handler, Given, std::tuple<Taken...>> {
  template <std::size_t Index, class T>
  static T Read(const ClientEvent& event) {
    static_assert(std::is_same_v<typename Bare<std::tuple_element_t<Index, Given>>::type, typename Bare<T>::type>,
                  "the notice has an argument of another type there");
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      // Mostly it is what the notice says; GetParameter knows what else scripts may push.
      const core::List& given = event.eventParams();
      const std::optional<T> number = Index < given.size() ? given[Index].Exact<T>() : std::nullopt;
      if (number) return *number;
    }
    return event.GetParameter<T>(static_cast<int>(Index));
  }
  template <class... Target>
  static void Call(const ClientEvent& event, Target&... target) {
    [&]<std::size_t... Index>(std::index_sequence<Index...>) {
      if constexpr (sizeof...(Target) == 0) {
        std::invoke(Handler, Read<Index, std::remove_cvref_t<Taken>>(event)...);
      } else {  // as a part of this, where it is short
        ((target.*Handler)(Read<Index, std::remove_cvref_t<Taken>>(event)...), ...);
      }
    }
    (std::index_sequence_for<Taken...>());
  }

  /// Lets delegates call it as a method of the target, or as a function.
  template <class Target>
  friend auto operator->*(Target* target, Reader) {
    return [target](const ClientEvent& event) { Call(event, *target); };
  }
  void operator()(const ClientEvent& event) const { Call(event); }
};

}  // namespace detail

/// An event whose arguments the compiler checks, where it is pushed and where it is heard:
///
///   inline constexpr Notice<int, EFightGroup> EntityDied{GEEntityDeath};
///   EntityDied.Push(id, group);
///   EntityDied.Hear<&Panel::OnDeath>(this);
///
/// OnDeath takes (int id, EFightGroup group), or the first few of them. For scripts it is the event of that number with
/// a list of arguments; what they leave out or confuse reads as T{}. See ClientEventManager for when handlers run.
template <class... Args>
struct Notice {
  int id;

  /// Tells the handlers at once, inside the call.
  void Push(const Args&... args) const { ClientEventManager::GetInstance().PushEvent(id, List(args...)); }
  /// Tells them after so many unscaled seconds; 0 counts as 0.1.
  void PushLater(float seconds, const Args&... args) const {
    ClientEventManager::GetInstance().PushEvent(id, false, seconds, List(args...));
  }

  /// Adds a method of `target`, or a function, as the last handler. It is one handler however often it is added.
  template <auto Handler, class... Target>
  void Hear(Target*... target) const {
    Forget<Handler>(target...);
    ClientEventManager::GetInstance().RegisterEvent(id, To<Handler>(target...));
  }
  /// Adds a callable that may only run while `owner` lives.
  template <class F>
  void Hear(engine::Object* owner, F callable) const {
    using Reader = detail::Reader<&F::operator(), std::tuple<Args...>>;
    const auto hear = [callable = std::move(callable)](const ClientEvent& event) { Reader::Call(event, callable); };
    ClientEventManager::GetInstance().RegisterEvent(id, ClientEventManager::EventDelegate::While(owner, hear));
  }
  template <auto Handler, class... Target>
  void Forget(Target*... target) const {
    ClientEventManager::GetInstance().UnRegisterEvent(id, To<Handler>(target...));
  }
  /// Returns what Hear adds, for those who keep handlers by ids.
  template <auto Handler, class... Target>
  static ClientEventManager::EventDelegate To(Target*... target) {
    return ClientEventManager::EventDelegate::To<detail::Reader<Handler, std::tuple<Args...>>{}>(target...);
  }

 private:
  /// Returns the arguments as events carry them, without what is missing at the end.
  static core::List List(const Args&... args) {
    core::List list;
    list.reserve(sizeof...(Args));
    (list.push_back(core::ToValue(args)), ...);
    while (!list.empty() && list.back().isNil()) list.pop_back();
    return list;
  }
};

}  // namespace Game::Common
