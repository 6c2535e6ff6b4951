#pragma once

#include <cstdint>
#include <functional>

#include "engine/object.h"

namespace PBProto {
enum class EBuffEffect : std::int32_t;
}

namespace Game::Logic::Entity {

class CharacterEntity;

/// The buffs of one character, as the character and its states see them.
class IBuffManager {
 public:
  virtual ~IBuffManager() = default;
  virtual bool CanMove() const = 0;
  virtual bool CanRotation() const = 0;
  virtual bool IsInBuffState(PBProto::EBuffEffect effect) const = 0;
  virtual void ClearAllBuffs() = 0;
  /// Back to its pool; the character does not touch it afterwards.
  virtual void Release() = 0;

  /// Takes one for a character. Set by who builds the buffs; until then nobody has any.
  static inline std::function<engine::Ptr<IBuffManager>(CharacterEntity& owner)> take = [](CharacterEntity&) {
    return nullptr;
  };
};

}  // namespace Game::Logic::Entity
