#pragma once

#include "common/entity_kinds.h"
#include "local_service/pooled.h"

namespace Game::LocalService {

class CCharacter;

class CharacterFactory {
 public:
  /// Monsters may be strengthened; every other kind is a plain fighter.
  static Pooled<CCharacter> Create(Common::ECreatureType creatureType);
};

}  // namespace Game::LocalService
