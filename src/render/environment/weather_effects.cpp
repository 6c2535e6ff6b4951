// What one sees and hears of rain and snow.
#include "common/settings/player_prefs_ex.h"
#include "engine/graphics/render_settings.h"
#include "engine/scene/scene.h"
#include "render/environment/weather_system.h"
#include "render/quality/graphic_quality.h"
#include "render/shadow/shadow_render.h"
#include "resources/assets/asset_manager.h"

using engine::Shader;
using engine::Vector4;
using Game::Common::AssetManager;

namespace {

// Drops the position, rotation and scale the copied effect came with, so that it sits exactly on
// its new parent.
void Attach(engine::Transform& moved, engine::Transform& parent) {
  moved.SetParent(&parent, false);
  moved.localPosition = {};
  moved.localRotation = {};
  moved.localScale = engine::kOne;
}

/// The first below the cone that draws drops or flakes; its own copy.
engine::Material* FindMaterial(const engine::SceneObject& cone) {
  for (engine::Renderer* const renderer : cone.GetAllBelow<engine::Renderer>(true)) {
    const engine::Material* const shared = renderer->sharedMaterial();
    // The name need only contain this text, so longer shader names match too. Renderers without a
    // material or shader are passed over.
    const bool falls =
        shared && shared->shader && shared->shader->name.find("Kestrim/Weather/HeavyRain") != std::string::npos;
    if (falls) return renderer->material();
  }
  // Callers keep this null and test it before they write an intensity.
  return nullptr;
}

// Grows with the rain up to a ceiling: 0.4 gives 0.34, while 1 and 2 both give 0.85.
void WashOut(float rain) {
  engine::RenderSettings::overcast = 0.85f * std::min(rain, 1.0f);
}

/// Plays or stops particles, with the sound beside them.
void Play(const engine::Ptr<engine::ParticleSystem>& particles, bool on) {
  if (!particles) return;
  // Particles arrive on an inactive object, so it has to be woken before Play. Stopping leaves it
  // active.
  if (on) particles->object().SetActive(true);
  on ? particles->Play() : particles->Stop();
  auto* const sound = particles->object().Get<engine::AudioSource>();
  if (!sound) return;
  // Read from the settings at each call, so a changed volume is heard from the next Play or Stop
  // on. A setting of 0.5 gives 0.2.
  sound->volume = PlayerPrefsEx::soundVolume() * 0.4f;  // one still hears the fight
  on ? sound->Play() : sound->Stop();
}

}  // namespace

void WeatherSystem::Load(const char* path, engine::Transform& parent,
                         std::function<void(engine::SceneObject&)> arrived) {
  // While a path is on its way, further requests for it are dropped, together with their
  // callbacks. The callback takes the path out again before it checks the asset, so a failed load
  // can be asked for once more.
  if (!loading_.insert(path).second) return;
  // The parent is held by engine::Ptr and tested on arrival, because it may be gone by the time
  // the asset comes.
  const auto attach = [this, parent = engine::Ptr(&parent), arrived = std::move(arrived)](const std::string& name,
                                                                                          engine::Object* asset) {
    loading_.erase(name);
    const auto* const original = dynamic_cast<const engine::SceneObject*>(asset);
    if (!original || !parent) return;
    engine::SceneObject& made = engine::Scene::Clone(*original);
    made.SetActive(false);
    Attach(made.transform(), *parent);
    arrived(made);
  };
  AssetManager::GetInstance().LoadAsync(path, Game::Common::LoadComplete::While(this, attach));
}

// May be called repeatedly: each effect is asked for only while its own pointer is empty. The
// rain's cone loads even when rain is off, the snow's only with enableSnow.
void WeatherSystem::LoadEffects() {
  if (!mainCamera_) mainCamera_ = GraphicQuality::mainCamera();
  if (!rainCone && mainCamera_) {
    Load("Effect/Prefab/Camera/g_rain_00_camera", mainCamera_->transform(), [this](engine::SceneObject& made) {
      rainCone = &made;
      rainMat = FindMaterial(made);
      // The weather may have turned during the load, so the callbacks read the state of the moment
      // of arrival, not that of the request.
      made.SetActive(rain_.inside);
      SetRainMaterial(rainStrengthData_.y);
    });
  }
  if (!rainParticle) {
    Load("Effect/Prefab/Camera/g_rain_00_scene", *userTarget, [this](engine::SceneObject& made) {
      rainParticle = made.GetBelow<engine::ParticleSystem>(true);
      made.SetActive(rain_.status == Status::Doing);
    });
  }
  if (enableSnow && !snowCone && mainCamera_) {
    Load("Effect/Prefab/Camera/g_snow_00_camera", mainCamera_->transform(), [this](engine::SceneObject& made) {
      snowCone = &made;
      snowMat = FindMaterial(made);
      made.SetActive(snow_.inside);
      // The flakes' material takes its strength under the same property name as the rain's.
      if (snowMat) snowMat->Set("_RainIntensity", snowStrengthData_.y);
    });
  }
}

