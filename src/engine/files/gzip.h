#pragma once

#include <string>
#include <string_view>

namespace engine {

/// A whole gzip stream with its checksum.
std::string Gzip(std::string_view bytes);
/// Throws std::runtime_error when the stream is damaged or cut off.
std::string Gunzip(std::string_view stream);

}  // namespace engine
