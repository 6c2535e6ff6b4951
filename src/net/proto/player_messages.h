#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/proto/message.h"

/// The player, heroes and formations, as other messages carry them.
namespace PBProto {

/// One equipment slot of a hero.
struct EquipSlot : Message {
  std::int32_t slotId = 0;
  std::int32_t equipId = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "slotId", self.slotId);
    field(2, "equipId", self.equipId);
  }
};

/// One attribute value of a hero.
struct CapabilityElement : Message {
  std::int32_t type = 0;
  std::int64_t value = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "value", self.value);
  }
};

/// One rune slot of a hero.
struct RuneSlot : Message {
  std::int32_t slotId = 0;
  std::int32_t runeId = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "slotId", self.slotId);
    field(2, "runeId", self.runeId);
  }
};

/// A hero owned by the player, as sent in hero lists and hero changes, summon results and summon rewards.
struct Hero : Message {
  std::int32_t realHeroId = 0;
  std::int32_t templateId = 0;
  std::int32_t now_level = 0;
  std::int32_t state = 0;
  std::int32_t now_stage = 0;
  std::vector<EquipSlot> slot;
  std::vector<CapabilityElement> capability_element;
  std::vector<std::int32_t> lock_key;
  std::int32_t real_level = 0;
  std::int32_t real_stage = 0;
  std::vector<RuneSlot> runeSlot;
  std::int32_t signature_level = 0;
  std::int32_t outfit_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "realHeroId", self.realHeroId);
    field(2, "templateId", self.templateId);
    field(3, "now_level", self.now_level);
    field(4, "state", self.state);
    field(5, "now_stage", self.now_stage);
    field(6, "slot", self.slot);
    field(7, "capability_element", self.capability_element);
    field(8, "lock_key", self.lock_key);
    field(9, "real_level", self.real_level);
    field(10, "real_stage", self.real_stage);
    field(11, "runeSlot", self.runeSlot);
    field(12, "signature_level", self.signature_level);
    field(13, "outfit_id", self.outfit_id);
  }
};

/// One attribute value carried with a hero in a formation or a fight entity.
struct Capability : Message {
  std::int32_t type = 0;
  std::int64_t value = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "value", self.value);
  }
};

/// A compact hero view used in fight records.
struct MiniHero : Message {
  std::int32_t hero_id = 0;
  std::int32_t hero_template_id = 0;
  std::int32_t now_level = 0;
  std::int32_t real_level = 0;
  std::int32_t now_stage = 0;
  std::int32_t real_stage = 0;
  std::int32_t outfit_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "hero_template_id", self.hero_template_id);
    field(3, "now_level", self.now_level);
    field(4, "real_level", self.real_level);
    field(5, "now_stage", self.now_stage);
    field(6, "real_stage", self.real_stage);
    field(7, "outfit_id", self.outfit_id);
  }
};

/// A compact artifact view.
struct MiniArtifact : Message {
  std::int32_t artifact_template_id = 0;
  std::int32_t stage = 0;
  std::int32_t level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "artifact_template_id", self.artifact_template_id);
    field(2, "stage", self.stage);
    field(3, "level", self.level);
  }
};

/// A hero placed in a fight formation.
struct FormationHero : Message {
  std::int32_t hero_id = 0;
  std::int32_t template_id = 0;
  std::int32_t stage = 0;
  std::int32_t level = 0;
  std::int32_t pos = 0;
  std::int32_t assist_id = 0;
  std::vector<Capability> capability;
  std::int32_t real_stage = 0;
  std::int32_t real_level = 0;
  std::int32_t signature_level = 0;
  std::int32_t outfit_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "template_id", self.template_id);
    field(3, "stage", self.stage);
    field(4, "level", self.level);
    field(5, "pos", self.pos);
    field(6, "assist_id", self.assist_id);
    field(7, "capability", self.capability);
    field(8, "real_stage", self.real_stage);
    field(9, "real_level", self.real_level);
    field(10, "signature_level", self.signature_level);
    field(11, "outfit_id", self.outfit_id);
  }
};

/// One slot of a saved formation.
struct FormationSlot : Message {
  std::int32_t hero_id = 0;
  std::int32_t pos = 0;
  std::int32_t assist_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "pos", self.pos);
    field(3, "assist_id", self.assist_id);
  }
};

/// A saved formation.
struct Formation : Message {
  std::int32_t sub_type = 0;
  std::vector<FormationSlot> slot;
  std::int32_t artifact_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "sub_type", self.sub_type);
    field(2, "slot", self.slot);
    field(3, "artifact_id", self.artifact_id);
  }
};

/// A group of formations of one type.
struct FormationGroup : Message {
  std::int32_t type = 0;
  std::vector<Formation> formation;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "formation", self.formation);
  }
};

/// Int32 key, int32 value (artifact halo values, amulet skills, fight aid targets).
struct KValue : Message {
  std::int32_t key = 0;
  std::int32_t value = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "key", self.key);
    field(2, "value", self.value);
  }
};

/// An artifact in a formation.
struct FormationArtifact : Message {
  std::int32_t template_id = 0;
  std::int32_t level = 0;
  std::vector<KValue> artifact_halo;

  static void Fields(auto& self, auto&& field) {
    field(1, "template_id", self.template_id);
    field(2, "level", self.level);
    field(3, "artifact_halo", self.artifact_halo);
  }
};

/// A union emblem made of three parts.
struct UnionIcon : Message {
  std::int32_t flag_id = 0;
  std::int32_t background_id = 0;
  std::int32_t icon_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "flag_id", self.flag_id);
    field(2, "background_id", self.background_id);
    field(3, "icon_id", self.icon_id);
  }
};

