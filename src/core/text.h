#pragma once

#include <charconv>
#include <stdexcept>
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

}  // namespace core
