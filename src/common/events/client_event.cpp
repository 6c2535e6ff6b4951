/*
 * Looks up event arguments by position; a negative or too large index yields one shared nil, so a
 * reference can be returned in any case.
 */
#include "common/events/client_event.h"

#include "common/log/game_debug_log.h"

namespace Game::Common {

const core::Value& ClientEvent::GetParam(int index) const {
  static const core::Value nil;
  return index >= 0 && static_cast<std::size_t>(index) < eventParams_.size()
             ? eventParams_[static_cast<std::size_t>(index)]
             : nil;
}

void ClientEvent::LogTypeError() {
  GameDebugLog::LogError("Error: The Event Parameter Type Error!!!");
}

}  // namespace Game::Common
