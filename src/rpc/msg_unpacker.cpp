#include "rpc/msg_unpacker.h"

#include "core/utf8.h"
#include "rpc/byte_sink.h"

namespace com::zemo::msgpack {
namespace {

using core::Value;

/// A container's header may promise far more than follows: this many places are made ahead at most.
constexpr std::size_t kReserved = 1024;

class Unpacker {
 public:
  Unpacker(std::string_view binary, std::size_t offset, std::size_t end)
      : begin_(binary.data()), at_(begin_ + std::min(offset, end)), end_(begin_ + end) {}

  bool done() const { return at_ == end_; }
  std::size_t position() const { return static_cast<std::size_t>(at_ - begin_); }

  /// Reads the next value into a place that holds nil.
  void Read(Value& place) {
    const unsigned format = Take<std::uint8_t>();
    if (format < 0x80) return Make(place, static_cast<std::int8_t>(format));
    if (format < 0x90) return ReadMap(place, format & 0x0f);
    if (format < 0xa0) return ReadList(place, format & 0x0f);
    if (format < 0xc0) return ReadText(place, format & 0x1f);
    switch (format) {
      case 0xc0:
        return;
      case 0xc2:
        return Make(place, false);
      case 0xc3:
        return Make(place, true);
      case 0xc4:
        return Make(place, Value::OfBytes(Run(Take<std::uint8_t>())));
      case 0xc5:
        return Make(place, Value::OfBytes(Run(Take<std::uint16_t>())));
      case 0xc6:
        return Make(place, Value::OfBytes(Run(Take<std::uint32_t>())));
      case 0xc7:
        return ReadExt8(place);
      case 0xc8:
        Run(2);
        Refuse("ext16");
      case 0xc9:
        Run(4);
        Refuse("ext32");
      case 0xca:
        return Make(place, std::bit_cast<float>(Take<std::uint32_t>()));
      case 0xcb:
        return Make(place, std::bit_cast<double>(Take<std::uint64_t>()));
      case 0xcc:
        return Make(place, Take<std::uint8_t>());
      case 0xcd:
        return Make(place, Take<std::uint16_t>());
      case 0xce:
        return Make(place, Take<std::uint32_t>());
      case 0xcf:
        return Make(place, Take<std::uint64_t>());
      case 0xd0:
        return Make(place, Take<std::int8_t>());
      case 0xd1:
        return Make(place, Take<std::int16_t>());
      case 0xd2:
        return Make(place, Take<std::int32_t>());
      case 0xd3:
        return Make(place, Take<std::int64_t>());
      case 0xd4:
        Refuse("fix ext 1");
      case 0xd5:
        Refuse("fix ext 2");
      case 0xd6:
        CheckTimestamp("fix ext 4");
        return Make(place, MakeTime(Take<std::uint32_t>(), 0));
      case 0xd7: {
        CheckTimestamp("fix ext 8");
        const auto both = Take<std::uint64_t>();
        return Make(place, MakeTime(static_cast<std::int64_t>(both & 0x3ffffffff), both >> 34));
      }
      case 0xd8:
        Refuse("fix ext 16");
      case 0xd9:
        return ReadText(place, Take<std::uint8_t>());
      case 0xda:
        return ReadText(place, Take<std::uint16_t>());
      case 0xdb:
        return ReadText(place, Take<std::uint32_t>());
      case 0xdc:
        return ReadList(place, Take<std::uint16_t>());
      case 0xdd:
        return ReadList(place, Take<std::uint32_t>());
      case 0xde:
        return ReadMap(place, Take<std::uint16_t>());
      case 0xdf:
        return ReadMap(place, Take<std::uint32_t>());
      default:  // the negative fixints, and 0xc1, which the format leaves unused
        return Make(place, static_cast<std::int8_t>(format));
    }
  }

 private:
  [[noreturn]] static void Incomplete() { throw InvalidDataException("Incomplete msgPack binary data."); }

  std::size_t left() const { return static_cast<std::size_t>(end_ - at_); }
  std::string_view Run(std::size_t length) {
    if (length > left()) Incomplete();
    at_ += length;
    return {at_ - length, length};
  }
  template <class T>
  T Take() {
    std::make_unsigned_t<T> number;
    std::memcpy(&number, Run(sizeof number).data(), sizeof number);
    return static_cast<T>(BigEndian(number));
  }

