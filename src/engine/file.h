#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The whole file, or nothing when it cannot be read.
std::optional<std::string> ReadFile(const std::string& path);

/// Writes a file so that a reader, or the next start after a crash, finds the old content or the new one, whole:
/// temporary file, flush, rename. Throws std::system_error and leaves the old file when that fails.
void ReplaceFile(const std::string& path, std::string_view bytes);

}  // namespace engine
