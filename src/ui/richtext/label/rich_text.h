#pragma once

#include <string>
#include <vector>

#include "engine/graphics/mesh.h"
#include "engine/ui/shape.h"
#include "ui/richtext/label/atlas_symbol.h"

namespace engine::UI {
class Atlas;
class Font;
}  // namespace engine::UI

/// Measures, wraps and prints texts with codes in them: [b], [i], [u], [s], [sub] and [sup] until [/b] and so on;
/// [ff8000] a colour until [-]; [E=3,7]a link[/E], [S=any]marked[/S], and pictures of an atlas, #5# or #coin,30,24#.
/// One printer serves all labels: each writes its settings into it, calls Update, and then what it needs. Positions in
/// texts count 16-bit units.
class RichText {
 public:
  enum class ParseSymbolRet { None = 1, FontStyle, AtlasSprite };
  enum class SymbolStyle { None, Uncolored, Colored };
  enum class FontStyle { Normal, Bold, Italic, BoldAndItalic };
  enum class Alignment { Left, Center, Right };

  engine::UI::Font* dynamicFont = nullptr;       // none: nothing has a width, and nothing is printed
  const engine::UI::Atlas* faceAtlas = nullptr;  // none: # stays #
  int fontSize = 16;
  float fontScale = 1;
  float pixelDensity = 1;
  FontStyle fontStyle = FontStyle::Normal;
  Alignment alignment = Alignment::Left;
  engine::Color tint{1, 1, 1, 1};
  int rectWidth = 1000000, rectHeight = 1000000;
  int maxLines = 0;  // 0: any number
  bool gradient = false;
  engine::Color gradientBottom{1, 1, 1, 1}, gradientTop{1, 1, 1, 1};
  bool isWrapLine = false;  // lines end between words; else anywhere
  bool encoding = false;    // whether codes take no room; they are never printed
  float spacingX = 0, spacingY = 0;

  /// Works out what follows from the settings above; call it after any change. The baseline is only needed to print.
  void Update(bool request = true);
  float finalLineHeight() const { return finalLineHeight_; }
  /// Draws the letters before any is placed.
  void Prepare(std::u16string_view text);
  float GetGlyphWidth(char32_t character) const;

  /// What codes have changed so far.
  struct Style {
    int sub = 0;  // 1 lower, 2 higher
    bool bold = false, italic = false, underline = false, strike = false;
    bool inEvent = false;
    std::vector<engine::Color>* colors = nullptr;  // the last one counts; none: colours are not followed
  };
  /// Moves `index` behind what it finds there.
  ParseSymbolRet ParseSymbol(std::u16string_view text, std::size_t& index, Style& style);
  ParseSymbolRet ParseSymbol(std::u16string_view text, std::size_t& index);
  /// Returns the one that was found last; it has none after anything else.
  const AtlasSymbol& symbol() const { return symbol_; }
  std::u16string StripSymbols(std::u16string_view text);
  static engine::Color ParseColor(std::u16string_view digits);    // six
  static engine::Color ParseColor32(std::u16string_view digits);  // eight
  static std::string EncodeColor(engine::Color color);
  static std::string EncodeColor32(engine::Color color);

  struct Wrapped {
    std::u16string text;  // with the ends of its lines
    int lineCount = 1;
    float width = 0;  // of the widest line
    std::vector<float> lineHeights;
    bool fits = false;  // all of it, or all that the limit of lines allows
  };
  /// Symbols raise their lines. What is too long for the area is left out.
  Wrapped WrapText(std::u16string_view text);

  /// A picture that the label's assist draws.
  struct FaceSyn {
    std::string faceName;
    engine::Vector4 sides;  // as the printed quads
  };
  /// Appends quads, from the upper left corner of the text down, in colours that are not multiplied by their alpha.
  /// Centred and right texts move as one block.
  void Print(std::u16string_view text, const std::vector<float>& lineHeights, engine::UI::Shape& shape,
             std::vector<FaceSyn>& faces);

  /// The place of a letter or symbol as printed.
  struct Cell {
    float left = 0, right = 0, top = 0, bottom = 0;
    int index = 0;  // behind its first unit in the text
  };
  std::vector<Cell> PrintCharacterPositions(std::u16string_view text, const std::vector<float>& lineHeights);
  /// Returns the cell whose edge is nearest to a point, on the nearest line. Null without any.
  static const Cell* GetClosestCharacter(const std::vector<Cell>& cells, engine::Vector2 point);
  /// Appends a line before a character, and what lies behind the text from there to another one.
  void PrintCaretAndSelection(std::u16string_view text, const std::vector<float>& lineHeights, int start, int end,
                              std::vector<engine::Vector4>* caret, std::vector<engine::Vector4>* highlight);

  engine::Vector2 CalculatePrintedSize(std::u16string_view text);
  /// Returns the first unit from which the rest fits on one line; codes count as text.
  int CalculateOffsetToFit(std::u16string_view text) const;
  std::u16string GetEndOfLineThatFits(std::u16string_view text) const;

 private:
  /// What stands at a place of a text.
  struct Token {
    enum class Kind { Letter, Symbol, Code, Tab, LineEnd, Nothing } kind = Kind::Nothing;
    std::size_t end = 0;  // where the next one begins
    char32_t letter = 0;
  };
  /// Where a token is printed: x from the left, the others down from the top.
  struct Pen {
    float x = 0, letters = 0, line = 0, lineHeight = 0;
  };
  Token Read(std::u16string_view text, std::size_t at, bool codes, Style& style);
  bool MatchSymbol(std::u16string_view text, std::size_t index);
  static ParseSymbolRet ParseMark(std::u16string_view text, std::size_t& index, Style& style);
  static ParseSymbolRet ParseColorCode(std::u16string_view text, std::size_t& index, Style& style);
  float WidthOf(const Token& token, const Style& style) const;
  int CountLines() const;
  class Wrapping;
  /// Calls see(token, its place in the text, pen) one after the other. Returns how far the text must move to the right.
  template <class See>
  float Walk(std::u16string_view text, const std::vector<float>& lineHeights, bool codes, Style& style, See&& see);
  void PrintLetter(char32_t letter, const Pen& pen, const Style& style, engine::Color color,
                   engine::UI::Shape& shape) const;

  int finalSize_ = 0;  // pixels, as asked of the font
  float finalSpacingX_ = 0, finalLineHeight_ = 0;
  float baseline_ = 0;  // below the top of the letters
  AtlasSymbol symbol_;
};
