#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/value.h"
#include "rpc/conversion.h"

namespace com::zemo::proto {

/// The 12 bytes before each message: "ZEMO", version, flag, type, then the length of the method name (of an answer:
/// whether it reports an error) and the payload's size, little-endian. The sequence number follows unless the quest is
/// one-way, then the method name of a quest, then the payload, one MessagePack map.
struct Frame {
  static constexpr std::size_t kHeader = 12;
  static constexpr std::string_view kMagic = "ZEMO";
  static constexpr char kVersion = 1;
  static constexpr char kMsgPack = '\x80';
  enum Type : char { OneWayQuest, TwoWayQuest, Answer };
};

/// Base class of quests and answers. Built by one thread, then handed over.
class Message {
 public:
  Message() = default;
  explicit Message(core::Map map) : payload(std::move(map)) {}

  core::Map payload;

  /// Throws std::invalid_argument when the key is there already.
  void Param(std::string_view key, core::Value value);

  /// Nil when the key is absent.
  const core::Value& Get(std::string_view key) const noexcept;
  /// Throws std::out_of_range when the key is absent.
  const core::Value& Want(std::string_view key) const;
  /// The same as a T, see Convert; the default is for an absent key only.
  template <class T>
  T Get(std::string_view key, T defValue) const {
    const core::Value* value = payload.Find(key);
    return value ? Convert<T>(*value) : defValue;
  }
  template <class T>
  T Want(std::string_view key) const {
    return Convert<T>(Want(key));
  }

  /// The payload as MessagePack.
  void Raw(std::string& stream) const;

 protected:
  /// Adds the payload to a frame that has all before it, and its size to the header.
  void Complete(std::string& frame) const;
};

}  // namespace com::zemo::proto
