/*
 * Turns a message into wire bytes. Run hands the encoder to the message's Fields, whose calls
 * reach the overload that fits each member, and the overloads pass on to Field, which writes key
 * and value. Unknown fields are written last. Encoders on one thread share one buffer, so only one
 * may be in use there at a time, and the view from bytes() must be used before that encoder writes
 * more or ends.
 */
#pragma once

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <new>
#include <optional>
#include <vector>

#include "core/bytes.h"
#include "net/proto/wire.h"

namespace PBProto {

/// Memory that grows and is used again.
struct Buffer {
  char* begin = nullptr;
  char* end = nullptr;

  Buffer() = default;
  // A copy would own the same block, and it would then be freed twice.
  Buffer(const Buffer&) = delete;
  ~Buffer() { std::free(begin); }
  void Free() {
    std::free(begin);
    begin = end = nullptr;
  }
};

/// Visits a message's fields and writes them into a buffer that each thread keeps and uses again.
class Encoder {
 public:
  Encoder() : at_(buffer_.begin), end_(buffer_.end) {}
  Encoder(const Encoder&) = delete;
  ~Encoder() {
    if (end_ - buffer_.begin > kKept) buffer_.Free();
  }

  template <class T>
  void Run(const T& message) {
    T::Fields(message, *this);
    Write(message.unknown.bytes());
  }
  std::string_view bytes() const { return {buffer_.begin, static_cast<std::size_t>(at_ - buffer_.begin)}; }

  template <class T>
  [[gnu::always_inline]] void operator()(std::uint32_t tag, const char*, const T& value) {
    // A default value is left out, as a fresh message already holds it when it is read. -0.0
    // equals 0 and is left out too.
    if (value != T{}) Field(tag, value);
  }
  template <class T>
  void operator()(std::uint32_t tag, const char*, const T& value, Required) {
    Field(tag, value);
  }
  template <class T, class Memory>
  void operator()(std::uint32_t tag, const char*, const std::vector<T, Memory>& list) {
    // Elements are written even when they are zero, so {0, 7} stays two entries; an empty list
    // writes nothing.
    for (const T& value : list) Field(tag, value);
  }
  template <class T>
  void operator()(std::uint32_t tag, const char*, const std::optional<T>& value) {
    if (value) Field(tag, *value);
  }

 private:
  static constexpr std::ptrdiff_t kScalar = 20;     // the longest key and number
  static constexpr std::ptrdiff_t kKept = 1 << 20;  // a buffer that has grown beyond this is given back

  static inline thread_local Buffer buffer_;

  [[gnu::always_inline]] char* Room(std::ptrdiff_t size) {
    if (end_ - at_ < size) [[unlikely]]
      Grow(size);
    return at_;
  }
  [[gnu::noinline]] void Grow(std::ptrdiff_t size) {
    const std::ptrdiff_t used = at_ - buffer_.begin;
    // With 1024 bytes of room, 1010 used and 20 wanted, this is max(2048, 1030, 1024) = 2048.
    const std::ptrdiff_t room = std::max({2 * (end_ - buffer_.begin), used + size, std::ptrdiff_t{1024}});
    char* const moved = static_cast<char*>(std::realloc(buffer_.begin, static_cast<std::size_t>(room)));
    // After a failed realloc the old block is still valid and still owned by buffer_.
    if (!moved) throw std::bad_alloc();
    buffer_.begin = moved;
    buffer_.end = end_ = moved + room;
    at_ = moved + used;
  }

  void Write(std::string_view bytes) {
    // An empty view may hold a null pointer, which memcpy must not be given even for size 0.
    if (bytes.empty()) return;
    std::memcpy(Room(static_cast<std::ptrdiff_t>(bytes.size())), bytes.data(), bytes.size());
    at_ += bytes.size();
  }

  template <class T>
  [[gnu::always_inline]] void Field(std::uint32_t tag, const T& value) {
    // One check covers the key of at most 5 bytes and a number or length of at most 10.
    char* const at = WriteVarint(Room(kScalar), Key(tag, kWire<T>));
    if constexpr (std::is_base_of_v<Message, T>) {
      at_ = at;
      Nested(value);
    } else if constexpr (std::is_same_v<T, core::Bytes>) {
      at_ = WriteVarint(at, value.data.size());
      Write(value.data);
    } else if constexpr (std::is_same_v<T, std::string>) {
      at_ = WriteVarint(at, value.size());
      Write(value);
    } else if constexpr (kWire<T> == Wire::Varint) {
      at_ = WriteVarint(at, static_cast<std::uint64_t>(static_cast<std::int64_t>(value)));
    } else {
      std::memcpy(at, &value, sizeof(T));  // little-endian hosts
      at_ = at + sizeof(T);
    }
  }

  template <class T>
  void Nested(const T& message) {
    // Kept as an offset, because Grow may move the buffer while the body is written.
    const std::ptrdiff_t start = at_++ - buffer_.begin;  // one byte for the length, which nearly always is enough
    Run(message);
    const std::ptrdiff_t length = at_ - buffer_.begin - start - 1;
    char prefix[10];
    const std::ptrdiff_t extra = WriteVarint(prefix, static_cast<std::uint64_t>(length)) - prefix - 1;
    // A body of 300 bytes needs a two-byte length, so extra is 1 and the body moves up by one. Up
    // to 127 bytes nothing moves.
    if (extra) {
      Room(extra);
      char* const body = buffer_.begin + start + 1;
      std::memmove(body + extra, body, static_cast<std::size_t>(length));
      at_ += extra;
    }
    std::memcpy(buffer_.begin + start, prefix, static_cast<std::size_t>(extra) + 1);
  }

  char* at_;
  char* end_;
};

}  // namespace PBProto
