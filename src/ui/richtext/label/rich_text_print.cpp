/*
 * Places a text that already has its line ends, and makes quads, cells, a caret or a selection of
 * it. Walk reads the tokens, hands each with its pen to a callback and then moves the pen on;
 * Print draws in that callback, while PrintCharacterPositions collects the cells from which caret
 * and selection are built. The shift of a centred or right text is known only after the widest
 * line, so Walk returns it and its callers move their results afterwards.
 */
#include "engine/ui/letter_quads.h"
#include "ui/richtext/label/rich_text.h"
#include "ui/richtext/utf16.h"

using engine::Color;
using engine::Vector2;
using engine::Vector4;
using engine::UI::Shape;

namespace {

Color Times(Color a, Color b) {
  return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}
/// Moves the points from one on.
void MoveRight(Shape& shape, std::size_t from, float way) {
  for (std::size_t i = from; i < shape.points.size(); ++i) shape.points[i].x += way;
}

}  // namespace

void RichText::Prepare(std::u16string_view text) {
  if (!dynamicFont || finalSize_ < 1) return;
  const float size = static_cast<float>(finalSize_) * pixelDensity * fontScale;
  const int pixels = engine::UI::LetterQuads::PixelsOf(size);
  for (std::size_t i = 0; i < text.size();) {
    const richtext::Character character = richtext::CharacterAt(text, i);
    if (character.code > U' ') dynamicFont->Find(character.code, pixels);
    i += character.units;
  }
}

template <class See>
float RichText::Walk(std::u16string_view text, const std::vector<float>& lineHeights, bool codes, Style& style,
                     See&& see) {
  std::size_t line = 0;
  float widest = 0;
  Pen pen;
  const auto beginLine = [&] {
    pen.x = 0;
    // Still the height of the line before, and 0 at the first call, so the first line starts at 0.
    pen.line += pen.lineHeight;
    pen.lineHeight = line < lineHeights.size() ? lineHeights[line] : finalLineHeight_;
    // With a line height of 30 and finalLineHeight_ 18 the letters start 6 below the top of the
    // line.
    pen.letters = pen.line + (pen.lineHeight - finalLineHeight_) / 2;  // in the middle of what symbols have raised
    ++line;
  };
  beginLine();
  for (std::size_t at = 0; at < text.size();) {
    const Token token = Read(text, at, codes, style);
    // The callback must come between Read and the step to the right: the style already has the
    // code applied, symbol_ still holds this token's picture, and the pen stands at its left edge.
    see(token, at, pen);
    pen.x += WidthOf(token, style);
    widest = std::max(widest, pen.x);
    if (token.kind == Token::Kind::LineEnd) beginLine();
    at = token.end;
  }

  if (alignment == Alignment::Left) return 0;
  const float width = widest - finalSpacingX_, free = static_cast<float>(rectWidth) - width;
  if (alignment == Alignment::Right) return std::max(free, 0.0f);
  // Keeps the shift steady at fontScale 1: in an area of 100, a width of 40 gives 30 and a width
  // of 41 gives 59 / 2 + 0.5 = 30 too. In an area of 101 both give 30.5.
  const bool uneven = (std::lround(free) ^ std::lround(static_cast<float>(rectWidth))) & 1;
  return std::max(free / 2, 0.0f) + (uneven ? 0.5f / fontScale : 0);
}

