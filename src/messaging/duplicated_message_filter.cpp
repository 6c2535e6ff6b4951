/*
 * Remembers messages in a list ordered by last arrival, with a map from each identity to its list
 * node.
 */
#include "messaging/duplicated_message_filter.h"

namespace com::zemo::mirl {

bool DuplicatedMessageFilter::Check(MessageCategory category, std::int64_t bizId, std::int64_t from, std::int64_t mid,
                                    std::int64_t now) {
  const std::scoped_lock lock(mutex_);
  const Unit unit(category, bizId, from, mid);
  if (const auto found = midCache_.find(unit); found != midCache_.end()) {
    found->second->last = now;
    byTime_.splice(byTime_.end(), byTime_, found->second);
    return false;
  }
  midCache_.emplace(unit, byTime_.insert(byTime_.end(), {unit, now}));
  // The entry just added has last == now, so this stops before the list is empty.
  while (byTime_.front().last <= now - expireSeconds || byTime_.size() > kMost) {
    midCache_.erase(byTime_.front().unit);
    byTime_.pop_front();
  }
  return true;
}

}  // namespace com::zemo::mirl
