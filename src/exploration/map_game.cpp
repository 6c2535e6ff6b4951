/*
 * Turns the kind number of a cell into the rules for walking there, with a number out of range
 * treated as Barrier and a missing cell as impassable.
 */
#include "exploration/map_game.h"

#include "common/log/game_debug_log.h"
#include "script/config/monster_sheets.h"

namespace Game::Logic::Exploration {

void Sheets::ExpectMonsterGroup(int id) {
  script::FindRow<Config::ConfMonsterGroup>(id);
}

Nature MapGame::NatureOf(const MapNode& node) const {
  const Kind* const kind = FindKind(node.ObjectType);
  if (!kind) return Nature::Barrier;
  if (kind->nature != Nature::Person) return kind->nature;
  // Sheets made by Of read type 0 for an id without a row, so an unknown person blocks the cell
  // for good.
  return sheets.personType(node.ObjectId) == 0 ? Nature::Stays : Nature::Leaves;
}

std::string MapGame::NameOf(int kind) const {
  const Kind* const known = FindKind(kind);
  return known ? std::string(known->name) : std::to_string(kind);
}

PassableEnum MapGame::GetPassable(const MapNode* node) const {
  const Nature nature = node ? NatureOf(*node) : Nature::Barrier;
  // Stays ends up with Barrier here: being done with it does not open the cell.
  return nature == Nature::Ground   ? PassableEnum::Passable
         : nature == Nature::Leaves ? PassableEnum::PassableWhenInteractiveCompletion
                                    : PassableEnum::NotPassable;
}

void MapGame::Tell(std::string_view message) const {
  if (isTalkative) Common::GameDebugLog::Log(message);
}

}  // namespace Game::Logic::Exploration
