/*
 * Renders a core::Value tree as JSON, appending everything to one string. Write picks the form by
 * the value's kind and comes back to itself through WriteAll for the items of lists and maps, so
 * the depth of the value is the depth of the recursion. Texts and map keys pass through
 * JsonStringEscaper::Escape, which leaves only ASCII in the output. A kind without a JSON form, or
 * a map key that is not text, throws, and Stringify's half-written string is then lost.
 */
#include "rpc/json_stringify.h"

#include <charconv>

#include "core/date_time.h"
#include "core/utf8.h"

namespace com::zemo::common {
namespace {

using core::Value;
using Kind = Value::Kind;

/// What follows the backslash for a character that has a short escape, 'u' for other controls and 127, 0 for the rest.
constexpr std::array<char, 128> kEscapes = [] {
  std::array<char, 128> escapes{};
  for (int i = 0; i < 32; ++i) escapes[i] = 'u';
  escapes[127] = 'u';
  // These entries replace the 'u' that the loop has just stored for the same controls, so they
  // must come after it.
  escapes['\b'] = 'b';
  escapes['\t'] = 't';
  escapes['\n'] = 'n';
  escapes['\f'] = 'f';
  escapes['\r'] = 'r';
  escapes['"'] = '"';
  escapes['\\'] = '\\';
  return escapes;
}();

bool IsPlain(char character) {
  // The sign test has to come first: a byte from 0x80 on is negative here and would index past the
  // table's 128 entries.
  return static_cast<signed char>(character) >= 0 && !kEscapes[static_cast<std::size_t>(character)];
}

void EscapeUnit(std::string& out, char32_t unit) {
  static constexpr char kDigits[] = "0123456789abcdef";
  const char text[] = {
      '\\', 'u', kDigits[unit >> 12], kDigits[unit >> 8 & 15], kDigits[unit >> 4 & 15], kDigits[unit & 15]};
  out.append(text, sizeof text);
}

template <class T>
void WriteNumber(std::string& out, T number) {
  char text[32];
  out.append(text, std::to_chars(text, text + sizeof text, number).ptr);
}
template <class T>
void WriteFloat(std::string& out, T number, int digits) {
  if (std::isnan(number)) {
    out += "NaN";
    return;
  }
  if (std::isinf(number)) {
    out += number > 0 ? "Infinity" : "-Infinity";
    return;
  }
  // The digits are significant ones, and trailing zeros are dropped: 0.1f with 7 digits gives 0.1.
  // The longest result for 15 digits takes 22 characters, so the buffer suffices.
  char text[32];
  out.append(text, std::to_chars(text, text + sizeof text, number, std::chars_format::general, digits).ptr);
}

void WriteText(std::string& out, std::string_view text) {
  out.push_back('"');
  JsonStringEscaper::Escape(out, text);
  out.push_back('"');
}

void WriteTime(std::string& out, core::Time time) {
  // The text shows local time in whole seconds and carries no zone.
  const core::DateParts parts = core::PartsOf(core::LocalTime(time.time_since_epoch()));
  char text[32];
  std::snprintf(text, sizeof text, "\"%04d-%02d-%02d %02d:%02d:%02d\"", parts.year, parts.month, parts.day, parts.hour,
                parts.minute, parts.second);
  out += text;
}

/// `items` between the brackets, with commas; `write` writes one.
template <class Items, class Write>
void WriteAll(std::string& out, const char* brackets, const Items& items, Write&& write) {
  out.push_back(brackets[0]);
  bool first = true;
  for (const auto& item : items) {
    if (!std::exchange(first, false)) out.push_back(',');
    write(item);
  }
  out.push_back(brackets[1]);
}

void Write(std::string& out, const Value& value) {
  switch (value.kind()) {
    case Kind::Nil:
      out += "null";
      return;
    case Kind::Bool:
      out += value.boolean() ? "true" : "false";
      return;
    case Kind::Char:
      // A character is written as its number: u'A' gives 65.
      return WriteNumber(out, std::uint16_t{*value.Exact<char16_t>()});
    // Kept apart from the other integers, since values above INT64_MAX do not fit the int64_t they
    // share.
    case Kind::UInt64:
      return WriteNumber(out, *value.Exact<std::uint64_t>());
    case Kind::Int8:
    case Kind::Int16:
    case Kind::Int32:
    case Kind::Int64:
    case Kind::UInt8:
    case Kind::UInt16:
    case Kind::UInt32:
      return WriteNumber(out, value.To<std::int64_t>());
    case Kind::Float:
      return WriteFloat(out, *value.Exact<float>(), 7);
    case Kind::Double:
      return WriteFloat(out, *value.Exact<double>(), 15);
    case Kind::Time:
      return WriteTime(out, *value.Exact<core::Time>());
    case Kind::Text:
      return WriteText(out, value.text());
    case Kind::Bytes:
      // Without the cast, a byte such as 0xff could come out as -1 instead of 255 where char is
      // signed.
      return WriteAll(out, "[]", value.bytes(), [&](char byte) { WriteNumber(out, static_cast<std::uint8_t>(byte)); });
    case Kind::List:
      return WriteAll(out, "[]", value.list(), [&](const Value& item) { Write(out, item); });
    case Kind::Map:
      return WriteAll(out, "{}", value.map(), [&](const core::Map::Entry& entry) {
        if (!entry.first.isText()) throw UnsupportedTypeException::DictionaryKey(entry.first);
        WriteText(out, entry.first.text());
        out.push_back(':');
        Write(out, entry.second);
      });
    case Kind::Object:
    case Kind::Function:
    case Kind::Foreign:
      break;
  }
  throw UnsupportedTypeException::Create(value);
}

}  // namespace

void JsonStringEscaper::Escape(std::string& out, std::string_view text) {
  while (true) {
    // Each round copies the longest run that needs no escape, then handles one character.
    // TakeCharacter has to shorten the text, or the loop would not end.
    std::size_t plain = 0;
    while (plain < text.size() && IsPlain(text[plain])) ++plain;
    out.append(text, 0, plain);
    text.remove_prefix(plain);
    if (text.empty()) return;
    const char32_t character = core::TakeCharacter(text);
    if (character >= 0x10000) {
      // Characters beyond 16 bits become a surrogate pair. 0xD7C0 is 0xD800 less 0x10000 >> 10,
      // which saves a subtraction: U+1F600 gives D7C0 + 7D = D83D and DC00 + 200 = DE00.
      EscapeUnit(out, 0xD7C0 + (character >> 10));
      EscapeUnit(out, 0xDC00 + (character & 0x3FF));
    } else if (character >= 128 || kEscapes[character] == 'u') {
      EscapeUnit(out, character);
    } else {
      out.push_back('\\');
      out.push_back(kEscapes[character]);
    }
  }
}

std::string JsonStringify::Stringify(const core::Value& value) {
  std::string text;
  Write(text, value);
  return text;
}

}  // namespace com::zemo::common
