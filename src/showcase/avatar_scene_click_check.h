#pragma once

#include "engine/scene/scene_object.h"

/// Knows which buildings a player may enter who waits for the peak arena.
class AvatarSceneClickCheck final : public engine::Component {
 public:
  bool CheckSceneBuildIsAvailableToInvite(const engine::SceneObject& go) const;
};
