/*
 * Reads a text token by token and measures what it finds. Read tells control units, codes and
 * letters apart; for a bracket or # it asks ParseSymbol, which tries a picture, then the fixed
 * codes, then marks and colours, and changes the caller's Style. The details of a picture stay in
 * symbol_ and not in the token, so WidthOf must be asked about a token before the next one is
 * read. Widths rest on what Update works out, so it has to run first.
 */
#include "ui/richtext/label/rich_text.h"

#include "engine/ui/font.h"
#include "engine/ui/root.h"
#include "ui/richtext/utf16.h"

namespace {

using engine::Color;

constexpr Color kEventColor{0, 0.9f, 0.12f, 1}, kMarkedColor{1, 0, 0, 1};
constexpr char32_t kSymbolLetter = U'\uFFFC';  // a picture is part of the word that it touches

constexpr int HexDigit(char16_t unit) {
  if (unit >= u'0' && unit <= u'9') return unit - u'0';
  // Setting bit 0x20 folds capitals onto small letters: F, 0x46, becomes 0x66 and gives 15.
  // Callers must rule out the -1 before they calculate with the result.
  const int letter = unit | 0x20;
  return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : -1;
}
bool AreHexDigits(std::u16string_view text) {
  return std::ranges::all_of(text, [](char16_t unit) { return HexDigit(unit) >= 0; });
}
float Channel(std::u16string_view digits, std::size_t index) {
  return static_cast<float>(HexDigit(digits[2 * index]) * 16 + HexDigit(digits[2 * index + 1])) / 255;
}
bool IsDigit(char16_t unit) {
  return unit >= u'0' && unit <= u'9';
}
/// Whether the name of a picture may have it; names are in any script.
bool IsWordUnit(char16_t unit) {
  return IsDigit(unit) || (unit >= u'a' && unit <= u'z') || (unit >= u'A' && unit <= u'Z') || unit == u'_' ||
         unit >= 0x80;
}
/// "12", or "coin,30,24".
bool NamesSymbol(std::u16string_view text) {
  // all_of holds for an empty range, so without this ## would count as a picture.
  if (text.empty()) return false;
  if (std::ranges::all_of(text, IsDigit)) return true;
  const std::vector<std::u16string_view> parts = richtext::SplitAtCommas(text);
  return parts.size() == 3 && !parts[0].empty() && !parts[1].empty() && !parts[2].empty() &&
         std::ranges::all_of(parts[0], IsWordUnit) && std::ranges::all_of(parts[1], IsDigit) &&
         std::ranges::all_of(parts[2], IsDigit);
}

using Style = RichText::Style;

void PushColor(Style& style, Color color) {
  if (style.colors) style.colors->push_back(color);
}
void PopColor(Style& style) {
  // The bottom colour stays, so surplus [-] codes cannot empty a stack that began with one.
  if (style.colors && style.colors->size() > 1) style.colors->pop_back();
}

/// A code that always does the same.
struct StyleCode {
  std::u16string_view text;
  void (*apply)(Style& style);
};
constexpr StyleCode kStyleCodes[] = {
    {u"[-]", PopColor},
    {u"[b]", [](Style& style) { style.bold = true; }},
    {u"[/b]", [](Style& style) { style.bold = false; }},
    {u"[i]", [](Style& style) { style.italic = true; }},
    {u"[/i]", [](Style& style) { style.italic = false; }},
    {u"[u]", [](Style& style) { style.underline = true; }},
    {u"[/u]", [](Style& style) { style.underline = false; }},
    {u"[s]", [](Style& style) { style.strike = true; }},
    {u"[/s]", [](Style& style) { style.strike = false; }},
    {u"[sub]", [](Style& style) { style.sub = 1; }},
    {u"[sup]", [](Style& style) { style.sub = 2; }},
    {u"[/sub]", [](Style& style) { style.sub = 0; }},
    {u"[/sup]", [](Style& style) { style.sub = 0; }},
    {u"[/E]",
     [](Style& style) {
       // A link directly in front of another code pushed no colour and left inEvent unset; popping
       // without asking would take a colour that belongs to the text around it.
       if (std::exchange(style.inEvent, false)) PopColor(style);
       style.underline = false;
     }},
    {u"[/S]",
     [](Style& style) {
       PopColor(style);
       style.underline = false;
     }},
};

std::string Encode(Color color, int digits) {
  const engine::Color32 bytes = engine::ToBytes(color);
  char text[9];
  std::snprintf(text, sizeof text, "%02X%02X%02X%02X", bytes.r, bytes.g, bytes.b, bytes.a);
  return std::string(text, static_cast<std::size_t>(digits));
}

}  // namespace

