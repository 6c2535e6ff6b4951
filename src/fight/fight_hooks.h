#pragma once

#include <functional>

namespace Game::Logic::Fight {

/// What the replay of fights asks of its openings, cut-scenes and minds. Each is set by who builds it; without
/// it there is none.
struct FightHooks {
  /// Whether the opening of a fight has reached the server again.
  static inline std::function<void(bool)> onReconnected = [](bool) {};
  /// Lessons during fights are forgotten.
  static inline std::function<void()> clearGuide = [] {};
};

}  // namespace Game::Logic::Fight
