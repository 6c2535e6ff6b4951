#pragma once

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

}  // namespace script
