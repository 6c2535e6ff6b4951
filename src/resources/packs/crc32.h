#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace TAsset {

/// The checksum of the build tools: it begins with 0 and is not inverted at the end, unlike the usual CRC-32.
class CRC32 {
 public:
  static constexpr std::uint32_t CalculateCRC(std::string_view bytes) {
    std::uint32_t crc = 0;
    for (const char byte : bytes) crc = kTable[(crc ^ static_cast<unsigned char>(byte)) & 0xFF] ^ crc >> 8;
    return crc;
  }

 private:
  static constexpr std::array<std::uint32_t, 256> kTable = [] {
    std::array<std::uint32_t, 256> table{};
    for (std::uint32_t n = 0; n < 256; ++n) {
      table[n] = n;
      for (int bit = 0; bit < 8; ++bit) table[n] = table[n] >> 1 ^ (table[n] & 1 ? 0xEDB88320 : 0);
    }
    return table;
  }();
};

}  // namespace TAsset
