#pragma once

#include <memory>
#include <type_traits>
#include <utility>

#include "core/value.h"

namespace core {

/// A function of the host as a value, for scripts and panels. It may take the arguments, and may return a value.
template <class F>
Function MakeFunction(F call) {
  struct Made final : Callable {
    explicit Made(F call) : call(std::move(call)) {}
    Value Call(std::span<const Value> arguments) override {
      if constexpr (std::is_invocable_r_v<Value, F&, std::span<const Value>>) {
        return call(arguments);
      } else if constexpr (std::is_invocable_v<F&, std::span<const Value>>) {
        call(arguments);
      } else {
        call();
      }
      return {};
    }
    F call;
  };
  return std::make_shared<Made>(std::move(call));
}

}  // namespace core