/// A player card as shown in ranks and fight records.
struct MiniPlayer : Message {
  std::int64_t player_id = 0;
  std::string name;
  std::int32_t avatar = 0;
  std::int32_t level = 0;
  std::int32_t arena_fight_capacity = 0;
  std::int32_t arena_score = 0;
  std::string server_id;
  std::int64_t offline_time = 0;
  std::int32_t avatar_frame = 0;
  std::string union_name;
  std::optional<UnionIcon> unionIcon;
  std::int32_t country_flag = 0;
  bool account_deletion = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "player_id", self.player_id);
    field(2, "name", self.name);
    field(3, "avatar", self.avatar);
    field(4, "level", self.level);
    field(5, "arena_fight_capacity", self.arena_fight_capacity);
    field(6, "arena_score", self.arena_score);
    field(7, "server_id", self.server_id);
    field(8, "offline_time", self.offline_time);
    field(9, "avatar_frame", self.avatar_frame);
    field(10, "union_name", self.union_name);
    field(12, "unionIcon", self.unionIcon);
    field(13, "country_flag", self.country_flag);
    field(14, "account_deletion", self.account_deletion);
  }
};

/// The smallest player card.
struct BasePlayer : Message {
  std::int64_t player_id = 0;
  std::string name;
  std::int32_t avatar = 0;
  std::int32_t level = 0;
  std::int32_t avatar_frame = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "player_id", self.player_id);
    field(2, "name", self.name);
    field(3, "avatar", self.avatar);
    field(4, "level", self.level);
    field(5, "avatar_frame", self.avatar_frame);
  }
};

/// A role of the account on some server.
struct SimpleRole : Message {
  std::int64_t id = 0;
  std::string name;
  std::int32_t avatar = 0;
  std::string server_id;
  std::int32_t level = 0;
  std::int64_t last_online_time = 0;
  std::int32_t avatar_frame = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "name", self.name);
    field(3, "avatar", self.avatar);
    field(4, "server_id", self.server_id);
    field(5, "level", self.level);
    field(6, "last_online_time", self.last_online_time);
    field(7, "avatar_frame", self.avatar_frame);
  }
};

/// Extra rank data.
struct RankOther : Message {
  std::string union_name;
  std::optional<UnionIcon> unionIcon;

  static void Fields(auto& self, auto&& field) {
    field(1, "union_name", self.union_name);
    field(3, "unionIcon", self.unionIcon);
  }
};

/// One line of a stage-progress rank (endless trial and adventure ranks).
struct SiteRankRecord : Message {
  std::optional<MiniPlayer> mini_player;
  std::int32_t site_id = 0;
  std::int32_t rank = 0;
  std::optional<RankOther> data;

  static void Fields(auto& self, auto&& field) {
    field(1, "mini_player", self.mini_player);
    field(2, "site_id", self.site_id);
    field(3, "rank", self.rank);
    field(4, "data", self.data);
  }
};

/// One fight record of a dungeon.
struct DungeonFightRecord : Message {
  std::optional<MiniPlayer> atk_player;
  std::int64_t fight_time = 0;
  std::int32_t fight_caps = 0;
  std::string fight_report_id;
  std::int32_t server_id = 0;
  std::vector<MiniHero> hero;

  static void Fields(auto& self, auto&& field) {
    field(1, "atk_player", self.atk_player);
    field(2, "fight_time", self.fight_time);
    field(3, "fight_caps", self.fight_caps);
    field(4, "fight_report_id", self.fight_report_id);
    field(5, "server_id", self.server_id);
    field(6, "hero", self.hero);
  }
};

/// One emblem part owned by a union and its state (values of UnionIconState: NORMAL_STATE = 1, JOIN_STATE = 2,
/// NEW_STATE = 3).
struct UnionIconInfo : Message {
  std::int32_t union_icon_id = 0;
  std::int32_t union_icon_state = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "union_icon_id", self.union_icon_id);
    field(2, "union_icon_state", self.union_icon_state);
  }
};

/// The level of one union technology job.
struct UnionTechnologyJobLevel : Message {
  std::int32_t job = 0;
  std::int32_t level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "job", self.job);
    field(2, "level", self.level);
  }
};

/// A buff of the union adventure.
struct UnionAdventureBuffDetail : Message {
  std::int32_t buff_id = 0;
  std::int32_t buff_tier = 0;
  std::int32_t buff_type = 0;
  std::vector<std::string> providers;

  static void Fields(auto& self, auto&& field) {
    field(1, "buff_id", self.buff_id);
    field(2, "buff_tier", self.buff_tier);
    field(3, "buff_type", self.buff_type);
    field(4, "providers", self.providers);
  }
};

/// Int64 key, int32 value.
struct LongKeyValue : Message {
  std::int64_t key = 0;
  std::int32_t value = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "key", self.key);
    field(2, "value", self.value);
  }
};

/// String key, string value.
struct KeyValue : Message {
  std::string key;
  std::string value;

  static void Fields(auto& self, auto&& field) {
    field(1, "key", self.key);
    field(2, "value", self.value);
  }
};

/// Int32 key, int64 value.
struct KeyLongValue : Message {
  std::int32_t key = 0;
  std::int64_t value = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "key", self.key);
    field(2, "value", self.value);
  }
};

/// A named text parameter of a bag item.
struct CommonParam : Message {
  std::string key;
  std::string value;

  static void Fields(auto& self, auto&& field) {
    field(1, "key", self.key);
    field(2, "value", self.value);
  }
};

/// A key naming an event game play.
struct EventGamePlayKey : Message {
  std::int32_t scenario = 0;
  std::int32_t event_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "scenario", self.scenario);
    field(2, "event_id", self.event_id);
  }
};

}  // namespace PBProto
