#include "rpc/msg_packer.h"

#include "core/utf8.h"
#include "rpc/byte_sink.h"

namespace com::zemo::msgpack {
namespace {

using core::Value;
using Kind = Value::Kind;

class Packer {
 public:
  explicit Packer(std::string& stream) : sink_(stream) {}

  void Write(const Value& value) {
    switch (value.kind()) {
      case Kind::Nil:
        return Byte(0xc0);
      case Kind::Bool:
        return Byte(value.boolean() ? 0xc3 : 0xc2);
      case Kind::Char:
        return Unsigned(*value.Exact<char16_t>());
      case Kind::Int8:
        return Signed(*value.Exact<std::int8_t>());
      case Kind::Int16:
        return Signed(*value.Exact<std::int16_t>());
      case Kind::Int32:
        return Signed(*value.Exact<std::int32_t>());
      case Kind::Int64:
        return Signed(*value.Exact<std::int64_t>());
      case Kind::UInt8:
        return Unsigned(*value.Exact<std::uint8_t>());
      case Kind::UInt16:
        return Unsigned(*value.Exact<std::uint16_t>());
      case Kind::UInt32:
        return Unsigned(*value.Exact<std::uint32_t>());
      case Kind::UInt64:
        return Unsigned(*value.Exact<std::uint64_t>());
      case Kind::Float:
        return Number(0xca, std::bit_cast<std::uint32_t>(*value.Exact<float>()));
      case Kind::Double:
        return Number(0xcb, std::bit_cast<std::uint64_t>(*value.Exact<double>()));
      case Kind::Time:
        return Time(*value.Exact<core::Time>());
      case Kind::Text:
        return Text(value.text());
      case Kind::Bytes:
        Sized(0xc4, Steps(value.bytes().size()), value.bytes().size());
        return sink_.Put(value.bytes());
      case Kind::List:
        Count(0x90, 0xdc, value.list().size());
        for (const Value& item : value.list()) Write(item);
        return;
      case Kind::Map:
        return Write(value.map());
      case Kind::Object:
      case Kind::Function:
        break;
    }
    throw UnsupportedTypeException::Create(value);
  }

  void Write(const core::Map& map) {
    Count(0x80, 0xde, map.size());
    for (const auto& [key, value] : map) {
      Write(key);
      Write(value);
    }
  }

 private:
  void Byte(unsigned byte) { sink_.Put(static_cast<char>(byte)); }
  template <class T>
  void Number(unsigned format, T number) {
    Byte(format);
    sink_.PutBig(number);
  }

  /// Formats for growing numbers follow each other: with 1, 2, 4 and 8 bytes. How many steps up this one needs.
  static unsigned Steps(std::uint64_t number) {
    return (number > 0xff ? 1u : 0u) + (number > 0xffff ? 1u : 0u) + (number > 0xffffffff ? 1u : 0u);
  }
  void Sized(unsigned format, unsigned steps, std::uint64_t number) {
    char* const room = sink_.Room(9);
    room[0] = static_cast<char>(format + steps);
    const std::uint64_t bytes = BigEndian(number << (64 - (8u << steps)));
    std::memcpy(room + 1, &bytes, sizeof bytes);
    sink_.Advance(1 + (std::size_t{1} << steps));
  }
  void Unsigned(std::uint64_t number) {
    if (number <= 0x7f) return Byte(static_cast<unsigned>(number));
    Sized(0xcc, Steps(number), number);
  }
  void Signed(std::int64_t number) {
    if (number >= 0) return Unsigned(static_cast<std::uint64_t>(number));
    if (number >= -32) return Byte(static_cast<std::uint8_t>(number));
    const unsigned steps =
        (number < INT8_MIN ? 1u : 0u) + (number < INT16_MIN ? 1u : 0u) + (number < INT32_MIN ? 1u : 0u);
    Sized(0xd0, steps, static_cast<std::uint64_t>(number));
  }
  /// The head of a container; its long forms begin with 2 bytes.
  void Count(unsigned shortFormat, unsigned longFormat, std::size_t count) {
    if (count < 16) return Byte(shortFormat | static_cast<unsigned>(count));
    Sized(longFormat - 1, std::max(1u, Steps(count)), count);
  }

  void Text(std::string_view text) {
    if (!core::IsUtf8(text)) return Text(core::RepairUtf8(text));
    if (text.size() < 32) {
      Byte(0xa0 | static_cast<unsigned>(text.size()));
    } else {
      Sized(0xd9, Steps(text.size()), text.size());
    }
    sink_.Put(text);
  }

  /// The timestamp extension, in whole milliseconds.
  void Time(core::Time time) {
    const auto whole = std::chrono::floor<std::chrono::seconds>(time);
    const auto fraction = std::chrono::floor<std::chrono::milliseconds>(time - whole);
    const std::int64_t seconds = whole.time_since_epoch().count();
    const auto nanoseconds = static_cast<std::uint64_t>(fraction.count()) * 1'000'000;
    if (seconds >= 0 && seconds < std::int64_t{1} << 32 && nanoseconds == 0) {
      Number(0xd6, std::uint8_t{0xff});
      sink_.PutBig(static_cast<std::uint32_t>(seconds));
    } else if (seconds >= 0 && seconds < std::int64_t{1} << 34) {
      Number(0xd7, std::uint8_t{0xff});
      sink_.PutBig(nanoseconds << 34 | static_cast<std::uint64_t>(seconds));
    } else {
      Number(0xc7, std::uint16_t{0x0cff});
      sink_.PutBig(static_cast<std::uint32_t>(nanoseconds));
      sink_.PutBig(static_cast<std::uint64_t>(seconds));
    }
  }
  ByteSink sink_;
};

}  // namespace

void MsgPacker::Pack(std::string& stream, const core::Value& value) {
  Packer(stream).Write(value);
}
void MsgPacker::Pack(std::string& stream, const core::Map& map) {
  Packer(stream).Write(map);
}

}  // namespace com::zemo::msgpack
