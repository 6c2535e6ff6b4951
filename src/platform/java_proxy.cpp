/*
 * Finds the running activity through a static field of the engine's player class. Null is passed
 * along at each step, and only the path that Call takes logs an error for it.
 */
#include "platform/java_proxy.h"

#include "common/log/game_debug_log.h"

namespace Game::Common {

engine::JavaObject* JavaProxy::GetCurrentActivity() {
  return GetStatic(GetJavaClass(kPlayerClass), "currentActivity");
}
engine::JavaObject* JavaProxy::GetStatic(const engine::JavaObject* object, const std::string& field) {
  return object ? object->Get(field).object<engine::JavaObject>() : nullptr;
}

engine::JavaObject* JavaProxy::Activity() {
  engine::JavaObject* const activity = GetCurrentActivity();
  if (!activity) GameDebugLog::LogError("AndroidJavaObject is null");
  return activity;
}

}  // namespace Game::Common
