#pragma once

#include "minigames/placed_effect.h"
#include "script/host/binding.h"

namespace script {

/// Shows scripts a field of a record inside the object as one of the object's own: Setting<&Stage::heroFlight,
/// &Flight::time>(stage, "heroFlyTime")
template <auto record, auto field, class T, class... Bases>
void Setting(Class<T, Bases...>& object, const char* name) {
  using Value = std::remove_cvref_t<decltype(std::declval<T&>().*record.*field)>;
  object.template Property<[](const T& self) { return self.*record.*field; },
                           [](T& self, Value value) { self.*record.*field = std::move(value); }>(name);
}

/// Shows scripts what a game's effects have in common with those of other games.
template <class E>
requires std::derived_from<E, Game::Logic::PlacedEffect>
void PlacedFields(Class<E>& effect) {
  effect.template Constructor<>()
      .template Fields<&E::offset, &E::scale, &E::isfollow, &E::duration, &E::isInCollsionPoint, &E::parameters>()
      .template Property<[](const E& self) { return self.control.get(); },
                         [](E& self, EffectController* control) { self.control = engine::Ptr(control); }>("control");
}

}  // namespace script
