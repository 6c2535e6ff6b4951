/*
 * Encodes Protocol Buffers fields into one growing buffer and decodes them from an index of a
 * message's fields. Writing appends to `written`, and a nested message gets its length inserted
 * once its fields are complete. Reading begins by splitting the whole message into fields sorted
 * by tag, so tags may be asked for in an order other than that of the bytes, and each read goes on
 * with the next unread field of its tag. Nested messages open a level on top of the present one
 * and are closed innermost first. The two directions share no state.
 */
#include "net/proto/native/proto_dll.h"

#include <algorithm>
#include <cstring>
#include <string>
#include <vector>

#include "common/log/game_debug_log.h"
#include "net/proto/wire.h"

namespace PBProto {
namespace {

std::string written;

std::int32_t Append(const char* begin, const char* end) {
  written.append(begin, end);
  return static_cast<std::int32_t>(end - begin);
}
// Returns the position behind the key, where the value goes. The tag sits above three bits of wire
// type, so tags 1 to 15 give a key of one byte and tag 16 (16 << 3 = 128) is the first to need
// two.
char* WriteKey(char* at, std::int32_t tag, Wire wire) {
  return WriteVarint(at, Key(static_cast<std::uint32_t>(tag), wire));
}
std::int32_t AppendNumber(std::int32_t tag, std::uint64_t value) {
  // Seven bits go into each byte: at most 5 bytes for a 32-bit key and 10 for a 64-bit value.
  char field[15];
  return Append(field, WriteVarint(WriteKey(field, tag, Wire::Varint), value));
}

/// The message being read. Its fields may have come in any order.
class MessageReader {
 public:
  // Opens an empty message, so that levels_.back() exists even before the first Start.
  MessageReader() { Start({}); }

  void Start(std::string_view message) {
    fields_.clear();
    levels_.clear();
    Open(message);
  }
  /// Looks for the next unread field with that tag, which the other operations then go on with.
  bool Find(std::int32_t tag) {
    const auto wanted = static_cast<std::uint32_t>(tag);
    // The innermost level lies last in fields_, so searching from its first field to the end
    // leaves out the enclosing messages.
    first_ = static_cast<std::size_t>(
        std::lower_bound(fields_.begin() + static_cast<std::ptrdiff_t>(levels_.back().first), fields_.end(), wanted,
                         [](const Field& field, std::uint32_t other) { return field.tag < other; }) -
        fields_.begin());
    // Fields of one tag lie side by side, and the first counts those already read. With tags 1, 2,
    // 2 and one 2 read, first_ is 1 and found_ is 2; after another read found_ is 3, the end, and
    // nothing is left.
    found_ = first_ < fields_.size() ? first_ + fields_[first_].read : first_;
    if (found_ < fields_.size() && fields_[found_].tag == wanted) return true;
    found_ = kNone;
    return false;
  }

  std::uint64_t Number(std::int32_t tag) {
    if (!Find(tag)) return 0;
    Field& field = fields_[found_];
    if (field.wire != Wire::Varint && field.wire != Wire::Bytes) throw MalformedMessage("not a whole number");
    WireReader numbers(field.value);  // several when they came in one run
    const std::uint64_t number = numbers.Varint();
    // Keeps the rest of a run for the next call. The bytes 03 8E 02 give 3 first and leave 8E 02;
    // the second call gives 270, and only then does the field count as read.
    field.value = numbers.rest();
    if (numbers.AtEnd()) Consume();
    return number;
  }
  float Float(std::int32_t tag) {
    float number = 0;
    if (!Find(tag)) return number;
    if (fields_[found_].wire != Wire::Fixed32) throw MalformedMessage("not a float");
    std::memcpy(&number, Consume().data(), sizeof number);  // little-endian hosts
    return number;
  }
  bool FoundBytes() const { return found_ != kNone && fields_[found_].wire == Wire::Bytes; }
  std::string_view Bytes() const { return fields_[found_].value; }
  std::string_view Consume() {
    const std::string_view value = fields_[found_].value;
    // Counted on the first field of the tag, not on the one found, because Find adds this count to
    // first_.
    ++fields_[first_].read;
    found_ = kNone;
    levels_.back().at = value.data() + value.size();
    return value;
  }

