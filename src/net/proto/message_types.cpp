/*
 * Finds the run-time type of a message by its class name. Fifteen groups each hand out a list of
 * types, which the first lookup merges into one sorted table. Later lookups search that table by
 * halves and change nothing.
 */
#include <algorithm>
#include <span>
#include <vector>

#include "net/proto/message.h"

namespace PBProto {

// A new group needs a declaration here and an entry in the list inside FindMessageType, or its
// types are not found.
std::span<const MessageType* const> CommonMessages();
std::span<const MessageType* const> PlayerMessages();
std::span<const MessageType* const> LoadoutMessages();
std::span<const MessageType* const> ItemMessages();
std::span<const MessageType* const> EquipmentMessages();
std::span<const MessageType* const> SceneMessages();
std::span<const MessageType* const> NoticeMessages();
std::span<const MessageType* const> TrialMessages();
std::span<const MessageType* const> TaskMessages();
std::span<const MessageType* const> FightReportMessages();
std::span<const MessageType* const> FightStartMessages();
std::span<const MessageType* const> IdleMessages();
std::span<const MessageType* const> GuideMessages();
std::span<const MessageType* const> HeroMessages();
std::span<const MessageType* const> BattleMessages();

const MessageType* FindMessageType(std::string_view name) {
  static const std::vector<const MessageType*> types = [] {
    std::vector<const MessageType*> all;
    for (const auto group : {CommonMessages(), PlayerMessages(), LoadoutMessages(), ItemMessages(), EquipmentMessages(),
                             SceneMessages(), NoticeMessages(), TrialMessages(), TaskMessages(), FightReportMessages(),
                             FightStartMessages(), IdleMessages(), GuideMessages(), HeroMessages(), BattleMessages()})
      all.insert(all.end(), group.begin(), group.end());
    // The search below relies on this order. Names should be unique across the groups, since the
    // sort does not settle which of two equals comes first.
    std::sort(all.begin(), all.end(), [](const MessageType* a, const MessageType* b) { return a->name < b->name; });
    return all;
  }();
  // This gives the first name not less than the wanted one, which may be another: with Equip and
  // Rune in the table, Money lands on Rune. Hence the comparison before returning, and null for an
  // unknown name.
  const auto found =
      std::lower_bound(types.begin(), types.end(), name,
                       [](const MessageType* type, std::string_view wanted) { return type->name < wanted; });
  return found != types.end() && (*found)->name == name ? *found : nullptr;
}

}  // namespace PBProto
