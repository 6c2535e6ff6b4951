#include "engine/ui/text_layout.h"

#include <charconv>

#include "core/utf8.h"
#include "engine/ui/font.h"
#include "engine/ui/line_breaks.h"

namespace engine::UI {
namespace {

bool ReadColor(std::string_view digits, TextLayout::Style& style) {
  std::uint32_t number = 0;
  const char* const end = digits.data() + digits.size();
  if (std::from_chars(digits.data(), end, number, 16).ptr != end) return false;
  if (digits.size() == 6) number = number << 8 | 0xFF;
  const auto channel = [&](int shift) { return static_cast<float>(number >> shift & 0xFF) / 255; };
  style.color = {channel(24), channel(16), channel(8), channel(0)};
  return style.colored = true;
}

}  // namespace

bool TextLayout::TakeTag(std::string_view& text, Style& style) {
  const std::size_t end = text.starts_with('[') ? text.find(']') : text.npos;
  if (end == text.npos) return false;
  std::string_view tag = text.substr(1, end - 1);
  const bool closes = tag.starts_with('/');
  const std::string_view name = tag.substr(closes);
  if (tag == "-") {
    style.colored = false;
  } else if (name == "b") {
    style.bold = !closes;
  } else if (name == "i") {
    style.italic = !closes;
  } else if (name == "u") {
    style.underlined = !closes;
  } else if (name == "s") {
    style.struck = !closes;
  } else if (tag == "/url") {
    style.link = {};
  } else if (tag.starts_with("url=")) {
    style.link = tag.substr(4);
  } else if ((tag.size() != 6 && tag.size() != 8) || !ReadColor(tag, style)) {
    return false;
  }
  text.remove_prefix(end + 1);
  return true;
}

TextLayout::TextLayout(std::string_view text, const TextFormat& format) {
  if (!format.font || text.empty() || format.size <= 0) return;
  lineHeight_ = format.font->line().height * format.size;
  letters_.reserve(text.size());
  Style style;
  const auto full = [&] { return format.maxLines > 0 && static_cast<int>(lines_.size()) >= format.maxLines; };
  for (std::string_view rest = text; !rest.empty();) {
    if (format.tags && TakeTag(rest, style)) {
      if (!(styles_.back() == style)) styles_.push_back(style);
      continue;
    }
    const std::size_t at = text.size() - rest.size();
    const char32_t character = core::TakeCharacter(rest);
    if (character == '\r') continue;
    if (character == '\n') {
      EndLine(letters_.size(), false);
    } else {
      AddLetter(character, at, format);
      const auto isBeyond = [&] { return letters_.back().x + letters_.back().advance > format.width + 0.01f; };
      const bool wraps = format.width > 0 && character != ' ';
      if (wraps && isBeyond()) Wrap();
      if (wraps && !full() && isBeyond()) Wrap();  // the word may be too long even for a line of its own
    }
    if (full()) {
      complete_ &= rest.empty() && lineBegin_ == letters_.size();
      letters_.resize(lines_.back().end);
      break;
    }
  }
  if (!full()) EndLine(letters_.size(), false);
  const auto count = static_cast<float>(lines_.size());
  size_.y = count * lineHeight_ + (count - 1) * format.spacing.y;
  lineHeight_ += format.spacing.y;
  for (const Line& line : lines_) size_.x = std::max(size_.x, line.width);
}

void TextLayout::AddLetter(char32_t character, std::size_t at, const TextFormat& format) {
  const bool first = lineBegin_ == letters_.size();
  const char32_t before = first ? 0 : letters_.back().character;
  if (!first) pen_ += format.spacing.x;
  if (!first && format.kerning) pen_ += format.font->Kerning(before, character) * format.size;
  if (!first && MayBreak(before, character)) breakAt_ = letters_.size();
  const float advance = format.font->Advance(character) * format.size;
  letters_.push_back(
      {character, static_cast<std::uint32_t>(at), static_cast<std::uint32_t>(styles_.size() - 1), pen_, advance});
  pen_ += advance;
}

void TextLayout::EndLine(std::size_t end, bool wrapped) {
  Line line{lineBegin_, end, 0, wrapped};
  std::size_t last = end;
  while (wrapped && last > line.begin && letters_[last - 1].character == ' ') --last;
  if (last > line.begin) line.width = letters_[last - 1].x + letters_[last - 1].advance;
  lines_.push_back(line);
  lineBegin_ = breakAt_ = end;
  pen_ = 0;
}

/// The last letter is beyond the width: what begins at the last chance goes to the next line.
void TextLayout::Wrap() {
  const bool cuts = breakAt_ <= lineBegin_;
  const std::size_t next = cuts ? letters_.size() - 1 : breakAt_;
  if (next == lineBegin_) return;  // one letter is wider than a line
  complete_ &= !cuts;
  const float moved = letters_[next].x, end = pen_;
  EndLine(next, true);
  for (std::size_t i = next; i < letters_.size(); ++i) letters_[i].x -= moved;
  pen_ = end - moved;
}

}  // namespace engine::UI
