#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/graphics/ribbon.h"

/// A beam between two points that grows when it is shown and shrinks when it is dismissed.
class LaserEffect final : public engine::Component {
 public:
  // One for each layer of the beam.
  std::vector<engine::Ptr<engine::LineRenderer>> line_renderer_arr_;
  std::vector<engine::Vector2> unit_size_arr_;                             // x: pictures for each unit of its length
  std::vector<engine::Curve> fading_in_curve_arr_, fading_out_curve_arr_;  // width over the fade, from 0 to 1

  float fading_in_time_ = 0, fading_out_time_ = 0;  // seconds

  void SetLaser(engine::Vector3 start, engine::Vector3 end);
  /// Fades out, then deactivates its object.
  void Destroy();
  engine::Vector3 start() const { return start_; }
  engine::Vector3 end() const { return end_; }
  bool isFadingIn() const { return fade_ == Fade::In; }
  bool isFadingOut() const { return fade_ == Fade::Out; }
  bool isFading() const { return fade_ != Fade::None; }

  void OnEnable() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("line_renderer_arr_", self.line_renderer_arr_);
    field("unit_size_arr_", self.unit_size_arr_);
    field("fading_in_time_", self.fading_in_time_);
    field("fading_out_time_", self.fading_out_time_);
    field("fading_in_curve_arr_", self.fading_in_curve_arr_);
    field("fading_out_curve_arr_", self.fading_out_curve_arr_);
  }

 private:
  enum class Fade { None, In, Out };

  void StepFade();
  void TilePictures();

  engine::Vector3 start_, end_;
  bool dirty_ = false;
  Fade fade_ = Fade::None;
  float fadeTime_ = 0;
};
