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
      U",.!?:;)]}%\u2026\u3001\u3002\uFF0C\uFF01\uFF1F\uFF1A\uFF1B\uFF09\u3009\u300B\u300D\u300F\u3011";
  return c != ' ' && kClosing.find(c) == kClosing.npos;
}
/// Whether a line may end there: between words, and beside any ideograph, but not between a phrase and its quotes.
constexpr bool MayBreak(char32_t before, char32_t next) {
  if (before == '-' && next >= '0' && next <= '9') return false;  // a minus
  if (before == ' ' || before == '-') return MayBeginLine(next);
  constexpr std::u32string_view kOpening = U"([{\u2018\u201C\uFF08\u3008\u300A\u300C\u300E\u3010";
  const bool isInPhrase = kOpening.find(before) != kOpening.npos || next == U'\u2019' || next == U'\u201D';
  return (IsIdeograph(before) || IsIdeograph(next)) && !isInPhrase && MayBeginLine(next);
}

}  // namespace engine::UI
