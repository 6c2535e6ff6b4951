#pragma once

#include <functional>

#include "engine/math.h"
#include "engine/object.h"

namespace Game::Logic::Entity {

class CharacterEntity;

/// What decides for a character in fights without a server.
class IBattleAgent {
 public:
  virtual ~IBattleAgent() = default;
  virtual bool IsWalkable(engine::Vector3 position) const = 0;
  virtual CharacterEntity* attackTarget() const = 0;  // null when it has none

  /// Gives a character one; null while nobody builds them. It ends with the character's view.
  static inline std::function<engine::Ptr<IBattleAgent>(CharacterEntity& owner)> attach = [](CharacterEntity&) {
    return nullptr;
  };
};

}  // namespace Game::Logic::Entity
