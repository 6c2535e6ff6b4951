#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/proto/common_messages.h"
#include "net/proto/item_messages.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// Endless trial, pass-through levels and checkpoints.
namespace PBProto {

/// The player's endless-trial progress.
struct EndlessTrialInfo : Message {
  std::int32_t next_challenge_site_id = 0;
  std::int32_t max_pass_site_id = 0;
  std::vector<std::int32_t> can_receive_ids;

  static void Fields(auto& self, auto&& field) {
    field(1, "next_challenge_site_id", self.next_challenge_site_id);
    field(2, "max_pass_site_id", self.max_pass_site_id);
    field(3, "can_receive_ids", self.can_receive_ids);
  }
};

/// The progress.
struct GetEndlessTrialInfo_S2C : Message {
  std::optional<EndlessTrialInfo> endless_info;

  static void Fields(auto& self, auto&& field) { field(1, "endless_info", self.endless_info); }
};

/// The result of an endless-trial fight.
struct EndlessTrialFightResult_S2C : Message {
  bool is_win = false;
  std::string fight_report_id;
  std::optional<AcquiredReward> reward;
  std::optional<EndlessTrialInfo> endless_info;
  bool is_skip_report = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "is_win", self.is_win);
    field(2, "fight_report_id", self.fight_report_id);
    field(3, "reward", self.reward);
    field(4, "endless_info", self.endless_info);
    field(5, "is_skip_report", self.is_skip_report);
  }
};

/// The endless-trial rank.
struct EndlessTrialRanks_S2C : Message {
  std::optional<SiteRankRecord> my_rank_record;
  std::vector<SiteRankRecord> rank_records;
  std::int64_t surplus_time = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "my_rank_record", self.my_rank_record);
    field(2, "rank_records", self.rank_records);
    field(3, "surplus_time", self.surplus_time);
  }
};

/// Receive the stage reward receive_id.
struct ReceiveEndlessStageRewardById_C2S : Message {
  std::int32_t receive_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "receive_id", self.receive_id); }
};

/// The answer to ReceiveEndlessStageRewardById_C2S.
struct ReceiveEndlessStageRewardById_S2C : Message {
  std::optional<AcquiredReward> reward;
  std::optional<EndlessTrialInfo> endless_info;
  std::int32_t receive_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "reward", self.reward);
    field(2, "endless_info", self.endless_info);
    field(3, "receive_id", self.receive_id);
  }
};

/// Start the challenge of level pass_id.
struct PassThroughChallenge_C2S : Message {
  std::int32_t pass_id = 0;
  std::int32_t correlation_id = 0;
  std::int32_t correlation_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "pass_id", self.pass_id);
    field(2, "correlation_id", self.correlation_id);
    field(3, "correlation_type", self.correlation_type);
  }
};

/// Report the outcome of the challenge of level pass_id.
struct PassThroughChallengeStateSync_C2S : Message {
  std::int32_t pass_id = 0;
  bool is_win = false;
  std::int32_t correlation_id = 0;
  std::int32_t correlation_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "pass_id", self.pass_id);
    field(2, "is_win", self.is_win);
    field(3, "correlation_id", self.correlation_id);
    field(4, "correlation_type", self.correlation_type);
  }
};

/// One hero of a run.
struct PassThroughHero : Message {
  std::int32_t id = 0;
  std::int32_t hero_id = 0;
  std::int32_t level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "hero_id", self.hero_id);
    field(3, "level", self.level);
  }
};

/// Report the heroes of the run in level pass_id.
struct PassThroughChallengeHeroSync_C2S : Message {
  std::int32_t pass_id = 0;
  std::vector<PassThroughHero> heroes;
  std::int32_t correlation_id = 0;
  std::int32_t correlation_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "pass_id", self.pass_id);
    field(2, "heroes", self.heroes);
    field(3, "correlation_id", self.correlation_id);
    field(4, "correlation_type", self.correlation_type);
  }
};

/// The result after the boss of level pass_id.
struct PassThroughBossAfterFight_S2C : Message {
  std::int32_t pass_id = 0;
  std::optional<AcquiredReward> reward;
  bool is_cheat = false;
  std::int32_t correlation_id = 0;
  std::int32_t correlation_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "pass_id", self.pass_id);
    field(2, "reward", self.reward);
    field(3, "is_cheat", self.is_cheat);
    field(4, "correlation_id", self.correlation_id);
    field(5, "correlation_type", self.correlation_type);
  }
};

/// Report that an advertisement was watched in level level_id.
struct PassThroughAdsWatch_C2S : Message {
  std::int32_t level_id = 0;
  std::int32_t correlation_id = 0;
  std::int32_t correlation_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "level_id", self.level_id);
    field(2, "correlation_id", self.correlation_id);
    field(3, "correlation_type", self.correlation_type);
  }
};

/// A checkpoint report of level pass_id with the checkpoint id and the organ id.
struct CheckPointSync_C2S : Message {
  std::int32_t pass_id = 0;
  std::int32_t checkpoint_id = 0;
  std::int32_t organ_id = 0;
  std::int32_t correlation_id = 0;
  std::int32_t correlation_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "pass_id", self.pass_id);
    field(2, "checkpoint_id", self.checkpoint_id);
    field(3, "organ_id", self.organ_id);
    field(4, "correlation_id", self.correlation_id);
    field(5, "correlation_type", self.correlation_type);
  }
};

/// A checkpoint notice inside the client, served in-process.
struct SycCheckPointSync_C2S : Message {
  std::int32_t pass_id = 0;
  std::int32_t organ_id = 0;
  std::int32_t entity = 0;
  std::optional<PBPosition> pos;

  static void Fields(auto& self, auto&& field) {
    field(1, "pass_id", self.pass_id);
    field(2, "organ_id", self.organ_id);
    field(3, "entity", self.entity);
    field(4, "pos", self.pos);
  }
};

}  // namespace PBProto
