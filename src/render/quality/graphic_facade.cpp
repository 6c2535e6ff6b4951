/*
 * Connects a scene's weather, daylight and main light with cameras and quality. On creation it
 * becomes the current instance and hands its weather to GraphicQuality; entering the scene passes
 * the light to the camera's shadows and the user to the weather as its target.
 */
#include "render/quality/graphic_facade.h"

#include "engine/scene/scene.h"
#include "render/quality/graphic_quality.h"
#include "render/shadow/shadow_render.h"

void GraphicFacade::OnCreate() {
  instance_ = this;
  // Assigned even when null, so that the weather of a former scene is no longer switched.
  GraphicQuality::weather = _weatherSystem;
  if (_weatherSystem) _weatherSystem->SetMap(worldOffsetX, worldOffsetZ, worldMapWidth, worldMapHeight);
  engine::Shader::globals.Set("_WaterScaleControl", 1.0f);
}
void GraphicFacade::OnDestroy() {
  if (instance_.get() == this) instance_ = nullptr;  // the next scene's may be there already
}

TimeOfDaySystem* GraphicFacade::timeOfDaySystem() {
  // The component found is kept, so the scene is searched only while there is none.
  if (!_timeOfDaySystem) _timeOfDaySystem = object().Get<TimeOfDaySystem>();
  if (!_timeOfDaySystem) _timeOfDaySystem = engine::Scene::FindComponent<TimeOfDaySystem>();
  return _timeOfDaySystem.get();
}

void GraphicFacade::enterScene(engine::Transform* user) {
  const engine::Camera* const camera = GraphicQuality::mainCamera();
  if (auto* const shadows = camera ? camera->object().Get<ShadowRender>() : nullptr) {
    if (mainLight) shadows->_lightDirection = mainLight->transform().eulerAngles();
    shadows->_shadowAlpha = mainLight ? mainLight->shadowStrength : 0.5f;
  }
  if (_weatherSystem) _weatherSystem->setTarget(user);
}

void GraphicFacade::ChangedWeather(int weatherType, float rainTime) {
  // The new type is remembered even if it is neither 1 nor 2: after 2, 0, 2 the rain is started
  // twice, while 2, 2 ignores the second rainTime. Without a weather system nothing is remembered.
  if (!_weatherSystem || std::exchange(cachedWeatherType_, weatherType) == weatherType) return;
  if (weatherType == 2) _weatherSystem->rainDay(rainTime, _weatherSystem->rain.spaceTime, 0, false);
  if (weatherType == 1) _weatherSystem->stopRain();
}

void GraphicFacade::RideHorse(engine::Transform* transform) {
  if (_weatherSystem) _weatherSystem->ResetRainOrSnowParent(transform);
}
