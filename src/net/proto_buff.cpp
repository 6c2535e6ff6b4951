/*
 * Keeps standard exceptions from reaching the caller: both calls catch them, log their text and
 * hand back an empty result.
 */
#include "net/proto_buff.h"

#include "common/log/game_debug_log.h"

namespace Game::Common::Net {

std::optional<std::string> ProtoBuff::Serialize(const ProtoMessage& message) {
  try {
    // Encode follows its pointers without a check, and a default message holds none, so this test
    // has to come first.
    if (!message) throw std::invalid_argument("there is no message");
    return message.Encode();
  } catch (const std::exception& failure) {
    GameDebugLog::Log("Serialize failed." + std::string(failure.what()));
    return std::nullopt;
  }
}

ProtoMessage ProtoBuff::DeSerialize(const PBProto::MessageType& type, std::string_view bytes) {
  try {
    std::shared_ptr<PBProto::Message> message = type.make();
    type.decode(*message, bytes);
    return {type, std::move(message)};
  } catch (const std::exception& failure) {
    GameDebugLog::Log("DeSerialize failed." + std::string(failure.what()));
    return {};
  }
}

}  // namespace Game::Common::Net
