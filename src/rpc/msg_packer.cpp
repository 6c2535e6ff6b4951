/*
 * Encodes a value tree or a map as MessagePack, giving integers the shortest format for their
 * value, whatever width they were stored in. Packer writes into a fixed buffer through a position
 * that each step hands on, and Flush moves the gathered bytes to the stream. Room is checked once
 * per value, at the top of the loop in WriteAll, so whatever a value writes before the next check
 * must fit in what that check leaves. Runs longer than kLong go past the buffer straight to the
 * stream.
 */
#include "rpc/msg_packer.h"

#include "core/utf8.h"
#include "rpc/byte_order.h"

namespace com::zemo::msgpack {
namespace {

using core::Value;
using Kind = Value::Kind;

/// Gathers what it writes before it goes to the stream. Each writing step takes the position in the buffer and returns
/// the next one, which so stays in a register.
class Packer {
 public:
  explicit Packer(std::string& stream) : stream_(stream) {}
  Packer(const Packer&) = delete;

  template <class T>
  void Pack(const T& value) {
    // The last bytes reach the stream only through this Flush.
    Flush(Write(buffer_, value));
  }

 private:
  using At = char*;

  static constexpr std::size_t kHead = 16;    // no number, time or head of a value needs more
  static constexpr std::size_t kLong = 4096;  // longer texts are not worth gathering

  // A single value goes as a span of one, so map keys and map values pass the same room check as
  // list items.
  At Write(At at, const Value& value) { return WriteAll(at, {&value, 1}); }
  At Write(At at, const core::Map& map) {
    at = Count(at, 0x80, 0xde, map.size());
    for (const auto& [key, value] : map) at = Write(Write(at, key), value);
    return at;
  }

  At WriteAll(At at, std::span<const Value> values) {
    for (const Value& value : values) {
      // After this check at least 4128 of the 8224 bytes are free, enough for a head and a text or
      // byte run of 4096.
      if (at > buffer_ + kLong) at = Flush(at);
      switch (value.kind()) {
        case Kind::Nil:
          at = Byte(at, 0xc0);
          break;
        case Kind::Bool:
          at = Byte(at, value.boolean() ? 0xc3 : 0xc2);
          break;
        case Kind::Char:
          // Only the number is kept, not the kind: u'A' is the single byte 0x41.
          at = Unsigned(at, *value.Exact<char16_t>());
          break;
        case Kind::Int8:
          at = Signed(at, *value.Exact<std::int8_t>());
          break;
        case Kind::Int16:
          at = Signed(at, *value.Exact<std::int16_t>());
          break;
        case Kind::Int32:
          at = Signed(at, *value.Exact<std::int32_t>());
          break;
        case Kind::Int64:
          at = Signed(at, *value.Exact<std::int64_t>());
          break;
        case Kind::UInt8:
          at = Unsigned(at, *value.Exact<std::uint8_t>());
          break;
        case Kind::UInt16:
          at = Unsigned(at, *value.Exact<std::uint16_t>());
          break;
        case Kind::UInt32:
          at = Unsigned(at, *value.Exact<std::uint32_t>());
          break;
        case Kind::UInt64:
          at = Unsigned(at, *value.Exact<std::uint64_t>());
          break;
        case Kind::Float:
          at = Big(Byte(at, 0xca), std::bit_cast<std::uint32_t>(*value.Exact<float>()));
          break;
        case Kind::Double:
          at = Big(Byte(at, 0xcb), std::bit_cast<std::uint64_t>(*value.Exact<double>()));
          break;
        case Kind::Time:
          at = Time(at, *value.Exact<core::Time>());
          break;
        case Kind::Text:
          at = Text(at, value.text());
          break;
        case Kind::Bytes:
          at = Run(Sized(at, 0xc4, Steps(value.bytes().size()), value.bytes().size()), value.bytes());
          break;
        case Kind::List:
          at = WriteAll(Count(at, 0x90, 0xdc, value.list().size()), value.list());
          break;
        case Kind::Map:
          at = Write(at, value.map());
          break;
        case Kind::Object:
        case Kind::Function:
        case Kind::Foreign:
          // Hands over what is still in the buffer, so that the stream holds everything written
          // before the throw.
          Flush(at);
          throw UnsupportedTypeException::Create(value);
      }
    }
    return at;
  }

  static At Byte(At at, unsigned byte) {
    *at = static_cast<char>(byte);
    return at + 1;
  }
  template <class T>
  static At Big(At at, T number) {
    number = BigEndian(number);
    std::memcpy(at, &number, sizeof number);
    return at + sizeof number;
  }

