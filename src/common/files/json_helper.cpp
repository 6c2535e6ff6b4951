/*
 * Lays out JSON text in one pass over its characters, without parsing it. The number of open
 * brackets sets the indentation, four spaces a level, and quoted text is copied unchanged.
 */
#include "common/files/json_helper.h"

namespace Game::Common::Utils {

std::string JsonHelper::Indent(std::string_view json) {
  std::string text;
  std::size_t depth = 0;
  bool quoted = false;
  const auto newLine = [&] { text += "\n" + std::string(4 * depth, ' '); };
  for (std::size_t i = 0; i < json.size(); ++i) {
    const char c = json[i];
    if (quoted) {
      text += c;
      // Copies the escaped character along with its backslash, so that \" does not end the string.
      if (c == '\\') text += json[++i];
      quoted = c != '"';
    } else if (c == '{' || c == '[') {
      text += c;
      // An empty {} or [] stays on one line and leaves the depth alone.
      const bool empty = i + 1 < json.size() && (json[i + 1] == '}' || json[i + 1] == ']');
      if (empty) {
        text += json[++i];
      } else {
        ++depth;
        newLine();
      }
    } else if (c == '}' || c == ']') {
      --depth;
      newLine();
      text += c;
    } else {
      text += c;
      if (c == ',') newLine();
      if (c == ':') text += ' ';
      quoted = c == '"';
    }
  }
  return text;
}

}  // namespace Game::Common::Utils
