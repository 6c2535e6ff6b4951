/*
 * Compiles the run-time types of the rune, amulet, equipment and fight messages, with their
 * encoders and decoders.
 */
#include "net/proto/loadout_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<RuneCapabilityItemMain, RuneCapabilityItemRandom, Rune, AmuletDTO, AmuletGroup, Equip,
                         EquipForFight, RuneForFight, AmuletForFight, ArtifactForFight, ActorDamageStatForFight>;

}  // namespace PBProto
