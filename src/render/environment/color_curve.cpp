/*
 * Keeps the ambient light in colorBase while it writes blends over it, and puts it back at the
 * end. controlling_ guards both ends.
 */
#include "render/environment/color_curve.h"

#include "engine/graphics/render_settings.h"
#include "render/quality/application_graphic.h"

namespace {

engine::Color& AmbientSky() {
  return engine::RenderSettings::current().ambientLight;
}

}  // namespace

void ColorCurve::OnStart() {
  if (ApplicationGraphic* const graphics = ApplicationGraphic::Instance()) graphics->colorCurve = this;
  if (autoStart) StartCurve();
}
void ColorCurve::StartCurve() {
  // A second start while it runs must not take the tinted light for the base.
  if (std::exchange(controlling_, true)) return;
  timeStart_ = engine::Clock::time();
  colorBase = AmbientSky();
}
void ColorCurve::StopCurve() {
  if (std::exchange(controlling_, false)) AmbientSky() = colorBase;
}

void ColorCurve::OnUpdate() {
  if (!controlling_) return;
  const float passed = engine::Clock::time() - timeStart_;
  // Base 0.2, target 1 and a curve at 0.5 give 0.6.
  AmbientSky() = Lerp(colorBase, colorTarget, Evaluate(curve, passed));
  if (duration > 0 && passed > duration) StopCurve();
}
