#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/files/descriptor.h"

namespace engine {

/// The whole file, or nothing when it cannot be read.
std::optional<std::string> ReadFile(const std::string& path);

/// Puts the name of a new file on the disk. Throws std::system_error.
void FlushFolderOf(const std::string& path);

/// The full path of what a path means in a folder. Nothing when it leads out of the folder, be it by "..", from the
/// root or through a symbolic link.
std::optional<std::string> PathInFolder(const std::string& folder, const std::string& path);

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

/// Writes a file so that a reader, or the next start after a crash, finds the old content or the new one, whole:
/// temporary file, flush, rename. When that fails, or `write` throws, the old file stays. Throws std::system_error.
void ReplaceFile(const std::string& path, const std::function<void(FileWriter&)>& write);
void ReplaceFile(const std::string& path, std::string_view bytes);
/// In the same way, piece by piece; `copied` hears the size of each.
void CopyFile(const std::string& from, const std::string& to, std::size_t pieceSize = 4 << 20,
              const std::function<void(std::size_t)>& copied = {});

}  // namespace engine
