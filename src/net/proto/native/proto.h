#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/value.h"
#include "net/proto/native/proto_dll.h"

namespace PBProto {

/// Base of the messages whose fields go through ProtoDLL one by one. Main thread only.
class Proto {
 public:
  virtual ~Proto() = default;

  /// Throws std::invalid_argument when a nested message is missing: unlike a text, it cannot be left out.
  std::string Serialize();
  /// Replaces single fields and appends to lists. Throws MalformedMessage.
  void DeSerialize(std::string_view bytes);
  /// Appends this message as a nested field and returns the number of bytes that its key and fields took.
  std::int32_t SerializeFields(std::int32_t tag);
  /// A map by field name.
  virtual core::Value ToValue() const = 0;

  // Where the fields began, and what they took, when this was last written as a nested field.
  std::int32_t offset = 0;
  std::int32_t bytelen = 0;

 protected:
  virtual std::int32_t WriteFields() = 0;
  virtual void ReadFields() = 0;
};

/// Message classes derive from this and list their fields, by tag and name.
template <class T>
class ProtoOf : public Proto {
 public:
  /// Reads the next nested field with that tag from the message being read; nothing when there is none.
  static std::optional<T> DeSerializeFields(std::int32_t tag) {
    if (!ProtoDLL::get_de_serialize_option_flag(tag)) return std::nullopt;
    ProtoDLL::de_start_serialize_fields();
    std::optional<T> message(std::in_place);
    message->ReadFields();
    ProtoDLL::de_end_serialize_fields();
    return message;
  }
  core::Value ToValue() const override;

 private:
  std::int32_t WriteFields() override;
  void ReadFields() override;
};

/// A new message of the class with that full name, such as "PBProto.PBTask"; null when there is none.
std::unique_ptr<Proto> NewProto(std::string_view className);

}  // namespace PBProto
