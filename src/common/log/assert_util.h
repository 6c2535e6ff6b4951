#pragma once

#include <string>
#include <string_view>

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/type_name.h"

namespace Game::Common {

class AssertUtil {
 public:
  /// Checks a component that is being created: without the object it switches itself off, and says so.
  template <class T>
  static bool NotNull(engine::Component& behaviour, const engine::Ptr<T>& obj, std::string_view fieldIdentifier) {
    if (obj) return true;
    behaviour.SetEnabled(false);
    engine::Log::Error("Component '" + behaviour.object().name + "' requires that the field or property '" +
                       std::string(fieldIdentifier) + "' of type '" + std::string(engine::TypeName<T>()) +
                       "' not be null.");
    return false;
  }
};

}  // namespace Game::Common
