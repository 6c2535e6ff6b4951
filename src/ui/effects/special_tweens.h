#pragma once

#include "engine/ui/table.h"
#include "engine/ui/tweens.h"

namespace engine {
class Camera;
}
namespace engine::UI {
class Label;
class Panel;
}  // namespace engine::UI

/// Moves something to a place, sideways as time goes by and upwards as the tween says.
class TweenPath final : public engine::UI::TweenOf<TweenPath, engine::Vector3> {
 public:
  bool worldSpace = false;
  bool isPath = false;  // then each way has a curve of its own; a missing one is straight
  engine::Curve xCurve, yCurve;

  using TweenOf::Begin;
  static TweenPath& Begin(engine::SceneObject& object, float duration, engine::Vector3 pos, bool worldSpace);
  engine::Vector3 value() const override { return engine::UI::TweenPosition::PlaceOf(object(), worldSpace); }
  engine::Vector3 position() const { return value(); }
  void SetValue(engine::Vector3 value) override { engine::UI::TweenPosition::Place(object(), value, worldSpace); }
  void Sample(float time, bool finished) override;

  static void Fields(auto& self, auto&& field) {
    TweenOf::Fields(self, field);
    field("worldSpace", self.worldSpace);
    field("isPath", self.isPath);
    field("xCurve", self.xCurve);
    field("yCurve", self.yCurve);
  }
};

/// Changes how much a camera sees, in whole degrees.
class TweenCameraView final : public engine::UI::TweenOf<TweenCameraView, float> {
 public:
  TweenCameraView() { from = to = 100; }
  bool updateTable = false;  // the table around it arranges its children anew

  static TweenCameraView& Begin(engine::Camera& camera, float duration, float view);
  float fieldView() const { return value(); }
  float value() const override;
  void SetValue(float view) override;

  static void Fields(auto& self, auto&& field) {
    TweenOf::Fields(self, field);
    field("updateTable", self.updateTable);
  }

 private:
  engine::Ptr<engine::UI::Table> table_;
};

/// Changes the width or the height of what a panel shows.
class TweenClipValue final : public engine::UI::TweenOf<TweenClipValue, float> {
 public:
  enum class EClipType { Horizontal = 1, Vertical };

  TweenClipValue() { from = to = 100; }
  EClipType type = EClipType::Horizontal;

  float clipValue() const { return value(); }
  float value() const override;
  void SetValue(float size) override;

  static void Fields(auto& self, auto&& field) {
    TweenOf::Fields(self, field);
    field("type", self.type);
  }
};

/// Counts the number that a label shows.
class TweenUILabelValue final : public engine::UI::TweenOf<TweenUILabelValue, float> {
 public:
  TweenUILabelValue() { from = to = 1; }

  static TweenUILabelValue& Begin(engine::SceneObject& object, float duration, float curValue, float targetValue);
  float labelValue() const { return shown_; }
  float value() const override { return shown_; }
  void SetValue(float value) override;

 private:
  float shown_ = 0;
};
