/*
 * Expands numbered placeholders in a text with dynamic values. FormatText finds each placeholder
 * and splits it into index and style; Styled picks the notation and falls back to Plain when the
 * style does not fit the value. Fixed and GroupThousands work only on digits already written as
 * text, so rounding comes before grouping.
 */
#include "core/format_text.h"

#include <cstdio>

#include "core/parse.h"

namespace core {
namespace {

constexpr int kMostDigits = 99;

std::string Plain(const Value& value) {
  if (value.isText()) return std::string(value.text());
  if (value.isNil()) return {};
  // A number is written in its own width: the float 0.1 gives "0.1", but widened to double it
  // would give "0.10000000149011612".
  if (const auto number = value.Exact<float>()) return NumberText(*number);
  if (const auto number = value.Exact<double>()) return NumberText(*number);
  return value.ToString();
}

std::string Fixed(double number, int decimals) {
  // The first call only measures, since the length depends on the size of the number as well as on
  // the decimals.
  std::string text(static_cast<std::size_t>(std::snprintf(nullptr, 0, "%.*f", decimals, number)), '\0');
  std::snprintf(text.data(), text.size() + 1, "%.*f", decimals, number);
  if (text.find_first_not_of("-0.") == text.npos && text.starts_with('-')) text.erase(0, 1);  // a zero has no sign
  return text;
}

// Works from the point leftwards, so inserted commas never shift what is still to do: "1234567.89"
// becomes "1234,567.89", then "1,234,567.89".
void GroupThousands(std::string& text) {
  const std::size_t first = text.starts_with('-') ? 1 : 0;
  for (std::size_t at = std::min(text.find('.'), text.size()); at > first + 3;) text.insert(at -= 3, 1, ',');
}

/// Such as "D2"; a style that it does not know changes nothing.
std::string Styled(const Value& value, std::string_view style) {
  const std::optional<int> given = TryParseNumber<int>(style.substr(std::min<std::size_t>(style.size(), 1)));
  if (style.empty() || !value.isNumber() || (!given && style.size() > 1)) return Plain(value);
  const int digits = std::clamp(given.value_or(-1), -1, kMostDigits);
  switch (style[0] & ~0x20) {  // small letters mean the same
    case 'D': {
      if (!value.isInteger()) return Plain(value);
      std::string text = Plain(value);
      // The sign does not count as a digit: -7 with "D3" is "-007".
      const std::size_t sign = text.starts_with('-') ? 1 : 0, wanted = static_cast<std::size_t>(std::max(digits, 0));
      if (text.size() - sign < wanted) text.insert(sign, wanted - (text.size() - sign), '0');
      return text;
    }
    case 'F':
    case 'N': {
      std::string text = Fixed(value.To<double>(), digits < 0 ? 2 : digits);
      if ((style[0] & ~0x20) == 'N' && std::isfinite(value.To<double>())) GroupThousands(text);
      return text;
    }
    default:
      return Plain(value);
  }
}

}  // namespace

std::string FormatText(std::string_view format, std::span<const Value> values) {
  std::string text;
  for (std::size_t at = 0; at < format.size(); ++at) {
    const char c = format[at];
    text += c;
    if (c != '{' && c != '}') continue;
    if (at + 1 < format.size() && format[at + 1] == c) {
      ++at;
      continue;
    }
    const std::size_t end = c == '{' ? format.find('}', at) : format.npos;
    if (end == format.npos) continue;
    const std::string_view inside = format.substr(at + 1, end - at - 1);
    const std::size_t colon = std::min(inside.find(':'), inside.size());
    const std::optional<std::size_t> index = TryParseNumber<std::size_t>(inside.substr(0, colon));
    if (!index || *index >= values.size()) continue;
    text.pop_back();
    text += Styled(values[*index], inside.substr(std::min(colon + 1, inside.size())));
    // The loop goes on behind the closing brace, so braces inside an inserted value are not
    // expanded.
    at = end;
  }
  return text;
}

}  // namespace core
