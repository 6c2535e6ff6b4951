#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/proto/common_messages.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// The local battle service, skills and the state of the connection.
namespace PBProto {

/// The player casts skill skill_id of fighter attacker_id at fighter target_id and the point target_pos.
struct UseSkill_C2S : Message {
  std::int32_t skill_id = 0;
  std::int32_t attacker_id = 0;
  std::int32_t target_id = 0;
  std::optional<PBPosition> target_pos;

  static void Fields(auto& self, auto&& field) {
    field(1, "skill_id", self.skill_id);
    field(2, "attacker_id", self.attacker_id);
    field(3, "target_id", self.target_id);
    field(4, "target_pos", self.target_pos);
  }
};

/// The cast was accepted.
struct UseSkill_S2C : Message {
  std::int32_t ret_code = 0;
  std::int32_t attacker_id = 0;
  std::int32_t skill_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "ret_code", self.ret_code);
    field(2, "attacker_id", self.attacker_id);
    field(3, "skill_id", self.skill_id);
  }
};

/// One skill of a fighter.
struct SkillInfo : Message {
  std::int32_t id = 0;
  std::int32_t slot = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "slot", self.slot);
  }
};

/// All skills of fighter entity_id.
struct SkillInfoList_S2C : Message {
  std::int32_t entity_id = 0;
  std::vector<SkillInfo> skill_list;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "skill_list", self.skill_list);
  }
};

/// Fighter entity_id holds passive skill skill_id ready to be cast at target_id.
struct WaitCastPassiveSkill_S2C : Message {
  std::int32_t entity_id = 0;
  std::int32_t skill_id = 0;
  std::int32_t target_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "skill_id", self.skill_id);
    field(3, "target_id", self.target_id);
  }
};

/// The cooldown of skill skill_id of fighter entity_id.
struct SkillCDInfo_S2C : Message {
  std::int32_t entity_id = 0;
  std::int32_t skill_id = 0;
  std::int32_t left_time = 0;
  std::int32_t common_time = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "skill_id", self.skill_id);
    field(3, "left_time", self.left_time);
    field(4, "common_time", self.common_time);
  }
};

/// The player interrupts skill skill_id of fighter entity_id.
struct InterruptSkill_C2S : Message {
  std::int32_t entity_id = 0;
  std::int32_t skill_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "skill_id", self.skill_id);
  }
};

/// The bullet bullet_id shown by the client reached its end, or hit.
struct BulletFinish_C2S : Message {
  std::int32_t bullet_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "bullet_id", self.bullet_id); }
};

/// The bullet bullet_id shown by the client reached its end, or hit.
struct BulletHit_C2S : Message {
  std::int32_t bullet_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "bullet_id", self.bullet_id); }
};

/// A bullet bounces on to target_id.
struct BulletBounce_S2C : Message {
  std::int32_t bullet_id = 0;
  std::int32_t target_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "bullet_id", self.bullet_id);
    field(2, "target_id", self.target_id);
  }
};

/// One fighter's totals.
struct FightRecordData : Message {
  std::int32_t hero_id = 0;
  std::int32_t template_id = 0;
  std::int32_t level = 0;
  std::int32_t stage = 0;
  std::int64_t damage = 0;
  std::int64_t hurt = 0;
  std::int64_t cure = 0;
  std::int32_t monster_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "template_id", self.template_id);
    field(3, "level", self.level);
    field(4, "stage", self.stage);
    field(5, "damage", self.damage);
    field(6, "hurt", self.hurt);
    field(7, "cure", self.cure);
    field(8, "monster_type", self.monster_type);
  }
};

/// The totals of every fighter of a local fight.
struct FightRecordDataNotify_S2C : Message {
  std::vector<FightRecordData> record_datas;

  static void Fields(auto& self, auto&& field) { field(1, "record_datas", self.record_datas); }
};

/// The statistics the fight presentation gathers while a fight is shown.
struct FightStatisticsData_CS2C : Message {
  std::string fight_id;
  std::vector<FightRecordData> attacker_fight_datas;
  std::vector<FightRecordData> defender_fight_datas;

  static void Fields(auto& self, auto&& field) {
    field(1, "fight_id", self.fight_id);
    field(2, "attacker_fight_datas", self.attacker_fight_datas);
    field(3, "defender_fight_datas", self.defender_fight_datas);
  }
};

/// One side of a fight as a formation.
struct FightFormation : Message {
  std::int32_t gs = 0;
  std::int32_t artifact_id = 0;
  std::vector<FormationHero> heroes;

  static void Fields(auto& self, auto&& field) {
    field(1, "gs", self.gs);
    field(2, "artifact_id", self.artifact_id);
    field(3, "heroes", self.heroes);
  }
};

/// The two formations of a fight start, named for 2213 ID_FIGHT_FORMATIONS.
struct FightFormations_CS2C : Message {
  std::string fight_id;
  std::int64_t attack_player_id = 0;
  std::optional<FightFormation> attacker_formation;
  std::optional<FightFormation> defender_formation;

  static void Fields(auto& self, auto&& field) {
    field(1, "fight_id", self.fight_id);
    field(2, "attack_player_id", self.attack_player_id);
    field(3, "attacker_formation", self.attacker_formation);
    field(4, "defender_formation", self.defender_formation);
  }
};

/// The scripts ask the fight code to show a multi-team fight report it keeps.
struct FightReport_CS2C : Message {
  std::string id;
  std::int32_t index = 0;
  bool skip_hero_show = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "index", self.index);
    field(3, "skip_hero_show", self.skip_hero_show);
  }
};

/// Tells the scripts that a multi-team report arrived, queued.
struct MoreTeamFightReport_CS2C : Message {
  std::string report_id;
  std::int32_t battle_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "report_id", self.report_id);
    field(2, "battle_type", self.battle_type);
  }
};

/// A fight start as the scripts hand it on, with the fields of FightStart.
struct FightStart_CS2C : Message {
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

/// A test fight in scene scene_id.
struct TestFightStart_C2S : Message {
  std::int32_t scene_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "scene_id", self.scene_id); }
};

/// The result of a local test fight, delivered.
struct TestFigthResult_S2C : Message {
  std::int32_t result = 0;

  static void Fields(auto& self, auto&& field) { field(1, "result", self.result); }
};

/// A hero's level changed, and hero hero_id reached stage stage.
struct UpdateHeroLevel_C2CS : Message {
  static void Fields(auto&, auto&&) {}
};

/// A hero's level changed, and hero hero_id reached stage stage.
struct UpdateHeroStage_C2CS : Message {
  std::int32_t hero_id = 0;
  std::int32_t stage = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "stage", self.stage);
  }
};

/// The connection to the game server is open, delivered.
struct NetConnected_CS2C : Message {
  std::int32_t client_seq_num = 0;
  std::int32_t server_seq_num = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "client_seq_num", self.client_seq_num);
    field(2, "server_seq_num", self.server_seq_num);
  }
};

/// The connection closed, delivered.
struct OnNetClosed_CS2C : Message {
  static void Fields(auto&, auto&&) {}
};

/// The heartbeat request and answer.
struct HeartBeat_C2S : Message {
  std::int64_t seq = 0;

  static void Fields(auto& self, auto&& field) { field(1, "seq", self.seq, kRequired); }
};

/// The answer to HeartBeat_C2S.
struct HeartBeat_S2C : Message {
  std::int64_t seq = 0;

  static void Fields(auto& self, auto&& field) { field(1, "seq", self.seq, kRequired); }
};

}  // namespace PBProto
