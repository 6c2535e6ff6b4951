#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "rpc/answer.h"

namespace com::zemo {

/// Handles a quest that the server sent, on a worker of the engine's pool. A two-way quest is answered with what it
/// returns, unless it answered through AdvanceAnswer or took an AsyncAnswer; those work on this thread only.
using QuestProcessDelegate = std::function<std::optional<proto::Answer>(
    std::int64_t connectionId, const std::string& endpoint, const proto::Quest& quest)>;

class IQuestProcessor {
 public:
  virtual ~IQuestProcessor() = default;
  /// Empty for a method that is not handled. Called on the receiving thread.
  virtual QuestProcessDelegate GetQuestProcessDelegate(const std::string& method) = 0;
};

}  // namespace com::zemo
