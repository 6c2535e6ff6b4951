#pragma once

#include "engine/delegate.h"
#include "engine/ui/widget.h"

namespace engine::UI {

/// Shows a value from 0 to 1 by how much of its foreground is seen.
class ProgressBar : public Component {
 public:
  enum class FillDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

  Ptr<Widget> foreground, background;
  Ptr<Transform> thumb;   // goes along with the value
  int numberOfSteps = 0;  // fewer than 2: any value
  float speed = 0;        // by which what is shown follows the value, each second; 0: at once
  Event<> onChange;       // also once when it starts
  Event<> onDragFinished;

  /// Returns the value in whole steps.
  float value() const;
  void SetValue(float value);
  float shownValue() const { return shown_; }
  /// Shows 0 at once; the next value is approached from there.
  void Reset();
  FillDirection fillDirection() const { return fillDirection_; }
  void SetFillDirection(FillDirection direction);
  bool isHorizontal() const { return fillDirection_ <= FillDirection::RightToLeft; }
  bool isInverted() const {
    return fillDirection_ == FillDirection::RightToLeft || fillDirection_ == FillDirection::TopToBottom;
  }
  /// Returns the alpha of all its parts. What cannot be seen cannot be touched either.
  float alpha() const;
  void SetAlpha(float alpha);

  /// The one whose onChange is running, or null.
  static ProgressBar* current() { return current_; }

  void OnStart() override;
  void OnUpdate() override;
  /// Brings foreground and thumb up to date.
  virtual void ForceUpdate();
  /// Moves the thumb there, until the next update.
  void SetThumbPosition(Vector3 worldPos);

  static void Fields(auto& self, auto&& field) {
    field("value", self.value_);
    field("foreground", self.foreground);
    field("background", self.background);
    field("thumb", self.thumb);
    field("fillDirection", self.fillDirection_);
    field("numberOfSteps", self.numberOfSteps);
    field("speed", self.speed);
    field("onChange", self.onChange);
    field("onDragFinished", self.onDragFinished);
  }

 protected:
  float Stepped(float value) const;
  void TellChange();
  /// Shows this part of the foreground, as shares of its length.
  void ShowPart(float from, float to) {
    if (foreground) ShowPart(*foreground, from, to);
  }
  void ShowPart(Widget& bar, float from, float to) const;
  void PlaceThumb(float share);

  float value_ = 1, shown_ = 1;
  bool dirty_ = true;
  FillDirection fillDirection_ = FillDirection::LeftToRight;

 private:
  static inline ProgressBar* current_ = nullptr;
};

}  // namespace engine::UI
