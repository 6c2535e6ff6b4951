/*
 * Decodes MessagePack into core::Value trees. ReadAll fills a row of places, choosing by the
 * format byte, and the readers of lists and maps call it again for their contents. Input is
 * consumed through Run, which checks each length against the end, so truncated data throws instead
 * of reading beyond it. New values are constructed right over their places, which must therefore
 * hold nil. An exception leaves the depth count raised, so each Unpack call makes an Unpacker of
 * its own.
 */
#include "rpc/msg_unpacker.h"

#include "core/utf8.h"
#include "rpc/byte_order.h"

namespace com::zemo::msgpack {
namespace {

using core::Value;

/// A container's header may promise far more than follows: this many places are made ahead at most.
constexpr std::size_t kReserved = 1024;

/// Each reading step takes the position and returns the next one, which so stays in a register.
class Unpacker {
 public:
  using At = const char*;

  explicit Unpacker(At end) : end_(end) {}

  /// Reads the next value into a place that holds nil.
  At Read(At at, Value& place) { return ReadAll(at, &place, 1); }

 private:
  At ReadAll(At at, Value* place, std::size_t count) {
    for (; count; ++place, --count) {
      const auto format = Take<std::uint8_t>(at);
      // Bytes below 0x80 and from 0xe0 on are numbers in themselves: 0x05 is 5, and 0xff, taken as
      // signed, is -1.
      if (format < 0x80 || format >= 0xe0) {
        Make(place, static_cast<std::int8_t>(format));
      } else if (format >= 0xa0 && format < 0xc0) {
        // The low five bits are the length: 0xa3 announces 3 bytes.
        at = ReadText(at, *place, format & 0x1f);
      } else {
        at = ReadFormat(at, *place, format);
      }
    }
    return at;
  }

  /// A part of ReadAll: a call would take longer than reading a number.
  [[gnu::always_inline]] At ReadFormat(At at, Value& place, unsigned format) {
    // ReadAll has dealt with everything below 0x80, so this is a map with its count in the low
    // four bits.
    if (format < 0x90) return ReadMap(at, place, format & 0x0f);
    if (format < 0xa0) return ReadList(at, place, format & 0x0f);
    switch (format) {
      case 0xc0:
        // The place holds nil already.
        return at;
      case 0xc2:
        return Make(&place, false), at;
      case 0xc3:
        return Make(&place, true), at;
      case 0xc4:
        return ReadBytes(at, place, Take<std::uint8_t>(at));
      case 0xc5:
        return ReadBytes(at, place, Take<std::uint16_t>(at));
      case 0xc6:
        return ReadBytes(at, place, Take<std::uint32_t>(at));
      case 0xca:
        return Make(&place, std::bit_cast<float>(Take<std::uint32_t>(at))), at;
      case 0xcb:
        return Make(&place, std::bit_cast<double>(Take<std::uint64_t>(at))), at;
      case 0xcc:
        return ReadNumber<std::uint8_t>(at, place);
      case 0xcd:
        return ReadNumber<std::uint16_t>(at, place);
      case 0xce:
        return ReadNumber<std::uint32_t>(at, place);
      case 0xcf:
        return ReadNumber<std::uint64_t>(at, place);
      case 0xd0:
        return ReadNumber<std::int8_t>(at, place);
      case 0xd1:
        return ReadNumber<std::int16_t>(at, place);
      case 0xd2:
        return ReadNumber<std::int32_t>(at, place);
      case 0xd3:
        return ReadNumber<std::int64_t>(at, place);
      case 0xd9:
        return ReadText(at, place, Take<std::uint8_t>(at));
      case 0xda:
        return ReadText(at, place, Take<std::uint16_t>(at));
      case 0xdb:
        return ReadText(at, place, Take<std::uint32_t>(at));
      case 0xdc:
        return ReadList(at, place, Take<std::uint16_t>(at));
      case 0xdd:
        return ReadList(at, place, Take<std::uint32_t>(at));
      case 0xde:
        return ReadMap(at, place, Take<std::uint16_t>(at));
      case 0xdf:
        return ReadMap(at, place, Take<std::uint32_t>(at));
      case 0xc1:  // left unused by the format; read like the highest bytes
        // As a signed byte, 0xc1 gives -63.
        return Make(&place, static_cast<std::int8_t>(format)), at;
      default:
        // What remains is 0xc7 to 0xc9 and 0xd4 to 0xd8.
        return ReadExtension(at, place, format);
    }
  }

