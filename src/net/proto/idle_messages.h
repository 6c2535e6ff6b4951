/*
 * Defines the idle-battle messages as plain data whose fields can be walked by generic code. A
 * caller passes a message and a callable to the static Fields function, which hands over the
 * number, name and reference of one field after another. Numbers and scalars start at zero or
 * false, while lists and optionals start empty. Larger answers embed whole records, so one
 * progress or allowance layout serves several messages.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/proto/item_messages.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// The idle battle and its sites.
namespace PBProto {

/// The player's idle progress.
struct GuajiInfo_S2C : Message {
  std::int32_t cur_site_id = 0;
  std::int32_t next_challenge_site_id = 0;
  std::int64_t duration = 0;
  std::int32_t max_passed_site_id = 0;
  std::int64_t max_idle_duration = 0;
  std::vector<std::int32_t> can_receive_ids;

  // Because self is deduced, a const message yields const references and a mutable one yields
  // writable references, so the same listing can serve both reading and filling. The callable must
  // accept each field type used here: 32-bit and 64-bit integers and a vector.
  static void Fields(auto& self, auto&& field) {
    field(1, "cur_site_id", self.cur_site_id);
    field(2, "next_challenge_site_id", self.next_challenge_site_id);
    field(3, "duration", self.duration);
    field(4, "max_passed_site_id", self.max_passed_site_id);
    field(5, "max_idle_duration", self.max_idle_duration);
    field(6, "can_receive_ids", self.can_receive_ids);
  }
};

/// Move the idle heroes to site new_site_id.
struct ChangeGuajiSite_C2S : Message {
  std::int32_t new_site_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "new_site_id", self.new_site_id); }
};

/// The answer to ChangeGuajiSite_C2S.
struct ChangeGuajiSite_S2C : Message {
  std::int32_t new_site_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "new_site_id", self.new_site_id); }
};

/// Challenge a site with a formation.
struct ChallengeGuajiSite_C2S : Message {
  // An empty optional is distinct from a present Formation with default contents. The request has
  // no site field of its own beside the formation.
  std::optional<Formation> formation;

  static void Fields(auto& self, auto&& field) { field(1, "formation", self.formation); }
};

/// The outcome of a challenge.
struct ChallengeResult_S2C : Message {
  // Starts as false, so a default-constructed result reads as a loss until this is set.
  bool is_win = false;
  std::string fight_report_id;
  std::int32_t challenge_site_id = 0;
  std::optional<AcquiredReward> reward;
  // Embeds the whole progress record, so a result can carry updated progress along with the
  // outcome. The optional member needs a complete type, so GuajiInfo_S2C has to stay defined above
  // this struct.
  std::optional<GuajiInfo_S2C> guajiinfo;
  bool is_skip_report = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "is_win", self.is_win);
    field(2, "fight_report_id", self.fight_report_id);
    field(3, "challenge_site_id", self.challenge_site_id);
    field(4, "reward", self.reward);
    field(5, "guajiinfo", self.guajiinfo);
    field(6, "is_skip_report", self.is_skip_report);
  }
};

/// The idle reward taken.
struct Guaji_Reward_S2C : Message {
  std::optional<AcquiredReward> reward;
  std::int32_t cur_site_id = 0;
  std::int64_t duration = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "reward", self.reward);
    // Field numbers belong to one message: cur_site_id is 1 in GuajiInfo_S2C but 2 here, while
    // duration is 3 in both.
    field(2, "cur_site_id", self.cur_site_id);
    field(3, "duration", self.duration);
  }
};

/// Take one site stage reward by its id.
struct SiteStageReceiveRewardId_C2S : Message {
  std::int32_t receive_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "receive_id", self.receive_id); }
};

/// The answer to SiteStageReceiveRewardId_C2S.
struct SiteStageReceiveRewardId_S2C : Message {
  // Has the same name and type as the list in GuajiInfo_S2C, but field number 1 instead of 6. An
  // empty vector is its only form of "nothing", as there is no separate absent state.
  std::vector<std::int32_t> can_receive_ids;
  std::optional<AcquiredReward> reward;
  std::int32_t receive_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "can_receive_ids", self.can_receive_ids);
    field(2, "reward", self.reward);
    field(3, "receive_id", self.receive_id);
  }
};

/// The site ranking.
struct AdventureRanks_S2C : Message {
  // Kept apart from rank_records and optional, so a missing own record can be told from one filled
  // with defaults.
  std::optional<SiteRankRecord> my_rank_record;
  std::vector<SiteRankRecord> rank_records;
  std::int64_t surplus_time = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "my_rank_record", self.my_rank_record);
    field(2, "rank_records", self.rank_records);
    field(3, "surplus_time", self.surplus_time);
  }
};

/// The player's time-travel allowance.
struct TimeTravel : Message {
  std::int32_t energy = 0;
  std::int32_t surplus_pay_count = 0;
  std::int32_t surplus_free_count = 0;
  std::int32_t max_count = 0;
  std::int64_t surplus_time = 0;
  // A separate counter from surplus_pay_count; no code here derives one from the other or checks
  // either against max_count.
  std::int32_t pay_count = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "energy", self.energy);
    field(2, "surplus_pay_count", self.surplus_pay_count);
    field(3, "surplus_free_count", self.surplus_free_count);
    field(4, "max_count", self.max_count);
    field(5, "surplus_time", self.surplus_time);
    field(6, "pay_count", self.pay_count);
  }
};

/// The allowance.
struct TimeTravel_S2C : Message {
  // Wraps the record instead of repeating its six fields, so this message and
  // ExecuteTimeTravel_S2C share one layout under field number 1.
  std::optional<TimeTravel> timeTravel;

  static void Fields(auto& self, auto&& field) { field(1, "timeTravel", self.timeTravel); }
};

/// The result of one time travel.
struct ExecuteTimeTravel_S2C : Message {
  std::optional<TimeTravel> timeTravel;
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) {
    field(1, "timeTravel", self.timeTravel);
    // The numbers jump from 1 to 4, so the number cannot be inferred from a field's position in
    // the struct. Renumbering this to 2 would change the number handed to the callable.
    field(4, "reward", self.reward);
  }
};

/// Start the idle fight on a site.
struct GuajiStartFight_C2S : Message {
  std::int32_t site_id = 0;
  std::vector<FormationHero> heros;

  static void Fields(auto& self, auto&& field) {
    field(1, "site_id", self.site_id);
    field(2, "heros", self.heros);
  }
};

/// Start the idle fight in an explicit scene.
struct GuajiStartFightNew_C2S : Message {
  std::int32_t site_id = 0;
  std::vector<FormationHero> heros;
  // The one addition to the GuajiStartFight_C2S layout; site_id and heros keep numbers 1 and 2
  // there and here.
  std::int32_t scene_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "site_id", self.site_id);
    field(2, "heros", self.heros);
    field(3, "scene_id", self.scene_id);
  }
};

/// A hero's values changed while the idle fight runs.
struct GuajiMainInterface_C2S : Message {
  // A list, so one message can carry several heroes; it has no site or scene field.
  std::vector<FormationHero> heros;

  static void Fields(auto& self, auto&& field) { field(1, "heros", self.heros); }
};

/// A hero's outfit changed.
struct UpdateGuaJiHero_C2S : Message {
  std::int32_t hero_id = 0;
  std::int32_t template_id = 0;
  std::int32_t outfit_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "template_id", self.template_id);
    field(3, "outfit_id", self.outfit_id);
  }
};

}  // namespace PBProto
