/*
 * Reads the player's battle speed and replaces a zero, negative, infinite or NaN setting with 1.
 */
#include "fight/battle_speed.h"

#include <cmath>

#include "common/settings/player_prefs_ex.h"

float Game::Logic::Fight::BattleSpeed() {
  const float speed = PlayerPrefsEx::battleSpeed();
  return std::isfinite(speed) && speed > 0 ? speed : 1;
}
