#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace engine::UI {

class Font;

/// How a text is to be set. All lengths in units.
struct TextFormat {
  Font* font = nullptr;
  float size = 24;   // of the letters
  Vector2 spacing;   // added between letters and between lines
  float width = 0;   // at which lines are wrapped; 0: never
  int maxLines = 0;  // 0: any number
  bool tags = true;  // see below
  bool kerning = true;
};

/// A text in lines, from its upper left corner. Chinese may be wrapped anywhere, other texts between words. Tags change
/// what follows: [ff8000] the colour until [-]; [b], [i], [u], [s] bold, slanted, underlined and struck through until
/// [/b] and so on; [url=shop]text[/url] is a link.
class TextLayout {
 public:
  struct Style {
    bool colored = false, bold = false, italic = false, underlined = false, struck = false;
    Color color;
    std::string_view link;  // in the text; empty: none

    friend bool operator==(const Style&, const Style&) = default;
  };
  struct Letter {
    char32_t character = 0;
    std::uint32_t at = 0;     // the first byte in the text
    std::uint32_t style = 0;  // in styles()
    float x = 0, advance = 0;
  };
  struct Line {
    std::size_t begin = 0, end = 0;  // of its letters
    float width = 0;                 // without the spaces at its end when it was wrapped there
    bool wrapped = false;            // it goes on in the next one
  };

  /// The text must stay as it is while this lives.
  TextLayout(std::string_view text, const TextFormat& format);

  const std::vector<Letter>& letters() const { return letters_; }
  const std::vector<Line>& lines() const { return lines_; }
  const std::vector<Style>& styles() const { return styles_; }
  float lineHeight() const { return lineHeight_; }
  Vector2 size() const { return size_; }
  /// Whether no line was left out, and no word had to be cut.
  bool complete() const { return complete_; }

  /// Takes a tag off the text and applies it; false when it does not begin with one.
  static bool TakeTag(std::string_view& text, Style& style);

 private:
  void AddLetter(char32_t character, std::size_t at, const TextFormat& format);
  void EndLine(std::size_t end, bool wrapped);
  void Wrap();

  std::vector<Letter> letters_;
  std::vector<Line> lines_;
  std::vector<Style> styles_{1};
  float lineHeight_ = 0, pen_ = 0;
  std::size_t lineBegin_ = 0, breakAt_ = 0;  // letters; a line may end before the second
  Vector2 size_;
  bool complete_ = true;
};

}  // namespace engine::UI
