#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <mutex>
#include <tuple>

#include "messaging/kinds.h"

namespace com::zemo::mirl {

/// Knows the messages of the last 20 minutes: the service repeats what it has no answer to. Of a flood it keeps the
/// latest ones only. Any thread.
class DuplicatedMessageFilter {
 public:
  static constexpr std::int64_t expireSeconds = 1200;  // since it came last
  static constexpr std::size_t kMost = 20'000;

  /// Whether it comes for the first time. `bizId` is the user, group or room that it is for. `now` in seconds.
  bool Check(MessageCategory category, std::int64_t bizId, std::int64_t from, std::int64_t mid, std::int64_t now);

 private:
  using Unit = std::tuple<MessageCategory, std::int64_t, std::int64_t, std::int64_t>;
  struct Seen {
    Unit unit;
    std::int64_t last;
  };

  std::mutex mutex_;        // guards both below
  std::list<Seen> byTime_;  // the latest last
  std::map<Unit, std::list<Seen>::iterator> midCache_;
};

}  // namespace com::zemo::mirl
