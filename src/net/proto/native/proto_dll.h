#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace PBProto {

/// Writes and reads messages field by field, in the Protocol Buffers wire format. Unlike contract messages, numbers are
/// written also when they are 0.
///
/// There is one message being written and one being read at a time. Main thread only. Reading throws MalformedMessage
/// for bytes that are no message and for fields of another kind than the one asked for.
class ProtoDLL {
 public:
  /// Begins a new message.
  static void serialize_start();
  static std::int32_t serialize_getbuf_len();
  /// Copies as much of the message as `bytes` holds.
  static void serialize_getbuf(std::span<char> bytes);
  static std::string getbytes();

  // Each appends a field and returns the number of bytes that it took.
  static std::int32_t serialize_int32(std::int32_t tag, std::int32_t value);
  static std::int32_t serialize_uint32(std::int32_t tag, std::uint32_t value);
  static std::int32_t serialize_int64(std::int32_t tag, std::int64_t value);
  static std::int32_t serialize_uint64(std::int32_t tag, std::uint64_t value);
  static std::int32_t serialize_bool(std::int32_t tag, bool value);
  static std::int32_t serialize_enum(std::int32_t tag, std::int32_t value);
  static std::int32_t serialize_float(std::int32_t tag, float value);
  /// An empty text takes none.
  static std::int32_t serialize_string(std::int32_t tag, std::string_view text);

  /// Appends the key of a nested message. Its fields follow between start_serialize_fields, which returns the position
  /// to close it with, and end_serialize_fields.
  static std::int32_t serialize_wiretype(std::int32_t tag);
  static std::int32_t start_serialize_fields();
  /// The length is measured here; the callers' count leaves out the lengths of messages nested further down.
  static void end_serialize_fields(std::int32_t position, std::int32_t length);

  /// The bytes must stay until the last field has been read.
  static void de_serialize_start(std::string_view bytes);
  /// Whether the message still has an unread field with that tag.
  static bool get_de_serialize_option_flag(std::int32_t tag);

  // Each reads the next field with that tag; 0 when there is none.
  static std::int32_t de_serialize_int32(std::int32_t tag);
  static std::uint32_t de_serialize_uint32(std::int32_t tag);
  static std::int64_t de_serialize_int64(std::int32_t tag);
  static std::uint64_t de_serialize_uint64(std::int32_t tag);
  static bool de_serialize_bool(std::int32_t tag);
  static std::int32_t de_serialize_enum(std::int32_t tag);
  static float de_serialize_float(std::int32_t tag);
  /// Empty when there is none. A field that is no text is logged, stays unread and gives an empty text.
  static std::string de_serialize_string(std::int32_t tag);

  // These go on with the field that the last question found.
  /// Negative when it is no text.
  static std::int32_t de_serialize_string_len();
  /// Copies as much of the text as `text` holds.
  static std::int32_t de_serialize_string(std::span<char> text);
  /// Enters a nested message: questions and reads see only its fields until it is left.
  static void de_start_serialize_fields();
  static void de_end_serialize_fields();

  /// The number of bytes of the present message that lie before, and behind, the end of the field read last.
  static std::int32_t get_de_offset();
  static std::int32_t get_de_left_len();
};

}  // namespace PBProto
