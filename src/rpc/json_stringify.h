#pragma once

#include <string>
#include <string_view>

#include "core/value.h"
#include "rpc/json_exception.h"

namespace com::zemo::common {

class JsonStringEscaper {
 public:
  /// Appends the text as it stands between quotes: everything outside printable ASCII is escaped.
  static void Escape(std::string& out, std::string_view text);
};

class JsonStringify {
 public:
  static std::string Stringify(const core::Value& value);
};

}  // namespace com::zemo::common
