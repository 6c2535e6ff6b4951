/*
 * Explicitly instantiates the Compiled template for the shared messages that common_messages.h
 * declares.
 */
#include "net/proto/common_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<StringMsg, IntMsg, LongMsg, BoolMsg, EmptyMsg, IntListMsg, IntMapMsg, LongListMsg,
                         StringListMsg, StringMapMsg, PBPosition>;

}  // namespace PBProto
