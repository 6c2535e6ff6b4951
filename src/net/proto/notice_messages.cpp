/*
 * Instantiates Compiled for the six messages of notice_messages.h.
 */
#include "net/proto/notice_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<ExceptionMsg, MiniCaption, CaptionMsg_S2C, GMCommand_S2C, API, WebAPI_S2C>;

}  // namespace PBProto