  [[noreturn]] static void Incomplete() { throw InvalidDataException("Incomplete msgPack binary data."); }

  std::size_t Left(At at) const { return static_cast<std::size_t>(end_ - at); }
  std::string_view Run(At& at, std::size_t length) const {
    // Compares with what is left instead of moving the position first, which for a huge length
    // could point far outside the input.
    if (length > Left(at)) Incomplete();
    at += length;
    return {at - length, length};
  }
  template <class T>
  T Take(At& at) const {
    std::make_unsigned_t<T> number;
    // Copied because a number may lie at any address, aligned or not.
    std::memcpy(&number, Run(at, sizeof number).data(), sizeof number);
    return static_cast<T>(BigEndian(number));
  }

  /// Nil needs no destruction.
  template <class T>
  static void Make(Value* place, T&& value) {
    // Whatever the place held is not destroyed, so anything but nil could leak what it owns.
    std::construct_at(place, std::forward<T>(value));
  }
  template <class T>
  At ReadNumber(At at, Value& place) {
    // The width comes from the format, not from the value: cc 05 becomes an 8-bit unsigned 5,
    // while a bare 05 becomes a signed one.
    const T number = Take<T>(at);
    Make(&place, number);
    return at;
  }
  At ReadBytes(At at, Value& place, std::size_t length) {
    const std::string_view bytes = Run(at, length);
    Make(&place, Value::OfBytes(bytes));
    return at;
  }
  At ReadText(At at, Value& place, std::size_t length) {
    const std::string_view text = Run(at, length);
    // Run has moved the position past the text, so reading it again as bytes starts from
    // text.data().
    if (!core::IsUtf8(text)) return ReadBytes(text.data(), place, length);
    Make(&place, text);
    return at;
  }

  [[gnu::noinline]] At ReadList(At at, Value& place, std::size_t count) {
    Enter(at, count);
    new (&place) Value(Value::OfList(std::min(count, kReserved)));
    for (std::size_t read = 0; read < count;) {
      core::List& list = place.list();
      // Fills the places made so far, then adds up to kReserved more, so memory grows only as data
      // really arrives. With 3000 announced, the list has 1024, 2048 and then 3000 places.
      // Resizing may move the items, hence a new data() each round. The last resize changes
      // nothing, and an empty list skips the loop.
      at = ReadAll(at, list.data() + read, list.size() - read);
      read = list.size();
      list.resize(std::min(count, read + kReserved));
    }
    --depth_;
    return at;
  }

  [[gnu::noinline]] At ReadMap(At at, Value& place, std::size_t count) {
    // An entry is two values, but the whole map is one level of depth.
    Enter(at, 2 * count);
    Make(&place, core::Map());
    if (count == 0) return --depth_, at;
    core::Map& map = place.map();
    map.reserve(std::min(count, kReserved));
    for (; count; --count) {
      // Made anew for each entry, because ReadAll needs places that hold nil and moved-from values
      // need not.
      Value entry[2];
      at = ReadAll(at, entry, 2);
      if (entry[0].isNil()) throw std::invalid_argument("A map key is nil.");
      if (entry[0].kind() == Value::Kind::Bytes) {  // two of them are different keys whatever they hold
        map.Add(std::move(entry[0]), std::move(entry[1]));
        continue;
      }
      // Insert reports false for a key that is there already.
      if (!map.Insert(std::move(entry[0]), std::move(entry[1]))) throw std::invalid_argument("A map key is repeated.");
    }
    --depth_;
    return at;
  }
  void Enter(At at, std::size_t values) {
    // Each value takes at least one byte, so a count above the bytes left can't be met. It is
    // refused here before any memory is reserved.
    if (values > Left(at)) Incomplete();
    // 128 nested containers pass and the 129th throws. Readers lower the count again when they
    // return normally.
    if (++depth_ > MsgUnpacker::kMaxDepth) throw InvalidDataException("MsgPack binary is nested too deeply.");
  }

