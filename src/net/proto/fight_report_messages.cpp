/*
 * Explicitly instantiates the Compiled template for the fight report and the records nested in it.
 */
#include "net/proto/fight_report_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<FightAction, ActorState, Frame, Actor, ArtifactInFight, Team, ActorLegacyProperty,
                         ActorDamageStat, FightReport_S2C, FightReport_C2S>;

}  // namespace PBProto
