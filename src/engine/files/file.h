#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/descriptor.h"

namespace engine {

/// Reads the whole file; empty if it cannot be read.
std::optional<std::string> ReadFile(const std::string& path);

/// Syncs the folder, so that a new file in it survives a power cut. Throws std::system_error.
void FlushFolderOf(const std::string& path);

/// Whether the disk of `path` takes that many bytes more and keeps some room, as what the player owns must always find
/// its place.
bool HasRoom(const std::string& path, std::uint64_t size);

/// Resolves `path` inside `folder`; empty if it would leave it through "..", an absolute path or a symbolic link.
std::optional<std::string> PathInFolder(const std::string& folder, const std::string& path);

/// Writes a file from some point on to its end. Throws std::system_error for every failure.
class FileWriter {
 public:
  /// Creates the file when it is missing. Its first `keep` bytes, which it must have, stay; the rest is cut off.
  explicit FileWriter(const std::string& path, std::uint64_t keep = 0);

  void Write(std::string_view bytes);
  /// Blocks until everything written is on the disk.
  void Flush() { file_.Flush(); }
  /// Starts flushing without waiting for it.
  void StartFlush() { file_.StartFlush(); }

 private:
  Descriptor file_;
  std::uint64_t end_;
};

/// Writes a file so that a reader, or the next start after a crash, finds the old content or the new one, whole:
/// temporary file, flush, rename. When that fails, or `write` throws, the old file stays. Throws std::system_error.
void ReplaceFile(const std::string& path, const std::function<void(FileWriter&)>& write);
void ReplaceFile(const std::string& path, std::string_view bytes);
/// Replaces `to` in the same way, piece by piece; `copied` is called with the size of each.
void CopyFile(const std::string& from, const std::string& to, std::size_t pieceSize = 4 << 20,
              const std::function<void(std::size_t)>& copied = {});

/// Replaces many files below a folder: they are written next to it and take their places when all are on the disk. That
/// is many times faster than one by one. Throws std::system_error.
class FileGroup {
 public:
  explicit FileGroup(const std::string& folder);
  FileGroup(const FileGroup&) = delete;
  /// Deletes what has not been finished.
  ~FileGroup();

  /// The path's own folder must exist.
  void Add(const std::string& path, const std::function<void(FileWriter&)>& write);
  void Finish();

 private:
  std::string TemporaryPath(std::size_t index) const { return temporary_ + "/" + std::to_string(index); }

  const std::string temporary_;
  std::vector<std::string> paths_;
};

}  // namespace engine
