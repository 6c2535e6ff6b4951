#include "core/normal_form.h"

#include <utf8proc.h>

#include <algorithm>
#include <span>
#include <stdexcept>
#include <vector>

#include "core/utf8.h"

namespace core {
namespace {

/// The larger runs of characters that are composed and never join the one before them.
constexpr struct {
  char32_t first, last;
} kSettled[] = {{0, 0x2FF},       {0x388, 0x482},    {0x488, 0x590},    {0x1E00, 0x1F70}, {0x2002, 0x20CF},
                {0x212C, 0x2328}, {0x232B, 0x2ADB},  {0x3000, 0x3029},  {0x309B, 0xA66E}, {0xABEE, 0xD7FF},
                {0xE000, 0xF8FF}, {0xFE30, 0x101FC}, {0x1F000, 0x2F7FF}};

bool IsSettled(char32_t character) {
  for (const auto& run : kSettled) {
    if (character <= run.last) return character >= run.first;
  }
  return false;
}

/// Brings the marks on each character into their canonical order. The library's own way to do that takes minutes for a
/// character with a million marks.
void SortMarks(std::vector<utf8proc_int32_t>& characters) {
  const auto order = [](utf8proc_int32_t character) { return utf8proc_get_property(character)->combining_class; };
  const auto isMark = [&](utf8proc_int32_t character) { return order(character) != 0; };
  for (auto end = characters.begin(); end != characters.end();) {
    const auto begin = std::find_if(end, characters.end(), isMark);
    end = std::find_if_not(begin, characters.end(), isMark);
    std::stable_sort(begin, end, [&](auto a, auto b) { return order(a) < order(b); });
  }
}

}  // namespace

bool IsComposed(std::string_view utf8) noexcept {
  while (!utf8.empty()) {
    if (static_cast<signed char>(utf8.front()) >= 0) {
      std::size_t plain = 1;
      while (plain < utf8.size() && static_cast<signed char>(utf8[plain]) >= 0) ++plain;
      utf8.remove_prefix(plain);
    } else if (!IsSettled(TakeCharacter(utf8))) {
      return false;
    }
  }
  return true;
}

std::string Compose(std::string_view utf8) {
  std::vector<utf8proc_int32_t> characters;
  while (!utf8.empty()) {
    utf8proc_int32_t parts[8];
    const auto count = utf8proc_decompose_char(static_cast<utf8proc_int32_t>(TakeCharacter(utf8)), parts,
                                               std::size(parts), UTF8PROC_DECOMPOSE, nullptr);
    if (count < 0) throw std::runtime_error(utf8proc_errmsg(count));
    characters.insert(characters.end(), parts, parts + count);
  }
  SortMarks(characters);
  std::string composed;
  for (auto begin = characters.begin(); begin != characters.end();) {
    // The library drops this character behind a Korean syllable, but it composes with nothing: a part may begin there.
    const auto end = std::find(begin + 1, characters.end(), 0x11A7);
    const auto length = utf8proc_normalize_utf32(&*begin, end - begin,
                                                 static_cast<utf8proc_option_t>(UTF8PROC_STABLE | UTF8PROC_COMPOSE));
    for (const utf8proc_int32_t character : std::span(&*begin, static_cast<std::size_t>(length))) {
      AppendUtf8(composed, static_cast<char32_t>(character));
    }
    begin = end;
  }
  return composed;
}

}  // namespace core
