#pragma once

#include <optional>

#include "engine/math.h"

namespace Game::LocalService {

/// What the fights ask of subsystems that start after them. Each of these sets its answer when it starts; what stands
/// here holds in a client without it.
struct Surroundings {
  /// Where the figure of a fighter stands and looks; nothing while it has none.
  struct Place {
    engine::Vector3 position, forward;
  };
  static inline std::optional<Place> (*placeOf)(int entityId) = [](int) { return std::optional<Place>(); };
  /// Dresses the shown figure of a hero.
  static inline void (*changeOutfit)(int heroId, int outfitId) = [](int, int) {};
};

}  // namespace Game::LocalService
