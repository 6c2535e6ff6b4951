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
  /// The opening of a fight gets a character that has come.
  static inline std::function<void(CharacterEntity&)> joinOpening = [](CharacterEntity&) {};
  /// Numbers and words over a character's head.
  static inline std::function<void(const PBProto::FightAction&)> showAction = [](const PBProto::FightAction&) {};
  /// A character goes: it is nobody's main target any more.
  static inline std::function<void(int entityId)> forgetTarget = [](int) {};
  /// Effects on a character, by the names of the effect sheet.
  static inline std::function<void(CharacterEntity&, const std::string& name)> attachFx = [](CharacterEntity&,
                                                                                             const std::string&) {};
  static inline std::function<bool()> isIdleBattlePaused = [] { return false; };
};

}  // namespace Game::Logic::Entity
