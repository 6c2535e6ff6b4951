/*
 * Stretches the layers of a beam between two points and drives their width by curves while it
 * fades in or out. Enabling starts the first fade and Destroy the second, which ends by
 * deactivating the object.
 */
#include "render/effects/laser_effect.h"

#include "engine/clock.h"
#include "engine/graphics/texture_place.h"

void LaserEffect::SetLaser(engine::Vector3 start, engine::Vector3 end) {
  start_ = start;
  end_ = end;
  for (const auto& line : line_renderer_arr_) {
    if (line) line->points = {start, end};
  }
  dirty_ = true;
}

void LaserEffect::Destroy() {
  fade_ = Fade::Out;
  fadeTime_ = 0;
}

void LaserEffect::OnEnable() {
  fade_ = Fade::In;
  fadeTime_ = 0;
  StepFade();
}

void LaserEffect::OnUpdate() {
  // Waits for the update, so several calls of SetLaser in one frame tile the pictures once.
  if (std::exchange(dirty_, false)) TilePictures();
  if (isFading()) StepFade();
}

void LaserEffect::TilePictures() {
  const float length = Distance(start_, end_);
  for (std::size_t i = 0; i < std::min(line_renderer_arr_.size(), unit_size_arr_.size()); ++i) {
    engine::Material* const material = line_renderer_arr_[i] ? line_renderer_arr_[i]->material() : nullptr;
    if (!material) continue;
    engine::TexturePlace place = engine::TexturePlace::Of(*material);
    place.scale = {length * unit_size_arr_[i].x, 1};
    place.Give(*material);
  }
}

void LaserEffect::StepFade() {
  const bool in = isFadingIn();
  const float whole = in ? fading_in_time_ : fading_out_time_;
  // Tested before the time moves on, so a fade of 0 seconds still sets the widths once, with the
  // curve's value at 1.
  if (fadeTime_ > whole) {
    fade_ = Fade::None;
    if (!in) object().SetActive(false);
    return;
  }
  const auto& curves = in ? fading_in_curve_arr_ : fading_out_curve_arr_;
  for (std::size_t i = 0; i < std::min(line_renderer_arr_.size(), curves.size()); ++i) {
    if (!line_renderer_arr_[i]) continue;
    const float width = engine::Evaluate(curves[i], whole > 0 ? fadeTime_ / whole : 1);
    line_renderer_arr_[i]->startWidth = line_renderer_arr_[i]->endWidth = width;
  }
  fadeTime_ += engine::Clock::delta();
}
