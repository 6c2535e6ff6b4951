#pragma once

#include <utility>

#include "entity/character_entity.h"

/// Scripts know the operations of a character's parts as its own:
///
///   character.Method<OfPart<&CharacterEntity::effects, &CharacterEffects::Attach>>("AttachChild");
namespace Game::Logic::Entity {
namespace detail {

template <auto part, auto operation, class Part, class R, class... A>
constexpr auto Through(R (Part::*)(A...)) {
  return [](CharacterEntity& character, A... arguments) -> R {
    return ((character.*part)().*operation)(std::forward<A>(arguments)...);
  };
}
template <auto part, auto operation, class Part, class R, class... A>
constexpr auto Through(R (Part::*)(A...) const) {
  return [](const CharacterEntity& character, A... arguments) -> R {
    return ((character.*part)().*operation)(std::forward<A>(arguments)...);
  };
}

}  // namespace detail

template <auto part, auto operation>
inline constexpr auto OfPart = detail::Through<part, operation>(operation);

}  // namespace Game::Logic::Entity
