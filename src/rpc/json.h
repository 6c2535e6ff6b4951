#pragma once

#include <string>
#include <string_view>

#include "rpc/json_parser.h"
#include "rpc/json_stringify.h"

namespace com::zemo::common {

/// JSON text to values and back. Any thread.
class Json {
 public:
  /// Nil when the text holds no complete value. Throws InvalidJsonException.
  static core::Value Parse(std::string_view text) { return JsonParser::Create(text).Parse(); }
  /// Throws JsonTypeException as well, when the root is not an object.
  static core::Map ParseObject(std::string_view text) { return JsonParser::Create(text).ParseObject(); }
  /// Compact and plain ASCII. Throws UnsupportedTypeException.
  static std::string ToString(const core::Value& value) { return JsonStringify::Stringify(value); }
};

}  // namespace com::zemo::common
