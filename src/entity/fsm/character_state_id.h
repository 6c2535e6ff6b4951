#pragma once

namespace Game::Logic::Entity::FSM {

/// What a character can be doing. Sheets and messages use the numbers; four of them only name animations.
enum class CharacterStateID : int {
  NONE = 0,  // it has left the map
  STAND = 1,
  STAND_BATTLE = 2,  // an animation: that of STAND
  WIN = 3,           // an animation
  LOSE = 4,          // an animation
  DEATH = 5,
  RUN = 6,
  HIT = 7,
  BORN = 8,
  GIDDY = 9,
  PETRIFY = 10,
  FROZEN = 11,
  HIT_BACK = 12,
  WINKER_MOVE = 13,
  WALK = 14,
  CAST_SKILL = 15,
  PREVIEW_ANIMATION = 16,
  PAUSE = 17,
  SHIELD = 18,  // an animation
  LAST_CAST = 19,
  PASSIVE_MOVE = 20,
  RELIVE = 21,
  SIMPLE_STAND = 22,
  AIR_FLOATING = 23,
  BUBBLE_FLOATING = 24,
  SKILL_ANIMATION = 25,
  HIT_FLOATING = 26,
  NUM = 27,
};

}  // namespace Game::Logic::Entity::FSM
