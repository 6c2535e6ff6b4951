/*
 * Checks, reads, writes and repairs UTF-8. ReadLong decodes all that is not ASCII and leaves
 * surrogates to its callers: ValidUtf8 stops at them, TakeCharacter hands them out. RepairUtf8
 * alternates between the two, copying valid stretches and replacing what lies between. Runs of
 * ASCII and of common three-byte characters take shorter paths with the same result.
 */
#include "core/utf8.h"

#include <utf8proc.h>

#include <algorithm>
#include <cstdint>
#include <cstring>

namespace core {
namespace {

constexpr bool IsSurrogate(char32_t character) {
  return character >= 0xD800 && character < 0xE000;
}

struct Read {
  char32_t character;
  unsigned length;  // 0 when no character begins here
};

/// Reads one character that is not ASCII; surrogates pass.
inline Read ReadLong(const char* at, std::size_t left) noexcept {
  const auto byte = [&](unsigned i) { return static_cast<unsigned char>(at[i]); };
  const auto follows = [&](unsigned i) { return (byte(i) & 0xC0) == 0x80; };
  const unsigned first = byte(0);
  if (first >= 0xE0 && first < 0xF0) {
    // The length is tested first, so a character cut off at the end of the text is never read past
    // it.
    if (left < 3 || !follows(1) || !follows(2)) return {0, 0};
    const char32_t character = (first & 0x0F) << 12 | (byte(1) & 0x3Fu) << 6 | (byte(2) & 0x3Fu);
    // A value below 0x800 fits into two bytes, so E0 80 80 is an overlong form and no character.
    return {character, character >= 0x800 ? 3u : 0u};
  }
  // The lead bytes C0 and C1 could only begin overlong forms of ASCII.
  if (first >= 0xC2 && first < 0xE0) {
    if (left < 2 || !follows(1)) return {0, 0};
    return {(first & 0x1F) << 6 | (byte(1) & 0x3Fu), 2};
  }
  if (first >= 0xF0 && first < 0xF5) {
    if (left < 4 || !follows(1) || !follows(2) || !follows(3)) return {0, 0};
    const char32_t character =
        (first & 0x07) << 18 | (byte(1) & 0x3Fu) << 12 | (byte(2) & 0x3Fu) << 6 | (byte(3) & 0x3Fu);
    // Rules out overlong forms after F0 and values beyond 10FFFF after F4.
    return {character, character >= 0x10000 && character < 0x110000 ? 4u : 0u};
  }
  return {0, 0};
}

/// Whether the three bytes are a character whose lead byte alone rules out surrogates and overlong forms: most
/// of the world beyond Latin, Greek and Cyrillic.
inline bool IsCommonTriple(const char* at) noexcept {
  const auto byte = [&](unsigned i) { return static_cast<unsigned char>(at[i]); };
  // The XOR leaves a value below 0x40 just when a byte has the form 10xxxxxx, so one comparison
  // tests both.
  return byte(0) > 0xE0 && byte(0) < 0xF0 && byte(0) != 0xED && ((byte(1) ^ 0x80) | (byte(2) ^ 0x80)) < 0x40;
}

}  // namespace

bool IsAscii(std::string_view text) noexcept {
  const std::size_t size = text.size();
  const auto load = [&]<class T>(std::size_t at, T word) -> std::uint64_t {
    std::memcpy(&word, text.data() + at, sizeof word);
    return word;
  };
  std::uint64_t all = 0;
  if (size >= 8) {
    for (std::size_t at = 0; at < size - 8; at += 8) all |= load(at, std::uint64_t{});
    // The last eight bytes may overlap those already read, which spares a loop for the rest: with
    // 13 bytes, the words start at 0 and 5.
    all |= load(size - 8, std::uint64_t{});
  } else if (size >= 4) {
    all = load(0, std::uint32_t{}) | load(size - 4, std::uint32_t{});
  } else if (size > 0) {
    // First, middle and last cover one to three bytes; with two, the last is read twice.
    all = load(0, std::uint8_t{}) | load(size / 2, std::uint8_t{}) | load(size - 1, std::uint8_t{});
  }
  return (all & 0x8080808080808080u) == 0;
}

std::size_t ValidUtf8(std::string_view text) noexcept {
  const char* const begin = text.data();
  const char* const end = begin + text.size();
  const char* at = begin;
  while (at < end) {
    if (static_cast<signed char>(*at) >= 0) {
      std::uint64_t eight;
      while (end - at >= 8 && (std::memcpy(&eight, at, 8), (eight & 0x8080808080808080u) == 0)) at += 8;
      while (at < end && static_cast<signed char>(*at) >= 0) ++at;
    } else if (end - at >= 3 && IsCommonTriple(at)) {
      do at += 3;
      while (end - at >= 3 && IsCommonTriple(at));
    } else {
      const Read read = ReadLong(at, static_cast<std::size_t>(end - at));
      if (!read.length || IsSurrogate(read.character)) break;
      at += read.length;
    }
  }
  return static_cast<std::size_t>(at - begin);
}

// The text must not be empty. A malformed sequence costs one byte, so the loops of callers always
// advance and can pick up again at the next lead byte.
char32_t TakeCharacter(std::string_view& text) noexcept {
  const auto first = static_cast<unsigned char>(text.front());
  const Read read = first < 0x80 ? Read{first, 1} : ReadLong(text.data(), text.size());
  text.remove_prefix(read.length ? read.length : 1);
  return read.length ? read.character : kReplacementCharacter;
}

// Needs room for up to four bytes and returns the place behind the last one written, without a
// terminator: 20AC becomes E2 82 AC.
char* WriteUtf8(char* at, char32_t character) noexcept {
  const auto add = [&](char32_t byte) { *at++ = static_cast<char>(byte); };
  if (character < 0x80) {
    add(character);
    return at;
  }
  if (character < 0x800) {
    add(0xC0 | character >> 6);
  } else {
    if (character < 0x10000) {
      add(0xE0 | character >> 12);
    } else {
      add(0xF0 | character >> 18);
      add(0x80 | (character >> 12 & 0x3F));
    }
    add(0x80 | (character >> 6 & 0x3F));
  }
  add(0x80 | (character & 0x3F));
  return at;
}

void AppendUtf8(std::string& text, char32_t character) {
  char bytes[4];
  text.append(bytes, WriteUtf8(bytes, character));
}

std::string RepairUtf8(std::string_view text) {
  std::string repaired;
  repaired.reserve(text.size() + 8);
  while (!text.empty()) {
    const std::size_t valid = ValidUtf8(text);
    repaired.append(text, 0, valid);
    text.remove_prefix(valid);
    if (text.empty()) break;
    // Skips what stopped ValidUtf8: a whole surrogate of three bytes, otherwise a single byte,
    // with one replacement for either.
    TakeCharacter(text);
    AppendUtf8(repaired, kReplacementCharacter);
  }
  return repaired;
}

std::string LowerCase(std::string_view text) {
  // Most texts are ASCII, for which no table is needed.
  std::string lower(text.begin(), std::ranges::find_if(text, [](char c) { return (c & 0x80) != 0; }));
  // The copied ASCII part is as long as what it came from, so its size tells where the rest
  // begins.
  text.remove_prefix(lower.size());
  for (char& c : lower) c = static_cast<char>(c >= 'A' && c <= 'Z' ? c + 32 : c);
  while (!text.empty()) {
    const char32_t character = TakeCharacter(text);
    AppendUtf8(lower, static_cast<char32_t>(utf8proc_tolower(static_cast<utf8proc_int32_t>(character))));
  }
  return lower;
}

}  // namespace core
