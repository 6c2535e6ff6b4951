#include "net/proto/loadout_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

std::span<const MessageType* const> LoadoutMessages() {
  return MessageTypes<RuneCapabilityItemMain, RuneCapabilityItemRandom, Rune, AmuletDTO, AmuletGroup, Equip,
                      EquipForFight, RuneForFight, AmuletForFight, ArtifactForFight, ActorDamageStatForFight>();
}

}  // namespace PBProto
