#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace core {

/// What stands for text that cannot be read.
inline constexpr char32_t kReplacementCharacter = 0xFFFD;

bool IsAscii(std::string_view text) noexcept;
/// The length of the part, from the start, that is strict UTF-8: no surrogates, no overlong forms.
std::size_t ValidUtf8(std::string_view text) noexcept;
inline bool IsUtf8(std::string_view text) noexcept {
  return IsAscii(text) || ValidUtf8(text) == text.size();
}

/// Takes the first character off a text that is not empty. Half of a surrogate pair, encoded like a character, comes
/// back as itself; any other byte that begins no character as kReplacementCharacter.
char32_t TakeCharacter(std::string_view& text) noexcept;

/// Writes up to four bytes and returns the place behind them. Also writes half a surrogate pair, which strict readers
/// refuse.
char* WriteUtf8(char* at, char32_t character) noexcept;
void AppendUtf8(std::string& text, char32_t character);

/// The same text with kReplacementCharacter for each part that is not strict UTF-8.
std::string RepairUtf8(std::string_view text);

/// Character by character, the same on every device.
std::string LowerCase(std::string_view text);

}  // namespace core
