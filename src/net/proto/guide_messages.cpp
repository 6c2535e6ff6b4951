/*
 * Explicitly instantiates Compiled for the guide and function messages, so the template's members
 * are generated in this translation unit.
 */
#include "net/proto/guide_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<ExecuteGuide_C2S, GetCurrentGuide_C2S, CurrentGuide_S2C, ForcePassCurrentGuide_C2S,
                         ForcePassGuides_C2S, CompleteBranchGuide_C2S, BranchGuides_S2C, FinishClientGuide_C2S, Func,
                         AllOpenFunction_S2C, NewOpenFunction_S2C, UseFunction_C2S>;

}  // namespace PBProto
