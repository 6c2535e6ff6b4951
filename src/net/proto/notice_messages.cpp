#include "net/proto/notice_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

std::span<const MessageType* const> NoticeMessages() {
  return MessageTypes<ExceptionMsg, MiniCaption, CaptionMsg_S2C, GMCommand_S2C, API, WebAPI_S2C>();
}

}  // namespace PBProto
