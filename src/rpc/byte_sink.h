#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

namespace com::zemo {

template <std::unsigned_integral T>
constexpr T SwapBytes(T number) noexcept {
  if constexpr (sizeof(T) == 2) return __builtin_bswap16(number);
  if constexpr (sizeof(T) == 4) return __builtin_bswap32(number);
  if constexpr (sizeof(T) == 8) return __builtin_bswap64(number);
  return number;
}
/// The number as that order stores it, or back.
template <std::unsigned_integral T>
constexpr T BigEndian(T number) noexcept {
  return std::endian::native == std::endian::big ? number : SwapBytes(number);
}
template <std::unsigned_integral T>
constexpr T LittleEndian(T number) noexcept {
  return std::endian::native == std::endian::little ? number : SwapBytes(number);
}

/// Gathers many small writes before they go to the stream, which is complete once the sink is gone.
class ByteSink {
 public:
  explicit ByteSink(std::string& stream) : stream_(stream) {}
  ByteSink(const ByteSink&) = delete;
  ~ByteSink() { Flush(); }

  void Put(char byte) { *Room(1) = byte, ++used_; }
  void Put(std::string_view bytes) {
    if (bytes.size() > kDirect) {
      Flush();
      stream_.append(bytes);
      return;
    }
    std::memcpy(Room(bytes.size()), bytes.data(), bytes.size());
    used_ += bytes.size();
  }
  template <std::unsigned_integral T>
  void PutBig(T number) {
    number = BigEndian(number);
    std::memcpy(Room(sizeof number), &number, sizeof number);
    used_ += sizeof number;
  }
  /// Where up to `size` bytes (at most 64) may be written; Advance says how many were.
  char* Room(std::size_t size) {
    if (size > sizeof gathered_ - used_) Flush();
    return gathered_ + used_;
  }
  void Advance(std::size_t size) { used_ += size; }

 private:
  static constexpr std::size_t kDirect = 256;  // longer runs are not worth gathering

  void Flush();

  std::string& stream_;
  std::size_t used_ = 0;
  char gathered_[1024];
};

}  // namespace com::zemo
