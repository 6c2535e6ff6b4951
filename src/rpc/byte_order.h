/*
 * Converts unsigned integers between the machine's byte order and a fixed one. Swapping twice
 * restores the number, so the same call serves for writing and reading.
 */
#pragma once

#include <bit>
#include <concepts>
#include <cstdint>

namespace com::zemo {

// For example, the 16-bit number 0x1234 becomes 0x3412.
template <std::unsigned_integral T>
constexpr T SwapBytes(T number) noexcept {
  if constexpr (sizeof(T) == 2) return __builtin_bswap16(number);
  if constexpr (sizeof(T) == 4) return __builtin_bswap32(number);
  if constexpr (sizeof(T) == 8) return __builtin_bswap64(number);
  // A single byte has no order and comes back unchanged.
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

}  // namespace com::zemo
