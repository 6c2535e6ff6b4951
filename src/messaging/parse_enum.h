#pragma once

#include <stdexcept>
#include <string>

#include "core/enum_names.h"
#include "core/parse.h"

namespace com::zemo::mirl {

/// Returns the value of that name or number. Throws std::invalid_argument.
template <class E>
E ParseEnum(const std::string& text) {
  for (const auto& [name, number] : core::EnumNames<E>()) {
    if (name == text) return static_cast<E>(number);
  }
  if (const std::optional<int> number = core::TryParseNumber<int>(text)) return static_cast<E>(*number);
  throw std::invalid_argument("there is no value \"" + text + "\"");
}

}  // namespace com::zemo::mirl
