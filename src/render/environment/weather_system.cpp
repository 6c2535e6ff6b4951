/*
 * Drives rain and snow around one target. OnStart fits their times and prepares the light before
 * setTarget loads the effects and sets the showers going, and OnUpdate then advances the enabled
 * ones. Effects arrive later as hidden copies, below the camera or the target, and are handed to
 * their shower. The static list of all weathers lets Shine find the one that holds a given light.
 */
#include "render/environment/weather_system.h"

#include "engine/scene/scene.h"
#include "render/environment/lightmap_control.h"
#include "render/quality/graphic_quality.h"
#include "resources/assets/asset_manager.h"

using Game::Common::AssetManager;

namespace {

void Attach(engine::Transform& moved, engine::Transform* parent) {
  moved.SetParent(parent, false);
  moved.localPosition = {};
  moved.localRotation = {};
  moved.localScale = engine::kOne;
}

}  // namespace

WeatherSystem::WeatherSystem() {
  rain.baseStrength = 0.5f;
  snow.baseStrength = 0.4f;
  snow.enabled = true;
}

void WeatherSystem::OnCreate() {
  all_.push_back(this);
}
void WeatherSystem::OnStart() {
  mainCamera_ = GraphicQuality::mainCamera();
  snow.FitTimes();
  rain.FitTimes();
  rain.light.Start(object().Get<LightmapControl>());
  if (userTarget) setTarget(userTarget.get());
}

void WeatherSystem::setTarget(engine::Transform* target) {
  userTarget = target;
  // The target is kept even when quality says no, so that OnEnable can load the effects later.
  if (!target || !GraphicQuality::InitQuality(*this)) return;
  LoadEffects();
  if (enableWorldTime) {
    if (rain.enabled) rain.Place();
    if (snow.enabled) snow.Place();
  } else {
    rain.Play(false);
    snow.Play(false);
  }
  rain.light.ShadeFor(GraphicQuality::mainCamera());
  // The lines above may have set the showers going, so an inactive weather has to pause them
  // again.
  if (!activeAndEnabled()) OnDisable();  // nobody gets wet before the land is seen
}

void WeatherSystem::ResetRainOrSnowParent(engine::Transform* parent) {
  userTarget = parent;
  // Only the particles move to the new parent; the cones stay with the camera.
  for (const auto& particles : {rain.particles, snow.particles}) {
    if (particles) Attach(particles->transform(), parent);
  }
}

void WeatherSystem::rainDay(float weatherTime, float spaceTime, float passTime, bool forEver) {
  rain.isAuto = forEver;
  snow.Stop();
  rain.Begin(weatherTime, spaceTime, passTime);
}
void WeatherSystem::snowDay(float weatherTime, float passTime) {
  snow.isAuto = false;
  rain.Stop();
  snow.Begin(weatherTime, 0, passTime);
  // LoadEffects asks for the snow's cone only if snow.enabled is set, so it has to look after
  // Begin.
  if (userTarget && mainCamera_) LoadEffects();  // a scene without snow has no flakes yet
}
void WeatherSystem::stopRain() {
  rain.isAuto = false;
  rain.FadeOut();
}

void WeatherSystem::Shine(engine::Light& light, engine::Color color, float intensity) {
  // The test also does the work: the first weather whose light takes the values ends the search,
  // and only if none does are they written directly.
  const auto isItsLight = [&](WeatherSystem* each) { return each->rain.light.Shine(light, color, intensity); };
  if (std::ranges::any_of(all_, isItsLight)) return;
  light.color = color;
  light.intensity = intensity;
}

void WeatherSystem::OnUpdate() {
  if (!userTarget) return;
  if (rain.enabled) {
    rain.Advance();
    // The cone hangs below the camera and would tilt with it, so its rotation is reset at each
    // update.
    if (rain.cone) rain.cone->transform().SetRotation({});  // upright, however the camera turns
  }
  if (snow.enabled) snow.Advance();
}

void WeatherSystem::OnEnable() {
  if (userTarget && mainCamera_) LoadEffects();
}
void WeatherSystem::OnDisable() {
  rain.Pause();
  snow.Pause();
}
void WeatherSystem::OnDestroy() {
  std::erase(all_, this);
  rain.Destroy();
  snow.Destroy();
}

// The parent is asked for through `place` on arrival, not at the request, so a target changed
// during the load gets the effect. If there is no parent by then, nothing is copied, and the path
// is free to be loaded again.
void WeatherSystem::Load(const char* path, std::function<engine::Transform*()> place,
                         std::function<void(engine::SceneObject&)> arrived) {
  if (!loading_.insert(path).second) return;
  const auto attach = [this, place = std::move(place), arrived = std::move(arrived)](const std::string& name,
                                                                                     engine::Object* asset) {
    loading_.erase(name);
    const auto* const original = dynamic_cast<const engine::SceneObject*>(asset);
    engine::Transform* const parent = place();
    if (!original || !parent) return;
    engine::SceneObject& made = engine::Scene::Clone(*original);
    made.SetActive(false);
    Attach(made.transform(), parent);
    arrived(made);
  };
  AssetManager::GetInstance().LoadAsync(path, Game::Common::LoadComplete::While(this, attach));
}

void WeatherSystem::LoadEffects() {
  if (!mainCamera_) mainCamera_ = GraphicQuality::mainCamera();
  const auto loadCurtain = [this](const char* path, Shower& shower) {
    if (shower.cone || !mainCamera_) return;
    const auto eye = [this] { return mainCamera_ ? &mainCamera_->transform() : nullptr; };
    Load(path, eye, [&shower](engine::SceneObject& made) { shower.Hang(made); });
  };
  loadCurtain("Effect/Prefab/Camera/g_rain_00_camera", rain);
  if (snow.enabled) loadCurtain("Effect/Prefab/Camera/g_snow_00_camera", snow);
  // Leaves the whole method, so anything that is to load regardless of the rain's particles
  // belongs above.
  if (rain.particles) return;
  const auto target = [this] { return userTarget.get(); };
  Load("Effect/Prefab/Camera/g_rain_00_scene", target, [this](engine::SceneObject& made) {
    rain.particles = made.GetBelow<engine::ParticleSystem>(true);
    made.SetActive(rain.status() == Status::Doing);
  });
}
