#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "net/proto_message.h"

namespace Game::Common::Net {

/// Turns bodies into messages and back. A failure is logged and gives nothing. Any thread.
class ProtoBuff {
 public:
  static std::optional<std::string> Serialize(const ProtoMessage& message);
  static ProtoMessage DeSerialize(const PBProto::MessageType& type, std::string_view bytes);
  template <class T>
  static ProtoMessage DeSerialize(std::string_view bytes) {
    return DeSerialize(PBProto::TypeOf<T>::value, bytes);
  }
};

}  // namespace Game::Common::Net
