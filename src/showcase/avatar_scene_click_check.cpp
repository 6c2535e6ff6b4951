/*
 * Says yes at once for compatible versions with a switchVersion below 10, such as 9; otherwise
 * PeakArenaUtils is asked by the thing's name.
 */
#include "showcase/avatar_scene_click_check.h"

#include "resources/updates/version_manager.h"
#include "showcase/peak_arena_utils.h"

bool AvatarSceneClickCheck::CheckSceneBuildIsAvailableToInvite(const engine::SceneObject& go) const {
  const auto& versions = Game::Common::VersionManager::GetInstance();
  if (versions.isCompatible() && versions.switchVersion < 10) return true;
  return ClientCode::GameLogic::PeakArena::PeakArenaUtils::Ask("CheckSceneBuildIsAvailableToInvite", go.name);
}
