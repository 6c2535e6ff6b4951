#pragma once

namespace Game::Common {

/// Lets the map manager and the cameras of maps know of each other.
void JoinMaps();

}  // namespace Game::Common
