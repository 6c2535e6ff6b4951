/*
 * Controls how much a scene shows, by hiding objects according to the quality level and by setting
 * "_MaximumLod" for shaders. LODSwitch looks at the level once, when it starts, while
 * AutoHideByQuality can be checked again through CheckAll. LODSystem and LODAndBRDFController
 * write the same global number as GraphicQuality::SetShaderLod, so the last one to write wins.
 */
#include "render/quality/lod.h"

#include <optional>

#include "render/quality/graphic_quality.h"

using engine::Shader;

namespace {

// The table follows the order of Quality: Hight gives 300, VeryLow 50. Beautful, at 0, and values
// outside the table give nothing, and the callers then change nothing.
std::optional<float> DetailOf(LODSystem::Quality quality) {
  constexpr float kDetails[] = {0, 300, 200, 100, 50};
  const auto at = static_cast<std::size_t>(quality);
  return at > 0 && at < std::size(kDetails) ? std::optional(kDetails[at]) : std::nullopt;
}

}  // namespace

void LODCtrl::SetActive(bool on) {
  if (instance_) instance_->object().SetActive(on);
}

// On Medium, objects marked High are hidden; on Low, those marked Medium as well. Nothing here
// shows them again when the level rises.
void LODSwitch::OnStart() {
  const QualityLevelType level = GameQualityBase::mQualityLevel;
  const bool hidden = (Lod == GraphicLODType::High && level < QualityLevelType::High) ||
                      (Lod == GraphicLODType::Medium && level == QualityLevelType::Low);
  if (hidden) object().SetActive(false);
}

void LODSystem::SwitchTo(Quality quality) {
  if (const auto detail = DetailOf(quality)) Shader::globals.Set("_MaximumLod", *detail);
}
void LODSystem::SwitchTo(engine::Material* material, Quality quality) {
  const auto detail = DetailOf(quality);
  // Goes to the shader's initial values, not to the material, so it is not confined to this one
  // material.
  if (detail && material && material->shader) material->shader->initial.Set("_MaximumLod", *detail);
}

// --- LODAndBRDFController -------------------------------------------------------------------------------------

void LODAndBRDFController::OnEnterScene() {
  appliedLod_ = LODMode::UNKOWN;
  appliedBrdf_ = BRDFLevel::UNKOWN;
}
void LODAndBRDFController::EnableWeather() {
  Shader::globals.Enable("_WATER");
}
void LODAndBRDFController::DisableWeather() {
  Shader::globals.Enable("_WATER", false);
}

void LODAndBRDFController::OnUpdate() {
  const bool isLevel = brdfLevel >= BRDFLevel::AUTO && brdfLevel <= BRDFLevel::LEVEL_4;
  // The exchange stands first so that a value that is no level is noted too. After LEVEL_1,
  // UNKOWN, LEVEL_1 the last one is therefore applied again.
  if (std::exchange(appliedBrdf_, brdfLevel) != brdfLevel && isLevel) {
    constexpr const char* kKeywords[] = {"_USE_BRDF1", "_USE_BRDF2", "_USE_BRDF3", "_USE_BRDF4"};
    // At most one keyword stays on: LEVEL_2 leaves just "_USE_BRDF2", and AUTO turns all four off.
    for (int i = 0; i < 4; ++i) Shader::globals.Enable(kKeywords[i], static_cast<int>(brdfLevel) == i + 1);
  }
  cameraDepth_ = enableCameraDepth;
  const bool isMode = lodMode >= LODMode::LOD_600 && lodMode <= LODMode::LOD_150;
  if (std::exchange(appliedLod_, lodMode) != lodMode && isMode) ApplyLod();
}

void LODAndBRDFController::ApplyLod() {
  constexpr float kDetails[] = {600, 300, 150};
  // The mode is the index, so the range check in OnUpdate has to come first; UNKOWN would be -1.
  Shader::globals.Set("_MaximumLod", kDetails[static_cast<int>(lodMode)]);
  cameraDepth_ = false;
  if (lodMode == LODMode::LOD_600) return;
  if (auto* const rays = GraphicQuality::Find(object(), QualityEffect::GodRays)) rays->SetEnabled(false);
}

// --- AutoHideByQuality ----------------------------------------------------------------------------------------

void AutoHideByQuality::OnStart() {
  // Keeps one entry for each component, even if it were started twice.
  if (std::ranges::find(all_, engine::Ptr(this)) == all_.end()) all_.emplace_back(this);
}
void AutoHideByQuality::OnDestroy() {
  std::erase(all_, engine::Ptr(this));
}
void AutoHideByQuality::Check() const {
  for (const auto& each : objList) {
    // Sets both states, so objects come back once the level reaches the minimum again.
    if (each) each->SetActive(GameQualityBase::mQualityLevel >= minQulity);
  }
}
void AutoHideByQuality::CheckAll() {
  // Goes through a copy, since showing or hiding objects can start or destroy other components of
  // this class, which changes the list.
  for (const auto& each : std::vector(all_)) {
    if (each) each->Check();
  }
}
