#pragma once

#include "engine/animation/curve.h"
#include "engine/ui/progress_bar.h"

namespace engine::UI {

/// A progress bar that runs up to its value, over several full laps: 2.25 fills it twice and stops at a quarter. Its
/// `speed` is in laps a second; 0 means one.
class UIAnimProgressBar final : public ProgressBar {
 public:
  Curve SpeedCurve;  // for what reads it; the bar runs at an even speed
  bool IsAnim = false;

  float TotleValue() const { return total_; }
  void SetTotleValue(float value);
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    ProgressBar::Fields(self, field);
    field("speedCurve", self.SpeedCurve);
    field("isAnim", self.IsAnim);
  }

 private:
  void Show(float value);

  float total_ = 0;  // laps and what is left of one
  int laps_ = 0;     // done
  bool running_ = false;
};

/// Fills a slider to its end in a given time.
class UISliderAutoChangeValue final : public Component {
 public:
  Ptr<ProgressBar> slider;  // none: the one beside it

  void OnCreate() override;
  void AutoPlay(float lifeTime, std::function<void()> callback);
  /// Ends the animation: the value stays, and nobody is called.
  void StopPlay();
  void OnUpdate() override;
  void OnDestroy() override { StopPlay(); }

  static void Fields(auto& self, auto&& field) { field("slider", self.slider); }

 private:
  float duration_ = 0, left_ = 0;  // seconds
  float start_ = 0;
  bool ended_ = true;
  std::function<void()> callback_;
};

/// Shows one of two groups of objects.
class UIButtonToggle final : public Component {
 public:
  std::vector<Ptr<SceneObject>> activeObjects, inActiveObjects;

  bool value() const { return active_; }
  void SetValue(bool value);

  static void Fields(auto& self, auto&& field) {
    field("activeObjects", self.activeObjects);
    field("inActiveObjects", self.inActiveObjects);
    field("mIsActive", self.active_);
  }

 private:
  bool active_ = true;
};

}  // namespace engine::UI
