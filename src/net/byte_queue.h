#pragma once

#include <string>
#include <string_view>

namespace Game::Common::Net {

/// Bytes that are added at the end and dropped from the front.
class ByteQueue {
 public:
  void Append(std::string_view bytes) {
    if (dropped_ > bytes_.size() / 2) {
      bytes_.erase(0, dropped_);
      dropped_ = 0;
    }
    bytes_ += bytes;
  }
  void Drop(std::size_t count) {
    dropped_ += count;
    if (dropped_ == bytes_.size()) Clear();
  }
  void Clear() {
    bytes_.clear();
    dropped_ = 0;
    if (bytes_.capacity() > kKept) bytes_.shrink_to_fit();
  }
  /// Valid until the next change.
  std::string_view bytes() const { return std::string_view(bytes_).substr(dropped_); }

 private:
  static constexpr std::size_t kKept = 1 << 20;  // memory that has grown beyond this is given back

  std::string bytes_;
  std::size_t dropped_ = 0;
};

}  // namespace Game::Common::Net
