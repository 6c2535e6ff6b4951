#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "net/proto/item_messages.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// Summons, tasks and challenges.
namespace PBProto {

/// The state of one summon kind.
struct Summon_Info : Message {
  std::int32_t type = 0;
  bool is_can_free = false;
  std::int64_t free_timer = 0;
  std::int32_t lucky_remaining_count = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "is_can_free", self.is_can_free);
    field(3, "free_timer", self.free_timer);
    field(4, "lucky_remaining_count", self.lucky_remaining_count);
  }
};

/// The state of every summon kind and the accumulated summon score.
struct GetSummon_S2C : Message {
  std::vector<Summon_Info> summon_info;
  std::int32_t accumulate_score = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "summon_info", self.summon_info);
    field(2, "accumulate_score", self.accumulate_score);
  }
};

/// Summon count times with kind type, paying with diamonds when use_diamond is set.
struct Summon_C2S : Message {
  std::int32_t type = 0;
  std::int32_t count = 0;
  bool use_diamond = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "count", self.count);
    field(3, "use_diamond", self.use_diamond);
  }
};

/// The answer to Summon_C2S.
struct Summon_S2C : Message {
  std::int32_t type = 0;
  std::int32_t count = 0;
  std::vector<Hero> hero;
  std::optional<Summon_Info> summon_info;
  std::int32_t accumulate_score = 0;
  std::int32_t ten_advanced_count = 0;
  std::vector<std::int32_t> first_get_hero_template_id;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "count", self.count);
    field(3, "hero", self.hero);
    field(4, "summon_info", self.summon_info);
    field(5, "accumulate_score", self.accumulate_score);
    field(6, "ten_advanced_count", self.ten_advanced_count);
    field(7, "first_get_hero_template_id", self.first_get_hero_template_id);
  }
};

/// A hero received as summon reward, the accumulated score and the first-time templates.
struct GetSummonReward_S2C : Message {
  std::optional<Hero> hero;
  std::int32_t accumulate_score = 0;
  std::vector<std::int32_t> first_get_hero_template_id;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero", self.hero);
    field(2, "accumulate_score", self.accumulate_score);
    field(3, "first_get_hero_template_id", self.first_get_hero_template_id);
  }
};

/// Summon by race.
struct RaceSummon_C2S : Message {
  std::int32_t summon_type = 0;
  std::int32_t is_ten = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "summon_type", self.summon_type);
    field(2, "is_ten", self.is_ten);
  }
};

/// The answer to RaceSummon_C2S.
struct RaceSummon_S2C : Message {
  std::int32_t summon_type = 0;
  std::int32_t is_ten = 0;
  std::vector<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) {
    field(1, "summon_type", self.summon_type);
    field(2, "is_ten", self.is_ten);
    field(3, "reward", self.reward);
  }
};

/// One line of the task and challenge pages, a task or a challenge.
struct TaskOrChallengeInfo : Message {
  std::int32_t task_id = 0;
  std::int32_t now_progress = 0;
  bool is_received = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "task_id", self.task_id);
    field(2, "now_progress", self.now_progress);
    field(3, "is_received", self.is_received);
  }
};

/// The task page of kind task_type.
struct TaskPageInfo_S2C : Message {
  std::int32_t task_type = 0;
  std::vector<TaskOrChallengeInfo> task_info;
  std::int64_t surplus_time = 0;
  std::int32_t now_liveness = 0;
  std::vector<std::int32_t> received_liveness_id;

  static void Fields(auto& self, auto&& field) {
    field(1, "task_type", self.task_type);
    field(2, "task_info", self.task_info);
    field(3, "surplus_time", self.surplus_time);
    field(4, "now_liveness", self.now_liveness);
    field(5, "received_liveness_id", self.received_liveness_id);
  }
};

/// The tasks of kind task_type that changed.
struct TaskPageInfoChangeSync_S2C : Message {
  std::int32_t task_type = 0;
  std::vector<TaskOrChallengeInfo> task_info;

  static void Fields(auto& self, auto&& field) {
    field(1, "task_type", self.task_type);
    field(2, "task_info", self.task_info);
  }
};

/// Receive a reward of the task page of kind task_type.
struct TaskOrLivenessRewardReceive_C2S : Message {
  std::int32_t task_type = 0;
  std::int32_t reward_type = 0;
  std::int32_t sign_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "task_type", self.task_type);
    field(2, "reward_type", self.reward_type);
    field(3, "sign_id", self.sign_id);
  }
};

/// The answer to TaskOrLivenessRewardReceive_C2S.
struct TaskOrLivenessRewardReceive_S2C : Message {
  std::int32_t task_type = 0;
  std::int32_t reward_type = 0;
  std::int32_t sign_id = 0;
  std::optional<AcquiredReward> reward;
  std::vector<TaskOrChallengeInfo> task_info;
  std::int32_t now_liveness = 0;
  std::vector<std::int32_t> received_liveness_id;

  static void Fields(auto& self, auto&& field) {
    field(1, "task_type", self.task_type);
    field(2, "reward_type", self.reward_type);
    field(3, "sign_id", self.sign_id);
    field(4, "reward", self.reward);
    field(5, "task_info", self.task_info);
    field(6, "now_liveness", self.now_liveness);
    field(7, "received_liveness_id", self.received_liveness_id);
  }
};

/// The challenge page.
struct ChallengePageInfo_S2C : Message {
  std::vector<TaskOrChallengeInfo> challenge_info;

  static void Fields(auto& self, auto&& field) { field(1, "challenge_info", self.challenge_info); }
};

/// The challenges that changed.
struct ChallengePageInfoChangeSync_S2C : Message {
  std::vector<TaskOrChallengeInfo> challenge_info;

  static void Fields(auto& self, auto&& field) { field(1, "challenge_info", self.challenge_info); }
};

/// Receive the reward of challenge challenge_id.
struct ChallengeRewardReceive_C2S : Message {
  std::int32_t challenge_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "challenge_id", self.challenge_id); }
};

/// The answer to ChallengeRewardReceive_C2S.
struct ChallengeRewardReceive_S2C : Message {
  std::int32_t challenge_id = 0;
  std::optional<AcquiredReward> reward;
  std::vector<TaskOrChallengeInfo> challenge_info;

  static void Fields(auto& self, auto&& field) {
    field(1, "challenge_id", self.challenge_id);
    field(2, "reward", self.reward);
    field(3, "challenge_info", self.challenge_info);
  }
};

}  // namespace PBProto
