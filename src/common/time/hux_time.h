#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/delegate.h"
#include "engine/scene/component.h"

namespace Game::Common {

/// One named timer of HuxTime.
struct TimeMeter {
  std::int64_t targetTime = 0;  // TimeUtil milliseconds
  engine::Delegate<> callfunc;
  engine::Ptr<engine::SceneObject> moduleGameObject;  // the timer ends with it
  bool aways = false;                                 // comes again every 10 seconds

  bool checkAlive() const { return static_cast<bool>(moduleGameObject); }
  /// Calls back when the time has come.
  bool CheckTime(std::int64_t now);
};

/// Named timers on the device's clock, each bound to the life of a scene object.
class HuxTime : public engine::Component {
 public:
  using CallFunc = engine::Delegate<>;

  /// Calls back `delta` milliseconds from now; a timer of the same name is replaced. Without an object it lives until
  /// it fires.
  static void Register(const std::string& clockName, std::int64_t delta, CallFunc func,
                       engine::Ptr<engine::SceneObject> go = nullptr, bool aways = false);
  static void RegisterEndTime(const std::string& clockName, std::int64_t endtime, CallFunc func,
                              engine::Ptr<engine::SceneObject> go = nullptr, bool always = false);
  static void Unregister(const std::string& key) { timeMeters.erase(key); }
  static void Stop() { run = false; }
  static void Continue() { run = true; }
  static void Clear();
  /// Null when there is none of that name.
  static std::shared_ptr<TimeMeter> GetTimeMeter(const std::string& key);

  void OnUpdate() override;

 private:
  static inline engine::Ptr<engine::SceneObject> gtime;
  static inline bool run = true;
  static inline std::map<std::string, std::shared_ptr<TimeMeter>> timeMeters;
};

}  // namespace Game::Common
