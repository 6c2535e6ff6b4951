#pragma once

#include <memory>

#include "common/entity_kinds.h"

namespace Game::Logic::Entity {

class EntityBase;

/// Null for a kind that does not stand on maps.
std::unique_ptr<EntityBase> MakeEntity(Common::ECreatureType type);

}  // namespace Game::Logic::Entity
