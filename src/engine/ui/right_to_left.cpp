#include "engine/ui/right_to_left.h"

#include <algorithm>
#include <vector>

#include "core/utf8.h"

namespace engine::UI {
namespace {

/// Letters and digits that are read from left to right, whatever stands around them.
bool ReadsRight(char32_t c) {
  const bool isPlain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
  return isPlain || (c >= 0xC0 && c < 0x590) || (c >= 0x900 && c < 0xFB1D && (c < 0x2000 || c > 0x206F));
}

}  // namespace

std::string RightToLeft::Reorder(std::string_view text) {
  std::string reordered;
  std::vector<char32_t> line;
  const auto end = [&] {
    std::ranges::reverse(line);
    for (auto at = line.begin(); at != line.end();) {
      const auto begin = std::find_if(at, line.end(), ReadsRight);
      at = std::find_if_not(begin, line.end(), ReadsRight);
      std::reverse(begin, at);
    }
    for (const char32_t c : line) core::AppendUtf8(reordered, c);
    line.clear();
  };
  while (!text.empty()) {
    const char32_t c = core::TakeCharacter(text);
    if (c != '\n') {
      line.push_back(c);
      continue;
    }
    end();
    reordered += '\n';
  }
  end();
  return reordered;
}

}  // namespace engine::UI
