#pragma once

namespace Game::Logic::Fight {

/// Why the replay of a fight stands still. It goes on when nobody holds it any more.
enum class EReplayPause : unsigned {
  Script = 1,        // or whoever writes the flag
  FreezeFrame = 2,   // a blow is stressed
  Artifact = 4,      // an artifact shows what it is
  Cinema = 8,        // a cut-scene plays
  BossTimeline = 16  // a boss dies at length
};

}  // namespace Game::Logic::Fight