Color RichText::ParseColor(std::u16string_view digits) {
  return {Channel(digits, 0), Channel(digits, 1), Channel(digits, 2), 1};
}
Color RichText::ParseColor32(std::u16string_view digits) {
  return {Channel(digits, 0), Channel(digits, 1), Channel(digits, 2), Channel(digits, 3)};
}
std::string RichText::EncodeColor(Color color) {
  return Encode(color, 6);
}
std::string RichText::EncodeColor32(Color color) {
  return Encode(color, 8);
}

void RichText::Update(bool request) {
  // With fontSize 16 and pixelDensity 0.5 the font is asked for 32 pixels; GetGlyphWidth
  // multiplies by the density to come back.
  finalSize_ = static_cast<int>(std::nearbyint(static_cast<float>(fontSize) / pixelDensity));
  finalSpacingX_ = spacingX * fontScale;
  finalLineHeight_ = (static_cast<float>(fontSize) + spacingY) * fontScale;
  if (!dynamicFont || !request || finalSize_ < 1) return;
  // A bracket is as high as letters reach in both directions: it stands in the middle of the line.
  const engine::UI::Font::Glyph& bracket = dynamicFont->Find(U')', finalSize_);
  const auto top = static_cast<float>(bracket.bottom + bracket.height), foot = static_cast<float>(bracket.bottom);
  // Shares what the bracket leaves free between above and below. With size 20, bottom -4 and
  // height 18, top is 14 and the baseline 14 + (20 - 14 - 4) / 2 = 15: 1 stays free on either
  // side.
  baseline_ = std::nearbyint(top + (static_cast<float>(finalSize_) - top + foot) * 0.5f) * pixelDensity * fontScale;
}

float RichText::GetGlyphWidth(char32_t character) const {
  if (!dynamicFont) return 0;
  // Rounded in font pixels first and again after scaling: 0.53 * 16 = 8.48 becomes 8, and with
  // fontScale 1.5 the width is 12.
  const float advance = std::nearbyint(dynamicFont->Advance(character) * static_cast<float>(finalSize_));
  return std::nearbyint(fontScale * advance * pixelDensity);
}

bool RichText::MatchSymbol(std::u16string_view text, std::size_t index) {
  // Cleared ahead of the checks that return early, so that an earlier picture is not taken for one
  // found here.
  if (symbol_.hasSymbol()) symbol_.SetHasSymbol(false);
  if (index + 2 >= text.size() || !faceAtlas || text[index] != u'#') return false;
  const std::size_t close = text.find(u'#', index + 1);
  if (close == text.npos) return false;
  const std::u16string_view name = text.substr(index + 1, close - index - 1);
  if (!NamesSymbol(name)) return false;
  const std::vector<std::u16string_view> parts = richtext::SplitAtCommas(name);
  symbol_.SetHasSymbol(true);
  symbol_.spriteName = richtext::ToUtf8(parts[0]);
  if (!symbol_.Validate(faceAtlas, parts)) return false;
  symbol_.length = static_cast<int>(close + 1 - index);
  return true;
}

RichText::ParseSymbolRet RichText::ParseSymbol(std::u16string_view text, std::size_t& index) {
  Style style;
  return ParseSymbol(text, index, style);
}
RichText::ParseSymbolRet RichText::ParseSymbol(std::u16string_view text, std::size_t& index, Style& style) {
  if (MatchSymbol(text, index)) {
    index += static_cast<std::size_t>(symbol_.length);
    return ParseSymbolRet::AtlasSprite;
  }
  const std::u16string_view rest = text.substr(std::min(index, text.size()));
  if (rest.size() < 3 || rest[0] != u'[') return ParseSymbolRet::None;
  for (const StyleCode& code : kStyleCodes) {
    if (!rest.starts_with(code.text)) continue;
    code.apply(style);
    index += code.text.size();
    return ParseSymbolRet::FontStyle;
  }
  // Counts the whole remaining text, not the code: [E=] at the very end stays text, but with a
  // letter behind it goes on to ParseMark.
  if (rest.size() < 5) return ParseSymbolRet::None;
  if (rest.starts_with(u"[E=") || rest.starts_with(u"[S=")) return ParseMark(text, index, style);
  return ParseColorCode(text, index, style);
}

