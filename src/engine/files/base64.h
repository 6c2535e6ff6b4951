#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The standard alphabet, padded, on one line.
std::string EncodeBase64(std::string_view bytes);
/// Throws std::invalid_argument for anything that EncodeBase64 does not write.
std::string DecodeBase64(std::string_view text);

}  // namespace engine
