#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <string_view>
#include <type_traits>

#include "net/proto/message.h"

/// The pieces that the Protocol Buffers wire format is made of.
namespace PBProto {

/// How a value lies on the wire. A group is a row of fields up to its end; no message of ours has one.
enum class Wire : std::uint32_t { Varint = 0, Fixed64 = 1, Bytes = 2, Group = 3, GroupEnd = 4, Fixed32 = 5 };

template <class T>
constexpr Wire kWire = std::is_same_v<T, float>                     ? Wire::Fixed32
                       : std::is_same_v<T, double>                  ? Wire::Fixed64
                       : std::is_integral_v<T> || std::is_enum_v<T> ? Wire::Varint
                                                                    : Wire::Bytes;

constexpr std::uint32_t Key(std::uint32_t tag, Wire wire) {
  return tag << 3 | static_cast<std::uint32_t>(wire);
}

/// Writes up to ten bytes and returns the place behind them.
[[gnu::always_inline]] inline char* WriteVarint(char* at, std::uint64_t value) {
  for (; value >= 0x80; value >>= 7) *at++ = static_cast<char>(value | 0x80);
  *at++ = static_cast<char>(value);
  return at;
}

/// Reads one piece after the other. Whatever the bytes are, it reads nothing beyond them.
class WireReader {
 public:
  explicit WireReader(std::string_view bytes) : next_(bytes.data()), end_(next_ + bytes.size()) {}

  bool AtEnd() const { return next_ == end_; }
  std::string_view rest() const { return {next_, static_cast<std::size_t>(end_ - next_)}; }

  /// Most numbers and nearly all keys take a byte or two.
  [[gnu::always_inline]] std::uint64_t Varint() {
    if (next_ < end_ && !(*next_ & 0x80)) return static_cast<std::uint8_t>(*next_++);
    if (end_ - next_ > 1 && !(next_[1] & 0x80)) {
      next_ += 2;
      return static_cast<std::uint64_t>((next_[-2] & 0x7f) | next_[-1] << 7);
    }
    const LongNumber number = ReadLong(next_, end_);
    next_ = number.end;
    return number.value;
  }
  [[gnu::always_inline]] std::uint32_t FieldKey() {
    const std::uint64_t key = Varint();
    if (key < 8 || key > UINT32_MAX) throw MalformedMessage("no field number");
    return static_cast<std::uint32_t>(key);
  }
  std::string_view Take(std::uint64_t size) {
    if (size > static_cast<std::uint64_t>(end_ - next_)) throw MalformedMessage("cut off");
    const std::string_view bytes(next_, size);
    next_ += size;
    return bytes;
  }
  /// The bytes of the value behind a key; those of a text or message without their length.
  std::string_view FieldValue(Wire wire) {
    const char* const start = next_;
    switch (wire) {
      case Wire::Varint:
        Varint();
        return {start, static_cast<std::size_t>(next_ - start)};
      case Wire::Fixed64:
        return Take(8);
      case Wire::Bytes:
        return Take(Varint());
      case Wire::Fixed32:
        return Take(4);
      case Wire::Group:
        for (int depth = 1; depth > 0;) {
          const auto inner = static_cast<Wire>(FieldKey() & 7);
          if (inner != Wire::Group && inner != Wire::GroupEnd) FieldValue(inner);
          depth += inner == Wire::Group ? 1 : inner == Wire::GroupEnd ? -1 : 0;
        }
        return {start, static_cast<std::size_t>(next_ - start)};
      case Wire::GroupEnd:
        break;
    }
    throw MalformedMessage("unknown wire type");
  }

 protected:
  const char* next_;
  const char* end_;

 private:
  struct LongNumber {
    std::uint64_t value;
    const char* end;
  };
  /// Knows no reader, so that the compiler keeps readers out of memory.
  [[gnu::noinline]] static LongNumber ReadLong(const char* at, const char* end) {
    std::uint64_t value = 0;
    int shift = 0;
    if (end - at >= 8) {  // negative numbers take ten bytes: eight at once
      std::uint64_t bytes;
      std::memcpy(&bytes, at, 8);
      const std::uint64_t lasts = ~bytes & 0x8080808080808080;
      if (lasts) {
        const int size = std::countr_zero(lasts) + 1;  // in bits
        return {JoinSevens(bytes << (64 - size) >> (64 - size)), at + size / 8};
      }
      value = JoinSevens(bytes);
      at += 8;
      shift = 56;
    }
    for (; shift < 64; shift += 7) {
      if (at == end) throw MalformedMessage("cut off");
      const auto byte = static_cast<std::uint8_t>(*at++);
      value |= static_cast<std::uint64_t>(byte & 0x7f) << shift;
      if (!(byte & 0x80)) return {value, at};
    }
    throw MalformedMessage("a number of more than ten bytes");
  }
  /// Moves the lower seven bits of each byte together.
  static std::uint64_t JoinSevens(std::uint64_t bytes) {
    bytes = (bytes & 0x007f007f007f007f) | (bytes & 0x7f007f007f007f00) >> 1;
    bytes = (bytes & 0x00003fff00003fff) | (bytes & 0x3fff00003fff0000) >> 2;
    return (bytes & 0x0fffffff) | (bytes & 0x0fffffff00000000) >> 4;
  }
};

}  // namespace PBProto
