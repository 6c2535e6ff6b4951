/*
 * Instantiates Compiled for the structs of player_messages.h.
 */
#include "net/proto/player_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

// The arguments follow the order of the header, which makes the two easy to compare when a struct
// is added or removed.
template struct Compiled<EquipSlot, CapabilityElement, RuneSlot, Hero, Capability, MiniHero, MiniArtifact,
                         FormationHero, FormationSlot, Formation, FormationGroup, KValue, FormationArtifact, UnionIcon,
                         MiniPlayer, BasePlayer, SimpleRole, RankOther, SiteRankRecord, DungeonFightRecord,
                         UnionIconInfo, UnionTechnologyJobLevel, UnionAdventureBuffDetail, LongKeyValue, KeyValue,
                         KeyLongValue, CommonParam, EventGamePlayKey>;

}  // namespace PBProto