/// "[E=...]" begins a link, "[S=...]" a marked segment.
RichText::ParseSymbolRet RichText::ParseMark(std::u16string_view text, std::size_t& index, Style& style) {
  const bool isLink = text[index + 1] == u'E';
  const std::size_t close = text.find(u']', index);
  // An unclosed link swallows the rest of the text as one code. An unclosed mark moves the index
  // just as far but reports None; StripSymbols then goes back to the bracket, while Read keeps the
  // end.
  if (close == text.npos) {
    index = text.size();
    return isLink ? ParseSymbolRet::FontStyle : ParseSymbolRet::None;
  }
  index = close + 1;
  if (!isLink) {
    PushColor(style, kMarkedColor);
  } else if (index < text.size() && text[index] != u'[') {  // what begins with another code is no link
    PushColor(style, kEventColor);
    style.inEvent = style.underline = true;
  }
  return ParseSymbolRet::FontStyle;
}

RichText::ParseSymbolRet RichText::ParseColorCode(std::u16string_view text, std::size_t& index, Style& style) {
  // The short form needs ] at the eighth place. In an eight-digit code a digit stands there, so
  // the loop goes on to the long form. substr stops at the end of the text, hence the check of the
  // size.
  for (const std::size_t digits : {6u, 8u}) {
    const std::u16string_view code = text.substr(index, digits + 2);
    if (code.size() < digits + 2 || code.back() != u']') continue;
    if (!AreHexDigits(code.substr(1, digits))) return ParseSymbolRet::None;
    Color color = digits == 6 ? ParseColor(code.substr(1)) : ParseColor32(code.substr(1));
    // Six digits say nothing of alpha, so the one in force goes on: after [ff000080] the code
    // [00ff00] is green with alpha 128 / 255.
    if (digits == 6 && style.colors && !style.colors->empty()) color.a = style.colors->back().a;
    if (style.colors) style.colors->push_back(color);
    index += code.size();
    return ParseSymbolRet::FontStyle;
  }
  return ParseSymbolRet::None;
}

std::u16string RichText::StripSymbols(std::u16string_view text) {
  std::u16string plain;
  for (std::size_t i = 0; i < text.size();) {
    const std::size_t from = i;
    if (text[i] == u'[' && ParseSymbol(text, i) != ParseSymbolRet::None) continue;
    plain += text[i = from];
    ++i;
  }
  return plain;
}

RichText::Token RichText::Read(std::u16string_view text, std::size_t at, bool codes, Style& style) {
  using Kind = Token::Kind;
  const char16_t unit = text[at];
  const bool escape = unit == u'\\' && at + 1 < text.size();
  // escape adds 1 when a backslash and a letter stand for the control unit. A tab carries a blank
  // as its letter, so wrapping can drop it at the end of a line like one.
  if (unit == u'\t' || (escape && text[at + 1] == u't')) return {Kind::Tab, at + 1 + escape, U' '};
  if (unit == u'\n' || (escape && text[at + 1] == u'n')) return {Kind::LineEnd, at + 1 + escape};
  if (unit < u' ') return {Kind::Nothing, at + 1};
  std::size_t end = at;
  if (codes && (unit == u'[' || unit == u'#')) {
    const ParseSymbolRet found = ParseSymbol(text, end, style);
    if (found == ParseSymbolRet::FontStyle) return {Kind::Code, end};
    if (found == ParseSymbolRet::AtlasSprite) return {Kind::Symbol, end, kSymbolLetter};
  }
  const richtext::Character character = richtext::CharacterAt(text, at);
  // ParseSymbol may have moved end without finding a code; taking the larger one keeps that, and
  // still gets on by one character at least.
  return {Kind::Letter, std::max(end, at + character.units), character.code};
}

float RichText::WidthOf(const Token& token, const Style& style) const {
  if (token.kind == Token::Kind::Tab) return static_cast<float>(2 * finalSize_);
  if (token.kind == Token::Kind::Symbol) return finalSpacingX_ + static_cast<float>(symbol_.fixAdvance());
  const float width = token.kind == Token::Kind::Letter ? GetGlyphWidth(token.letter) : 0;
  // Letters without a width get no spacing either. Lowered and raised ones shrink together with
  // their spacing: (8 + 2) * 0.75 = 7.5.
  return width == 0 ? 0 : (width + finalSpacingX_) * (style.sub == 0 ? 1 : 0.75f);
}