  void Enter() {
    if (!FoundBytes()) throw MalformedMessage("not a nested message");
    // Consume comes first, as it marks the field read in the enclosing level; after Open,
    // levels_.back() would be the nested one.
    Open(Consume());
  }
  void Leave() {
    if (levels_.size() == 1) throw std::logic_error("no nested message is open");
    // Drops the nested fields while their level still tells where they begin. The enclosing fields
    // keep their read counts, so the next Find goes on behind this nested message.
    fields_.resize(levels_.back().first);
    levels_.pop_back();
    found_ = kNone;
  }

  std::int32_t offset() const { return static_cast<std::int32_t>(levels_.back().at - levels_.back().message.data()); }
  std::int32_t left() const { return static_cast<std::int32_t>(levels_.back().message.size()) - offset(); }

 private:
  struct Field {
    std::uint32_t tag;
    Wire wire;
    std::string_view value;
    std::size_t read;  // in the first field of a tag: how many with that tag have been read
  };
  struct Level {
    std::string_view message;
    std::size_t first;  // of its fields
    const char* at;     // behind the field read last
  };
  static constexpr std::size_t kNone = SIZE_MAX;

  void Open(std::string_view message) {
    const std::size_t first = fields_.size();
    levels_.push_back({message, first, message.data()});
    found_ = kNone;
    for (WireReader reader(message); !reader.AtEnd();) {
      const std::uint32_t key = reader.FieldKey();
      // The low three bits are the wire type and the rest is the tag: key 18 is tag 2 with wire
      // type 2.
      const Wire wire = static_cast<Wire>(key & 7);
      fields_.push_back({key >> 3, wire, reader.FieldValue(wire), 0});
    }
    const auto begin = fields_.begin() + static_cast<std::ptrdiff_t>(first);
    const auto byTag = [](const Field& a, const Field& b) { return a.tag < b.tag; };
    // The sort must be stable, since the elements of a list share a tag and have to keep their
    // order. Fields already in order skip it.
    if (!std::is_sorted(begin, fields_.end(), byTag)) std::stable_sort(begin, fields_.end(), byTag);
  }

