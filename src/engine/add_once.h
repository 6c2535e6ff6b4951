#pragma once

#include <type_traits>

#include "engine/delegate.h"

namespace engine {

/// Adds a handler that a component gives to others when it begins, made with Bind. Copies of objects in use take such
/// handlers over, each for its own objects: the copy must not hear everything twice.
template <class... Args>
void AddOnce(Event<Args...>& event, const std::type_identity_t<Delegate<Args...>>& handler) {
  event.Remove(handler);
  event.Add(handler);
}

}  // namespace engine
