#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "net/proto/item_messages.h"
#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// Putting equipment on and taking it off.
namespace PBProto {

/// Put the equipment of template templateId into slot slotId of hero heroId.
struct PutOnEquip_C2S : Message {
  std::int32_t heroId = 0;
  std::int32_t slotId = 0;
  std::int32_t templateId = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "heroId", self.heroId);
    field(2, "slotId", self.slotId);
    field(3, "templateId", self.templateId);
  }
};

/// The answer to PutOnEquip_C2S.
struct PutOnEquip_S2C : Message {
  std::int32_t heroId = 0;
  std::int32_t slotId = 0;
  std::int32_t templateId = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "heroId", self.heroId);
    field(2, "slotId", self.slotId);
    field(3, "templateId", self.templateId);
  }
};

/// Take off what is in slot slotId of hero heroId.
struct TakeOffEquip_C2S : Message {
  std::int32_t heroId = 0;
  std::int32_t slotId = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "heroId", self.heroId);
    field(2, "slotId", self.slotId);
  }
};

/// The answer to TakeOffEquip_C2S.
struct TakeOffEquip_S2C : Message {
  std::int32_t heroId = 0;
  std::int32_t slotId = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "heroId", self.heroId);
    field(2, "slotId", self.slotId);
  }
};

/// Replace what is in slot slotId of hero heroId by equipment of template templateId.
struct ReplaceEquip_C2S : Message {
  std::int32_t heroId = 0;
  std::int32_t slotId = 0;
  std::int32_t templateId = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "heroId", self.heroId);
    field(2, "slotId", self.slotId);
    field(3, "templateId", self.templateId);
  }
};

/// Equip hero heroId automatically.
struct AutoPutOnEquip_C2S : Message {
  std::int32_t heroId = 0;

  static void Fields(auto& self, auto&& field) { field(1, "heroId", self.heroId); }
};

/// The answer to AutoPutOnEquip_C2S.
struct AutoPutOnEquip_S2C : Message {
  std::int32_t heroId = 0;
  std::vector<EquipSlot> slot;

  static void Fields(auto& self, auto&& field) {
    field(1, "heroId", self.heroId);
    field(2, "slot", self.slot);
  }
};

/// Take everything off hero heroId.
struct AutoTakeOffEquip_C2S : Message {
  std::int32_t heroId = 0;

  static void Fields(auto& self, auto&& field) { field(1, "heroId", self.heroId); }
};

/// The answer to AutoTakeOffEquip_C2S.
struct AutoTakeOffEquip_S2C : Message {
  std::int32_t heroId = 0;

  static void Fields(auto& self, auto&& field) { field(1, "heroId", self.heroId); }
};

/// Combine equipment of template templateId, times times.
struct SynthesiseEquip_C2S : Message {
  std::int32_t templateId = 0;
  std::int32_t times = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "templateId", self.templateId);
    field(2, "times", self.times);
  }
};

/// The answer to SynthesiseEquip_C2S.
struct SynthesiseEquip_S2C : Message {
  std::optional<BagItem> sellItem;

  static void Fields(auto& self, auto&& field) { field(1, "sellItem", self.sellItem); }
};

/// Combine equipment automatically for the slot slot.
struct AutoSynthesiseEquip_C2S : Message {
  std::int32_t slot = 0;

  static void Fields(auto& self, auto&& field) { field(1, "slot", self.slot); }
};

/// The answer to AutoSynthesiseEquip_C2S.
struct AutoSynthesiseEquip_S2C : Message {
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) { field(1, "reward", self.reward); }
};

}  // namespace PBProto
