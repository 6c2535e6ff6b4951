#pragma once

#include "engine/scene/component.h"

namespace Game::Logic::BuildBridge {

/// Brings its object back to where it was before a test run, and to rest.
class ResetPhysics final : public engine::Component {
 public:
  engine::Vector3 position, scale;  // local
  engine::Quaternion rotation;

  void InitPosition();
  void Reset();
};

/// Remembers where an object and all below it are.
void RememberPlaces(const engine::SceneObject& object);
void ResetPlaces(const engine::SceneObject& object);

}  // namespace Game::Logic::BuildBridge
