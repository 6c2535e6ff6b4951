#include "core/decode_text.h"

#include "core/utf8.h"

namespace core {
namespace {

std::string DecodeUtf16(std::string_view bytes, std::size_t low) {
  std::string text;
  char32_t half = 0;  // the first half of a pair that waits for its second
  const auto end = [&] {
    if (std::exchange(half, 0)) AppendUtf8(text, kReplacementCharacter);
  };
  for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
    const auto byte = [&](std::size_t at) { return static_cast<char32_t>(static_cast<unsigned char>(bytes[i + at])); };
    const char32_t unit = byte(low) | byte(1 - low) << 8;
    if (half && unit >> 10 == 0xDC00 >> 10) {
      AppendUtf8(text, 0x10000 + ((std::exchange(half, 0) - 0xD800) << 10) + (unit - 0xDC00));
      continue;
    }
    end();
    if (unit >> 10 == 0xD800 >> 10) {
      half = unit;
    } else {
      AppendUtf8(text, unit >> 10 == 0xDC00 >> 10 ? kReplacementCharacter : unit);
    }
  }
  end();
  if (bytes.size() % 2) AppendUtf8(text, kReplacementCharacter);
  return text;
}

}  // namespace

std::string DecodeText(std::string_view bytes) {
  if (bytes.starts_with("\xff\xfe")) return DecodeUtf16(bytes.substr(2), 0);
  if (bytes.starts_with("\xfe\xff")) return DecodeUtf16(bytes.substr(2), 1);
  if (bytes.starts_with("\xef\xbb\xbf")) bytes.remove_prefix(3);
  return RepairUtf8(bytes);
}

std::vector<std::string> SplitLines(std::string_view text) {
  std::vector<std::string> lines;
  while (!text.empty()) {
    const std::size_t end = std::min(text.find_first_of("\r\n"), text.size());
    lines.emplace_back(text.substr(0, end));
    text.remove_prefix(end);
    text.remove_prefix(text.starts_with("\r\n") ? 2 : text.empty() ? 0 : 1);
  }
  return lines;
}

}  // namespace core
