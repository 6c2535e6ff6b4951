#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/value.h"
#include "rpc/json_exception.h"

namespace com::zemo::common {

enum class JsonElementType : std::int32_t { Empty, Null, Boolean, String, Int64, UInt64, Double, Array, Dictionary };

/// Reads one JSON text, more leniently than the format: it accepts a comma before a closing bracket, words in any
/// letter case, NaN and Infinity, unknown escapes (which vanish), and anything after a complete root. Positions in its
/// error texts count UTF-16 units.
class JsonParser {
 public:
  /// Containers may lie this deep in each other.
  static constexpr std::size_t kMaxDepth = 128;

  /// The text must outlive the parser. Throws InvalidJsonException for text that is empty or not Unicode.
  static JsonParser Create(std::string_view text) { return JsonParser(text); }
  JsonParser(const JsonParser&) = delete;

  core::Value Parse();
  core::Map ParseObject();

 private:
  /// The token that must come next. Free also allows the end of a list and, at the top, the root.
  enum class Expected { Free, Key, Colon, Value, Comma };

  explicit JsonParser(std::string_view text);

  void ParseCore();
  void EnterContainer(core::Value container, Expected next, char bracket);
  void ExitContainer(core::Value::Kind kind, char bracket);
  template <class T>
  core::Value& InsertNode(T&& value);
  void ReadComma();
  void ReadColon();
  void ReadString();
  void ReadOther();
  std::string_view FetchString();
  char* FetchEscape(char* to);
  core::Value ProcessNumber();
  bool TakePlainNumber(std::int64_t& number);
  core::Value ProcessWord();
  bool SkipWhiteSpace();
  bool TakeWord(std::string_view word);

  [[noreturn]] void Misplaced(char bracket) const;
  [[noreturn]] void Fail(const std::string& what) const;  // adds the offset
  std::size_t Offset() const;

  std::string normalized_;  // holds the text when the caller's was not in composed form
  std::string_view text_;
  const char* at_ = nullptr;
  const char* end_ = nullptr;
  Expected expected_ = Expected::Free;
  core::Value key_;                 // read last, waits for its value
  std::vector<core::Value*> open_;  // the containers being filled; each lies in the one before
  core::Value root_;
  JsonElementType rootType_ = JsonElementType::Empty;
  std::unique_ptr<char[]> unescaped_;  // the string being read, when it has escapes; as long as the text
};

}  // namespace com::zemo::common
