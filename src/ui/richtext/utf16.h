#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Marked texts are worked on in 16-bit units: scripts and stored texts count positions in them.
namespace richtext {

std::u16string ToUtf16(std::string_view text);
/// Converts a text. Half a pair becomes the replacement character.
std::string ToUtf8(std::u16string_view text);

struct Character {
  char32_t code = 0;
  std::size_t units = 1;  // 2 for a pair
};
Character CharacterAt(std::u16string_view text, std::size_t at);

/// Returns the parts between the commas; empty ones count.
std::vector<std::u16string_view> SplitAtCommas(std::u16string_view text);
/// Reads a whole decimal number, perhaps with blanks around it; nothing for any other text.
std::optional<int> ReadNumber(std::u16string_view text);

/// Returns the text with nothing in it that a label takes for a tag, a code or a link. For what players write, before
/// it is joined with tags: no letter of it is lost to the eye.
std::string AsPlainText(std::string_view text);

}  // namespace richtext
