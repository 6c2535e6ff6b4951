/*
 * Chooses the class of a new fighter: the five kinds listed become a CMonster, all others a
 * CCharacter, and callers hold either one as a CCharacter.
 */
#include "local_service/character_factory.h"

#include "local_service/fighters/character.h"

namespace Game::LocalService {

Pooled<CCharacter> CharacterFactory::Create(Common::ECreatureType creatureType) {
  using enum Common::ECreatureType;
  switch (creatureType) {
    case Monster:
    case Monster_Elite:
    case Boss:
    case BattleTeaching_Assisted:
    case BattleTeaching_Protect:
      return Take<CMonster>();
    default:
      return Take<CCharacter>();
  }
}

}  // namespace Game::LocalService
