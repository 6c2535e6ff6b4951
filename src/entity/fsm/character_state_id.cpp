/*
 * Turns a state id into its name by using its value as an index into a table, or into its number
 * in digits when the table has no such place.
 */
#include "entity/fsm/character_state_id.h"

namespace Game::Logic::Entity::FSM {

std::string NameOf(CharacterStateID id) {
  // The order must be that of the enumerators, without gaps: 5 gives DEATH and 15 gives
  // CAST_SKILL. An entry left out or moved would shift the names behind it.
  constexpr const char* kNames[] = {"NONE",
                                    "STAND",
                                    "STAND_BATTLE",
                                    "WIN",
                                    "LOSE",
                                    "DEATH",
                                    "RUN",
                                    "HIT",
                                    "BORN",
                                    "GIDDY",
                                    "PETRIFY",
                                    "FROZEN",
                                    "HIT_BACK",
                                    "WINKER_MOVE",
                                    "WALK",
                                    "CAST_SKILL",
                                    "PREVIEW_ANIMATION",
                                    "PAUSE",
                                    "SHIELD",
                                    "LAST_CAST",
                                    "PASSIVE_MOVE",
                                    "RELIVE",
                                    "SIMPLE_STAND",
                                    "AIR_FLOATING",
                                    "BUBBLE_FLOATING",
                                    "SKILL_ANIMATION",
                                    "HIT_FLOATING",
                                    "NUM"};
  // As an unsigned number a negative id becomes very large, so one comparison catches both ends.
  // The text is made from the signed value: -1 gives "-1", and 28 gives "28".
  const auto number = static_cast<unsigned>(id);
  return number < std::size(kNames) ? kNames[number] : std::to_string(static_cast<int>(id));
}

}  // namespace Game::Logic::Entity::FSM
