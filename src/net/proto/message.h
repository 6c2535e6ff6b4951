#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

/// Protocol messages are plain structs that list their fields once, by tag and name; encoding, decoding and what
/// scripts see of them all follow from that list. The bytes are those of the Protocol Buffers wire format.
///
///   struct KValue : Message {
///     std::int32_t key = 0;
///     std::int32_t value = 0;
///
///     static void Fields(auto& self, auto&& field) {
///       field(1, "key", self.key);
///       field(2, "value", self.value);
///     }
///   };
namespace PBProto {

/// Fields that were received and that this version does not know; they are sent again as they came.
class UnknownFields {
 public:
  UnknownFields() = default;
  UnknownFields(const UnknownFields& other)
      : bytes_(other.bytes_ ? std::make_unique<std::string>(*other.bytes_) : nullptr) {}
  UnknownFields(UnknownFields&&) = default;
  UnknownFields& operator=(UnknownFields other) noexcept {
    bytes_.swap(other.bytes_);
    return *this;
  }

  std::string_view bytes() const { return bytes_ ? std::string_view(*bytes_) : std::string_view(); }
  void Append(std::string_view field) {
    if (!bytes_) bytes_ = std::make_unique<std::string>();
    *bytes_ += field;
  }

 private:
  std::unique_ptr<std::string> bytes_;
};

struct Message {
  UnknownFields unknown;
};

/// Marks a field that is written also when it holds its default: field(1, "seq", self.seq, kRequired).
struct Required {};
inline constexpr Required kRequired;

/// Thrown for bytes that are no such message.
class MalformedMessage : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A message class at run time.
struct MessageType {
  std::string_view name;
  std::shared_ptr<Message> (*make)();
  void (*encode)(const Message& message, std::string& out);  // appends
  void (*decode)(Message& message, std::string_view bytes);
};

/// The type of each message class. Its parts are compiled once, beside the class.
template <class T>
struct TypeOf {
  static const MessageType value;
};

template <class T>
void Encode(const T& message, std::string& out) {
  TypeOf<T>::value.encode(message, out);
}
template <class T>
std::string Encode(const T& message) {
  std::string out;
  Encode(message, out);
  return out;
}
template <class T>
T Decode(std::string_view bytes) {
  T message;
  TypeOf<T>::value.decode(message, bytes);
  return message;
}

}  // namespace PBProto
