/*
 * Puts sets of render settings in force as their loaders are enabled, and goes back as they are
 * disabled. The static enabled_ holds the active loaders in order of enabling, current_ and last_
 * the two latest choices, and dftData the scene's own set, which stays out of the list.
 * SaveDefault has to run before ApplyDefault can bring back the scene's lamp.
 */
#include "render/lighting/render_setting_loader.h"

#include "engine/scene/scene.h"
#include "render/quality/game_quality.h"

using engine::RenderSettings;

namespace {

/// Takes some members over from other settings.
template <auto... members>
void Copy(const RenderSettings& from, RenderSettings& to) {
  ((to.*members = from.*members), ...);
}

}  // namespace

void RenderSettingLoaderData::GetRenderSettings(RenderSettingLoaderData& cache) {
  cache.settings = RenderSettings::current();
}

void RenderSettingLoaderData::ApplyRenderSettings(const RenderSettingLoaderData& cache, bool replaceSkyBox) {
  using S = RenderSettings;
  const S& from = cache.settings;
  S& to = S::current();
  // The sky itself can be held back, while the sun below goes with the group in either case.
  if (cache.sky && replaceSkyBox) Copy<&S::skybox, &S::skyColor>(from, to);
  if (cache.sky) Copy<&S::sun>(from, to);
  if (cache.ambient) {
    Copy<&S::ambientMode, &S::ambientEquator, &S::ambientGround, &S::ambientIntensity, &S::ambientLight,
         &S::ambientProbe, &S::reflectionMode, &S::reflection, &S::reflectionResolution, &S::reflectionBounces,
         &S::reflectionIntensity>(from, to);
  }
  if (cache.other) {
    Copy<&S::fog, &S::fogColor, &S::fogDensity, &S::fogEnd, &S::fogMode, &S::fogStart, &S::haloStrength,
         &S::flareFadeSpeed, &S::flareStrength>(from, to);
  }
  if (!cache.lightmap) return;
  // A set without light maps leaves those in force.
  if (!from.lightmaps.empty()) to.lightmaps = from.lightmaps;
  Copy<&S::lightmapsMode, &S::lightProbes, &S::subtractiveShadowColor>(from, to);
}

void RenderSettingLoader::Apply() const {
  ApplyRenderSettings(*this, !overScene);
  GameQuality::setHuxLightQuality();
}

void RenderSettingLoader::AddData(RenderSettingLoader& loader) {
  if (std::ranges::find(enabled_, engine::Ptr(&loader)) == enabled_.end()) enabled_.emplace_back(&loader);
}

void RenderSettingLoader::SaveDefault() {
  if (dftData) dftData->Save();
  sceneLight_ = engine::Scene::Find("SceneLight");
}
void RenderSettingLoader::ApplyDefault() {
  if (dftData) dftData->Apply();
  SetSceneLightActive(true);
}
void RenderSettingLoader::SetSceneLightActive(bool on) {
  if (sceneLight_) sceneLight_->SetActive(on);
}

void RenderSettingLoader::OnEnable() {
  // The default applies itself without touching the list or the current choice.
  if (dftData.get() == this) return Apply();
  if (dftData) AddData(*this);
  last_ = std::exchange(current_, this);
  // When both stand over others, the heavier one stays: if weight 5 is current and weight 2 comes,
  // the swap makes 5 current again and 2 the last.
  if (last_ && last_->overScene && overScene && last_->weight > weight) std::swap(last_, current_);
  current_->Apply();
  if (closeSceneLight) SetSceneLightActive(false);
}

void RenderSettingLoader::OnDisable() {
  // Has to leave the list first, since the checks below look at the loaders that remain.
  std::erase(enabled_, engine::Ptr(this));
  if (last_.get() == this) last_ = nullptr;
  const bool wasCurrent = current_.get() == this;
  if (wasCurrent) current_ = overScene ? last_ : nullptr;
  if (enabled_.empty()) return ApplyDefault();
  if (overScene) {
    if (last_) last_->Apply();
    return;
  }
  if (std::ranges::all_of(enabled_, [](const auto& each) { return each->overScene; })) {  // the scene is seen again
    // Those that remain cover only part of the settings, so the scene's own go in first and the
    // latest enabled on top.
    ApplyDefault();
    enabled_.back()->Apply();
  } else if (wasCurrent) {
    // Applied in order of enabling, so where two set the same group, the later one wins.
    for (const auto& each : enabled_) each->Apply();
  } else {
    return;
  }
  current_ = enabled_.back();
}
