#pragma once

#include <optional>

#include "common/entity_kinds.h"
#include "engine/math.h"

namespace Game::LocalService {

/// What the fights ask of subsystems that start after them. Each of these sets its answer when it starts; what stands
/// here holds in a client without it.
struct Surroundings {
  /// The type of the map that is shown. It differs from the fight's own scene while the client changes maps.
  static inline Common::ESceneType (*mapSceneType)() = [] { return Common::ESceneType::SCENE_TYPE_LOGIN; };
  /// Whether the device is so weak that work is spread over frames.
  static inline bool (*isLowQuality)() = [] { return false; };
  /// Where the figure of a fighter stands and looks; nothing while it has none.
  struct Place {
    engine::Vector3 position, forward;
  };
  static inline std::optional<Place> (*placeOf)(int entityId) = [](int) { return std::optional<Place>(); };
  /// Dresses the shown figure of a hero.
  static inline void (*changeOutfit)(int heroId, int outfitId) = [](int, int) {};

  static bool IsCountMaster() { return mapSceneType() == Common::ESceneType::SCENE_TYPE_COUNT_MASTER; }
};

}  // namespace Game::LocalService
