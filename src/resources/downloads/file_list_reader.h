#pragma once

#include <array>
#include <charconv>
#include <optional>
#include <string_view>

#include "resources/updates/version.h"

namespace Game::Common {

/// Walks through the text of a file list: "version:1.2.3", then a row a line, its fields between commas.
class FileListReader {
 public:
  /// Reads the first line.
  explicit FileListReader(std::string_view text);

  /// Returns nothing when the first line names none.
  const std::optional<Version>& version() const { return version_; }
  /// Goes to the next line that has at least two fields; false after the last.
  bool Next();

  int fields() const { return fields_; }  // of the line, 4 at most
  /// Returns the field without blanks around it; empty when the line has fewer.
  std::string_view Text(int field) const { return row_[static_cast<std::size_t>(field)]; }
  template <class Number>
  std::optional<Number> ReadNumber(int field) const;

 private:
  std::string_view Line();

  std::string_view rest_;
  std::optional<Version> version_;
  std::array<std::string_view, 4> row_;
  int fields_ = 0;
};

template <class Number>
std::optional<Number> FileListReader::ReadNumber(int field) const {
  const std::string_view text = Text(field);
  Number number{};
  const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
  return failure == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// Returns 1.0.0 for what is no version.
Version ReadVersion(std::string_view text);

}  // namespace Game::Common
