#pragma once

namespace Game::Logic::Fight {

/// Maps, the camera and characters learn of the openings of fights, of cut-scenes, and of what is shown over heads.
void JoinFights();

}  // namespace Game::Logic::Fight
