#include "engine/ui/line_breaks.h"
#include "ui/richtext/label/rich_text.h"

namespace {

/// The blank at which a line ends becomes its end.
void EndLine(std::u16string& text) {
  if (text.size() > 1 && text.back() == u' ') {
    text.back() = u'\n';
  } else {
    text += u'\n';
  }
}

}  // namespace

/// As many as the area and the limit allow; 0: not even one.
int RichText::CountLines() const {
  if (rectWidth < 1 || rectHeight < 1 || finalLineHeight_ < 1) return 0;
  const float most = std::min(static_cast<float>(rectHeight) / finalLineHeight_, 1000000.0f);
  return static_cast<int>((maxLines > 0 ? std::min(most, static_cast<float>(maxLines)) : most) + 0.01f);
}

RichText::Wrapped RichText::WrapText(std::u16string_view text) {
  using Kind = Token::Kind;
  Wrapped wrapped;
  const int limit = CountLines();
  if (limit < 1) {
    wrapped.lineHeights = {finalLineHeight_};
    return wrapped;
  }
  if (text.empty()) text = u" ";

  /// How far the text has been read.
  struct Reader {
    std::size_t at = 0;
    float width = 0, height = 0;  // of the line, up to there
    Style style;
  };
  Reader reader, word;    // the second one where the last word of the line began
  std::size_t begin = 0;  // of the line
  char32_t before = 0;
  float blank = 0;  // the width of the last letter when it was one
  bool wordBegins = false;
  reader.height = static_cast<float>(fontSize);

  const auto addLine = [&](const Reader& end) {
    wrapped.text += text.substr(begin, end.at - begin);
    wrapped.width = std::max(wrapped.width, end.width);
    wrapped.lineHeights.push_back((end.height + spacingY) * fontScale);
  };
  const auto beginLine = [&](std::size_t at, const Style& style) {
    ++wrapped.lineCount;
    reader = {at, 0, static_cast<float>(fontSize), style};
    begin = word.at = at;
    before = 0;
    blank = 0;
    wordBegins = false;
  };

  while (reader.at < text.size()) {
    Style style = reader.style;
    const Token token = Read(text, reader.at, encoding, style);
    if (token.kind == Kind::LineEnd) {
      if (wrapped.lineCount == limit) break;
      reader.at = token.end;
      addLine(reader);
      beginLine(token.end, style);
      continue;
    }
    // Codes in front of a word go with it.
    if (token.kind == Kind::Code && before == U' ' && !wordBegins) {
      word = reader;
      word.width -= blank;
      wordBegins = true;
    }
    const bool seen = token.kind == Kind::Letter || token.kind == Kind::Symbol;
    if (isWrapLine && seen && before != 0 && engine::UI::MayBreak(before, token.letter)) {
      if (!std::exchange(wordBegins, false)) {
        word = reader;
        word.width -= blank;
      }
    }
    const float width = WidthOf(token, reader.style);
    if (width > 0 && reader.width > 0 && reader.width + width > static_cast<float>(rectWidth)) {
      if (wrapped.lineCount == limit) break;
      const bool drops = token.letter == U' ';
      const Reader end = isWrapLine && !drops && word.at > begin ? word : reader;
      addLine(end);
      EndLine(wrapped.text);
      beginLine(drops ? token.end : end.at, end.style);
      continue;
    }
    reader.at = token.end;
    reader.width += width;
    reader.style = style;
    if (token.kind == Kind::Symbol) {
      reader.height = std::max(reader.height, static_cast<float>(symbol_.fixHeight()));
    }
    if (!seen) continue;
    before = token.letter;
    blank = before == U' ' ? width : 0;
    wordBegins = false;
  }
  addLine(reader);
  wrapped.fits = reader.at == text.size() || maxLines > 0;
  return wrapped;
}
