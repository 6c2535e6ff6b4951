#pragma once

#include "net/proto/encoder.h"

namespace PBProto {

/// Visits a message's fields and fills them from received bytes. Whatever the bytes are, it reads nothing beyond them.
class Decoder {
 public:
  explicit Decoder(std::string_view bytes, int depth = 0)
      : next_(bytes.data()), end_(next_ + bytes.size()), depth_(depth) {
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
  void operator()(std::uint32_t tag, const char*, T& value, Required = {}) {
    while (key_ == Key(tag, kWire<T>)) {
      Read(value);
      NextKey();
    }
  }
  template <class T>
  void operator()(std::uint32_t tag, const char*, std::vector<T>& list) {
    while (key_ == Key(tag, kWire<T>)) {
      Read(list.emplace_back());
      NextKey();
    }
    if constexpr (kWire<T> != Wire::Bytes) {
      while (key_ == Key(tag, Wire::Bytes)) {  // several numbers in one run
        Decoder run(Take(Varint()), depth_);
        while (run.next_ != run.end_) run.Read(list.emplace_back());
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
  std::uint64_t Varint() {
    if (next_ < end_ && !(*next_ & 0x80)) return static_cast<std::uint8_t>(*next_++);
    std::uint64_t value = 0;
    for (int shift = 0; shift < 64; shift += 7) {
      if (next_ == end_) throw MalformedMessage("cut off");
      const auto byte = static_cast<std::uint8_t>(*next_++);
      value |= static_cast<std::uint64_t>(byte & 0x7f) << shift;
      if (!(byte & 0x80)) return value;
    }
    throw MalformedMessage("a number of more than ten bytes");
  }
  void NextKey() {
    start_ = next_;
    if (next_ == end_) {
      key_ = 0;
      return;
    }
    const std::uint64_t key = Varint();
    if (key >> 3 == 0 || key > UINT32_MAX) throw MalformedMessage("no field number");
    key_ = static_cast<std::uint32_t>(key);
  }
  std::string_view Take(std::uint64_t size) {
    if (size > static_cast<std::uint64_t>(end_ - next_)) throw MalformedMessage("cut off");
    const std::string_view bytes(next_, size);
    next_ += size;
    return bytes;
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
    switch (static_cast<Wire>(key_ & 7)) {
      case Wire::Varint:
        Varint();
        break;
      case Wire::Fixed64:
        Take(8);
        break;
      case Wire::Bytes:
        Take(Varint());
        break;
      case Wire::Fixed32:
        Take(4);
        break;
      default:
        throw MalformedMessage("unknown wire type");
    }
    unknown.Append({start_, static_cast<std::size_t>(next_ - start_)});
    NextKey();
  }

  const char* next_;
  const char* end_;
  const char* start_ = nullptr;  // of the present field
  std::uint32_t key_ = 0;        // 0 at the end
  int depth_;
};

}  // namespace PBProto
