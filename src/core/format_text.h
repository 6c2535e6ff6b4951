#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

#include "core/value.h"

namespace core {

/// Puts values into a text: FormatText("{0:D2}:{1}", {7, "x"}) is "07:x". D fills up with zeros to so many digits, F
/// gives so many decimals, N also groups the thousands. "{{" is a brace. Formats come from sheets and scripts: what is
/// no placeholder, or has no value, stays as it is.
std::string FormatText(std::string_view format, std::span<const Value> values);
inline std::string FormatText(std::string_view format, std::initializer_list<Value> values) {
  return FormatText(format, std::span(values.begin(), values.size()));
}

}  // namespace core
