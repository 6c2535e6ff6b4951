#pragma once

#include <functional>

#include "common/log/singleton.h"
#include "common/time/timer_wheel.h"

namespace Game::Common {

/// Calls back after a delay, again and again, or for a limited time, in steps of 50 ms of unscaled time.
class TimerManager : public Singleton<TimerManager>, public ITickFrame {
 public:
  using Info = engine::Ptr<TimerTaskInfo>;

  /// Adds a timer. Once after d seconds: pass (d, d). Every i seconds: pass (i, 0). Null, with a logged error, when the
  /// times make no timer.
  Info AddTimerTask(float intervalInSec, double totalInSec, VoidDelegateWithObj startCallback,
                    VoidDelegateWithObj intervalCallback, VoidDelegateWithObj endCallback,
                    core::Value callbackData = {});
  /// True if a waiting timer was cancelled. From inside its own callback the answer is false, but it does not come
  /// again.
  bool RemoveTimerTask(const Info& taskInfo) { return hTimerWheel.RemoveTimerTask(taskInfo); }
  /// Cancels all, and forgets the scripts' tick.
  void Clear();
  void UpdateFrame(float deltaTime) override;

  engine::Delegate<> luaTimer;  // the scripts' tick, once a frame after the timers
  bool luaTimerPaused = true;

 protected:
  void UnInit() override { Clear(); }

 private:
  HierarchicalTimerWheel hTimerWheel;
};

}  // namespace Game::Common
