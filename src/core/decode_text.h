#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace core {

/// Text from a file or the net as UTF-8: a byte-order mark tells UTF-16 from UTF-8 and is dropped; without one it is
/// UTF-8. What cannot be read becomes replacement characters.
std::string DecodeText(std::string_view bytes);

/// The lines of a text. "\r", "\n" and "\r\n" end one; the last needs no end.
std::vector<std::string> SplitLines(std::string_view text);

}  // namespace core
