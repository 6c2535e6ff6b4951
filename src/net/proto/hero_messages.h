#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "net/proto/item_messages.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// The player's own heroes.
namespace PBProto {

/// Every hero of the player, with the hero bag's current capacity (nowCubage) and the number of times it was
/// enlarged (amplifyTimes).
struct AllHero_S2C : Message {
  std::vector<Hero> hero;
  std::int32_t nowCubage = 0;
  std::int32_t amplifyTimes = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero", self.hero);
    field(2, "nowCubage", self.nowCubage);
    field(3, "amplifyTimes", self.amplifyTimes);
  }
};

/// Heroes added or changed.
struct SyncHero_S2C : Message {
  std::vector<Hero> changeHero;

  static void Fields(auto& self, auto&& field) { field(1, "changeHero", self.changeHero); }
};

/// The hero bag after enlarging it.
struct AmplifyHeroBag_S2C : Message {
  std::int32_t nowCubage = 0;
  std::int32_t amplifyTimes = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "nowCubage", self.nowCubage);
    field(2, "amplifyTimes", self.amplifyTimes);
  }
};

/// The hero kinds the player has met.
struct HeroAlbum_S2C : Message {
  std::vector<std::int32_t> hero_kind_id;

  static void Fields(auto& self, auto&& field) { field(1, "hero_kind_id", self.hero_kind_id); }
};

/// Raise hero real_hero_id to level real_level.
struct UpLevelHero_C2S : Message {
  std::int32_t real_hero_id = 0;
  std::int32_t real_level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "real_hero_id", self.real_hero_id);
    field(2, "real_level", self.real_level);
  }
};

/// The answer to UpLevelHero_C2S.
struct UpLevelHero_S2C : Message {
  std::int32_t real_hero_id = 0;
  std::int32_t real_level = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "real_hero_id", self.real_hero_id);
    field(2, "real_level", self.real_level);
  }
};

/// Raise the stage of hero realHeroId.
struct UpStageHero_C2S : Message {
  std::int32_t realHeroId = 0;

  static void Fields(auto& self, auto&& field) { field(1, "realHeroId", self.realHeroId); }
};

/// The answer to UpStageHero_C2S.
struct UpStageHero_S2C : Message {
  std::optional<Hero> changeHero;

  static void Fields(auto& self, auto&& field) { field(1, "changeHero", self.changeHero); }
};

/// Awaken hero realHeroId, consuming the heroes costRealHeroId.
struct AwakeHero_C2S : Message {
  std::int32_t realHeroId = 0;
  std::vector<std::int32_t> costRealHeroId;

  static void Fields(auto& self, auto&& field) {
    field(1, "realHeroId", self.realHeroId);
    field(2, "costRealHeroId", self.costRealHeroId);
  }
};

/// The answer to AwakeHero_C2S.
struct AwakeHero_S2C : Message {
  std::optional<Hero> awakeHero;
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) {
    field(1, "awakeHero", self.awakeHero);
    field(2, "reward", self.reward);
  }
};

/// Decompose the listed heroes.
struct DecomposeHero_C2S : Message {
  std::vector<std::int32_t> realHeroId;

  static void Fields(auto& self, auto&& field) { field(1, "realHeroId", self.realHeroId); }
};

/// The answer to DecomposeHero_C2S.
struct DecomposeHero_S2C : Message {
  std::optional<AcquiredReward> reward;
  std::vector<std::int32_t> return_rune_id;

  static void Fields(auto& self, auto&& field) {
    field(1, "reward", self.reward);
    field(2, "return_rune_id", self.return_rune_id);
  }
};

/// Reset hero reset_hero_id in the way reset_type.
struct HeroReset_C2S : Message {
  std::int32_t reset_hero_id = 0;
  std::int32_t reset_type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "reset_hero_id", self.reset_hero_id);
    field(2, "reset_type", self.reset_type);
  }
};

/// The answer to HeroReset_C2S.
struct HeroReset_S2C : Message {
  std::int32_t reset_hero_id = 0;
  std::int32_t reset_type = 0;
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) {
    field(1, "reset_hero_id", self.reset_hero_id);
    field(2, "reset_type", self.reset_type);
    field(3, "reward", self.reward);
  }
};

/// The outcome of a change.
struct HeroChangeResult : Message {
  std::int32_t hero_id = 0;
  std::int32_t template_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "template_id", self.template_id);
  }
};

/// Ask to change hero hero_id.
struct HeroChange_C2S : Message {
  std::int32_t hero_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "hero_id", self.hero_id); }
};

/// The answer to HeroChange_C2S.
struct HeroChange_S2C : Message {
  std::optional<HeroChangeResult> hero_change_result;

  static void Fields(auto& self, auto&& field) { field(1, "hero_change_result", self.hero_change_result); }
};

