/*
 * Counts seconds through day and night and moves lights, ambient, fog, sky and lightmaps between
 * them. OnEnable prepares the lightmapped materials or renderers, finds the starting point and
 * calls SwitchHard. OnUpdate then waits for the last _changeTime seconds, in which
 * beginChangeDayOfNight puts up a blended sky and Blend mixes the values. When the time is up, it
 * flips isDay_ and SwitchHard sets the pure state. Scene settings mostly go through
 * RenderSettingLoader::ChangeScene.
 */
#include "render/environment/time_of_day_system.h"

#include "render/environment/scene_shade_info.h"
#include "render/environment/weather_system.h"
#include "render/lighting/render_setting_loader.h"

using engine::Clamp01;
using engine::Material;
using engine::RenderSettings;
using engine::Shader;

void TimeOfDaySystem::OnEnable() {
  if (!_staticLMSceneRoot) _staticLMSceneRoot = &transform();
  _enableOnWillRender ? PrepareRenderers() : PrepareMaterials();
  changeTiming_ = false;
  // The change must fit into the shorter of the two, or it would have to begin before zero.
  _changeTime = std::min({_changeTime, _dayTime, _nightTime});
  if (enableWorldTime) {
    // With 10 seconds each, 34 seconds since the start leave 14: it is night, 4 seconds in. This
    // may land inside a change, which OnUpdate then picks up.
    const double now = std::fmod(engine::Clock::preciseTime(), double{_dayTime} + _nightTime);
    _startDay = now < _dayTime;
    _startTime = static_cast<float>(_startDay ? now : now - _dayTime);
  } else {
    // Keeps the start out of the change: with a day of 10 and a change of 5, a start of 8 becomes
    // 4.
    const float limit = (_startDay ? _dayTime : _nightTime) - _changeTime;
    if (_startTime > limit) _startTime = limit - 1;
  }
  isDay_ = _startDay;
  passTime_ = _startTime;
  SwitchHard();
}
void TimeOfDaySystem::OnDisable() {
  Shader::globals.Enable("_CHANGE_LIGHTMAPING", false);
  Shader::globals.Set("_DayTime", 0.0f);  // other scenes have their own day
}
void TimeOfDaySystem::OnDestroy() {
  // Another system may have taken the place since; that one stays.
  if (instance_.get() == this) instance_ = nullptr;
}

void TimeOfDaySystem::OnUpdate() {
  passTime_ += engine::Clock::delta();
  const float length = isDay_ ? _dayTime : _nightTime, begin = length - _changeTime;
  if (passTime_ > length) {
    passTime_ = 0;
    isDay_ = !isDay_;
    changeTiming_ = false;
    SwitchHard();
  } else if (passTime_ > begin) {
    beginChangeDayOfNight();
    const float ratio = Clamp01((passTime_ - begin) / _changeTime);
    // Blend expects the share of night, so it rises by day and falls by night. With a length of 10
    // and a change of 5, second 8 gives 0.6 by day and 0.4 by night.
    Blend(isDay_ ? ratio : 1 - ratio);
  }
}

void TimeOfDaySystem::beginChangeDayOfNight() {
  // OnUpdate calls this at each step of the change; the old flag lets the rest run once.
  if (std::exchange(changeTiming_, true)) return;
  // A call ahead of time skips to where the change begins, so that it still runs in full: with a
  // day of 10 and a change of 5, second 2 becomes 5.
  passTime_ = std::max(passTime_, (isDay_ ? _dayTime : _nightTime) - _changeTime);
  Shader::globals.Enable("_CHANGE_LIGHTMAPING");
  ShowBlendSky();
}

void TimeOfDaySystem::SwitchHard() const {
  if (!_dayLightmapTex.empty() && !_nightLightmapTex.empty()) {
    const Textures& now = isDay_ ? _dayLightmapTex : _nightLightmapTex;
    RenderSettingLoader::ChangeScene([&](RenderSettings& scene) {
      // The scene's list may shrink but does not grow: 3 textures for 5 lightmaps leave 3.
      scene.lightmaps.resize(std::min(now.size(), scene.lightmaps.size()));
      std::copy_n(now.begin(), scene.lightmaps.size(), scene.lightmaps.begin());
    });
  }
  Shader::globals.Enable("_CHANGE_LIGHTMAPING", false);
  if (Material* const sky = (isDay_ ? _daySkyboxMat : _NightSkyboxMat).get()) {
    // Takes over the angle that the blended sky had, so that the sky does not jump. Before the
    // first change there is no such sky and nothing is copied.
    CopyRotation(skyMiddleMat_.get(), sky);
    RenderSettingLoader::ChangeScene([&](RenderSettings& scene) { scene.skybox = sky; });
  }
  // These are the values at which the change ended, so the lights do not jump either.
  Blend(isDay_ ? 0 : 1);
}

