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

/// Returns how many lines the area and the limit allow; 0: not even one.
int RichText::CountLines() const {
  if (rectWidth < 1 || rectHeight < 1 || finalLineHeight_ < 1) return 0;
  const float most = std::min(static_cast<float>(rectHeight) / finalLineHeight_, 1000000.0f);
  return static_cast<int>((maxLines > 0 ? std::min(most, static_cast<float>(maxLines)) : most) + 0.01f);
}

/// Lays a text into lines, one token after the other.
class RichText::Wrapping {
 public:
  Wrapping(RichText& format, std::u16string_view text, int limit) : format_(format), text_(text), limit_(limit) {
    now_.height = static_cast<float>(format.fontSize);
  }

  Wrapped Run() {
    while (now_.at < text_.size() && Step()) continue;
    AddLine(now_);
    wrapped_.fits = now_.at == text_.size() || format_.maxLines > 0;
    return std::move(wrapped_);
  }

 private:
  /// How far the text has been read.
  struct Reader {
    std::size_t at = 0;
    float width = 0, height = 0;  // of the line, up to there
    Style style;
  };

  /// False when there is no line left for what comes.
  bool Step() {
    Style style = now_.style;
    const Token token = format_.Read(text_, now_.at, format_.encoding, style);
    if (token.kind == Token::Kind::LineEnd) {
      if (wrapped_.lineCount == limit_) return false;
      now_.at = token.end;
      AddLine(now_);
      BeginLine(token.end, style);
      return true;
    }
    FindWord(token);
    const float width = format_.WidthOf(token, now_.style);
    if (width > 0 && now_.width > 0 && now_.width + width > static_cast<float>(format_.rectWidth)) {
      if (wrapped_.lineCount == limit_) return false;
      BreakBefore(token);
    } else {
      Take(token, width, style);
    }
    return true;
  }

  /// Notes where a word begins: the line may end there. Codes in front of a word go with it.
  void FindWord(const Token& token) {
    if (token.kind == Token::Kind::Code && before_ == U' ' && !wordBegins_) {
      BeginWord();
      wordBegins_ = true;
    }
    if (!format_.isWrapLine || !IsSeen(token) || before_ == 0 || !engine::UI::MayBreak(before_, token.letter)) return;
    if (!std::exchange(wordBegins_, false)) BeginWord();
  }
  void BeginWord() {
    word_ = now_;
    word_.width -= blank_;
  }

  void BreakBefore(const Token& token) {
    const bool drops = token.letter == U' ';
    const Reader end = format_.isWrapLine && !drops && word_.at > begin_ ? word_ : now_;
    AddLine(end);
    EndLine(wrapped_.text);
    BeginLine(drops ? token.end : end.at, end.style);
  }

  void Take(const Token& token, float width, const Style& style) {
    now_.at = token.end;
    now_.width += width;
    now_.style = style;
    if (token.kind == Token::Kind::Symbol) {
      now_.height = std::max(now_.height, static_cast<float>(format_.symbol_.fixHeight()));
    }
    if (!IsSeen(token)) return;
    before_ = token.letter;
    blank_ = before_ == U' ' ? width : 0;
    wordBegins_ = false;
  }

  void AddLine(const Reader& end) {
    wrapped_.text += text_.substr(begin_, end.at - begin_);
    wrapped_.width = std::max(wrapped_.width, end.width);
    wrapped_.lineHeights.push_back((end.height + format_.spacingY) * format_.fontScale);
  }
  void BeginLine(std::size_t at, const Style& style) {
    ++wrapped_.lineCount;
    now_ = {at, 0, static_cast<float>(format_.fontSize), style};
    begin_ = word_.at = at;
    before_ = 0;
    blank_ = 0;
    wordBegins_ = false;
  }

  static bool IsSeen(const Token& token) {
    return token.kind == Token::Kind::Letter || token.kind == Token::Kind::Symbol || token.kind == Token::Kind::Tab;
  }

  RichText& format_;
  const std::u16string_view text_;
  const int limit_;  // of lines
  Wrapped wrapped_;
  Reader now_, word_;        // the second one where the last word of the line began
  std::size_t begin_ = 0;    // of the line
  char32_t before_ = 0;      // the last letter
  float blank_ = 0;          // its width, when it was a blank
  bool wordBegins_ = false;  // with the codes that came last
};

RichText::Wrapped RichText::WrapText(std::u16string_view text) {
  const int limit = CountLines();
  if (limit < 1) {
    Wrapped nothing;
    nothing.lineHeights = {finalLineHeight_};
    return nothing;
  }
  return Wrapping(*this, text.empty() ? u" " : text, limit).Run();
}
