#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "net/proto/common_messages.h"
#include "net/proto/enumerations.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// Scenes and the entities in them.
namespace PBProto {

/// The client asks to enter scene scene_id with the given attacker and defender heroes.
struct ChangeScene_C2S : Message {
  std::int32_t scene_id = 0;
  std::vector<FormationHero> attacker_heros;
  std::vector<FormationHero> defender_heros;

  static void Fields(auto& self, auto&& field) {
    field(1, "scene_id", self.scene_id);
    field(2, "attacker_heros", self.attacker_heros);
    field(3, "defender_heros", self.defender_heros);
  }
};

/// The answer to ChangeScene_C2S.
struct ChangeScene_S2C : Message {
  std::int32_t scene_id = 0;
  std::vector<FormationHero> attacker_heros;
  std::vector<FormationHero> defender_heros;

  static void Fields(auto& self, auto&& field) {
    field(1, "scene_id", self.scene_id);
    field(2, "attacker_heros", self.attacker_heros);
    field(3, "defender_heros", self.defender_heros);
  }
};

/// Sent by the map manager.
struct SceneLoadFinish_C2S : Message {
  std::int32_t scene_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "scene_id", self.scene_id); }
};

/// The answer to SceneLoadFinish_C2S.
struct SceneLoadFinish_S2C : Message {
  static void Fields(auto&, auto&&) {}
};

/// One monster to spawn.
struct Monster : Message {
  std::int32_t template_id = 0;
  std::int32_t fight_group = 0;
  std::optional<PBPosition> pos;
  float angle = 0;
  bool is_leader = false;
  bool auto_reborn = false;
  std::int32_t stage = 0;
  std::int32_t level = 0;
  std::int32_t enhance_id = 0;
  std::int32_t formation_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "template_id", self.template_id);
    field(2, "fight_group", self.fight_group);
    field(3, "pos", self.pos);
    field(4, "angle", self.angle);
    field(5, "is_leader", self.is_leader);
    field(6, "auto_reborn", self.auto_reborn);
    field(7, "stage", self.stage);
    field(8, "level", self.level);
    field(9, "enhance_id", self.enhance_id);
    field(10, "formation_id", self.formation_id);
  }
};

/// Asks the fight side to spawn the listed monsters.
struct SceneLoadMonsters_C2S : Message {
  std::vector<Monster> monsters;

  static void Fields(auto& self, auto&& field) { field(1, "monsters", self.monsters); }
};

/// Snapshot of one entity.
struct PBEntity : Message {
  std::int32_t hero_id = 0;
  std::int32_t entity_id = 0;
  std::int32_t template_id = 0;
  std::int32_t entity_type = 0;
  std::optional<PBPosition> position;
  float angle = 0;
  std::int32_t state = 0;
  float run_speed = 0;
  std::int32_t modes = 0;
  std::int32_t fight_group = 0;
  bool is_leader = false;
  std::int32_t stage = 0;
  std::int64_t hp = 0;
  std::int64_t max_hp = 0;
  std::int32_t rage = 0;
  std::int32_t max_rage = 0;
  std::int32_t level = 0;
  float attack = 0;
  std::int32_t enhance_id = 0;
  float scale = 0;
  std::vector<Capability> capability;
  std::int32_t slot_id = 0;
  std::int32_t assist_id = 0;
  std::int32_t signature_level = 0;
  std::int32_t custom_model_id = 0;
  std::int32_t outfit_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "entity_id", self.entity_id);
    field(3, "template_id", self.template_id);
    field(4, "entity_type", self.entity_type);
    field(5, "position", self.position);
    field(6, "angle", self.angle);
    field(7, "state", self.state);
    field(9, "run_speed", self.run_speed);
    field(10, "modes", self.modes);
    field(11, "fight_group", self.fight_group);
    field(12, "is_leader", self.is_leader);
    field(13, "stage", self.stage);
    field(14, "hp", self.hp);
    field(15, "max_hp", self.max_hp);
    field(16, "rage", self.rage);
    field(17, "max_rage", self.max_rage);
    field(18, "level", self.level);
    field(20, "attack", self.attack);
    field(21, "enhance_id", self.enhance_id);
    field(22, "scale", self.scale);
    field(23, "capability", self.capability);
    field(24, "slot_id", self.slot_id);
    field(25, "assist_id", self.assist_id);
    field(26, "signature_level", self.signature_level);
    field(27, "custom_model_id", self.custom_model_id);
    field(28, "outfit_id", self.outfit_id);
  }
};

/// Adds entities to the scene, one PBEntity each.
struct AddEntity_S2C : Message {
  std::vector<PBEntity> entity;

  static void Fields(auto& self, auto&& field) { field(1, "entity", self.entity); }
};

/// Removes the entities whose ids are listed.
struct DeleteEntity_S2C : Message {
  std::vector<std::int32_t> entity_id;

  static void Fields(auto& self, auto&& field) { field(2, "entity_id", self.entity_id); }
};

/// One visual part of an entity.
struct PBEntityPart : Message {
  PBEntityPartType type{};
  std::uint32_t id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "id", self.id);
  }
};

/// The entity runs.
struct EntityRun_C2S : Message {
  std::int32_t entity_id = 0;
  float angle = 0;
  std::optional<PBPosition> position;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "angle", self.angle);
    field(3, "position", self.position);
  }
};

/// The entity stands.
struct EntityStand_C2S : Message {
  std::int32_t entity_id = 0;
  float angle = 0;
  std::optional<PBPosition> position;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "angle", self.angle);
    field(3, "position", self.position);
  }
};

/// The entity moves.
struct EntityMove_C2S : Message {
  std::int32_t entity_id = 0;
  float angle = 0;
  std::optional<PBPosition> position;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "angle", self.angle);
    field(3, "position", self.position);
  }
};

/// The entity stops.
struct EntityStop_C2S : Message {
  std::int32_t entity_id = 0;
  float angle = 0;
  std::optional<PBPosition> position;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "angle", self.angle);
    field(3, "position", self.position);
  }
};

/// The same report for a pet, without an entity id.
struct PBMsgC2SPetRunRequest : Message {
  float angle = 0;
  std::optional<PBPosition> position;

  static void Fields(auto& self, auto&& field) {
    field(1, "angle", self.angle);
    field(2, "position", self.position);
  }
};

/// The entity's mode bit set changed.
struct EntityModeChange_S2C : Message {
  std::int32_t entity_id = 0;
  std::int32_t modes = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "modes", self.modes);
  }
};

/// The entity's rage and maximum rage changed.
struct EntityRageChange_S2C : Message {
  std::int32_t entity_id = 0;
  std::int32_t rage = 0;
  std::int32_t max_rage = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "entity_id", self.entity_id);
    field(2, "rage", self.rage);
    field(3, "max_rage", self.max_rage);
  }
};

}  // namespace PBProto
