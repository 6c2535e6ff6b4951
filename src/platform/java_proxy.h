#pragma once

#include <string>

#include "core/record_value.h"
#include "engine/device/java_object.h"

namespace Game::Common {

/// Short ways to the running Android activity and to fields of Java objects.
class JavaProxy {
 public:
  /// Its static field `currentActivity` is the running activity.
  static constexpr const char* kPlayerClass = "engine.Player";

  /// Null when none runs, as on every machine that is no phone.
  static engine::JavaObject* GetCurrentActivity();
  static engine::JavaObject* GetJavaClass(const std::string& className) {
    return &engine::JavaObject::Class(className);
  }
  /// Both are null for a null object and for a field that holds none.
  static engine::JavaObject* GetStatic(const engine::JavaObject* object, const std::string& field);
  static engine::JavaObject* Get(const engine::JavaObject* object, const std::string& field) {
    return GetStatic(object, field);
  }

  /// Calls the activity. T's default, and a logged error, when there is none.
  template <class T>
  static T Call(const std::string& method) {
    T result{};
    if (const engine::JavaObject* const activity = Activity()) core::FromValue(activity->Call(method), result);
    return result;
  }

 private:
  static engine::JavaObject* Activity();
};

}  // namespace Game::Common
