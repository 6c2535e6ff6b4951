#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/descriptor.h"

namespace engine {

/// The whole file, or nothing when it cannot be read.
std::optional<std::string> ReadFile(const std::string& path);

/// Writes a file so that a reader, or the next start after a crash, finds the old content or the new one, whole:
/// temporary file, flush, rename. Throws std::system_error and leaves the old file when that fails.
void ReplaceFile(const std::string& path, std::string_view bytes);

/// Puts the name of a new file on the disk. Throws std::system_error.
void FlushFolderOf(const std::string& path);

/// Whether a relative path leads to something in the folder it starts from.
bool StaysInFolder(const std::string& path);

/// A file that is written from some point on to its end. All failures are thrown as std::system_error.
class FileWriter {
 public:
  /// Creates the file when it is missing. Its first `keep` bytes, which it must have, stay; the rest is cut off.
  explicit FileWriter(const std::string& path, std::uint64_t keep = 0);

  void Write(std::string_view bytes);
  /// Returns when all that was written is on the disk.
  void Flush() { file_.Flush(); }

 private:
  Descriptor file_;
  std::uint64_t end_;
};

}  // namespace engine
