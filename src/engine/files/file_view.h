#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/files/read_memory.h"

namespace engine {

class Descriptor;

/// Reads a file through memory, which is faster than asking the system for each part. What is written to the file shows
/// at once.
class FileView {
 public:
  explicit FileView(const Descriptor& file) : file_(file) {}
  FileView(const FileView&) = delete;
  ~FileView();

  /// Makes at least the first `size` bytes readable. The file may grow into them later.
  void Reach(std::uint64_t size);
  /// Returns a copy of a part of the file; nothing when the file ends before or the disk cannot deliver it, at whatever
  /// moment that happens.
  std::optional<std::string_view> Read(std::uint64_t position, std::size_t size, ReadMemory& to) const;

 private:
  const Descriptor& file_;
  char* memory_ = nullptr;
  std::size_t size_ = 0;
};

}  // namespace engine
