/*
 * Lends three rim values to a material for a while: StartHighLight saves the old ones and sets the
 * new, OnUpdate watches the time, and End writes the old ones back. A set material_ means that a
 * loan is running.
 */
#include "render/effects/rim_high_light.h"

#include "engine/clock.h"

using engine::Vector4;

std::unique_ptr<RimHighLightData> RimHighLightData::Clone() const {
  auto copy = std::make_unique<RimHighLightData>();
  copy->rimColor = rimColor;
  copy->rimMin = rimMin;
  copy->rimMax = rimMax;
  copy->totalTime = totalTime;
  return copy;
}

void RimHighLight::StartHighLight(engine::Material* mat, RimHighLightData* newData) {
  // A second start would save the lent values as the material's own.
  if (material_ || !mat || !newData) return;
  data = newData;
  material_ = mat;
  color_ = mat->Get<Vector4>("_RimColor");
  min_ = mat->Get<Vector4>("_RimMin").x;
  max_ = mat->Get<Vector4>("_RimMax").x;
  mat->Set("_RimColor", data->rimColor);
  mat->Set("_RimMin", data->rimMin);
  mat->Set("_RimMax", data->rimMax);
  start_ = engine::Clock::time();
}

void RimHighLight::OnUpdate() {
  // Data destroyed meanwhile ends the light in the next update.
  if (material_ && (!data || engine::Clock::time() - start_ >= data->totalTime)) End();
}

void RimHighLight::End() {
  if (!material_) return;
  material_->Set("_RimColor", color_);
  material_->Set("_RimMin", min_);
  material_->Set("_RimMax", max_);
  material_ = nullptr;
}

void RimHighLight::Restore() {
  End();
  data = nullptr;
}