void RichText::PrintLetter(char32_t letter, const Pen& pen, const Style& style, Color color, Shape& shape) const {
  static constexpr Vector2 kPlain[] = {{}}, kBold[] = {{-0.5f, 0}, {0.5f, 0}, {0, -0.5f}, {0, 0.5f}};
  const float line = static_cast<float>(finalSize_) * pixelDensity * fontScale;
  const float smaller = style.sub == 0 ? 1 : 0.75f, size = line * smaller;
  const float lowered = style.sub == 0 ? 0 : line * (style.sub == 1 ? 0.4f : -0.05f);
  engine::UI::LetterQuads quads(*dynamicFont, size, shape);
  const Vector2 at{quads.Whole(pen.x), quads.Whole(-pen.letters - baseline_ * smaller - lowered)};
  const bool bold = style.bold || fontStyle == FontStyle::Bold || fontStyle == FontStyle::BoldAndItalic;
  // Relies on the order of FontStyle, where Italic and BoldAndItalic come last.
  const bool italic = style.italic || fontStyle >= FontStyle::Italic;
  quads.Add(letter, at, bold ? std::span<const Vector2>(kBold) : kPlain, italic, [&](float y) {
    if (!gradient) return engine::ToBytes(color);
    // The share is 1 at y = -pen.letters, which gives gradientTop, and 0 one line size further
    // down.
    return engine::ToBytes(Times(color, Lerp(gradientBottom, gradientTop, (line + y + pen.letters) / line)));
  });
  if (!style.underline && !style.strike) return;
  const float share = style.strike ? 0.5f : 1, low = quads.Whole(at.y + (style.strike ? size / 4 : -size / 8));
  const Color lighter{color.r * share, color.g * share, color.b * share, color.a * 0.75f};
  // At normal size the next letter begins here, so the rules of neighbours meet without a gap.
  const float right = quads.Whole(pen.x + GetGlyphWidth(letter) * smaller + finalSpacingX_);
  quads.AddRule(at.x, right, low, [&](float y) { return engine::ToBytes(y > low ? lighter : color); });
}

void RichText::Print(std::u16string_view text, const std::vector<float>& lineHeights, Shape& shape,
                     std::vector<FaceSyn>& faces) {
  faces.clear();
  if (lineHeights.empty() || text.empty() || !dynamicFont || finalSize_ < 1) return;
  Prepare(text);
  std::vector<Color> colors{{1, 1, 1, 1}};
  Style style;
  style.colors = &colors;
  Color color = tint;
  const std::size_t first = shape.points.size();
  const float way = Walk(text, lineHeights, true, style, [&](const Token& token, std::size_t, const Pen& pen) {
    if (token.kind == Token::Kind::Code) {
      // No code pops the white at the bottom, so a size of 1 means that no colour is open. An open
      // one replaces the tint, alpha included.
      color = colors.size() == 1 ? Times(tint, colors[0]) : colors.back();
    } else if (token.kind == Token::Kind::Symbol) {
      const auto width = static_cast<float>(symbol_.fixWidth()), height = static_cast<float>(symbol_.fixHeight());
      const float left = pen.x + static_cast<float>(symbol_.offsetX());
      // Centres the picture on the letters and lifts it by 1: with height 30 and fontSize 16 it
      // reaches from 8 above pen.letters to 22 below.
      const float top = -pen.letters + (height - static_cast<float>(fontSize)) / 2 + 1;
      faces.push_back({symbol_.spriteName, {left, top - height, left + width, top}});
    } else if (token.kind == Token::Kind::Letter && (token.letter != U' ' || style.underline || style.strike)) {
      // Blanks come here just when underlined or struck, so that the rule runs on between words.
      if (dynamicFont->Advance(token.letter) > 0) PrintLetter(token.letter, pen, style, color, shape);
    }
  });
  if (way == 0) return;
  MoveRight(shape, first, way);
  for (FaceSyn& face : faces) face.sides.x += way, face.sides.z += way;
}

std::vector<RichText::Cell> RichText::PrintCharacterPositions(std::u16string_view text,
                                                              const std::vector<float>& lineHeights) {
  std::vector<Cell> cells;
  Style style;
  const float way = Walk(text.empty() ? u" " : text, lineHeights, encoding, style,
                         [&](const Token& token, std::size_t at, const Pen& pen) {
                           // A line end passes and gets a cell without width, which gives the
                           // caret a place there.
                           if (token.kind == Token::Kind::Code || token.kind == Token::Kind::Nothing) return;
                           cells.push_back({pen.x, pen.x + WidthOf(token, style), -pen.line, -pen.line - pen.lineHeight,
                                            static_cast<int>(at) + 1});
                         });
  for (Cell& cell : cells) cell.left += way, cell.right += way;
  return cells;
}

