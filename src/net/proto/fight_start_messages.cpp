/*
 * Explicitly instantiates the Compiled template for the types of fight_start_messages.h. The list
 * names the nested records, such as FsFightTeam and its warriors, as well as the messages that
 * hold them.
 */
#include "net/proto/fight_start_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<FightStart_S2C, FightStart, TeamFightStart, MoreTeamFightStart_S2C, FightStartResult_S2C,
                         StartPVEFight_C2S, TestFight_C2S, FightConfirm_C2S, FightConfirm_S2C, FightStopTickSync_S2C,
                         CapacitySync_S2C, ActorFightStat, ArtifactStat, FightStats_S2C, ShowFightVide_C2S,
                         ShowFightVide_S2C, FsActorWarrior, FsWorldBossWarrior, FsArtifactWarrior,
                         FsUnionWarBossWarrior, FsSummerActivityBossWarrior, FsFightTeam, FightSpecialCondition,
                         FightSuppressEffect, Fight_GS2FS>;

}  // namespace PBProto