  /// Formats for growing numbers follow each other: with 1, 2, 4 and 8 bytes. How many steps up this one needs.
  static unsigned Steps(std::uint64_t number) {
    // 200 gives 0, 300 gives 1, 70000 gives 2, and 2^32 gives 3.
    return (number > 0xff ? 1u : 0u) + (number > 0xffff ? 1u : 0u) + (number > 0xffffffff ? 1u : 0u);
  }
  static At Sized(At at, unsigned format, unsigned steps, std::uint64_t number) {
    // Writes 8 bytes at all times, with the wanted ones shifted to the front, and counts only
    // those; the next write covers the rest. 300 with one step is shifted by 48 and gives 01 2c
    // and six zeros, of which two are counted. So 9 bytes must be free even for a short number.
    Big(Byte(at, format + steps), number << (64 - (8u << steps)));
    return at + 1 + (std::size_t{1} << steps);
  }
  static At Unsigned(At at, std::uint64_t number) {
    if (number <= 0x7f) return Byte(at, static_cast<unsigned>(number));
    return Sized(at, 0xcc, Steps(number), number);
  }
  static At Signed(At at, std::int64_t number) {
    if (number >= 0) return Unsigned(at, static_cast<std::uint64_t>(number));
    // Numbers from -32 to -1 are their own format byte: -1 is 0xff, -32 is 0xe0.
    if (number >= -32) return Byte(at, static_cast<std::uint8_t>(number));
    // -200 is below INT8_MIN but not INT16_MIN, so it takes one step: d1 ff 38. The shift in Sized
    // cuts off the surplus sign bits.
    const unsigned steps =
        (number < INT8_MIN ? 1u : 0u) + (number < INT16_MIN ? 1u : 0u) + (number < INT32_MIN ? 1u : 0u);
    return Sized(at, 0xd0, steps, static_cast<std::uint64_t>(number));
  }
  /// The head of a container; its long forms begin with 2 bytes.
  static At Count(At at, unsigned shortFormat, unsigned longFormat, std::size_t count) {
    if (count < 16) return Byte(at, shortFormat | static_cast<unsigned>(count));
    // There is no form with a 1-byte count, hence at least one step from a base one lower. A list
    // of 16 gives 0xdb + 1 = 0xdc, then 00 10.
    return Sized(at, longFormat - 1, std::max(1u, Steps(count)), count);
  }

  At Text(At at, std::string_view text) {
    const At begin = at;
    at = text.size() < 32 ? Byte(at, 0xa0 | static_cast<unsigned>(text.size()))
                          : Sized(at, 0xd9, Steps(text.size()), text.size());
    // The size test guards the copy, which does not check for room itself. When the text turns out
    // not to be ASCII, the copied bytes are simply written over.
    if (text.size() <= kLong && CopyAscii(at, text)) return at + text.size();
    // Starts again at the head, since the repaired text may have another length. The repair must
    // yield valid UTF-8, or this would repeat.
    if (core::ValidUtf8(text) != text.size()) return Text(begin, core::RepairUtf8(text));
    return Run(at, text);
  }
  /// Copies the text, and finds out on the way whether it is plain ASCII.
  static bool CopyAscii(At at, std::string_view text) {
    constexpr std::size_t kStep = sizeof(std::uint64_t);
    std::uint64_t all = 0;
    const auto copy = [&]<class T>(std::size_t position, T part) {
      std::memcpy(&part, text.data() + position, sizeof part);
      std::memcpy(at + position, &part, sizeof part);
      all |= part;
    };
    std::size_t position = 0;
    for (; position + kStep <= text.size(); position += kStep) copy(position, std::uint64_t{});
    for (; position < text.size(); ++position) copy(position, std::uint8_t{});
    // A byte outside ASCII has its top bit set, and the OR of all parts keeps that bit. 13 bytes
    // are one part of 8 and five single ones.
    return (all & 0x8080808080808080u) == 0;
  }
  At Run(At at, std::string_view bytes) {
    if (bytes.size() > kLong) {
      // The head of this run may still be in the buffer and has to reach the stream first.
      at = Flush(at);
      stream_.append(bytes);
      return at;
    }
    std::memcpy(at, bytes.data(), bytes.size());
    return at + bytes.size();
  }

  /// The timestamp extension, in whole milliseconds.
  static At Time(At at, core::Time time) {
    // Rounding down keeps the fraction from being negative before 1970: -0.25 s becomes second -1
    // and 750 ms.
    const auto whole = std::chrono::floor<std::chrono::seconds>(time);
    const auto fraction = std::chrono::floor<std::chrono::milliseconds>(time - whole);
    const std::int64_t seconds = whole.time_since_epoch().count();
    const auto nanoseconds = static_cast<std::uint64_t>(fraction.count()) * 1'000'000;
    if (seconds >= 0 && seconds < std::int64_t{1} << 32 && nanoseconds == 0) {
      return Big(Big(at, std::uint16_t{0xd6ff}), static_cast<std::uint32_t>(seconds));
    }
    if (seconds >= 0 && seconds < std::int64_t{1} << 34) {
      // The nanoseconds take the upper 30 bits and the seconds the lower 34. At most 999,000,000
      // arrives here, which is below 2^30.
      return Big(Big(at, std::uint16_t{0xd7ff}), nanoseconds << 34 | static_cast<std::uint64_t>(seconds));
    }
    // Length 12 and type -1, then the nanoseconds before the seconds: 15 bytes in all, within
    // kHead.
    at = Big(Big(Byte(at, 0xc7), std::uint16_t{0x0cff}), static_cast<std::uint32_t>(nanoseconds));
    return Big(at, static_cast<std::uint64_t>(seconds));
  }

  [[gnu::noinline]] At Flush(At at) {
    // The caller must go on from the returned position, as the old one is behind bytes already
    // handed over.
    stream_.append(buffer_, static_cast<std::size_t>(at - buffer_));
    return buffer_;
  }

  std::string& stream_;
  char buffer_[kLong + kHead + kLong + kHead];  // each value begins in the first half
};

}  // namespace

void MsgPacker::Pack(std::string& stream, const core::Value& value) {
  Packer(stream).Pack(value);
}
void MsgPacker::Pack(std::string& stream, const core::Map& map) {
  Packer(stream).Pack(map);
}

}  // namespace com::zemo::msgpack