const RichText::Cell* RichText::GetClosestCharacter(const std::vector<Cell>& cells, Vector2 point) {
  const Cell* best = nullptr;
  float bestX = 0, bestY = 0;
  for (const Cell& cell : cells) {
    const float y = std::abs(point.y - (cell.top + cell.bottom) / 2);
    const float x = std::min(std::abs(point.x - cell.left), std::abs(point.x - cell.right));
    // The line decides first, then the nearer edge. Cells of one line share top and bottom, so
    // their y is exactly equal; on a tie the earlier cell stays.
    if (best && (y > bestY || (y == bestY && x >= bestX))) continue;
    best = &cell;
    bestX = x;
    bestY = y;
  }
  return best;
}

void RichText::PrintCaretAndSelection(std::u16string_view text, const std::vector<float>& lineHeights, int start,
                                      int end, std::vector<Vector4>* caret, std::vector<Vector4>* highlight) {
  constexpr float kWidth = 2;  // of the caret, and of a selected end of a line
  const std::vector<Cell> cells = PrintCharacterPositions(text, lineHeights);
  if (cells.empty()) return;
  const auto [from, to] = std::minmax(start, end);
  for (const Cell& cell : cells) {
    const int at = cell.index - 1;
    // The range is half open: start 5 and end 2 select the units 2, 3 and 4.
    if (!highlight || at < from || at >= to) continue;
    const Vector4 sides{cell.left, cell.bottom, std::max(cell.right, cell.left + kWidth), cell.top};
    const bool goesOn = !highlight->empty() && highlight->back().z == sides.x && highlight->back().w == sides.w;
    goesOn ? void(highlight->back().z = sides.z) : highlight->push_back(sides);
  }
  if (!caret) return;
  // An index is one more than the cell's place, so this finds the first cell at or behind end,
  // even when end lies inside a code. For "ab" and end 2 there is none, and the caret goes to the
  // right of b.
  const auto found = std::ranges::find_if(cells, [&](const Cell& cell) { return cell.index > end; });
  const Cell& beside = found == cells.end() ? cells.back() : *found;
  const float x = found == cells.end() ? beside.right : beside.left;
  caret->push_back({x - kWidth / 2, beside.bottom, x + kWidth / 2, beside.top});
}

Vector2 RichText::CalculatePrintedSize(std::u16string_view text) {
  if (text.empty()) return {};
  Vector2 size{0, finalLineHeight_};
  Style style;
  float x = 0;
  for (std::size_t at = 0; at < text.size();) {
    const Token token = Read(text, at, encoding, style);
    const bool ends = token.kind == Token::Kind::LineEnd;
    x = ends ? 0 : x + WidthOf(token, style);
    size.x = std::max(size.x, x);
    if (ends) size.y += finalLineHeight_;
    at = token.end;
  }
  return size;
}

int RichText::CalculateOffsetToFit(std::u16string_view text) const {
  float left = static_cast<float>(rectWidth);
  if (rectWidth < 1) return 0;
  std::size_t from = text.size();
  while (from > 0) {
    const bool pair = from > 1 && richtext::CharacterAt(text, from - 2).units == 2;
    const std::size_t at = from - (pair ? 2 : 1);
    const float width = GetGlyphWidth(richtext::CharacterAt(text, at).code);
    left -= width > 0 ? width + finalSpacingX_ : 0;
    // from has not moved yet, so the letter that is too much stays out. With rectWidth 20 and
    // letters 8 wide without spacing, "abc" leaves 12, 4, then -4, and the result is 1.
    if (left < 0) break;
    from = at;
  }
  return static_cast<int>(from);
}
std::u16string RichText::GetEndOfLineThatFits(std::u16string_view text) const {
  return std::u16string(text.substr(static_cast<std::size_t>(CalculateOffsetToFit(text))));
}
