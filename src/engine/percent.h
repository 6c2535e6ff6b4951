#pragma once

#include <string>

namespace engine {

/// Appends "%" and the two hex digits of a byte, as addresses, forms and settings files escape it.
inline void AppendPercent(std::string& text, char byte) {
  text += '%';
  text += "0123456789ABCDEF"[byte >> 4 & 15];
  text += "0123456789ABCDEF"[byte & 15];
}

}  // namespace engine
