/*
 * Instantiates Compiled for the idle-battle messages, with the shared TimeTravel record listed as
 * a type of its own next to the two answers that embed it.
 */
#include "net/proto/idle_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<GuajiInfo_S2C, ChangeGuajiSite_C2S, ChangeGuajiSite_S2C, ChallengeGuajiSite_C2S,
                         ChallengeResult_S2C, Guaji_Reward_S2C, SiteStageReceiveRewardId_C2S,
                         SiteStageReceiveRewardId_S2C, AdventureRanks_S2C, TimeTravel, TimeTravel_S2C,
                         ExecuteTimeTravel_S2C, GuajiStartFight_C2S, GuajiStartFightNew_C2S, GuajiMainInterface_C2S,
                         UpdateGuaJiHero_C2S>;

}  // namespace PBProto
