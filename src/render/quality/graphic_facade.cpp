#include "render/quality/graphic_facade.h"

#include "engine/scene/scene.h"
#include "render/quality/graphic_quality.h"

void GraphicFacade::OnCreate() {
  instance_ = this;
  engine::Shader::globals.Set("_WaterScaleControl", 1.0f);
}
void GraphicFacade::OnDestroy() {
  if (instance_.get() == this) instance_ = nullptr;  // the next scene's may be there already
}

ITimeOfDaySystem* GraphicFacade::timeOfDaySystem() {
  const auto find = [&](const engine::SceneObject& object) {
    for (const auto& component : object.components()) {
      if (!_timeOfDaySystem && dynamic_cast<ITimeOfDaySystem*>(component.get())) _timeOfDaySystem = component.get();
    }
  };
  if (!_timeOfDaySystem) find(object());
  for (const auto& root : engine::Scene::roots()) {
    if (_timeOfDaySystem) break;
    for (const engine::Component* each : root->GetAllBelow<engine::Component>(false)) find(each->object());
  }
  return dynamic_cast<ITimeOfDaySystem*>(_timeOfDaySystem.get());
}

void GraphicFacade::enterScene(engine::Transform* user) {
  engine::Camera* const camera = GraphicQuality::mainCamera();
  auto* const shadows =
      camera ? dynamic_cast<IShadowRender*>(GraphicQuality::Find(camera->object(), QualityEffect::DynamicShadow))
             : nullptr;
  if (shadows && mainLight) shadows->SetLight(mainLight->transform().eulerAngles(), mainLight->shadowStrength);
  if (shadows && !mainLight) shadows->SetAlpha(0.5f);
  if (weather()) weather()->setTarget(user);
}

void GraphicFacade::ChangedWeather(int weatherType, float rainTime) {
  if (!weather() || std::exchange(cachedWeatherType_, weatherType) == weatherType) return;
  if (weatherType == 2) weather()->rainDay(rainTime, weather()->rainSpaceTime(), 0, 0);
  if (weatherType == 1) weather()->stopRain();
}

void GraphicFacade::RideHorse(engine::Transform* transform) {
  if (weather()) weather()->ResetRainOrSnowParent(transform);
}