/// Whether a change outcome exists (is_has_change_result) and that outcome.
struct HeroChangeMain_S2C : Message {
  bool is_has_change_result = false;
  std::optional<HeroChangeResult> hero_change_result;

  static void Fields(auto& self, auto&& field) {
    field(1, "is_has_change_result", self.is_has_change_result);
    field(2, "hero_change_result", self.hero_change_result);
  }
};

/// The changed hero after confirmation.
struct HeroChangeConfirm_S2C : Message {
  std::optional<Hero> hero;

  static void Fields(auto& self, auto&& field) { field(1, "hero", self.hero); }
};

/// The lock keys of one hero.
struct HeroLockState : Message {
  std::int32_t hero_id = 0;
  std::vector<std::int32_t> lock_key;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "lock_key", self.lock_key);
  }
};

/// Set or clear a lock of kind type on hero hero_id.
struct HeroLock_C2S : Message {
  std::int32_t hero_id = 0;
  std::int32_t type = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "type", self.type);
  }
};

/// The answer to HeroLock_C2S.
struct HeroLock_S2C : Message {
  std::int32_t hero_id = 0;
  std::int32_t type = 0;
  std::optional<HeroLockState> lock_state;

  static void Fields(auto& self, auto&& field) {
    field(1, "hero_id", self.hero_id);
    field(2, "type", self.type);
    field(3, "lock_state", self.lock_state);
  }
};

/// Lock states of heroes.
struct HeroLockSync_S2C : Message {
  std::vector<HeroLockState> lock_state_sync;

  static void Fields(auto& self, auto&& field) { field(1, "lock_state_sync", self.lock_state_sync); }
};

/// One altar slot.
struct HeroAltarSlot : Message {
  std::int32_t slot_id = 0;
  std::int32_t acted_hero_id = 0;
  std::int64_t surplus_cd_time = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "acted_hero_id", self.acted_hero_id);
    field(3, "surplus_cd_time", self.surplus_cd_time);
  }
};

/// The altar.
struct HeroAltarInfo_S2C : Message {
  std::vector<std::int32_t> priests_id;
  std::vector<HeroAltarSlot> altar_slot;
  std::int32_t altar_level = 0;
  std::int32_t altar_stage = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "priests_id", self.priests_id);
    field(2, "altar_slot", self.altar_slot);
    field(3, "altar_level", self.altar_level);
    field(4, "altar_stage", self.altar_stage);
  }
};

/// Place hero hero_id on slot slot_id.
struct HeroAltarActedHeroAdd_C2S : Message {
  std::int32_t slot_id = 0;
  std::int32_t hero_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "hero_id", self.hero_id);
  }
};

/// The answer to HeroAltarActedHeroAdd_C2S.
struct HeroAltarActedHeroAdd_S2C : Message {
  std::int32_t slot_id = 0;
  std::optional<HeroAltarSlot> altar_slot;

  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "altar_slot", self.altar_slot);
  }
};

/// Take the hero off slot slot_id.
struct HeroAltarActedHeroRemove_C2S : Message {
  std::int32_t slot_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "slot_id", self.slot_id); }
};

/// The answer to HeroAltarActedHeroRemove_C2S.
struct HeroAltarActedHeroRemove_S2C : Message {
  std::int32_t slot_id = 0;
  std::optional<HeroAltarSlot> altar_slot;

  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "altar_slot", self.altar_slot);
  }
};

/// A new altar slot.
struct HeroAltarSlotsAdd_S2C : Message {
  std::optional<HeroAltarSlot> altar_slot;

  static void Fields(auto& self, auto&& field) { field(1, "altar_slot", self.altar_slot); }
};

/// Clear the cooldown of slot slot_id.
struct HeroAltarSlotCdClear_C2S : Message {
  std::int32_t slot_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "slot_id", self.slot_id); }
};

/// The answer to HeroAltarSlotCdClear_C2S.
struct HeroAltarSlotCdClear_S2C : Message {
  std::int32_t slot_id = 0;
  std::optional<HeroAltarSlot> altar_slot;

  static void Fields(auto& self, auto&& field) {
    field(1, "slot_id", self.slot_id);
    field(2, "altar_slot", self.altar_slot);
  }
};

/// The heroes whose war-story reward can be taken.
struct HeroWarStory_S2C : Message {
  std::vector<std::int32_t> can_gain_hero_ids;

  static void Fields(auto& self, auto&& field) { field(1, "can_gain_hero_ids", self.can_gain_hero_ids); }
};

/// Take the war-story reward of hero hero_id.
struct HeroWarStoryReward_C2S : Message {
  std::int32_t hero_id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "hero_id", self.hero_id); }
};

/// The answer to HeroWarStoryReward_C2S.
struct HeroWarStoryReward_S2C : Message {
  std::vector<std::int32_t> can_gain_hero_ids;
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) {
    field(1, "can_gain_hero_ids", self.can_gain_hero_ids);
    field(2, "reward", self.reward);
  }
};

}  // namespace PBProto
