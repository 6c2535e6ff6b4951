#include "net/proto/task_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<Summon_Info, GetSummon_S2C, Summon_C2S, Summon_S2C, GetSummonReward_S2C, RaceSummon_C2S,
                         RaceSummon_S2C, TaskOrChallengeInfo, TaskPageInfo_S2C, TaskPageInfoChangeSync_S2C,
                         TaskOrLivenessRewardReceive_C2S, TaskOrLivenessRewardReceive_S2C, ChallengePageInfo_S2C,
                         ChallengePageInfoChangeSync_S2C, ChallengeRewardReceive_C2S, ChallengeRewardReceive_S2C>;

}  // namespace PBProto
