#pragma once

#include "common/entity_kinds.h"

namespace Game::LocalService {

/// What the fights ask of subsystems that start after them. Each of these sets its answer when it starts; what stands
/// here holds in a client without it.
struct Surroundings {
  /// The type of the map that is shown. It differs from the fight's own scene while the client changes maps.
  static inline Common::ESceneType (*mapSceneType)() = [] { return Common::ESceneType::SCENE_TYPE_LOGIN; };
  /// Whether the device is so weak that work is spread over frames.
  static inline bool (*isLowQuality)() = [] { return false; };
  /// Dresses the shown figure of a hero.
  static inline void (*changeOutfit)(int heroId, int outfitId) = [](int, int) {};

  static bool IsCountMaster() { return mapSceneType() == Common::ESceneType::SCENE_TYPE_COUNT_MASTER; }
};

}  // namespace Game::LocalService
