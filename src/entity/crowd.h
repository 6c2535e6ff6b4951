#pragma once

#include "engine/math.h"

namespace Game::Logic::Entity {

class CharacterEntity;

/// The closest that two characters may stand.
float GetMinDistance(const CharacterEntity& a, const CharacterEntity& b);
/// Whether `other` stands too near to that place for `self`.
bool IsCrowdWithOther(engine::Vector3 position, const CharacterEntity& self, const CharacterEntity* other);
/// Whether anybody does.
bool IsCrowd(const CharacterEntity& entity, engine::Vector3 position);

}  // namespace Game::Logic::Entity
