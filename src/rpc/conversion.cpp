/*
 * Turns a dynamic value into the C++ type a caller asks for, choosing the route by the kind the
 * value holds. The general template covers the number types, and specializations take bool, text,
 * containers and the value itself. Numbers bound for an integer type are range-checked, and kinds
 * that the number, bool and text routes cannot read end in Refuse.
 */
#include "rpc/conversion.h"

#include "core/parse.h"
#include "rpc/json_stringify.h"

namespace com::zemo {
namespace {

using core::ParseNumber;
using core::Value;
using Kind = Value::Kind;

[[noreturn]] void Refuse(const Value& value) {
  throw core::BadValue("a value of kind " + std::string(Value::Name(value.kind())) + " cannot be converted");
}

bool ParseBool(std::string_view text) {
  text = core::Trim(text);
  const auto is = [&](std::string_view word) {
    // Compares lengths too, so "tru" does not pass; setting bit 0x20 lower-cases an ASCII letter.
    return std::equal(text.begin(), text.end(), word.begin(), word.end(),
                      [](char letter, char wanted) { return (letter | 0x20) == wanted; });
  };
  if (is("true")) return true;
  if (is("false")) return false;
  throw std::invalid_argument("the text is neither True nor False");
}

}  // namespace

template <class T>
T Convert(const Value& value) {
  switch (value.kind()) {
    case Kind::Bool:
      return static_cast<T>(value.boolean());
    case Kind::Char:
      // The character counts as its UTF-16 code unit, so 'A' becomes 65; the second pass checks
      // that it fits T.
      return Convert<T>(std::uint16_t{*value.Exact<char16_t>()});
    case Kind::Float:
    case Kind::Double:
      if constexpr (std::is_integral_v<T>) {
        // Rounding comes before the range check, so 127.4 still fits std::int8_t as 127, while
        // 127.5 becomes 128 and throws.
        if (const auto whole = Value(std::nearbyint(value.To<double>())).Number<T>()) return *whole;
        throw std::overflow_error("the number is out of range");
      }
      return value.To<T>();
    case Kind::Text:
      return ParseNumber<T>(value.text());
    default:
      if (!value.isInteger()) Refuse(value);
      if (const auto number = value.Number<T>()) return *number;
      throw std::overflow_error("the number is out of range");
  }
}

template <>
bool Convert<bool>(const Value& value) {
  if (value.kind() == Kind::Bool) return value.boolean();
  if (value.isText()) return ParseBool(value.text());
  if (!value.isNumber()) Refuse(value);
  // Compares without rounding, so 0.5 is true.
  return value.To<double>() != 0;
}

template <>
std::optional<std::string> Convert<std::optional<std::string>>(const Value& value) {
  switch (value.kind()) {
    case Kind::Nil:
      return std::nullopt;
    case Kind::Bytes:
    case Kind::List:
    case Kind::Map:
    case Kind::Object:
    case Kind::Function:
    case Kind::Foreign:
      // Does not return, so these kinds cannot fall through into Time.
      Refuse(value);
    case Kind::Time: {
      const std::string quoted = common::JsonStringify::Stringify(value);
      // Cuts off the quotation marks that JSON puts around the time.
      return quoted.substr(1, quoted.size() - 2);
    }
    default:
      return value.ToString();
  }
}

template <>
std::string Convert<std::string>(const Value& value) {
  return Convert<std::optional<std::string>>(value).value_or("");
}

template <>
Value Convert<Value>(const Value& value) {
  return value;
}

template <>
core::List Convert<core::List>(const Value& value) {
  return value.list();
}
template <>
core::Map Convert<core::Map>(const Value& value) {
  return value.map();
}

// The template is defined only here, so a further number type needs its own line in this list to
// link.
template std::int8_t Convert(const Value&);
template std::int16_t Convert(const Value&);
template std::int32_t Convert(const Value&);
template std::int64_t Convert(const Value&);
template std::uint8_t Convert(const Value&);
template std::uint16_t Convert(const Value&);
template std::uint32_t Convert(const Value&);
template std::uint64_t Convert(const Value&);
template float Convert(const Value&);
template double Convert(const Value&);

}  // namespace com::zemo
