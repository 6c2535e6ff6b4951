/*
 * Describes a recorded fight as a tree of messages: FightReport_S2C holds two teams and a list of
 * frames, a Team holds its actors and perhaps an artifact, and a Frame holds actions and fighter
 * states. FightReport_C2S asks for such a record by report_id. Fields in each type ties the
 * members to their tags for both writing and reading. Decoding appends to lists and leaves absent
 * fields as they are, so a report has to be read into a fresh object.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/small_memory.h"
#include "net/proto/enumerations.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// The recorded fight that is replayed frame by frame.
namespace PBProto {

/// A report has thousands of these short lists: the next one takes the memory that they give back.
template <class T>
using Parameters = std::vector<T, core::SmallAllocator<T>>;

/// One recorded action.
struct FightAction : Message {
  // Zero is not written. For an enumeration with an IsDeclared check, the decoder throws
  // MalformedMessage when an arriving number fails it.
  EFightActionType action_type{};
  std::int32_t target_id = 0;
  std::int32_t attacker_id = 0;
  // The allocator makes this a different type from a plain std::vector<std::int32_t>, so the two
  // cannot be assigned to each other. At the first number the decoder reserves 24 / 4 = 6 entries
  // without looking ahead.
  Parameters<std::int32_t> int_param;
  Parameters<float> float_param;
  std::int32_t delay_time = 0;
  std::int32_t interrupt_walk_merge_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "action_type", self.action_type);
    field(2, "target_id", self.target_id);
    field(3, "attacker_id", self.attacker_id);
    field(4, "int_param", self.int_param);
    field(5, "float_param", self.float_param);
    field(6, "delay_time", self.delay_time);
    field(7, "interrupt_walk_merge_type", self.interrupt_walk_merge_type);
  }
};

/// A fighter's state at the end of a frame.
struct ActorState : Message {
  std::int32_t actor_id = 0;
  std::int32_t posx = 0;
  std::int32_t posy = 0;
  std::int32_t energy = 0;
  std::int64_t totalDamageDps = 0;
  std::int64_t totalCureDps = 0;
  std::int64_t totalDamageTakenDps = 0;
  std::int32_t kill_count = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "actor_id", self.actor_id);
    field(2, "posx", self.posx);
    field(3, "posy", self.posy);
    field(4, "energy", self.energy);
    field(5, "totalDamageDps", self.totalDamageDps);
    field(6, "totalCureDps", self.totalCureDps);
    field(7, "totalDamageTakenDps", self.totalDamageTakenDps);
    field(8, "kill_count", self.kill_count);
  }
};

/// One step of the report.
struct Frame : Message {
  // The decoder counts the actions that follow one another and reserves room for that many, so the
  // list need not move them while it grows.
  std::vector<FightAction> action;
  // Tick 0 is left out on the wire and reads back as 0. The frames of a report also keep their
  // order in the list, which nothing here compares with tick.
  std::int32_t tick = 0;
  // A state whose members are all zero still arrives, because a list element is written with its
  // key and a length of 0.
  std::vector<ActorState> actorState;

  static void Fields(auto& self, auto&& field) {
    field(1, "action", self.action);
    field(2, "tick", self.tick);
    field(3, "actorState", self.actorState);
  }
};

/// One fighter of a team.
struct Actor : Message {
  std::int32_t hero_id = 0;
  std::int32_t hero_tid = 0;
  std::vector<Capability> capability;
  std::vector<std::int32_t> skill_id;
  std::int32_t now_stage = 0;
  std::int32_t now_level = 0;
  // Travels as 8 fixed bytes, while scale below travels as 4. Changing one type into the other
  // changes the wire type in the key, and the decoder would then put values from a peer with the
  // old type into unknown.
  double size = 0;
  std::int32_t posx = 0;
  // The second coordinate is called posz here and in ArtifactInFight, but posy in ActorState, so
  // code written for one type does not fit the other.
  std::int32_t posz = 0;
  std::int32_t assist_id = 0;
  std::int32_t rotation = 0;
  float scale = 0;
  std::int32_t monster_type = 0;
  std::int32_t actor_id = 0;
  std::int32_t slot_id = 0;
  std::int32_t real_stage = 0;
  std::int32_t real_level = 0;
  std::int32_t signature_level = 0;
  std::int32_t outfit_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "hero_tid", self.hero_tid);
    field(3, "capability", self.capability);
    field(4, "skill_id", self.skill_id);
    field(5, "now_stage", self.now_stage);
    field(6, "now_level", self.now_level);
    field(7, "size", self.size);
    field(8, "posx", self.posx);
    field(9, "posz", self.posz);
    field(10, "assist_id", self.assist_id);
    field(11, "rotation", self.rotation);
    field(12, "scale", self.scale);
    field(13, "monster_type", self.monster_type);
    field(14, "actor_id", self.actor_id);
    // From here on each key takes two bytes: 15 * 8 = 120 still fits into seven bits, 16 * 8 = 128
    // does not.
    field(15, "slot_id", self.slot_id);
    field(16, "real_stage", self.real_stage);
    field(17, "real_level", self.real_level);
    field(18, "signature_level", self.signature_level);
    field(19, "outfit_id", self.outfit_id);
  }
};

/// A team's artifact, which fights as an entity of its own.
struct ArtifactInFight : Message {
  std::int32_t artifact_id = 0;
  std::int32_t actor_id = 0;
  std::int32_t posx = 0;
  std::int32_t posz = 0;
  // A whole number here, but a double in FsArtifactWarrior, so a copy from there loses any
  // fraction.
  std::int32_t max_energy = 0;
  std::vector<std::int32_t> skill_id;
  std::int32_t level = 0;
  std::int32_t artifact_type = 0;
  std::int32_t artifact_min_energy_spell = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "artifact_id", self.artifact_id);
    field(2, "actor_id", self.actor_id);
    field(3, "posx", self.posx);
    field(4, "posz", self.posz);
    field(5, "max_energy", self.max_energy);
    field(6, "skill_id", self.skill_id);
    field(7, "level", self.level);
    field(8, "artifact_type", self.artifact_type);
    field(9, "artifact_min_energy_spell", self.artifact_min_energy_spell);
  }
};

struct Team : Message {
  std::vector<Actor> actor;
  // An empty optional means no artifact and writes nothing. An artifact with only default values
  // is still written and stays present.
  std::optional<ArtifactInFight> artifact;

  static void Fields(auto& self, auto&& field) {
    field(1, "actor", self.actor);
    field(2, "artifact", self.artifact);
  }
};

struct ActorLegacyProperty : Message {
  std::int32_t heroId = 0;
  // A ratio of 0 arrives as an absent field, so a reader cannot tell it from one that was never
  // set.
  std::int32_t hpRatio = 0;
  std::int32_t energyRatio = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "heroId", self.heroId);
    field(2, "hpRatio", self.hpRatio);
    field(3, "energyRatio", self.energyRatio);
  }
};

struct ActorDamageStat : Message {
  std::int32_t actor_id = 0;
  std::int32_t hero_id = 0;
  std::int32_t hero_tid = 0;
  // The totals are 64 bits wide and can pass 2147483647; adding them up in a 32-bit variable would
  // overflow.
  std::int64_t total_damage_dps = 0;
  std::int64_t total_heal_dps = 0;
  std::int64_t total_damage_taken = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "actor_id", self.actor_id);
    field(2, "hero_id", self.hero_id);
    field(3, "hero_tid", self.hero_tid);
    field(4, "total_damage_dps", self.total_damage_dps);
    field(5, "total_heal_dps", self.total_heal_dps);
    field(6, "total_damage_taken", self.total_damage_taken);
  }
};

/// The whole record of one fight, or of one slice of a running local fight.
struct FightReport_S2C : Message {
  std::string id;
  std::vector<Frame> frame;
  // Either team may be absent, so test it before use. If the field arrives twice, the decoder
  // reads the second into the same Team and its actors are appended.
  std::optional<Team> attacker_team;
  std::optional<Team> defender_team;
  std::int32_t sceneId = 0;
  bool is_win = false;
  std::int64_t time = 0;
  std::int64_t random_seed = 0;
  std::int64_t attack_player_id = 0;
  std::int64_t defender_player_id = 0;
  std::int32_t attack_fight_capacity = 0;
  std::int32_t defender_fight_capacity = 0;
  // The entries do not say which side they belong to; only the list that holds them does. The same
  // goes for the damage statistics below.
  std::vector<ActorLegacyProperty> attacker_legacy_property;
  std::vector<ActorLegacyProperty> defender_legacy_property;
  bool skip_hero_show = false;
  std::int32_t monster_group_id = 0;
  std::vector<ActorDamageStat> attacker_damage_stat;
  std::vector<ActorDamageStat> defender_damage_stat;
  std::int32_t fight_type = 0;
  std::int32_t attacker_kill_count = 0;
  std::int32_t defender_kill_count = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "frame", self.frame);
    field(3, "attacker_team", self.attacker_team);
    field(4, "defender_team", self.defender_team);
    field(5, "sceneId", self.sceneId);
    field(6, "is_win", self.is_win);
    field(7, "time", self.time);
    field(8, "random_seed", self.random_seed);
    field(9, "attack_player_id", self.attack_player_id);
    field(10, "defender_player_id", self.defender_player_id);
    field(11, "attack_fight_capacity", self.attack_fight_capacity);
    field(12, "defender_fight_capacity", self.defender_fight_capacity);
    field(13, "attacker_legacy_property", self.attacker_legacy_property);
    field(14, "defender_legacy_property", self.defender_legacy_property);
    field(15, "skip_hero_show", self.skip_hero_show);
    field(16, "monster_group_id", self.monster_group_id);
    field(17, "attacker_damage_stat", self.attacker_damage_stat);
    field(18, "defender_damage_stat", self.defender_damage_stat);
    field(19, "fight_type", self.fight_type);
    field(20, "attacker_kill_count", self.attacker_kill_count);
    field(21, "defender_kill_count", self.defender_kill_count);
  }
};

/// A request for a stored fight report.
struct FightReport_C2S : Message {
  std::string report_id;
  // false is not written, so a request without this field asks for the same as one with false.
  bool is_for_analysis = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "report_id", self.report_id);
    field(2, "is_for_analysis", self.is_for_analysis);
  }
};

}  // namespace PBProto
