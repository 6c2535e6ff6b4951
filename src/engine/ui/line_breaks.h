#pragma once

#include <string_view>

/// Where lines may end.
namespace engine::UI {

constexpr bool IsIdeograph(char32_t c) {
  return (c >= 0x2E80 && c <= 0xD7FF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFF00 && c <= 0xFF60) || c >= 0x20000;
}
/// Whether a line may begin with it. What closes a phrase stays with that.
constexpr bool MayBeginLine(char32_t c) {
  constexpr std::u32string_view kClosing =
      U",.!?:;)]}%\u3001\u3002\uFF0C\uFF01\uFF1F\uFF1A\uFF1B\uFF09\u300B\u300D\u300F";
  return c != ' ' && kClosing.find(c) == kClosing.npos;
}
/// Whether a line may end there: between words, and beside any ideograph.
constexpr bool MayBreak(char32_t before, char32_t next) {
  return (before == ' ' || before == '-' || IsIdeograph(before) || IsIdeograph(next)) && MayBeginLine(next);
}

}  // namespace engine::UI