// Being in all_ lets Shine find this weather; OnDisable takes it out again, so a disabled one no
// longer holds back its light.
void WeatherSystem::OnEnable() {
  all_.push_back(this);
  if (userTarget && mainCamera_) LoadEffects();  // the quality did not allow it before
}
void WeatherSystem::OnDisable() {
  std::erase(all_, this);
  // playRain(false) and playSnow(false) clear these flags unless the weather is automatic. They
  // are put back below, so that switching the component off does not forget what was enabled.
  const bool rains = enableRain, snows = enableSnow;
  playRain(false);
  playSnow(false);
  enableRain = rains;
  enableSnow = snows;
  rain_.inside = snow_.inside = false;  // it begins anew when the quality allows it again
  rain_.status = snow_.status = Status::None;
}
// Loaded effects hang below the camera or the target, not below this object, so they have to be
// destroyed by hand.
void WeatherSystem::OnDestroy() {
  for (const auto& cone : {rainCone, snowCone}) {
    if (cone) cone->DestroyNow();
  }
  for (const auto& particles : {rainParticle, snowParticle}) {
    if (particles) particles->object().DestroyNow();
  }
}

// Without a texture the keyword goes off and the shaders do without the map. The size is passed as
// its inverse, 1000 becoming 0.001, so width and height must not be zero; the offsets go in z and
// w.
void WeatherSystem::PublishMap(const engine::Texture* wightMap) const {
  Shader::globals.Set("_mapWightTex", wightMap);
  Shader::globals.Enable("USE_WEATHER_MAP", wightMap);
  Shader::globals.Set("_WightSize", Vector4{1 / worldMapWidth, 1 / worldMapHeight, worldOffsetX, worldOffsetZ});
}

// --- Rain -----------------------------------------------------------------------------------------------------

void WeatherSystem::playRain(bool on) {
  Shader::globals.Enable("USE_RAIN", on);
  WashOut(on ? rainStrengthData_.y : 0);
  if (rainCone) rainCone->SetActive(on);
  if (on) {
    // Rain and snow exclude each other: whichever starts switches off the other's keyword.
    Shader::globals.Enable("USE_SNOW", false);
    PublishMap(rainWightMapTex.get());
    Shader::globals.Set("_rainSkyCubeMap", rainSkyCubeMap.get());
    Shader::globals.Set("_RainSpecular", rainSpeculr);
    Shader::globals.Set("_RainWaterColor", rainColor);
    return;
  }
  // Stopping also disables the rain, unless autoRain keeps it for the next round.
  if (!autoRain) enableRain = false;
  Shader::globals.Enable("_WATER", false);
  if (terrainMat_) terrainMat_->Enable("_WATER", false);
  rainStrengthData_ = {};
  SetRainMaterial(0);
  Play(rainParticle, false);
  if (thunder) thunder->SetEnabled(false);
  // Gives the light its dry values back. This works although the thunder was just switched off,
  // since Dim needs only its pointer to the light.
  Dim(0);
}

void WeatherSystem::onRainStatusChange(Status status) {
  if (status == Status::Begin) {
    Shader::globals.Enable("_WATER");
    if (terrainMat_) terrainMat_->Enable("_WATER");
    // The water is switched on at scale zero, so that onUpdataRain can let it rise without a jump.
    SetWater(0);
  } else if (status == Status::Doing) {
    // onUpdataRain does nothing during Doing, so the full values are set here once, on entering
    // it.
    Play(rainParticle, true);
    SetRainMaterial(rainStrength);
    Dim(1);
    if (thunder) thunder->SetEnabled(true);
    SetWater(1);
  } else {
    Play(rainParticle, false);
  }
}

