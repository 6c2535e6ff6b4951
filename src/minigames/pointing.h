#pragma once

#include <string>

#include "engine/math.h"

namespace engine {
class Camera;
}

namespace Game::Logic {

/// Whether what a touch there would go to belongs to the interface, and not to the game below it.
bool IsOverInterface(engine::Vector2 screenPosition);

/// Whether the first thing below that point of the screen carries the tag.
bool IsTagBelow(const engine::Camera& camera, engine::Vector2 screenPosition, const std::string& tag);

}  // namespace Game::Logic
