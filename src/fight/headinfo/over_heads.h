#pragma once

#include "engine/math.h"

namespace engine {
class Camera;
class Transform;
}  // namespace engine

namespace Game::Logic::HeadInfo {

/// Puts a part of the interface where `camera`, or else the player's, sees a point of the scene. What lies behind the
/// camera keeps its negative depth. Nothing happens while there is no camera.
void PlaceOver(engine::Transform& item, engine::Vector3 point, const engine::Camera* camera = nullptr);

}  // namespace Game::Logic::HeadInfo
