/*
 * Describes what a player owns and wears as messages that can be encoded and decoded. Each struct
 * holds plain members with defaults and hands them to a visitor in Fields, so one list serves both
 * directions. Rune nests its main and random attributes, and AmuletGroup nests its slots. The
 * ForFight structs are flat and carry numbers only, without the id that Rune and Equip have.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// Runes, amulets, equipment, and what is worn in a fight.
namespace PBProto {

/// One main attribute of a rune.
struct RuneCapabilityItemMain : Message {
  std::int32_t id = 0;
  std::int32_t slot = 0;

  // The type of self is left open because encoding passes a const message and decoding a mutable
  // one. The tag is part of the bytes: a wire key is tag * 8 + wire type, so slot as a varint has
  // the key 2 * 8 + 0 = 16.
  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "slot", self.slot);
  }
};

/// One random attribute of a rune.
struct RuneCapabilityItemRandom : Message {
  std::int32_t attrId = 0;
  std::int32_t slot = 0;
  std::int32_t attrValue = 0;
  // Travels as a flag of its own; nothing here derives it from attrValue, so code that changes the
  // value has to keep the two in step.
  bool is_max = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "attrId", self.attrId);
    field(2, "slot", self.slot);
    field(3, "attrValue", self.attrValue);
    field(4, "is_max", self.is_max);
  }
};

/// One rune the player owns.
struct Rune : Message {
  std::int32_t id = 0;
  std::int32_t template_id = 0;
  std::int32_t quality = 0;
  std::vector<RuneCapabilityItemMain> mainCapability;
  // A list in spite of its singular name. The name handed to the visitor is the same, so renaming
  // it changes what scripts see.
  std::vector<std::int32_t> skill_id;
  std::int32_t state = 0;
  std::int32_t generation = 0;
  std::int32_t level = 0;
  std::int32_t star = 0;
  std::int32_t level_exp = 0;
  std::vector<RuneCapabilityItemRandom> randomCapability;
  bool is_lock = false;

  // Tags 1 to 12 are taken, so a new member gets 13. Giving an old tag to another member would
  // make bytes written earlier decode into the wrong place.
  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "template_id", self.template_id);
    field(3, "quality", self.quality);
    field(4, "mainCapability", self.mainCapability);
    field(5, "skill_id", self.skill_id);
    field(6, "state", self.state);
    field(7, "generation", self.generation);
    field(8, "level", self.level);
    field(9, "star", self.star);
    field(10, "level_exp", self.level_exp);
    field(11, "randomCapability", self.randomCapability);
    field(12, "is_lock", self.is_lock);
  }
};

/// One amulet slot.
struct AmuletDTO : Message {
  std::int32_t slot_id = 0;
  std::int32_t template_id = 0;
  // Nothing here checks that these numbers match a slot_id in the same AmuletGroup.
  std::vector<std::int32_t> activate_slot_id;
  std::int32_t state = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "template_id", self.template_id);
    field(3, "activate_slot_id", self.activate_slot_id);
    field(4, "state", self.state);
  }
};

/// The amulets of a hero.
struct AmuletGroup : Message {
  std::vector<AmuletDTO> amulet_dto;
  std::vector<KValue> skill_info;

  static void Fields(auto& self, auto&& field) {
    field(1, "amulet_dto", self.amulet_dto);
    field(2, "skill_info", self.skill_info);
  }
};

/// One piece of equipment the player owns.
struct Equip : Message {
  std::int32_t id = 0;
  std::int32_t template_id = 0;
  std::int32_t level = 0;
  std::int32_t exp = 0;
  std::int32_t state = 0;
  // The one 64-bit member of this struct; a 32-bit one could not hold a count above 2147483647.
  std::int64_t count = 0;
  std::int32_t recast_level = 0;
  std::int32_t recast_strength_level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "template_id", self.template_id);
    field(3, "level", self.level);
    field(4, "exp", self.exp);
    field(5, "state", self.state);
    field(6, "count", self.count);
    field(7, "recast_level", self.recast_level);
    field(8, "recast_strength_level", self.recast_strength_level);
  }
};

/// One worn piece of equipment.
struct EquipForFight : Message {
  std::int32_t slot_id = 0;
  std::int32_t template_id = 0;
  std::int32_t level = 0;
  std::int32_t recast_level = 0;
  std::int32_t recast_strength_level = 0;

  // The tags differ from those of Equip, where 4 is exp and recast_level is 7. Bytes of one struct
  // therefore cannot be decoded as the other; copy member by member.
  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "template_id", self.template_id);
    field(3, "level", self.level);
    field(4, "recast_level", self.recast_level);
    field(5, "recast_strength_level", self.recast_strength_level);
  }
};

/// One worn rune.
struct RuneForFight : Message {
  std::int32_t slot_id = 0;
  std::int32_t template_id = 0;
  std::int32_t level = 0;
  std::int32_t star = 0;

  // Here star has tag 4, which in Rune is the nested mainCapability.
  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "template_id", self.template_id);
    field(3, "level", self.level);
    field(4, "star", self.star);
  }
};

/// One worn amulet.
struct AmuletForFight : Message {
  std::int32_t slot_id = 0;
  std::int32_t template_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "template_id", self.template_id);
  }
};

/// One carried artifact.
struct ArtifactForFight : Message {
  // Unlike the other worn items, an artifact has no slot_id, so template_id moves up to tag 1.
  std::int32_t template_id = 0;
  std::int32_t level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "template_id", self.template_id);
    field(2, "level", self.level);
  }
};

/// Damage statistics of one fighter.
struct ActorDamageStatForFight : Message {
  std::int32_t actor_id = 0;
  std::int32_t hero_id = 0;
  std::int32_t hero_tid = 0;
  std::int32_t now_level = 0;
  std::int32_t now_stage = 0;
  // Sent beside now_level and now_stage; neither pair is computed from the other here.
  std::int32_t real_level = 0;
  std::int32_t real_stage = 0;
  std::int32_t monster_type = 0;
  // The four damage and heal figures are 64-bit, unlike the ids and levels, so large sums fit.
  std::int64_t total_damage_dps = 0;
  std::int64_t total_heal_dps = 0;
  std::int64_t total_damage_taken = 0;
  std::int64_t max_damage_taken = 0;
  std::int32_t outfit_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "actor_id", self.actor_id);
    field(2, "hero_id", self.hero_id);
    field(3, "hero_tid", self.hero_tid);
    field(4, "now_level", self.now_level);
    field(5, "now_stage", self.now_stage);
    field(6, "real_level", self.real_level);
    field(7, "real_stage", self.real_stage);
    field(8, "monster_type", self.monster_type);
    field(9, "total_damage_dps", self.total_damage_dps);
    field(10, "total_heal_dps", self.total_heal_dps);
    field(11, "total_damage_taken", self.total_damage_taken);
    field(12, "max_damage_taken", self.max_damage_taken);
    field(13, "outfit_id", self.outfit_id);
  }
};

}  // namespace PBProto