// Fades the rain in and out. With rainStrength 0.8 and a ratio of 0.25 the strength is 0.2, which
// makes the overcast 0.17.
void WeatherSystem::onUpdataRain(Status status, float ratio) {
  if (status == Status::Doing) return;
  rainStrengthData_ = {rainBaseRainStrength * ratio, rainStrength * ratio};
  Shader::globals.Set("_RainStrength", Vector4{rainStrengthData_.x, rainStrengthData_.y, 0, 0});
  WashOut(rainStrengthData_.y);
  SetRainMaterial(rainStrength * ratio);
  Dim(ratio);
  SetWater(ratio);
}

void WeatherSystem::SetWater(float scale) {
  Shader::globals.Set("_WaterScaleControl", scale);
  if (terrainMat_) terrainMat_->Set("_WaterScaleControl", scale);
}
void WeatherSystem::SetRainMaterial(float intensity) {
  if (!rainMat) return;
  rainMat->Set("_RainIntensity", intensity);
  rainMat->Set("_Color", rainColor);
}

void WeatherSystem::Dim(float ratio) {
  // Kept even when there is no light to dim, because Shine later calls Dim again with this ratio.
  dimmed_ = engine::Clamp01(ratio);
  if (!thunder || !thunder->lit || !dry_) return;
  // Scales the rain's light by how far the dry one stands below its start. At 0.6 of 1.2 this is
  // 0.5, so a lightIntensity of 0.4 counts as 0.2, and half dimmed the light gets 0.4. A start of
  // zero gives 1 instead of a division by zero.
  const float day = dry_->startIntensity > 0 ? dry_->intensity / dry_->startIntensity : 1;  // less at night
  if (CanChangeLight()) {
    thunder->Rest(Lerp(dry_->color, lightColor, dimmed_), engine::Lerp(dry_->intensity, lightIntensity * day, dimmed_));
  }
  // Shadows fade even where colour and intensity may not change, and the shadow renderer follows
  // with the same value.
  thunder->lit->shadowStrength = engine::Lerp(dry_->shadowStrength, shadowStrenth, dimmed_);
  if (shadowRenderer_) shadowRenderer_->_shadowAlpha = thunder->lit->shadowStrength;
}

// For a light that a listed weather dims, the values become its new dry state and are mixed again
// with the present dimming. Otherwise they go straight to the light.
void WeatherSystem::Shine(engine::Light& light, engine::Color color, float intensity) {
  for (WeatherSystem* const weather : all_) {
    if (!weather->dry_ || !weather->thunder || weather->thunder->lit.get() != &light) continue;
    weather->dry_->color = color;
    weather->dry_->intensity = intensity;
    return weather->Dim(weather->dimmed_);
  }
  light.color = color;
  light.intensity = intensity;
}

// --- Snow -----------------------------------------------------------------------------------------------------

void WeatherSystem::playSnow(bool on) {
  Shader::globals.Enable("USE_SNOW", on);
  playSnowDrop(on);
  if (!on) {
    if (!autoSnow) enableSnow = false;
    snowStrengthData_ = {};
    return;
  }
  Shader::globals.Enable("USE_RAIN", false);
  // Takes back the overcast that rain may have left behind.
  WashOut(0);
  Shader::globals.Set("_TexSnow", snowTex.get());
  Shader::globals.Set("_SnowMapWarp", Vector4{snowMapWarp.x, snowMapWarp.y, 0, 0});
  PublishMap(snowWightMapTex.get());
}
void WeatherSystem::playSnowDrop(bool on) {
  if (snowCone) snowCone->SetActive(on);
  Play(snowParticle, on);
}
void WeatherSystem::onSnowStatusChange(Status status) {
  if (status == Status::End) playSnowDrop(false);
}
void WeatherSystem::onUpdataSnow(Status status, float ratio) {
  // Like the rain, snow keeps its last strengths while it is at its full.
  if (status == Status::Doing) return;
  snowStrengthData_ = {snowBaseStrength * ratio, snowStrength * ratio};
  Shader::globals.Set("_SnowStrength", Vector4{snowStrengthData_.x, snowStrengthData_.y, 0, 0});
  const float left = snowSpaceTime + snowTime - snow_.passTime;
  if (snowMat)
    snowMat->Set("_RainIntensity", status == Status::End ? engine::Clamp01(left / snowTransitBeginTime) : ratio);
}
