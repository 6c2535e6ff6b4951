#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "net/proto/message.h"
#include "net/proto/player_messages.h"

/// Items, rewards, bag, money and the gold exchange.
namespace PBProto {

/// One item stack.
struct BagItem : Message {
  std::int32_t templateId = 0;
  std::int64_t count = 0;
  std::vector<CommonParam> params;

  static void Fields(auto& self, auto&& field) {
    field(1, "templateId", self.templateId);
    field(2, "count", self.count);
    field(3, "params", self.params);
  }
};

/// The amount of one currency.
struct Money : Message {
  std::int32_t type = 0;
  std::int64_t amount = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "type", self.type);
    field(2, "amount", self.amount);
  }
};

/// One received item.
struct AcquiredElement : Message {
  std::int32_t template_id = 0;
  std::int64_t count = 0;
  std::int32_t unique_id = 0;
  bool first_obtain = false;

  static void Fields(auto& self, auto&& field) {
    field(1, "template_id", self.template_id);
    field(2, "count", self.count);
    field(3, "unique_id", self.unique_id);
    field(4, "first_obtain", self.first_obtain);
  }
};

/// What the player has just received, one element per item.
struct AcquiredReward : Message {
  std::vector<AcquiredElement> elements;

  static void Fields(auto& self, auto&& field) { field(1, "elements", self.elements); }
};

/// One item of such a reward.
struct NotAcquiredTemplateElement : Message {
  std::int32_t template_id = 0;
  std::int64_t count = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "template_id", self.template_id);
    field(2, "count", self.count);
  }
};

/// A reward that is shown but not yet received, one element per item.
struct NotAcquiredReward : Message {
  std::vector<NotAcquiredTemplateElement> elements;

  static void Fields(auto& self, auto&& field) { field(1, "elements", self.elements); }
};

/// The most of one item template the player may hold.
struct ItemCountLimit : Message {
  std::int32_t template_id = 0;
  std::int64_t max_count = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "template_id", self.template_id);
    field(2, "max_count", self.max_count);
  }
};

/// The whole bag.
struct AllBagItem_S2C : Message {
  std::vector<BagItem> bagItem;

  static void Fields(auto& self, auto&& field) { field(1, "bagItem", self.bagItem); }
};

/// The stacks that changed.
struct SyncBagItem_S2C : Message {
  std::vector<BagItem> changeItem;

  static void Fields(auto& self, auto&& field) { field(1, "changeItem", self.changeItem); }
};

/// Sell the listed stacks (template and count each).
struct SellBagItem_C2S : Message {
  std::vector<BagItem> sellItem;

  static void Fields(auto& self, auto&& field) { field(1, "sellItem", self.sellItem); }
};

/// The answer to SellBagItem_C2S.
struct SellBagItem_S2C : Message {
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) { field(1, "reward", self.reward); }
};

/// Use the listed stacks.
struct UseBagItem_C2S : Message {
  std::vector<BagItem> useItem;

  static void Fields(auto& self, auto&& field) { field(1, "useItem", self.useItem); }
};

/// The answer to UseBagItem_C2S.
struct UseBagItem_S2C : Message {
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) { field(1, "reward", self.reward); }
};

/// Combine chips of template chipTemplateId, synthesiseTimes times.
struct ChipSynthesise_C2S : Message {
  std::int32_t chipTemplateId = 0;
  std::int32_t synthesiseTimes = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "chipTemplateId", self.chipTemplateId);
    field(2, "synthesiseTimes", self.synthesiseTimes);
  }
};

/// The answer to ChipSynthesise_C2S.
struct ChipSynthesise_S2C : Message {
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) { field(1, "reward", self.reward); }
};

/// Buy one item stack.
struct BuyItem_C2S : Message {
  std::optional<BagItem> buy_item;

  static void Fields(auto& self, auto&& field) { field(1, "buy_item", self.buy_item); }
};

/// The answer to BuyItem_C2S.
struct BuyItem_S2C : Message {
  std::optional<AcquiredReward> reward;

  static void Fields(auto& self, auto&& field) { field(1, "reward", self.reward); }
};

/// The holding limits per item template.
struct ItemCountLimit_S2C : Message {
  std::vector<ItemCountLimit> limit_info;

  static void Fields(auto& self, auto&& field) { field(1, "limit_info", self.limit_info); }
};

/// Every currency amount.
struct AllMoney_S2C : Message {
  std::vector<Money> money;

  static void Fields(auto& self, auto&& field) { field(1, "money", self.money); }
};

/// The currencies that changed.
struct SyncMoney_S2C : Message {
  std::vector<Money> changeMoney;

  static void Fields(auto& self, auto&& field) { field(1, "changeMoney", self.changeMoney); }
};

/// One exchange option and how many exchanges of it are left.
struct ExchangeElement : Message {
  std::int32_t id = 0;
  std::int32_t surplus_exchange_times = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "id", self.id);
    field(2, "surplus_exchange_times", self.surplus_exchange_times);
  }
};

/// The state of the gold exchange.
struct ExchangeGoldInfo : Message {
  std::vector<ExchangeElement> exchange_element;
  std::int64_t surplus_refresh_seconds = 0;
  std::int32_t now_idle_site_id = 0;

  static void Fields(auto& self, auto&& field) {
    field(1, "exchange_element", self.exchange_element);
    field(2, "surplus_refresh_seconds", self.surplus_refresh_seconds);
    field(3, "now_idle_site_id", self.now_idle_site_id);
  }
};

/// The exchange state.
struct GetExchangeGoldInfo_S2C : Message {
  std::optional<ExchangeGoldInfo> exchange_gold_info;

  static void Fields(auto& self, auto&& field) { field(1, "exchange_gold_info", self.exchange_gold_info); }
};

/// Exchange once with option id.
struct ExchangeGold_C2S : Message {
  std::int32_t id = 0;

  static void Fields(auto& self, auto&& field) { field(1, "id", self.id); }
};

/// The answer to ExchangeGold_C2S.
struct ExchangeGold_S2C : Message {
  std::optional<AcquiredReward> reward;
  std::optional<ExchangeGoldInfo> exchange_gold_info;

  static void Fields(auto& self, auto&& field) {
    field(1, "reward", self.reward);
    field(2, "exchange_gold_info", self.exchange_gold_info);
  }
};

}  // namespace PBProto
