#pragma once

#include "engine/ui/tweener.h"

namespace engine {
class Camera;
}
namespace engine::UI {

class UIBasicSprite;
class Widget;

/// A tween of one value: TweenScale::Begin(object, 0.2f, kOne * 1.1f).onFinished.Add(...)
template <class Self, class T>
class TweenOf : public Tweener {
 public:
  T from{}, to{};

  /// Starts from what is there now. Without a duration it is there at once.
  static Self& Begin(SceneObject& object, float duration, T to) {
    Self& tween = Tweener::Begin<Self>(object, duration);
    tween.from = tween.value();
    tween.to = to;
    if (duration <= 0) {
      tween.Sample(1, true);
      tween.SetEnabled(false);
    }
    return tween;
  }

  virtual T value() const = 0;
  virtual void SetValue(T value) = 0;
  void OnUpdate() override {
    if (Advance()) static_cast<Self*>(this)->Self::Sample(tweenFactor(), false);
  }
  void Sample(float time, bool) override { static_cast<Self*>(this)->SetValue(Between(from, to, Factor(time))); }
  void SetCurrentValueToStart() override { SetValue(from); }
  void SetCurrentValueToEnd() override { SetValue(to); }

  static void Fields(auto& self, auto&& field) {
    Tweener::Fields(self, field);
    field("from", self.from);
    field("to", self.to);
  }

 private:
  static T Between(T a, T b, float factor) {
    if constexpr (std::is_same_v<T, Color>) {
      return Lerp(a, b, factor);
    } else {
      return a * (1 - factor) + b * factor;
    }
  }
};

class TweenPosition final : public TweenOf<TweenPosition, Vector3> {
 public:
  bool worldSpace = false;

  using TweenOf::Begin;
  static TweenPosition& Begin(SceneObject& object, float duration, Vector3 to, bool worldSpace);
  Vector3 value() const override { return PlaceOf(object(), worldSpace); }
  void SetValue(Vector3 value) override {
    if (!isPlain_ || worldSpace) return Place(object(), value, worldSpace);
    transform().localPosition = value;
  }
  void OnEnable() override;
  void OnDisable() override;

  static Vector3 PlaceOf(const SceneObject& object, bool worldSpace);
  /// Moves it. A widget with anchors takes them along.
  static void Place(SceneObject& object, Vector3 place, bool worldSpace);

  static void Fields(auto& self, auto&& field) {
    TweenOf::Fields(self, field);
    field("worldSpace", self.worldSpace);
  }

 private:
  bool isPlain_ = false;  // it runs, and its object has no widget
};

class TweenScale final : public TweenOf<TweenScale, Vector3> {
 public:
  TweenScale() { from = to = kOne; }
  bool updateTable = false;  // the grid or table around it arranges its children anew
  Vector3 value() const override { return transform().localScale; }
  void SetValue(Vector3 value) override;

  static void Fields(auto& self, auto&& field) {
    TweenOf::Fields(self, field);
    field("updateTable", self.updateTable);
  }
};

/// In degrees about the axes: from 350 to 450 is a quarter turn and more.
class TweenRotation final : public TweenOf<TweenRotation, Vector3> {
 public:
  Vector3 value() const override { return transform().localEulerAngles(); }
  void SetValue(Vector3 value) override { transform().SetLocalEulerAngles(value); }
};

/// Fades a widget or a panel.
class TweenAlpha final : public TweenOf<TweenAlpha, float> {
 public:
  TweenAlpha() { from = to = 1; }
  float value() const override;
  void SetValue(float value) override;
};

/// Leaves a grey widget grey: it has its new colour afterwards.
class TweenColor final : public TweenOf<TweenColor, Color> {
 public:
  TweenColor() { from = to = {1, 1, 1, 1}; }
  Color value() const override;
  void SetValue(Color value) override;
};

class TweenWidth final : public TweenOf<TweenWidth, float> {
 public:
  TweenWidth() { from = to = 100; }
  float value() const override;
  void SetValue(float value) override;
};
class TweenHeight final : public TweenOf<TweenHeight, float> {
 public:
  TweenHeight() { from = to = 100; }
  float value() const override;
  void SetValue(float value) override;
};
/// The share that a filled sprite shows.
class TweenFill final : public TweenOf<TweenFill, float> {
 public:
  TweenFill() { from = to = 1; }
  float value() const override;
  void SetValue(float value) override;
};

/// From the place, turn and size of one object to those of another; without `from`, from where it is.
class TweenTransform final : public Tweener {
 public:
  Ptr<Transform> from, to;
  bool parentWhenFinished = false;  // it becomes a child of `to`

  void OnEnable() override;
  void Sample(float time, bool finished) override;

  static void Fields(auto& self, auto&& field) {
    Tweener::Fields(self, field);
    field("from", self.from);
    field("to", self.to);
    field("parentWhenFinished", self.parentWhenFinished);
  }

 private:
  Vector3 position_, scale_ = kOne;  // where it began
  Quaternion rotation_;
};

}  // namespace engine::UI
