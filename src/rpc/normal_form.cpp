/*
 * Tells cheaply whether UTF-8 text is surely in composed form, and composes text through utf8proc.
 * A no from the quick check proves nothing against the text; it only means that Compose has to
 * decide.
 */
#include "rpc/normal_form.h"

#include <utf8proc.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>

#include "core/utf8.h"

namespace com::zemo::common {
namespace {

/// The larger runs of characters that are composed and never join the one before them.
constexpr struct {
  char32_t first, last;
} kSettled[] = {{0, 0x2FF},       {0x388, 0x482},    {0x488, 0x590},    {0x1E00, 0x1F70}, {0x2002, 0x20CF},
                {0x212C, 0x2328}, {0x232B, 0x2ADB},  {0x3000, 0x3029},  {0x309B, 0xA66E}, {0xABEE, 0xD7FF},
                {0xE000, 0xF8FF}, {0xFE30, 0x101FC}, {0x1F000, 0x2F7FF}};

bool IsSettled(char32_t character) {
  // The runs ascend, so the first one that ends at or after the character decides: 0x300 is past
  // 0x2FF, then falls below 0x388, where the next run begins, and is not settled.
  for (const auto& run : kSettled) {
    if (character <= run.last) return character >= run.first;
  }
  return false;
}

}  // namespace

bool IsComposed(std::string_view utf8) noexcept {
  while (!utf8.empty()) {
    if (static_cast<signed char>(utf8.front()) >= 0) {
      std::size_t plain = 1;
      while (plain < utf8.size() && static_cast<signed char>(utf8[plain]) >= 0) ++plain;
      utf8.remove_prefix(plain);
    } else if (!IsSettled(core::TakeCharacter(utf8))) {
      return false;
    }
  }
  return true;
}

std::string Compose(std::string_view utf8) {
  utf8proc_uint8_t* composed = nullptr;
  const auto length =
      utf8proc_map(reinterpret_cast<const utf8proc_uint8_t*>(utf8.data()), static_cast<utf8proc_ssize_t>(utf8.size()),
                   &composed, static_cast<utf8proc_option_t>(UTF8PROC_STABLE | UTF8PROC_COMPOSE));
  if (length < 0) throw std::runtime_error(utf8proc_errmsg(length));
  // utf8proc allocates the result with malloc; the owner frees it even when building the string
  // throws.
  const std::unique_ptr<utf8proc_uint8_t, decltype(&std::free)> owner(composed, &std::free);
  return {reinterpret_cast<const char*>(composed), static_cast<std::size_t>(length)};
}

}  // namespace com::zemo::common
