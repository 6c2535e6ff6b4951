#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <utility>

namespace engine {

/// Memory for what is read from a file and soon forgotten. What the thread reads next takes it over: memory that was
/// just used is the fastest.
class ReadMemory {
 public:
  ReadMemory() : bytes_(std::move(spare_)), size_(bytes_ ? kKept : 0) {}
  ReadMemory(const ReadMemory&) = delete;
  ~ReadMemory() {
    if (size_ == kKept) spare_ = std::move(bytes_);
  }

  /// Returns room for `size` bytes from that position of a file; what was here before is gone. It lies in its page of
  /// memory as the bytes do in theirs, which makes copying them a quarter faster.
  char* Take(std::uint64_t position, std::size_t size) {
    if (size > size_) {
      size_ = std::max(size, kKept);
      bytes_ = std::make_unique_for_overwrite<char[]>(size_ + kPage);
    }
    return bytes_.get() + (position - reinterpret_cast<std::uintptr_t>(bytes_.get())) % kPage;
  }

 private:
  static constexpr std::size_t kPage = 4096, kKept = 1 << 20;

  static inline thread_local std::unique_ptr<char[]> spare_;

  std::unique_ptr<char[]> bytes_;
  std::size_t size_;
};

}  // namespace engine