  /// Reads an extension. Only the timestamps are known, in three sizes.
  [[gnu::noinline]] At ReadExtension(At at, Value& place, unsigned format) {
    // It always throws, and the code after each call relies on that.
    const auto refuse = [](const std::string& name, int type, const std::string& more = "") {
      throw UnsupportedTypeException("Unsupported msgPack " + name + " format. type " + std::to_string(type) + more);
    };
    // The comma operator skips the length first and then reads the type for the message.
    if (format == 0xc8) refuse("ext16", (Run(at, 2), Take<std::int8_t>(at)));
    if (format == 0xc9) refuse("ext32", (Run(at, 4), Take<std::int8_t>(at)));
    if (format == 0xc7) {
      const unsigned length = Take<std::uint8_t>(at);
      const int type = Take<std::int8_t>(at);
      if (length != 12 || type != -1) refuse("ext8", type, ", data length: " + std::to_string(length));
      // Read in a statement of its own, because these four bytes stand before the seconds.
      const auto nanoseconds = Take<std::uint32_t>(at);
      Make(&place, MakeTime(Take<std::int64_t>(at), nanoseconds));
      return at;
    }
    // 0xd4 to 0xd8 stand for 1, 2, 4, 8 and 16 bytes; only 4 and 8 can be timestamps.
    const int size = 1 << (format - 0xd4), type = Take<std::int8_t>(at);
    if ((size != 4 && size != 8) || type != -1) refuse("fix ext " + std::to_string(size), type);
    if (size == 4) {
      Make(&place, MakeTime(Take<std::uint32_t>(at), 0));
    } else {
      const auto both = Take<std::uint64_t>(at);
      // The seconds are the lower 34 bits and the nanoseconds the upper 30.
      Make(&place, MakeTime(static_cast<std::int64_t>(both & 0x3ffffffff), both >> 34));
    }
    return at;
  }
  static core::Time MakeTime(std::int64_t seconds, std::uint64_t nanoseconds) {
    using namespace std::chrono;
    constexpr core::Time first = sys_days(year(1) / 1 / 1), end = sys_days(year(10000) / 1 / 1);
    // Tested before the conversion to ticks, which extreme seconds could overflow.
    if (seconds < first.time_since_epoch() / 1s || seconds >= end.time_since_epoch() / 1s) Incomplete();
    // A tick is 100 ns and the remainder is dropped: 250 ns become 2 ticks.
    const core::Time time(std::chrono::seconds(seconds) + core::Ticks(static_cast<std::int64_t>(nanoseconds / 100)));
    // Needed once more, as the nanosecond field can hold over a second and carry the time past the
    // end.
    if (time >= end) Incomplete();
    return time;
  }

  const At end_;
  int depth_ = 0;
};

}  // namespace

core::Map MsgUnpacker::Unpack(std::string_view binary, std::size_t offset, std::size_t length) {
  // An offset beyond the input is cut to its end, since substr would throw std::out_of_range. The
  // range is then empty, the root stays nil, and the check for a map refuses it.
  const std::string_view range = binary.substr(std::min(offset, binary.size()), length ? length : binary.npos);
  const char* at = range.data();
  const char* const end = at + range.size();
  Unpacker unpacker(end);
  Value root;
  for (bool first = true; at != end; first = false) {
    Value value;
    at = unpacker.Read(at, value);
    // Comes after the second value has been read, so a malformed one reports its own error
    // instead.
    if (!first) throw InvalidDataException("MsgPack binary has parallel roots.");
    root = std::move(value);
  }
  if (root.kind() != Value::Kind::Map) throw InvalidDataException("MsgPack binary is not dictionary.");
  // The map is part of a local and would be copied without the move.
  return std::move(root.map());
}

core::Value MsgUnpacker::Unpack(std::string_view binary, std::size_t offset, std::size_t* endOffset) {
  if (binary.empty()) throw InvalidDataException("MsgPack binary is empty.");
  const char* const begin = binary.data();
  Value value;
  // An offset at or beyond the end leaves no format byte and throws as incomplete. The end
  // position counts from the start of the input, not from the offset, and is not written when
  // reading throws.
  const char* const at = Unpacker(begin + binary.size()).Read(begin + std::min(offset, binary.size()), value);
  *endOffset = static_cast<std::size_t>(at - begin);
  return value;
}

}  // namespace com::zemo::msgpack
