#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

namespace engine {

class Descriptor;

/// A file as memory; what is written to it shows at once.
class FileView {
 public:
  explicit FileView(const Descriptor& file) : file_(file) {}
  FileView(const FileView&) = delete;
  ~FileView();

  /// Makes at least the first `size` bytes visible; the file may grow into them later. Earlier parts become invalid.
  void Reach(std::uint64_t size);
  /// Only up to where the file ends.
  std::string_view Part(std::uint64_t position, std::size_t size) const { return {memory_ + position, size}; }
  /// Brings a part into memory. False when the disk cannot deliver it: touching it would end the process.
  bool Load(std::uint64_t position, std::size_t size) const;

 private:
  const Descriptor& file_;
  char* memory_ = nullptr;
  std::size_t size_ = 0;
};

}  // namespace engine
