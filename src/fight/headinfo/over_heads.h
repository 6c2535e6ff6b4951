#pragma once

#include "engine/math.h"

namespace engine {
class Camera;
class Transform;
}  // namespace engine

namespace Game::Logic::HeadInfo {

/// Puts a part of the interface where `camera` sees a point of the scene. What lies behind the camera keeps its
/// negative depth. Nothing happens without either camera.
void PlaceOver(engine::Transform& item, engine::Vector3 point, const engine::Camera* camera);
/// The player's, or null.
const engine::Camera* PlayerCamera();

}  // namespace Game::Logic::HeadInfo
