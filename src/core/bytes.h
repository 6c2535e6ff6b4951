#pragma once

#include <string>

namespace core {

/// Bytes that are no text.
struct Bytes {
  std::string data;
  bool operator==(const Bytes&) const = default;
};

}  // namespace core