// Takes the share of night, and touches lights, ambient and fog only where their switches are on.
// Alpha is set to 1 whatever the two colours hold.
void TimeOfDaySystem::Blend(float night) const {
  const auto color = [&](engine::Color day, engine::Color other) {
    engine::Color mixed = Lerp(day, other, night);
    mixed.a = 1;
    return mixed;
  };
  const auto number = [&](float day, float other) { return engine::Lerp(day, other, night); };
  if (_realTimeLight && _lightSun) {
    WeatherSystem::Shine(*_lightSun, color(_daySunColor, _nightSunColor),
                         number(_maxDayInstensity, _maxNightInstensity));
  }
  if (_realTimeLight && _lightSun2) {
    WeatherSystem::Shine(*_lightSun2, color(_daySunColor2, _nightSunColor2),
                         number(_maxDayInstensity2, _maxNightInstensity2));
  }
  RenderSettingLoader::ChangeScene([&](RenderSettings& scene) {
    if (_realTimeAmbinet) {
      scene.ambientIntensity = number(_maxDayAmbient, _maxNightAmbient);
      scene.ambientLight = color(_dayAmbinetColor, _nightAmbinetColor);
    }
    if (_changeFog) {
      scene.fogDensity = number(_dayFogInstensity, _nightFogInstensity);
      scene.fogColor = color(_dayFogColor, _nightFogColor);
    }
  });
  Shader::globals.Set("_DayTime", night);
  // The blended sky gets the share as a property of its own too, besides the global one.
  if (skyMiddleMat_) skyMiddleMat_->Set("_DayTime", night);
}

void TimeOfDaySystem::updateAmbientIntentity(float ratio, bool isDay) const {
  // Lasts until the next Blend, which sets the ambient intensity without this ratio.
  if (_realTimeAmbinet)
    RenderSettings::current().ambientIntensity = (isDay ? _maxDayAmbient : _maxNightAmbient) * ratio;
}

// --- The sky --------------------------------------------------------------------------------------------------

void TimeOfDaySystem::CopyRotation(const Material* from, Material* to) {
  if (!from || !to || !from->HasProperty("_Rotation") || !to->HasProperty("_Rotation")) return;
  to->Set("_Rotation", from->Get<engine::Vector4>("_Rotation"));
}

void TimeOfDaySystem::ShowBlendSky() {
  Shader* const shader = Shader::Find("Kestrim/Skybox/Skybox6SidesDayNight");
  // Built at the first change and then reused in both directions, as "_DayTime" alone decides the
  // mix. If a sky or the shader is missing, the old sky stays until SwitchHard.
  if (!skyMiddleMat_ && _daySkyboxMat && _NightSkyboxMat && shader) {
    skyMiddleMat_ = std::make_unique<Material>(*_daySkyboxMat);
    skyMiddleMat_->name = "timeOfDay";
    skyMiddleMat_->shader = shader;
    for (const std::string side : {"_Front", "_Back", "_Left", "_Right", "_Up", "_Down"}) {
      // The copy brings the faces of the day; those of the night go beside them, "_FrontTex" into
      // "_FrontTex2".
      const auto* const face = _NightSkyboxMat->Find(std::string_view(side + "Tex"));
      if (face) skyMiddleMat_->Set(std::string_view(side + "Tex2"), *face);
    }
  }
  if (!skyMiddleMat_) return;
  CopyRotation((isDay_ ? _daySkyboxMat : _NightSkyboxMat).get(), skyMiddleMat_.get());
  RenderSettingLoader::ChangeScene([&](RenderSettings& scene) { scene.skybox = skyMiddleMat_.get(); });
}

// --- Lightmaps ------------------------------------------------------------------------------------------------

bool TimeOfDaySystem::HasLightmap(int index) const {
  // An index counts only if both day and night have a texture for it.
  return index >= 0 && index < static_cast<int>(std::min(_dayLightmapTex.size(), _nightLightmapTex.size()));
}

void TimeOfDaySystem::PrepareMaterials() {
  // Done once, since renderers carry the copies afterwards and would be copied from those again.
  // The textures below are set at each enabling.
  if (lightMapInfos_.empty()) {
    for (engine::Renderer* const renderer : _staticLMSceneRoot->object().GetAllBelow<engine::Renderer>(true)) {
      const int index = renderer->lightmapIndex;
      const Material* const shared = renderer->sharedMaterial();
      const bool isKnown = index >= 0 && index < static_cast<int>(_dayLightmapTex.size());
      if (shared && !isKnown) engine::Log::Info(shared->name + ":" + std::to_string(index));
      if (!shared || !HasLightmap(index)) continue;
      std::vector<LightMapInfo>& copies = lightMapInfos_[shared];
      // One copy for each pair of material and index: three renderers of one material with indices
      // 0, 0 and 1 share two copies.
      auto found = std::ranges::find(copies, index, &LightMapInfo::index);
      if (found == copies.end()) {
        // Inserting may move the vector's elements, so the iterator is taken anew.
        found = copies.insert(found, {index, std::make_unique<Material>(*shared)});
        found->mat->name = shared->name + "_index" + std::to_string(index);
      }
      renderer->SetSharedMaterial(found->mat.get());
    }
  }
  std::size_t count = 0;
  for (const auto& [original, copies] : lightMapInfos_) {
    for (const LightMapInfo& copy : copies) {
      const auto index = static_cast<std::size_t>(copy.index);
      copy.mat->Set("_LightMapTexDay", _dayLightmapTex[index].get());
      copy.mat->Set("_LightMapTexNight", _nightLightmapTex[index].get());
      ++count;
    }
  }
  engine::Log::Info("scene material count : " + std::to_string(count));
}

void TimeOfDaySystem::PrepareRenderers() {
  // The other way to the same end: materials stay shared, and a SceneShadeInfo on the renderer
  // sets the lightmaps at drawing. One that is already there keeps the system it has.
  if (!lightMapRenders_.empty()) return;
  for (engine::Renderer* const renderer : _staticLMSceneRoot->object().GetAllBelow<engine::Renderer>(true)) {
    if (!renderer->sharedMaterial() || !HasLightmap(renderer->lightmapIndex)) continue;
    lightMapRenders_.emplace_back(renderer);
    if (!renderer->object().Get<SceneShadeInfo>()) renderer->object().Add<SceneShadeInfo>().setTimeOfDaySystem(this);
  }
}
