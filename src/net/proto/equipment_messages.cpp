/*
 * Explicitly instantiates the Compiled template for the equipment requests and answers, so that
 * its members for these types are generated in this translation unit.
 */
#include "net/proto/equipment_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<PutOnEquip_C2S, PutOnEquip_S2C, TakeOffEquip_C2S, TakeOffEquip_S2C, ReplaceEquip_C2S,
                         AutoPutOnEquip_C2S, AutoPutOnEquip_S2C, AutoTakeOffEquip_C2S, AutoTakeOffEquip_S2C,
                         SynthesiseEquip_C2S, SynthesiseEquip_S2C, AutoSynthesiseEquip_C2S, AutoSynthesiseEquip_S2C>;

}  // namespace PBProto
