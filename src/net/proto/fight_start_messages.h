/*
 * Describes the messages around a fight: requests to start one, start notices with both teams, the
 * confirmation, the statistics, and Fight_GS2FS with the teams, limits and rules of a fight. They
 * build on Team and ActorDamageStat from the fight report. Fields in each type drives both encoder
 * and decoder, so a member that is not listed there is neither sent nor read. Types that look
 * alike may number their fields differently, so copy between them member by member and not through
 * their bytes.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/proto/fight_report_messages.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// How fights begin, are confirmed and counted.
namespace PBProto {

/// A fight begins.
struct FightStart_S2C : Message {
  std::string id;
  // Optional, so that a notice without a team differs from one with an empty team; test it before
  // use.
  std::optional<Team> attacker_team;
  std::optional<Team> defender_team;
  std::int32_t sceneId = 0;
  // Player ids are 64 bits wide and must not pass through a 32-bit variable such as those used for
  // sceneId or fight_type.
  std::int64_t attack_player_id = 0;
  std::int64_t defender_player_id = 0;
  std::int32_t attack_fight_capacity = 0;
  std::int32_t defender_fight_capacity = 0;
  std::int32_t fight_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "attacker_team", self.attacker_team);
    field(3, "defender_team", self.defender_team);
    field(4, "sceneId", self.sceneId);
    field(5, "attack_player_id", self.attack_player_id);
    field(6, "defender_player_id", self.defender_player_id);
    field(7, "attack_fight_capacity", self.attack_fight_capacity);
    field(8, "defender_fight_capacity", self.defender_fight_capacity);
    field(9, "fight_type", self.fight_type);
  }
};

/// The start record of one team fight inside a multi-team fight.
struct FightStart : Message {
  // Members and tags 1 to 8 equal those of FightStart_S2C; only fight_type, tag 9 there, has no
  // counterpart. To keep the two alike, a change to a shared field has to be made in both.
  std::string id;
  std::optional<Team> attacker_team;
  std::optional<Team> defender_team;
  std::int32_t sceneId = 0;
  std::int64_t attack_player_id = 0;
  std::int64_t defender_player_id = 0;
  std::int32_t attack_fight_capacity = 0;
  std::int32_t defender_fight_capacity = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "attacker_team", self.attacker_team);
    field(3, "defender_team", self.defender_team);
    field(4, "sceneId", self.sceneId);
    field(5, "attack_player_id", self.attack_player_id);
    field(6, "defender_player_id", self.defender_player_id);
    field(7, "attack_fight_capacity", self.attack_fight_capacity);
    field(8, "defender_fight_capacity", self.defender_fight_capacity);
  }
};

/// One numbered team fight of a multi-team fight.
struct TeamFightStart : Message {
  // Index 0 is not written and reads back as 0. The list in MoreTeamFightStart_S2C keeps an order
  // of its own, and nothing here compares that order with index or rejects the same index twice.
  std::int32_t index = 0;
  // A present record is written even when all its fields have default values, as a key and a
  // length of 0, so its presence survives the trip.
  std::optional<FightStart> fight_start;

  static void Fields(auto& self, auto&& field) {
    field(1, "index", self.index);
    field(2, "fight_start", self.fight_start);
  }
};

/// The start of a multi-team fight, one TeamFightStart per team fight.
struct MoreTeamFightStart_S2C : Message {
  std::vector<TeamFightStart> team_fight_start;

  static void Fields(auto& self, auto&& field) { field(1, "team_fight_start", self.team_fight_start); }
};

/// The result of starting a fight.
struct FightStartResult_S2C : Message {
  std::string report_id;
  std::int32_t fight_type = 0;
  // A code of 0 is left out, so the reader sees 0 both when the sender set it and when it set
  // nothing.
  std::int32_t proto_code = 0;
  bool skip_report = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "report_id", self.report_id);
    field(2, "fight_type", self.fight_type);
    field(3, "proto_code", self.proto_code);
    field(4, "skip_report", self.skip_report);
  }
};

/// Asks the server to start a fight against the environment.
struct StartPVEFight_C2S : Message {
  // Only the attacker's formation is part of this request; TestFight_C2S carries one for each
  // side.
  std::optional<Formation> attacker_team;
  std::int32_t siteId = 0;
  bool is_skip_report = false;
  // 0 and a missing field look the same to the receiver, so a sub-site numbered 0 could not be
  // told from none.
  std::int32_t sub_site_id = 0;
  // The flag has tag 5 here and tag 3 in TestFight_C2S, so the bytes of one request do not fit the
  // other.
  bool is_open_atk_stop_tick = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "attacker_team", self.attacker_team);
    field(2, "siteId", self.siteId);
    field(3, "is_skip_report", self.is_skip_report);
    field(4, "sub_site_id", self.sub_site_id);
    field(5, "is_open_atk_stop_tick", self.is_open_atk_stop_tick);
  }
};

/// Asks for a test fight between two given formations in scene scene_id, with a fight_type, a boss (boss_id) and a
/// site (site_id).
struct TestFight_C2S : Message {
  // Each formation can be missing on its own, and the message itself does not demand either, so
  // the receiver has to test both before use.
  std::optional<Formation> attacker_formation;
  std::optional<Formation> defender_formation;
  bool is_open_atk_stop_tick = false;
  std::int32_t scene_id = 0;
  std::int32_t fight_type = 0;
  std::int32_t boss_id = 0;
  std::int32_t site_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "attacker_formation", self.attacker_formation);
    field(2, "defender_formation", self.defender_formation);
    field(3, "is_open_atk_stop_tick", self.is_open_atk_stop_tick);
    field(4, "scene_id", self.scene_id);
    field(5, "fight_type", self.fight_type);
    field(6, "boss_id", self.boss_id);
    field(7, "site_id", self.site_id);
  }
};

/// The client's confirm flag for the fight with report_id and fight_type.
struct FightConfirm_C2S : Message {
  std::string report_id;
  std::int32_t fight_type = 0;
  // false is not written, so a refusal arrives as report_id and fight_type alone. The receiver has
  // to read the flag and cannot take its absence for an incomplete message.
  bool confirm = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "report_id", self.report_id);
    field(2, "fight_type", self.fight_type);
    field(3, "confirm", self.confirm);
  }
};

/// The answer to FightConfirm_C2S.
struct FightConfirm_S2C : Message {
  // The answer names neither the report nor the fight type, so it does not tell by itself which of
  // several open confirmations it belongs to.
  bool confirm = false;
  std::int32_t proto_code = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "confirm", self.confirm);
    field(2, "proto_code", self.proto_code);
  }
};

/// The fight types for which skill freeze frames are switched on (set_open_fight_type) and switched off
/// (set_close_fight_type).
struct FightStopTickSync_S2C : Message {
  // The two lists are independent. Nothing here keeps a fight type from standing in both, and the
  // wire does not tell which was meant to come first, so the receiver decides which list wins.
  std::vector<std::int32_t> set_open_fight_type;
  std::vector<std::int32_t> set_close_fight_type;

  static void Fields(auto& self, auto&& field) {
    field(1, "set_open_fight_type", self.set_open_fight_type);
    field(2, "set_close_fight_type", self.set_close_fight_type);
  }
};

/// The player's current fight power.
struct CapacitySync_S2C : Message {
  // A fight power of 0 makes the message empty, apart from unknown fields; an empty message
  // therefore sets the power to 0 and does not mean that nothing changed.
  std::int32_t now_capacity = 0;

  static void Fields(auto& self, auto&& field) { field(1, "now_capacity", self.now_capacity); }
};

/// One fighter's statistics.
struct ActorFightStat : Message {
  std::int32_t template_id = 0;
  std::int32_t level = 0;
  std::int32_t stage = 0;
  // The blessed values travel beside level and stage and do not replace them. Nothing here checks
  // one pair against the other, so the reader chooses which to use.
  std::int32_t blessed_level = 0;
  std::int32_t blessed_stage = 0;
  std::int32_t monster_type = 0;
  // The nested record has ids of its own: actor_id, hero_id and hero_tid. When it is absent, the
  // entry still gives template, level and stage but no damage figures, which is not the same as
  // figures of 0.
  std::optional<ActorDamageStat> damage_stat;

  static void Fields(auto& self, auto&& field) {
    field(1, "template_id", self.template_id);
    field(2, "level", self.level);
    field(3, "stage", self.stage);
    field(4, "blessed_level", self.blessed_level);
    field(5, "blessed_stage", self.blessed_stage);
    field(6, "monster_type", self.monster_type);
    field(7, "damage_stat", self.damage_stat);
  }
};

/// A side's artifact in the statistics.
struct ArtifactStat : Message {
  std::int32_t template_id = 0;
  std::int32_t level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "template_id", self.template_id);
    field(2, "level", self.level);
  }
};

/// The per-fighter statistics of a finished fight.
struct FightStats_S2C : Message {
  std::vector<ActorFightStat> attacker_stat;
  std::vector<ActorFightStat> defender_stat;
  // A side without an artifact has an empty optional here, so test for that and not for a
  // template_id of 0.
  std::optional<ArtifactStat> attacker_artifact;
  std::optional<ArtifactStat> defender_artifact;
  bool attacker_win = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "attacker_stat", self.attacker_stat);
    field(2, "defender_stat", self.defender_stat);
    field(3, "attacker_artifact", self.attacker_artifact);
    field(4, "defender_artifact", self.defender_artifact);
    field(5, "attacker_win", self.attacker_win);
  }
};

/// Asks the server to replay a stored fight.
struct ShowFightVide_C2S : Message {
  // The answer has the same kinds of values under other tags: type is 1 here and 4 there, the
  // report id 2 and 1, client_param 3 and 2. Renumbering one message to match the other would
  // break peers that use the old tags.
  std::int32_t type = 0;
  std::string report_id;
  // Empty strings in the list are written too, so {"", "a"} arrives as two entries and the
  // positions stay valid.
  std::vector<std::string> client_param;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "report_id", self.report_id);
    field(3, "client_param", self.client_param);
  }
};

/// The answer to ShowFightVide_C2S.
struct ShowFightVide_S2C : Message {
  std::string fight_report_id;
  std::vector<std::string> client_param;
  bool attackIsWin = false;
  std::int32_t type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "fight_report_id", self.fight_report_id);
    field(2, "client_param", self.client_param);
    field(3, "attackIsWin", self.attackIsWin);
    field(4, "type", self.type);
  }
};

/// A hero or monster warrior.
struct FsActorWarrior : Message {
  std::int32_t unitId = 0;
  std::int32_t templateId = 0;
  std::int32_t race = 0;
  std::int32_t job = 0;
  // Order and duplicates survive as given; nothing here merges two entries for the same capability
  // or removes a skill that is listed twice.
  std::vector<Capability> capabilities;
  std::vector<std::int32_t> skillId;
  std::int32_t now_level = 0;
  double size = 0;
  // The teleport values use three wire forms: the distances are doubles of 8 bytes, teleport_time
  // is a float of 4 bytes, and teleport_cd is a variable-length integer. Nothing here checks that
  // the minimum distance is not above the maximum.
  double teleport_min_dis = 0;
  double teleport_max_dis = 0;
  float teleport_time = 0;
  std::int32_t teleport_cd = 0;
  // The now and real values are sent side by side, as in Actor, but under other tags: now_stage is
  // 13 here and 5 there.
  std::int32_t now_stage = 0;
  std::int32_t real_level = 0;
  std::int32_t real_stage = 0;
  float scale = 0;
  std::int32_t monster_type = 0;
  // A coordinate of 0 is left out by itself. A warrior at (0, 1.5) sends only the second value,
  // and the reader keeps 0 for the first, so one missing coordinate does not mean a missing
  // position.
  float first_position_x = 0;
  float first_position_y = 0;
  std::int32_t special_show_type = 0;
  std::int32_t rootId = 0;
  std::int32_t signature_level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "unitId", self.unitId);
    field(2, "templateId", self.templateId);
    field(3, "race", self.race);
    field(4, "job", self.job);
    field(5, "capabilities", self.capabilities);
    field(6, "skillId", self.skillId);
    field(7, "now_level", self.now_level);
    field(8, "size", self.size);
    field(9, "teleport_min_dis", self.teleport_min_dis);
    field(10, "teleport_max_dis", self.teleport_max_dis);
    field(11, "teleport_time", self.teleport_time);
    field(12, "teleport_cd", self.teleport_cd);
    field(13, "now_stage", self.now_stage);
    field(14, "real_level", self.real_level);
    field(15, "real_stage", self.real_stage);
    field(16, "scale", self.scale);
    field(17, "monster_type", self.monster_type);
    field(18, "first_position_x", self.first_position_x);
    field(19, "first_position_y", self.first_position_y);
    field(20, "special_show_type", self.special_show_type);
    field(21, "rootId", self.rootId);
    field(22, "signature_level", self.signature_level);
  }
};

/// A world boss, a union-war boss and a summer-event boss.
struct FsWorldBossWarrior : Message {
  // The three boss types have the same members under the same tags. What tells them apart on the
  // wire is the tag of their list in FsFightTeam: 4 for this one, 7 for FsUnionWarBossWarrior and
  // 8 for FsSummerActivityBossWarrior.
  std::int32_t unitId = 0;
  std::int32_t templateId = 0;
  std::vector<Capability> capabilities;
  std::vector<std::int32_t> skillId;
  float first_position_x = 0;
  float first_position_y = 0;
  float scale = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "unitId", self.unitId);
    field(2, "templateId", self.templateId);
    field(3, "capabilities", self.capabilities);
    field(4, "skillId", self.skillId);
    field(5, "first_position_x", self.first_position_x);
    field(6, "first_position_y", self.first_position_y);
    field(7, "scale", self.scale);
  }
};

/// An artifact warrior.
struct FsArtifactWarrior : Message {
  std::int32_t unitId = 0;
  std::int32_t templateId = 0;
  std::vector<Capability> capabilities;
  std::vector<std::int32_t> skillId;
  // Tags 1 to 4 match those of the boss types, but tag 5 is this integer here and the float
  // first_position_x there, so an artifact cannot be read as a boss.
  std::int32_t artifact_level = 0;
  // ArtifactInFight keeps its max_energy as a 32-bit integer: 99.5 here would become 99 there
  // through a plain conversion.
  double max_energy = 0;
  float first_position_x = 0;
  float first_position_y = 0;
  std::int32_t artifact_type = 0;
  std::int32_t artifact_min_energy_spell = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "unitId", self.unitId);
    field(2, "templateId", self.templateId);
    field(3, "capabilities", self.capabilities);
    field(4, "skillId", self.skillId);
    field(5, "artifact_level", self.artifact_level);
    field(6, "max_energy", self.max_energy);
    field(7, "first_position_x", self.first_position_x);
    field(8, "first_position_y", self.first_position_y);
    field(9, "artifact_type", self.artifact_type);
    field(10, "artifact_min_energy_spell", self.artifact_min_energy_spell);
  }
};

/// A world boss, a union-war boss and a summer-event boss.
struct FsUnionWarBossWarrior : Message {
  // A separate type although its layout equals FsWorldBossWarrior, so the compiler keeps the lists
  // of the two apart. A member added to one boss type does not reach the others by itself.
  std::int32_t unitId = 0;
  std::int32_t templateId = 0;
  std::vector<Capability> capabilities;
  std::vector<std::int32_t> skillId;
  float first_position_x = 0;
  float first_position_y = 0;
  float scale = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "unitId", self.unitId);
    field(2, "templateId", self.templateId);
    field(3, "capabilities", self.capabilities);
    field(4, "skillId", self.skillId);
    field(5, "first_position_x", self.first_position_x);
    field(6, "first_position_y", self.first_position_y);
    field(7, "scale", self.scale);
  }
};

/// A world boss, a union-war boss and a summer-event boss.
struct FsSummerActivityBossWarrior : Message {
  // Code that treats all bosses alike has to go through this type as well, since the three share
  // no base below Message.
  std::int32_t unitId = 0;
  std::int32_t templateId = 0;
  std::vector<Capability> capabilities;
  std::vector<std::int32_t> skillId;
  float first_position_x = 0;
  float first_position_y = 0;
  float scale = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "unitId", self.unitId);
    field(2, "templateId", self.templateId);
    field(3, "capabilities", self.capabilities);
    field(4, "skillId", self.skillId);
    field(5, "first_position_x", self.first_position_x);
    field(6, "first_position_y", self.first_position_y);
    field(7, "scale", self.scale);
  }
};

/// One side.
struct FsFightTeam : Message {
  std::int32_t party_code = 0;
  std::vector<KValue> aidTarget;
  // Each kind of warrior has its own list, written one after the other. Order is kept within a
  // list, but no order between kinds is recorded, and an index is meaningful only together with
  // its list.
  std::vector<FsActorWarrior> actor_warrior;
  std::vector<FsWorldBossWarrior> world_boss_warrior;
  std::vector<FsArtifactWarrior> artifact_warrior;
  // Tag 6 sits between the warrior lists, so the boss lists after it continue with 7 and 8. The
  // tags are part of the format and must not be closed up or sorted by kind.
  bool is_show_skill_stop_tick = false;
  std::vector<FsUnionWarBossWarrior> union_war_boss_warrior;
  std::vector<FsSummerActivityBossWarrior> summer_activity_boss_warrior;

  static void Fields(auto& self, auto&& field) {
    field(1, "party_code", self.party_code);
    field(2, "aidTarget", self.aidTarget);
    field(3, "actor_warrior", self.actor_warrior);
    field(4, "world_boss_warrior", self.world_boss_warrior);
    field(5, "artifact_warrior", self.artifact_warrior);
    field(6, "is_show_skill_stop_tick", self.is_show_skill_stop_tick);
    field(7, "union_war_boss_warrior", self.union_war_boss_warrior);
    field(8, "summer_activity_boss_warrior", self.summer_activity_boss_warrior);
  }
};

/// A special rule of the fight.
struct FightSpecialCondition : Message {
  std::int32_t condition_id = 0;
  std::int32_t condition_type_id = 0;
  // Zeros and order are kept, so an entry can be found by its position. The length is not checked
  // here; code that reads a fixed position has to test the size first.
  std::vector<std::int32_t> params;
  std::int32_t party = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "condition_id", self.condition_id);
    field(2, "condition_type_id", self.condition_type_id);
    field(3, "params", self.params);
    field(4, "party", self.party);
  }
};

/// How much a side stronger by fight-power score or by level is favoured.
struct FightSuppressEffect : Message {
  double score_standard = 0;
  double atk_score_effect = 0;
  double def_score_effect = 0;
  // The level threshold is a whole number, while the score threshold and the four effects are
  // doubles. Nothing here limits their range or sign.
  std::int32_t level_standard = 0;
  double atk_level_effect = 0;
  double def_level_effect = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "score_standard", self.score_standard);
    field(2, "atk_score_effect", self.atk_score_effect);
    field(3, "def_score_effect", self.def_score_effect);
    field(4, "level_standard", self.level_standard);
    field(5, "atk_level_effect", self.atk_level_effect);
    field(6, "def_level_effect", self.def_level_effect);
  }
};

/// The two fighting teams (FsFightTeam), the scene, the tick limit maxTickCount, the report id, the time and the
/// random seed, the player ids.
struct Fight_GS2FS : Message {
  // Each side can appear twice, as FsFightTeam here and as Team in attacker_team_pb and
  // defender_team_pb. Nothing ties the two forms together, so a change to one has to be made in
  // the other by the code that fills the message.
  std::optional<FsFightTeam> attacker_fight_team;
  std::optional<FsFightTeam> defender_fight_team;
  std::int32_t sceneId = 0;
  // A limit of 0 is not written and cannot be told from a limit that was never set.
  std::int32_t maxTickCount = 0;
  std::string report_id;
  std::int64_t time = 0;
  // FightReport_S2C has a random_seed of the same 64-bit width under tag 8, while this one has tag
  // 7. Cutting it to 32 bits on the way would give a different seed.
  std::int64_t seed = 0;
  std::int64_t attack_player_id = 0;
  std::int64_t defender_player_id = 0;
  std::int32_t monster_group_id = 0;
  std::optional<Team> attacker_team_pb;
  std::optional<Team> defender_team_pb;
  std::int32_t attack_fight_capacity = 0;
  std::int32_t defender_fight_capacity = 0;
  // An empty list writes nothing, so a fight without special rules needs no marker of its own.
  std::vector<FightSpecialCondition> special_condition;
  std::int32_t fight_type = 0;
  // An absent effect differs from a present one whose values are all 0: the second is still sent,
  // with a length of 0, and the reader finds the optional filled.
  std::optional<FightSuppressEffect> suppress_effect;

  static void Fields(auto& self, auto&& field) {
    // The tags differ from those of FightReport_S2C even for members with equal names, for example
    // time with 6 here and 7 there, and fight_type with 16 here and 19 there.
    field(1, "attacker_fight_team", self.attacker_fight_team);
    field(2, "defender_fight_team", self.defender_fight_team);
    field(3, "sceneId", self.sceneId);
    field(4, "maxTickCount", self.maxTickCount);
    field(5, "report_id", self.report_id);
    field(6, "time", self.time);
    field(7, "seed", self.seed);
    field(8, "attack_player_id", self.attack_player_id);
    field(9, "defender_player_id", self.defender_player_id);
    field(10, "monster_group_id", self.monster_group_id);
    field(11, "attacker_team_pb", self.attacker_team_pb);
    field(12, "defender_team_pb", self.defender_team_pb);
    field(13, "attack_fight_capacity", self.attack_fight_capacity);
    field(14, "defender_fight_capacity", self.defender_fight_capacity);
    field(15, "special_condition", self.special_condition);
    field(16, "fight_type", self.fight_type);
    field(17, "suppress_effect", self.suppress_effect);
  }
};

}  // namespace PBProto
