/*
 * Explicitly instantiates Compiled over every message struct of its header, so that the template's
 * member definitions are emitted in this translation unit.
 */
#include "net/proto/battle_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

// Each listed type must be complete here, and a program may hold only one such definition for the
// same list.
template struct Compiled<UseSkill_C2S, UseSkill_S2C, SkillInfo, SkillInfoList_S2C, WaitCastPassiveSkill_S2C,
                         SkillCDInfo_S2C, InterruptSkill_C2S, BulletFinish_C2S, BulletHit_C2S, BulletBounce_S2C,
                         FightRecordData, FightRecordDataNotify_S2C, FightStatisticsData_CS2C, FightFormation,
                         FightFormations_CS2C, FightReport_CS2C, MoreTeamFightReport_CS2C, FightStart_CS2C,
                         TestFightStart_C2S, TestFigthResult_S2C, UpdateHeroLevel_C2CS, UpdateHeroStage_C2CS,
                         NetConnected_CS2C, OnNetClosed_CS2C, HeartBeat_C2S, HeartBeat_S2C>;

}  // namespace PBProto