  /// Nil needs no destruction.
  template <class T>
  static void Make(Value& place, T&& value) {
    std::construct_at(&place, std::forward<T>(value));
  }

  void ReadText(Value& place, std::size_t length) {
    const std::string_view text = Run(length);
    if (core::IsUtf8(text)) return Make(place, text);
    Make(place, Value::OfBytes(text));
  }

  void ReadList(Value& place, std::size_t count) {
    Enter(count);
    core::List list;
    list.reserve(std::min(count, kReserved));
    for (; count; --count) Read(list.emplace_back());
    --depth_;
    Make(place, std::move(list));
  }

  void ReadMap(Value& place, std::size_t count) {
    Enter(2 * count);
    core::Map map;
    map.reserve(std::min(count, kReserved));
    for (; count; --count) {
      Value key, value;
      Read(key);
      if (key.isNil()) throw std::invalid_argument("A map key is nil.");
      Read(value);
      if (!map.Insert(std::move(key), std::move(value))) throw std::invalid_argument("A map key is repeated.");
    }
    --depth_;
    Make(place, std::move(map));
  }
  void Enter(std::size_t values) {
    if (values > left()) Incomplete();
    if (++depth_ > MsgUnpacker::kMaxDepth) throw InvalidDataException("MsgPack binary is nested too deeply.");
  }

  void ReadExt8(Value& place) {
    const unsigned length = Take<std::uint8_t>();
    const int type = Take<std::int8_t>();
    if (length != 12 || type != -1) {
      throw UnsupportedTypeException("Unsupported msgPack ext8 format. type " + std::to_string(type) +
                                     ", data length: " + std::to_string(length));
    }
    const auto nanoseconds = Take<std::uint32_t>();
    Make(place, MakeTime(Take<std::int64_t>(), nanoseconds));
  }
  [[noreturn]] void Refuse(const char* format) { Refuse(format, Take<std::int8_t>()); }
  [[noreturn]] static void Refuse(const char* format, int type) {
    throw UnsupportedTypeException("Unsupported msgPack " + std::string(format) + " format. type " +
                                   std::to_string(type));
  }
  void CheckTimestamp(const char* format) {
    if (const int type = Take<std::int8_t>(); type != -1) Refuse(format, type);
  }
  static core::Time MakeTime(std::int64_t seconds, std::uint64_t nanoseconds) {
    using namespace std::chrono;
    constexpr core::Time first = sys_days(year(1) / 1 / 1), end = sys_days(year(10000) / 1 / 1);
    if (seconds < first.time_since_epoch() / 1s || seconds >= end.time_since_epoch() / 1s) Incomplete();
    const core::Time time(std::chrono::seconds(seconds) + core::Ticks(static_cast<std::int64_t>(nanoseconds / 100)));
    if (time >= end) Incomplete();
    return time;
  }

  const char* begin_;
  const char* at_;
  const char* end_;
  int depth_ = 0;
};

}  // namespace

core::Map MsgUnpacker::Unpack(std::string_view binary, std::size_t offset, std::size_t length) {
  const bool whole = length == 0 || offset > binary.size() || length > binary.size() - offset;
  Unpacker unpacker(binary, offset, whole ? binary.size() : offset + length);
  Value root;
  for (bool first = true; !unpacker.done(); first = false) {
    Value value;
    unpacker.Read(value);
    if (!first) throw InvalidDataException("MsgPack binary has parallel roots.");
    root = std::move(value);
  }
  if (root.kind() != Value::Kind::Map) throw InvalidDataException("MsgPack binary is not dictionary.");
  return std::move(root.map());
}

core::Value MsgUnpacker::Unpack(std::string_view binary, std::size_t offset, std::size_t* endOffset) {
  if (binary.empty()) throw InvalidDataException("MsgPack binary is empty.");
  Unpacker unpacker(binary, offset, binary.size());
  Value value;
  unpacker.Read(value);
  *endOffset = unpacker.position();
  return value;
}

}  // namespace com::zemo::msgpack
