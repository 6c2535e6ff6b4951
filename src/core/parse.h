#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace core {

/// Without the blanks and line ends around it.
inline std::string_view Trim(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\n\v\f\r";
  const std::size_t first = text.find_first_not_of(kBlanks);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

/// The whole text as a decimal number; blanks around it and a plus sign are fine. Throws std::invalid_argument or
/// std::overflow_error.
template <class T>
T ParseNumber(std::string_view text) {
  text = Trim(text);
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error == std::errc::result_out_of_range) throw std::overflow_error("the number is out of range");
  if (error != std::errc() || end != text.data() + text.size()) throw std::invalid_argument("the text is no number");
  return number;
}

/// The same as people and configurations write it: fractions may have commas between the digits before the point.
/// Nothing when it is no number or does not fit.
template <class T>
std::optional<T> TryParseNumber(std::string_view text) {
  std::string plain(Trim(text));
  if constexpr (std::floating_point<T>) {
    if (plain.find_first_not_of("+-.,eE0123456789") != plain.npos) return std::nullopt;
    const std::size_t end = std::min(plain.find_first_of(".eE"), plain.size());
    if (plain.find(',') < plain.find_first_of("0123456789")) return std::nullopt;
    plain.erase(std::remove(plain.begin(), plain.begin() + static_cast<std::ptrdiff_t>(end), ','),
                plain.begin() + static_cast<std::ptrdiff_t>(end));
  }
  try {
    return ParseNumber<T>(plain);
  } catch (const std::exception&) {
    return std::nullopt;
  }
}

/// "True" or "False", as logs and scripts show it.
inline std::string BoolText(bool value) {
  return value ? "True" : "False";
}

/// The shortest text that reads as the same number again; with an exponent only for very large and very small ones.
template <std::floating_point T>
std::string NumberText(T number) {
  const T size = std::abs(number);
  const bool plain = size == 0 || (size >= T(1e-5) && size < T(1e15));
  char text[64];
  const auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
  return {text, std::to_chars(text, text + sizeof text, number, format).ptr};
}

}  // namespace core
