#pragma once

namespace Game::Logic::Fight {

/// How fast the player wants fights to be; 1 where the setting makes no sense.
float BattleSpeed();

}  // namespace Game::Logic::Fight
