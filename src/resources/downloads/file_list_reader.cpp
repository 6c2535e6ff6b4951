/*
 * Splits the text of a file list into rows and fields without copying, so the text must outlive
 * the views it returns. The constructor uses up the first line, whether or not it names a version,
 * and rows begin with the second. Each call of Next replaces the fields of the row before.
 */
#include "resources/downloads/file_list_reader.h"

#include <cstring>

#include "core/parse.h"

namespace Game::Common {
namespace {

std::string_view TrimField(std::string_view text) {
  const bool plain = text.empty() || (text.front() > ' ' && text.back() > ' ');
  return plain ? text : core::Trim(text);
}

}  // namespace

FileListReader::FileListReader(std::string_view text) : rest_(text) {
  if (rest_.starts_with("\xef\xbb\xbf")) rest_.remove_prefix(3);
  const std::string_view first = Line();
  if (const std::size_t colon = first.find(':'); first.starts_with("version") && colon != first.npos) {
    // A second colon ends the version: "version:1.2.3:x" gives 1.2.3.
    version_ = ReadVersion(first.substr(colon + 1, first.find(':', colon + 1) - colon - 1));
  }
}

/// Lines end with "\n", "\r\n" or "\r".
std::string_view FileListReader::Line() {
  if (rest_.empty()) return {};
  const char* const start = rest_.data();
  const auto* end = static_cast<const char*>(std::memchr(start, '\n', rest_.size()));
  std::size_t length = end ? static_cast<std::size_t>(end - start) : rest_.size();
  if (const auto* mark = static_cast<const char*>(length ? std::memchr(start, '\r', length) : nullptr)) {
    length = static_cast<std::size_t>(mark - start);
  }
  const std::string_view line = rest_.substr(0, length);
  // For "a\r\nb" the length is 1 and 3 characters go, which leaves "b". The minimum covers a last
  // line without a line end.
  rest_.remove_prefix(std::min(rest_.size(), length + (rest_.substr(length).starts_with("\r\n") ? 2 : 1)));
  return line;
}

bool FileListReader::Next() {
  while (!rest_.empty()) {
    std::string_view line = Line();
    row_ = {};
    fields_ = 0;
    // Whatever follows the fourth field is dropped. The row was emptied above, so missing fields
    // read as empty.
    for (std::size_t comma = 0; comma != line.npos && fields_ < 4; line.remove_prefix(comma + 1)) {
      comma = line.find(',');
      row_[static_cast<std::size_t>(fields_++)] = TrimField(line.substr(0, comma));
      if (comma == line.npos) break;
    }
    if (fields_ >= 2) return true;
  }
  return false;
}

Version ReadVersion(std::string_view text) {
  try {
    return Version::Parse(text);
  } catch (const std::exception&) {
    // FileList::Load compares versions row by row, and a malformed one must not end the whole
    // load.
    return {};
  }
}

}  // namespace Game::Common
