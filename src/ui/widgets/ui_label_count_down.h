#pragma once

#include <string>

#include "engine/delegate.h"
#include "engine/scene/scene.h"
#include "engine/ui/label.h"

namespace Game::Common {

/// Counts down on the label beside it, in seconds or milliseconds of real time: n ... 1, 0, and one step later
/// onFinish. Stopping hides the steps, not the clock: the target time stays.
class UILabelCountDown : public engine::Component {
 public:
  using UILabelCountDownDeletage = engine::Delegate<UILabelCountDown&>;

  UILabelCountDownDeletage onCountDown;  // after each step
  UILabelCountDownDeletage onFinish;
  std::string formatTpl;  // for TimeUtil::FormatTime

  /// Returns the one on the object, added when missing.
  static UILabelCountDown& Get(engine::SceneObject& go) { return go.GetOrAdd<UILabelCountDown>(); }
  static UILabelCountDown& Set(engine::SceneObject& go, int totalTime);
  static UILabelCountDown& Set(engine::SceneObject& go, int totalTime, std::string format);
  static UILabelCountDown& Set(engine::SceneObject& go, int total, std::string format, bool milli);
  static void Stop(engine::SceneObject& go);
  static void Restart(engine::SceneObject& go);

  void stop() { running_ = false; }
  void restart() { running_ = true; }
  bool isRunning() const { return totalTime_ >= 1 && currentSeconds_ >= 0 && running_; }
  void SetRunning(bool running) { running_ = running; }
  UILabelCountDown& begin();
  UILabelCountDown& begainMilli();

  int curSecs() const { return std::max(currentSeconds_, 0); }  // last shown
  int curMilliSecs() const { return std::max(currentMilliseconds_, 0); }
  int totalTime() const { return totalTime_; }
  int totalMilliTime() const { return totalMilliseconds_; }

  void OnStart() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("formatTpl", self.formatTpl);
    field("mTotalTime", self.totalTime_);
    field("mTolalMilliTime", self.totalMilliseconds_);
  }

 private:
  void Show(int value, bool milli);
  /// Shows the time left when it differs from what was shown last.
  void Step(int left, int& shown, bool milli);

  int totalTime_ = 0;  // seconds
  float targetTime_ = 0;
  int currentSeconds_ = 0;
  int currentMilliseconds_ = 0;
  int totalMilliseconds_ = 0;
  int targetMilliTime_ = 0;
  bool running_ = true;
  engine::Ptr<engine::UI::Label> label_;
};

}  // namespace Game::Common
