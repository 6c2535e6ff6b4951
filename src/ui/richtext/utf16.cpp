/*
 * Converts texts between UTF-8 bytes and 16-bit units and takes small pieces out of them.
 * CharacterAt joins the halves of a pair; ToUtf8 goes through it, and ReadNumber through ToUtf8.
 * Lone halves become the replacement character in both directions.
 */
#include "ui/richtext/utf16.h"

#include "core/parse.h"
#include "core/utf8.h"

namespace richtext {

std::u16string ToUtf16(std::string_view text) {
  std::u16string units;
  units.reserve(text.size());
  while (!text.empty()) {
    const char32_t code = core::TakeCharacter(text);
    if (code > 0xFFFF) {
      // 0xD7C0 is 0xD800 less 0x10000 >> 10: U+1F600 gives 0xD83D here and 0xDE00 below.
      units += static_cast<char16_t>(0xD7C0 + (code >> 10));
      units += static_cast<char16_t>(0xDC00 + (code & 0x3FF));
    } else {
      units += code >= 0xD800 && code < 0xE000 ? static_cast<char16_t>(core::kReplacementCharacter)
                                               : static_cast<char16_t>(code);
    }
  }
  return units;
}

std::string ToUtf8(std::u16string_view text) {
  std::string bytes;
  bytes.reserve(text.size());
  for (std::size_t i = 0; i < text.size();) {
    const Character character = CharacterAt(text, i);
    core::AppendUtf8(bytes, character.code);
    i += character.units;
  }
  return bytes;
}

Character CharacterAt(std::u16string_view text, std::size_t at) {
  // The place must lie inside the text. A half without its partner counts as one unit, so loops
  // still get on.
  const char32_t first = text[at];
  if (first < 0xD800 || first > 0xDFFF) return {first, 1};
  const char32_t second = first < 0xDC00 && at + 1 < text.size() ? text[at + 1] : 0;
  if (second < 0xDC00 || second > 0xDFFF) return {core::kReplacementCharacter, 1};
  return {0x10000 + ((first & 0x3FF) << 10 | (second & 0x3FF)), 2};
}

std::vector<std::u16string_view> SplitAtCommas(std::u16string_view text) {
  // The parts point into the caller's text and must not outlive it; an empty text gives one empty
  // part.
  std::vector<std::u16string_view> parts;
  for (std::size_t comma = text.find(u','); comma != text.npos; comma = text.find(u',')) {
    parts.push_back(text.substr(0, comma));
    text.remove_prefix(comma + 1);
  }
  parts.push_back(text);
  return parts;
}

std::optional<int> ReadNumber(std::u16string_view text) {
  constexpr std::size_t kMostDigits = 64;  // with the blanks around them
  return text.size() <= kMostDigits ? core::TryParseNumber<int>(ToUtf8(text)) : std::nullopt;
}

std::string AsPlainText(std::string_view text) {
  constexpr std::string_view kNothing = "\u200B";  // a space without a width keeps the letters apart
  std::string plain;
  plain.reserve(text.size());
  // Going by bytes is enough: these four are ASCII and do not occur inside longer UTF-8
  // characters.
  for (const char byte : text) {
    plain += byte;
    if (byte == '[' || byte == '<' || byte == '#' || byte == '\\') plain += kNothing;
  }
  return plain;
}

}  // namespace richtext