  std::vector<Field> fields_;  // of all open levels, the innermost last; sorted by tag within each
  std::vector<Level> levels_;
  std::size_t first_ = 0;      // the first field with the tag asked for last
  std::size_t found_ = kNone;  // the next unread one
};

MessageReader reader;

}  // namespace

void ProtoDLL::serialize_start() {
  written.clear();
}
std::int32_t ProtoDLL::serialize_getbuf_len() {
  return static_cast<std::int32_t>(written.size());
}
void ProtoDLL::serialize_getbuf(std::span<char> bytes) {
  written.copy(bytes.data(), bytes.size());
}
std::string ProtoDLL::getbytes() {
  std::string bytes(static_cast<std::size_t>(serialize_getbuf_len()), '\0');
  serialize_getbuf(bytes);
  return bytes;
}

std::int32_t ProtoDLL::serialize_int32(std::int32_t tag, std::int32_t value) {
  // Widening extends the sign, so a negative number takes the full ten bytes behind its key; -1
  // with tag 1 takes 11.
  return serialize_int64(tag, value);
}
std::int32_t ProtoDLL::serialize_uint32(std::int32_t tag, std::uint32_t value) {
  return AppendNumber(tag, value);
}
std::int32_t ProtoDLL::serialize_int64(std::int32_t tag, std::int64_t value) {
  return AppendNumber(tag, static_cast<std::uint64_t>(value));
}
std::int32_t ProtoDLL::serialize_uint64(std::int32_t tag, std::uint64_t value) {
  return AppendNumber(tag, value);
}
std::int32_t ProtoDLL::serialize_bool(std::int32_t tag, bool value) {
  return AppendNumber(tag, value);
}
std::int32_t ProtoDLL::serialize_enum(std::int32_t tag, std::int32_t value) {
  return serialize_int64(tag, value);
}
std::int32_t ProtoDLL::serialize_float(std::int32_t tag, float value) {
  char field[5 + sizeof value];
  char* const at = WriteKey(field, tag, Wire::Fixed32);
  std::memcpy(at, &value, sizeof value);  // little-endian hosts
  return Append(field, at + sizeof value);
}
std::int32_t ProtoDLL::serialize_string(std::int32_t tag, std::string_view text) {
  if (text.empty()) return 0;
  char head[15];
  // For tag 1 and "abc" the head is two bytes, key and length, and the result is 5.
  const std::int32_t size = Append(head, WriteVarint(WriteKey(head, tag, Wire::Bytes), text.size()));
  return size + Append(text.data(), text.data() + text.size());
}

std::int32_t ProtoDLL::serialize_wiretype(std::int32_t tag) {
  char key[5];
  return Append(key, WriteKey(key, tag, Wire::Bytes));
}
std::int32_t ProtoDLL::start_serialize_fields() {
  return serialize_getbuf_len();
}
void ProtoDLL::end_serialize_fields(std::int32_t position, std::int32_t /*length*/) {
  const auto start = static_cast<std::size_t>(position);
  char length[10];
  const char* const end = WriteVarint(length, written.size() - start);
  // Shifts the fields back to make room for their length: with start 1 and 6 bytes written, a 5
  // goes in at position 1. Inner messages must be closed first, so that their lengths are counted
  // here; positions of outer ones lie further forward and stay valid.
  written.insert(start, length, static_cast<std::size_t>(end - length));
}

void ProtoDLL::de_serialize_start(std::string_view bytes) {
  reader.Start(bytes);
}
bool ProtoDLL::get_de_serialize_option_flag(std::int32_t tag) {
  return reader.Find(tag);
}
std::int32_t ProtoDLL::de_serialize_int32(std::int32_t tag) {
  // Keeps the low 32 bits, which turns the ten-byte form of a negative number back into the same
  // value.
  return static_cast<std::int32_t>(reader.Number(tag));
}
std::uint32_t ProtoDLL::de_serialize_uint32(std::int32_t tag) {
  return static_cast<std::uint32_t>(reader.Number(tag));
}
std::int64_t ProtoDLL::de_serialize_int64(std::int32_t tag) {
  return static_cast<std::int64_t>(reader.Number(tag));
}
std::uint64_t ProtoDLL::de_serialize_uint64(std::int32_t tag) {
  return reader.Number(tag);
}
bool ProtoDLL::de_serialize_bool(std::int32_t tag) {
  return reader.Number(tag) != 0;
}
std::int32_t ProtoDLL::de_serialize_enum(std::int32_t tag) {
  return de_serialize_int32(tag);
}
float ProtoDLL::de_serialize_float(std::int32_t tag) {
  return reader.Float(tag);
}
std::string ProtoDLL::de_serialize_string(std::int32_t tag) {
  if (!get_de_serialize_option_flag(tag)) return {};
  const std::int32_t length = de_serialize_string_len();
  if (length < 0) Game::Common::GameDebugLog::LogError("de_serialize_string = " + std::to_string(length));
  if (length <= 0) return {};
  std::string text(static_cast<std::size_t>(length), '\0');
  de_serialize_string(text);
  return text;
}

std::int32_t ProtoDLL::de_serialize_string_len() {
  return reader.FoundBytes() ? static_cast<std::int32_t>(reader.Bytes().size()) : -1;
}
std::int32_t ProtoDLL::de_serialize_string(std::span<char> text) {
  // The whole field counts as read, even when the span takes only part of it.
  return reader.FoundBytes() ? static_cast<std::int32_t>(reader.Consume().copy(text.data(), text.size())) : 0;
}
void ProtoDLL::de_start_serialize_fields() {
  reader.Enter();
}
void ProtoDLL::de_end_serialize_fields() {
  reader.Leave();
}

std::int32_t ProtoDLL::get_de_offset() {
  // Follows the field read last, not the sum of what was read, so it can fall when tags are asked
  // for out of byte order.
  return reader.offset();
}
std::int32_t ProtoDLL::get_de_left_len() {
  return reader.left();
}

}  // namespace PBProto
