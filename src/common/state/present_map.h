#pragma once

#include "common/entity_kinds.h"

namespace Game::Common {

/// The map that the player is on. MapManager writes it; anybody reads it, at any time.
struct PresentMap {
  int sceneId = 0;  // a row of ConfScene; 0 before the first map
  ESceneType type = ESceneType::SCENE_TYPE_LOGIN;
  bool isFight = false;
  bool isLoading = false;  // until its scene and its people are there

  bool IsHangUp() const { return type == ESceneType::SCENE_TYPE_HANGUP; }
  /// Whether fights take place without the server.
  bool IsLocalService() const { return IsHangUp() || IsCountMaster(); }
  bool IsCountMaster() const { return type == ESceneType::SCENE_TYPE_COUNT_MASTER; }
  bool IsTowerDefense() const { return type == ESceneType::SCENE_TYPE_TOWER_DEFENSE; }
};

inline PresentMap presentMap;

}  // namespace Game::Common
