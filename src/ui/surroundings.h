#pragma once

#include "common/entity_kinds.h"
#include "engine/graphics/camera.h"

namespace Game::Common {

/// The map that is shown.
struct ShownMap {
  int sceneId = 0;  // a ConfScene id
  ESceneType sceneType = ESceneType::SCENE_TYPE_LOGIN;
  bool isFightScene = false;
};

/// What the interface asks of subsystems that start after it. Each of these sets its answer when it starts; what stands
/// here holds in a client without it.
struct Surroundings {
  static inline ShownMap (*map)() = [] { return ShownMap(); };
  /// The camera whose picture lies behind the interface, or null.
  static inline engine::Camera* (*sceneCamera)() = [] { return engine::Camera::main(); };
};

}  // namespace Game::Common
