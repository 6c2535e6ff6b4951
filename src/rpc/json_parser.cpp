/*
 * Reads JSON text without recursion and builds the tree of values in place. The constructor checks
 * the encoding, composes the text if needed and refuses blank input. ParseCore then picks a reader
 * by the next character, while expected_ says which token may come and open_ holds the path of
 * unclosed containers. Finished values go through InsertNode, which puts them into the innermost
 * container or makes them the root. Once rootType_ is neither Empty nor Null the loop ends, so
 * what follows the root stays unread.
 */
#include "rpc/json_parser.h"

#include <charconv>

#include "core/normal_form.h"
#include "core/utf8.h"

namespace com::zemo::common {
namespace {

using core::Value;
using Kind = Value::Kind;

// Indexed by the number of a JsonElementType, so both must keep the same order.
constexpr std::string_view kTypeNames[] = {"Empty",  "Null",   "Boolean", "String",    "Int64",
                                           "UInt64", "Double", "Array",   "Dictionary"};

JsonElementType TypeOf(Kind kind) {
  switch (kind) {
    case Kind::Bool:
      return JsonElementType::Boolean;
    case Kind::Text:
      return JsonElementType::String;
    case Kind::Int64:
      return JsonElementType::Int64;
    case Kind::UInt64:
      return JsonElementType::UInt64;
    case Kind::Double:
      return JsonElementType::Double;
    case Kind::List:
      return JsonElementType::Array;
    case Kind::Map:
      return JsonElementType::Dictionary;
    default:
      return JsonElementType::Null;
  }
}

/// By the letter after the backslash; 0 for one that has no meaning.
constexpr std::array<char, 256> kEscaped = [] {
  std::array<char, 256> escaped{};
  escaped['b'] = '\b';
  escaped['f'] = '\f';
  escaped['n'] = '\n';
  escaped['r'] = '\r';
  escaped['t'] = '\t';
  escaped['"'] = '"';
  escaped['\\'] = '\\';
  escaped['/'] = '/';
  return escaped;
}();

bool IsWhiteSpace(char32_t character) {
  if (character < 0x80) return character == ' ' || (character >= 9 && character <= 13);
  return character == 0x85 || character == 0xA0 || character == 0x1680 ||
         (character >= 0x2000 && character <= 0x200A) || character == 0x2028 || character == 0x2029 ||
         character == 0x202F || character == 0x205F || character == 0x3000;
}

// Each byte that starts a character counts one unit, and a four-byte character, which needs a
// surrogate pair, one more: U+00E9 gives 1, U+1F600 gives 2.
std::size_t Utf16Length(std::string_view text) {
  std::size_t units = 0;
  for (const char byte : text) units += (byte & 0xC0) != 0x80 ? 1 : 0;
  for (const char byte : text) units += static_cast<unsigned char>(byte) >= 0xF0 ? 1 : 0;
  return units;
}

/// The value of four hex digits, or less than 0.
int ReadHex(const char* digits) {
  int value = 0;
  for (int i = 0; i < 4; ++i) {
    const char digit = digits[i], letter = static_cast<char>(digit | 0x20);
    const int part = digit >= '0' && digit <= '9'     ? digit - '0'
                     : letter >= 'a' && letter <= 'f' ? letter - 'a' + 10
                                                      : -1;
    // Carries the index of the bad digit: for "12G4" i is 2 and the result -3, from which
    // FetchEscape gets 2 back.
    if (part < 0) return -1 - i;
    value = value << 4 | part;
  }
  return value;
}

/// The first quote or backslash from `at` on, or `end`.
const char* FindStringEnd(const char* at, const char* end) {
  constexpr std::uint64_t ones = 0x0101010101010101u, tops = 0x8080808080808080u;
  for (std::uint64_t eight; end - at >= 8; at += 8) {
    std::memcpy(&eight, at, 8);
    // XOR turns each matching byte into zero, and the next line sets the top bit of zero bytes. A
    // borrow can raise false hits only above a true one, so the lowest is reliable; it is the
    // first in memory on a little-endian machine. A hit in byte 3 sets bit 31, and 31 / 8 is 3.
    const std::uint64_t quotes = eight ^ ones * '"', slashes = eight ^ ones * '\\';
    const std::uint64_t hits = (((quotes - ones) & ~quotes) | ((slashes - ones) & ~slashes)) & tops;
    if (hits) return at + std::countr_zero(hits) / 8;  // the first hit is a true one
  }
  while (at < end && *at != '"' && *at != '\\') ++at;
  return at;
}

}  // namespace

JsonParser::JsonParser(std::string_view text) : text_(text) {
  if (!core::IsAscii(text)) {
    if (!core::IsUtf8(text)) throw InvalidJsonException("Json Parser: content error. Include invalid Unicode.");
    // After this text_ points into the object's own normalized_, so a copied parser would view the
    // wrong string.
    if (!core::IsComposed(text)) text_ = normalized_ = core::Compose(text);
  }
  at_ = text_.data();
  end_ = at_ + text_.size();
  SkipWhiteSpace();
  if (at_ == end_) throw InvalidJsonException("Json Parser: content error. Null or empty content.");
}

core::Value JsonParser::Parse() {
  ParseCore();
  // A container still open means the text ended too early, as in "[1,", and the result is nil.
  return open_.empty() ? std::move(root_) : Value();
}

core::Map JsonParser::ParseObject() {
  ParseCore();
  // For an object cut short rootType_ is still Empty, so it is refused here as well.
  if (rootType_ != JsonElementType::Dictionary) {
    throw JsonTypeException("Json Parser: want the Dictionary type, but the parsed type is " +
                            std::string(kTypeNames[static_cast<std::size_t>(rootType_)]) + ".");
  }
  return std::move(root_.map());
}

/// With all that it calls in one piece it takes a quarter less time.
[[gnu::flatten]] void JsonParser::ParseCore() {
  at_ = text_.data();
  expected_ = Expected::Free;
  open_.clear();
  rootType_ = JsonElementType::Empty;
  // A null root does not end the loop: what follows is read as well, and a later value replaces
  // it, so "null 5" gives 5.
  while (at_ < end_ && (rootType_ == JsonElementType::Empty || rootType_ == JsonElementType::Null)) {
    switch (*at_) {
      case '{':
        EnterContainer(core::Map(), Expected::Key, '{');
        break;
      case '[':
        EnterContainer(core::List(), Expected::Free, '[');
        break;
      case '}':
        ExitContainer(Kind::Map, '}');
        break;
      case ']':
        ExitContainer(Kind::List, ']');
        break;
      case ',':
        ReadComma();
        break;
      case ':':
        ReadColon();
        break;
      case '"':
        ReadString();
        break;
      default:
        if (!SkipWhiteSpace()) ReadOther();
    }
  }
}

void JsonParser::EnterContainer(Value container, Expected next, char bracket) {
  if (expected_ != Expected::Free && expected_ != Expected::Value) {
    Misplaced(bracket);
  }
  if (open_.size() == kMaxDepth) Fail("Json Parser: content error, nested too deeply.");
  // The pointer stays good while the container is open: new values go only into the innermost one,
  // so no outer list grows and moves its elements.
  open_.push_back(&InsertNode(std::move(container)));
  // Must follow InsertNode, which sets Comma as if the value were complete.
  expected_ = next;
  ++at_;
}

void JsonParser::ExitContainer(Kind kind, char bracket) {
  // Key and Free pass, which admits empty containers and a comma before the bracket. open_ is
  // tested for being empty before back() is called on it.
  if (expected_ == Expected::Value || expected_ == Expected::Colon || open_.empty() || open_.back()->kind() != kind) {
    Misplaced(bracket);
  }
  open_.pop_back();
  if (open_.empty()) rootType_ = TypeOf(kind);
  expected_ = Expected::Comma;
  ++at_;
}

/// Makes the value where it belongs; says what comes next, as far as that does not depend on the value.
template <class T>
Value& JsonParser::InsertNode(T&& value) {
  if (open_.empty()) {
    root_ = Value(std::forward<T>(value));
    const Kind kind = root_.kind();
    // A container sets the root's type only when ExitContainer closes it; until then the loop must
    // go on.
    if (kind != Kind::Map && kind != Kind::List) rootType_ = TypeOf(kind);
    return root_;
  }
  expected_ = Expected::Comma;
  if (open_.back()->kind() == Kind::List) {
    core::List& list = open_.back()->list();
    if (list.empty()) list.reserve(8);
    return list.emplace_back(std::forward<T>(value));
  }
  core::Map& map = open_.back()->map();
  if (map.Find(key_)) {
    throw InvalidJsonException("Json Parser: reduplicated key: \"" + std::string(key_.text()) + "\", offset " +
                               std::to_string(Offset()));
  }
  // Moving the key out before a container's contents are read lets nested maps use the same key_
  // field.
  return map.Add(std::move(key_), std::forward<T>(value));
}

void JsonParser::ReadComma() {
  if (expected_ != Expected::Comma) Fail("Json Parser: content error. ',' at error position.");
  // Comma is expected only inside a container while the loop runs, so open_ is not empty here.
  expected_ = open_.back()->kind() == Kind::Map ? Expected::Key : Expected::Free;
  ++at_;
}

void JsonParser::ReadColon() {
  if (expected_ != Expected::Colon) Fail("Json Parser: content error. ':' at error position.");
  expected_ = Expected::Value;
  ++at_;
}

void JsonParser::ReadString() {
  if (expected_ == Expected::Colon || expected_ == Expected::Comma) {
    Fail("Json Parser: content error. Require ':' or ','.");
  }
  ++at_;
  const std::string_view text = FetchString();
  if (expected_ == Expected::Key) {
    key_ = text;
    expected_ = Expected::Colon;
  } else {
    InsertNode(text);
  }
}

/// The string up to its closing quote, which is passed. Valid until the next call.
std::string_view JsonParser::FetchString() {
  const char* const begin = at_;
  at_ = FindStringEnd(at_, end_);
  // Without escapes the result is a view straight into text_, and nothing is copied. The increment
  // passes the quote but leaves it out of the length.
  if (at_ < end_ && *at_ == '"') return {begin, static_cast<std::size_t>(at_++ - begin)};
  if (!unescaped_) unescaped_ = std::make_unique_for_overwrite<char[]>(text_.size());
  char* to = std::copy(begin, at_, unescaped_.get());
  while (at_ < end_) {  // where one escape is, the next one is near
    const char character = *at_++;
    if (character == '"') return {unescaped_.get(), to};
    if (character != '\\') {
      *to++ = character;
    } else if (at_ < end_) {
      to = FetchEscape(to);
    } else {
      throw InvalidJsonException("Json Parser: content error, json truncated after '\\'.");
    }
  }
  throw InvalidJsonException("Json Parser: content error, json truncated in string value.");
}

/// Writes what the escape stands for, which is never longer, and returns the place behind it.
char* JsonParser::FetchEscape(char* to) {
  if (*at_ != 'u') {
    if (const char character = kEscaped[static_cast<unsigned char>(*at_)]) {
      *to++ = character;
      ++at_;
    } else {  // an unknown one vanishes
      std::string_view rest(at_, static_cast<std::size_t>(end_ - at_));
      // Drops a whole character, not one byte, so no part of a multi-byte sequence is left in the
      // output.
      core::TakeCharacter(rest);
      at_ = rest.data();
    }
    return to;
  }
  ++at_;
  const std::string_view next(at_, static_cast<std::size_t>(std::min<std::ptrdiff_t>(end_ - at_, 16)));
  // Asks for the four digits and one character more, where the closing quote would be. Sixteen
  // bytes of UTF-8 hold five units in any case, since a unit takes three bytes at most, so only
  // shorter rests are counted.
  if (next.size() < 5 || (next.size() < 16 && Utf16Length(next) < 5)) {
    throw InvalidJsonException("Json Parser: content error, json truncated after '\\u'.");
  }
  const int unit = ReadHex(at_);
  if (unit < 0) {
    at_ += -1 - unit;
    Fail("Json Parser: content error, invalid hex number for '\\u'.");
  }
  at_ += 4;
  // Two halves of a pair, each encoded by itself, become one character.
  const bool low = unit >= 0xDC00 && unit < 0xE000;
  if (low && to - unescaped_.get() >= 3) {
    std::string_view last(to - 3, 3);
    const char32_t high = core::TakeCharacter(last);
    if (high >= 0xD800 && high < 0xDC00 && last.empty()) {
      // Overwrites the three bytes of the high half. For D83D followed by DE00 this is 0x10000 +
      // 0xF400 + 0x200 = 0x1F600.
      return core::WriteUtf8(to - 3, 0x10000 + ((high - 0xD800) << 10) + static_cast<char32_t>(unit - 0xDC00));
    }
  }
  return core::WriteUtf8(to, static_cast<char32_t>(unit));
}

void JsonParser::ReadOther() {
  if (expected_ != Expected::Free && expected_ != Expected::Value) {
    Fail("Json Parser: content error. Require '\"' or ':' or ','.");
  }
  // The quick number test comes first. ProcessNumber comes last because it takes whatever is left,
  // including nan and infinity, and throws for the rest.
  if (std::int64_t number; TakePlainNumber(number)) {
    InsertNode(number);
  } else if (TakeWord("true")) {
    InsertNode(true);
  } else if (TakeWord("null")) {
    InsertNode(nullptr);
  } else if (TakeWord("false")) {
    InsertNode(false);
  } else {
    InsertNode(ProcessNumber());
  }
}

core::Value JsonParser::ProcessNumber() {
  const char* const begin = at_;
  int points = 0, exponents = 0;
  for (; at_ < end_; ++at_) {
    if (*at_ == '.') {
      ++points;
    } else if (*at_ == 'e' || *at_ == 'E') {
      ++exponents;
    } else if ((*at_ < '0' || *at_ > '9') && *at_ != '+' && *at_ != '-') {
      break;
    }
  }
  if (at_ == begin) return ProcessWord();
  if (points > 1 || exponents > 1) Fail("Json Parser: content error. Unparseable content, invalid number.");
  std::string_view digits(begin, static_cast<std::size_t>(at_ - begin));
  // std::from_chars takes no plus sign, so one is removed. "+-5" keeps its plus and fails, where
  // otherwise "-5" would be left and accepted.
  if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
  const auto read = [&]<class T>(T number) -> std::optional<T> {
    const auto [end, error] = std::from_chars(digits.data(), at_, number);
    return error == std::errc() && end == at_ ? std::optional(number) : std::nullopt;
  };
  if (points || exponents) {
    if (const auto number = read(0.0)) return *number;
    // A fraction too small for a double reads as the nearest one, which is 0; what is too large is refused.
    double ignored = 0;
    const auto [end, error] = std::from_chars(digits.data(), at_, ignored);
    // std::from_chars reports too small and too large alike; strtod tells them apart, 1e-400
    // giving 0 and 1e400 infinity. The copy supplies the terminating null it needs.
    const double nearest = std::strtod(std::string(digits).c_str(), nullptr);
    if (error == std::errc::result_out_of_range && end == at_ && std::abs(nearest) < 1) return nearest;
  } else {
    // Signed comes first, so UInt64 arises only from 9223372036854775808 upward. Integers past
    // 18446744073709551615 are refused, not turned into a double.
    if (const auto number = read(std::int64_t{})) return *number;
    if (const auto number = read(std::uint64_t{})) return *number;
  }
  Fail("Json Parser: content error. Invalid number.");
}

/// Most numbers: a few digits and perhaps a minus sign. Returns false, and the position stays, for all others.
bool JsonParser::TakePlainNumber(std::int64_t& number) {
  constexpr std::ptrdiff_t kDigits = 18;  // these always fit
  const bool negative = *at_ == '-';
  const char* const first = at_ + negative;
  const char* at = first;
  number = 0;
  for (; at < end_ && *at >= '0' && *at <= '9'; ++at) {
    if (at - first == kDigits) return false;
    number = number * 10 + (*at - '0');
  }
  // The end of the text counts as a space. A point, exponent or sign here leaves the number to
  // ProcessNumber, or "1.5" would be read as 1.
  const char next = at < end_ ? *at : ' ';
  if (at == first || next == '.' || next == 'e' || next == 'E' || next == '+' || next == '-') return false;
  at_ = at;
  if (negative) number = -number;
  return true;
}

core::Value JsonParser::ProcessWord() {
  // Must come before "inf", which would match first and leave "inity" unread.
  if (TakeWord("infinity")) return std::numeric_limits<double>::infinity();
  if (TakeWord("nan")) return std::numeric_limits<double>::quiet_NaN();
  if (TakeWord("inf")) return std::numeric_limits<double>::infinity();
  Fail("Json Parser: content error. Unparseable content.");
}

/// Takes a word in any letter case; `word` is lower-case.
bool JsonParser::TakeWord(std::string_view word) {
  // Keeps the comparison below within the text. What follows the word is not looked at here: in
  // "[truex]" the word is taken, and the x fails afterwards.
  if (static_cast<std::size_t>(end_ - at_) < word.size()) return false;
  const auto same = [](char letter, char wanted) { return (letter | 0x20) == wanted; };
  if (!std::equal(word.begin(), word.end(), at_, [&](char wanted, char letter) { return same(letter, wanted); })) {
    return false;
  }
  at_ += word.size();
  return true;
}

bool JsonParser::SkipWhiteSpace() {
  const char* const begin = at_;
  while (at_ < end_) {
    std::string_view rest(at_, static_cast<std::size_t>(end_ - at_));
    if (!IsWhiteSpace(core::TakeCharacter(rest))) break;
    at_ = rest.data();
  }
  return at_ != begin;
}

void JsonParser::Misplaced(char bracket) const {
  std::string what = "Json Parser: content error, '?' at improper place.";
  what[what.find('?')] = bracket;
  Fail(what);
}

void JsonParser::Fail(const std::string& what) const {
  throw InvalidJsonException(what + " Offset " + std::to_string(Offset()));
}

std::size_t JsonParser::Offset() const {
  // Counts in text_, so after composing the offset refers to the composed text, not the caller's.
  return Utf16Length(text_.substr(0, static_cast<std::size_t>(at_ - text_.data())));
}

}  // namespace com::zemo::common
