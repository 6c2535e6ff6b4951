#pragma once

namespace Game::Logic::Entity::FSM::CharacterStateMove {

/// The ways in which a character gets from place to place.
enum class CSMoveID : int {
  AUTO = 0,                          // around obstacles
  DIRECTLY_TO_TARGET_THEN_STOP = 1,  // straight, and tells the server
  USER = 2,                          // straight on
  ELSE_ENTITY = 3,                   // straight on, drawn towards where the server says
  ELSE_ENTITY_THEN_STOP = 4,         // straight to where the server says
  PASSIVE = 5,                       // pushed
  FOLLOW = 6,                        // behind the server's positions, faster when they are far ahead
  MOVE_BY_DIR = 7,                   // straight until past a place, and tells the server
  NUM = 8,                           // not at all
};

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
