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

  /// The one on the object, added when missing.
  static UILabelCountDown& Get(engine::SceneObject& go) { return go.GetOrAdd<UILabelCountDown>(); }
  static UILabelCountDown& Set(engine::SceneObject& go, int totalTime);
  static UILabelCountDown& Set(engine::SceneObject& go, int totalTime, std::string format);
  static UILabelCountDown& Set(engine::SceneObject& go, int total, std::string format, bool milli);
  static void Stop(engine::SceneObject& go);
  static void Restart(engine::SceneObject& go);

  void stop() { mRunning = false; }
  void restart() { mRunning = true; }
  bool isRunning() const { return mTotalTime >= 1 && mCurSecs >= 0 && mRunning; }
  void SetRunning(bool running) { mRunning = running; }
  UILabelCountDown& begin();
  UILabelCountDown& begainMilli();

  int curSecs() const { return std::max(mCurSecs, 0); }  // last shown
  int curMilliSecs() const { return std::max(mCurMilliSecs, 0); }
  int totalTime() const { return mTotalTime; }
  int totalMilliTime() const { return mTolalMilliTime; }

  void OnStart() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("formatTpl", self.formatTpl);
    field("mTotalTime", self.mTotalTime);
    field("mTolalMilliTime", self.mTolalMilliTime);
  }

 private:
  void Show(int value, bool milli);
  /// Shows the time left when it differs from what was shown last.
  void Step(int left, int& shown, bool milli);

  int mTotalTime = 0;  // seconds
  float mTargetTime = 0;
  int mCurSecs = 0;
  int mCurMilliSecs = 0;
  int mTolalMilliTime = 0;
  int mTargetMilliTime = 0;
  bool mRunning = true;
  engine::Ptr<engine::UI::Label> mLabel;
};

}  // namespace Game::Common
