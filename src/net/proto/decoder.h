#pragma once

#include "net/proto/encoder.h"

namespace PBProto {

/// Visits a message's fields and fills them from received bytes. Whatever the bytes are, it reads nothing beyond them.
class Decoder : WireReader {
 public:
  explicit Decoder(std::string_view bytes, int depth = 0) : WireReader(bytes), depth_(depth) {
    if (depth > 64) throw MalformedMessage("nested too deeply");
  }

  template <class T>
  void Run(T& message) {
    NextKey();
    while (key_) {
      const char* const before = next_;
      T::Fields(message, *this);  // takes the fields as they come, which is in order
      if (key_ && next_ == before) Skip(message.unknown);
    }
  }

  template <class T>
  [[gnu::always_inline]] void operator()(std::uint32_t tag, const char*, T& value, Required = {}) {
    while (key_ == Key(tag, kWire<T>)) {
      Read(value);
      NextKey();
    }
  }
  template <class T, class Memory>
  void operator()(std::uint32_t tag, const char*, std::vector<T, Memory>& list) {
    if (list.capacity() == 0 && key_ >> 3 == tag) list.reserve(Expect<T>(key_));
    while (key_ == Key(tag, kWire<T>)) {
      Read(list.emplace_back());
      NextKey();
    }
    if constexpr (kWire<T> != Wire::Bytes) {
      while (key_ == Key(tag, Wire::Bytes)) {  // several numbers in one run
        Decoder run(Take(Varint()), depth_);
        while (!run.AtEnd()) run.Read(list.emplace_back());
        NextKey();
      }
    }
  }
  template <class T>
  void operator()(std::uint32_t tag, const char*, std::optional<T>& value) {
    while (key_ == Key(tag, kWire<T>)) {
      if (!value) value.emplace();
      Read(*value);
      NextKey();
    }
  }

 private:
  /// Returns for how many values a list takes memory at the first one: for all texts or messages that come in a row.
  template <class T>
  std::size_t Expect(std::uint32_t key) const {
    constexpr std::size_t kSmallest = 24;  // bytes that any piece of memory has
    if (kWire<T> != Wire::Bytes || key % 8 != Key(0, Wire::Bytes)) return kSmallest / sizeof(T);
    Decoder ahead = *this;
    std::size_t count = 0;
    for (; ahead.key_ == key; ++count) {
      ahead.Take(ahead.Varint());
      ahead.NextKey();
    }
    return count;
  }

  [[gnu::always_inline]] void NextKey() {
    start_ = next_;
    key_ = AtEnd() ? 0 : FieldKey();
  }

  template <class T>
  void Read(T& value) {
    if constexpr (std::is_base_of_v<Message, T>) {
      Decoder(Take(Varint()), depth_ + 1).Run(value);
    } else if constexpr (std::is_same_v<T, core::Bytes>) {
      value.data = Take(Varint());
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = Take(Varint());
    } else if constexpr (kWire<T> == Wire::Varint) {
      value = static_cast<T>(Varint());
      if constexpr (requires { IsDeclared(value); }) {
        if (!IsDeclared(value)) throw MalformedMessage("a number that the enumeration does not have");
      }
    } else {
      std::memcpy(&value, Take(sizeof(T)).data(), sizeof(T));
    }
  }

  void Skip(UnknownFields& unknown) {
    FieldValue(static_cast<Wire>(key_ & 7));
    unknown.Append({start_, static_cast<std::size_t>(next_ - start_)});
    NextKey();
  }

  const char* start_ = nullptr;  // of the present field
  std::uint32_t key_ = 0;        // 0 at the end
  int depth_;
};

}  // namespace PBProto
