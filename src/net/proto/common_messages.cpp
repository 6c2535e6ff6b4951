#include "net/proto/common_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

std::span<const MessageType* const> CommonMessages() {
  return MessageTypes<StringMsg, IntMsg, LongMsg, BoolMsg, EmptyMsg, IntListMsg, IntMapMsg, LongListMsg, StringListMsg,
                      StringMapMsg, PBPosition>();
}

}  // namespace PBProto
