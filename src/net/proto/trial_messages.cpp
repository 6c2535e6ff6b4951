#include "net/proto/trial_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<EndlessTrialInfo, GetEndlessTrialInfo_S2C, EndlessTrialFightResult_S2C, EndlessTrialRanks_S2C,
                         ReceiveEndlessStageRewardById_C2S, ReceiveEndlessStageRewardById_S2C, PassThroughChallenge_C2S,
                         PassThroughChallengeStateSync_C2S, PassThroughHero, PassThroughChallengeHeroSync_C2S,
                         PassThroughBossAfterFight_S2C, PassThroughAdsWatch_C2S, CheckPointSync_C2S,
                         SycCheckPointSync_C2S>;

}  // namespace PBProto
