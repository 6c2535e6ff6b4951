#pragma once

#include <array>
#include <span>

#include "script/config/lua_row.h"

namespace Game::Config {

/// The run-time types of row classes; only the sources beside the classes need this.
template <class... T>
std::span<const script::RowType* const> TypesOf() {
  static constexpr std::array<const script::RowType*, sizeof...(T)> types{&script::kRowType<T>...};
  return types;
}

}  // namespace Game::Config
