#pragma once

#include <functional>
#include <string>

namespace PBProto {
struct FightAction;
}

namespace Game::Logic::Entity {

class CharacterEntity;

/// What characters tell the fights and the scenery around them. Each is set by who builds it; without it nobody hears.
struct EntityHooks {
  /// Hands over to the opening of a fight a character that has come.
  static inline std::function<void(CharacterEntity&)> joinOpening = [](CharacterEntity&) {};
  /// Numbers and words over a character's head. False for an action that has none.
  static inline std::function<bool(const PBProto::FightAction&)> showAction = [](const PBProto::FightAction&) {
    return false;
  };
  static inline std::function<bool()> isIdleBattlePaused = [] { return false; };
  static inline std::function<bool()> isCinemaPlaying = [] { return false; };
};

}  // namespace Game::Logic::Entity
