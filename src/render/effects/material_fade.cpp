/*
 * Fades a material in and out by writing a number, and in MaterialFade also a colour, into it each
 * frame. RatioAt turns the seconds since the start into a share and ValueAt turns that into the
 * number; once RatioAt returns none, End clears up. AddMaterialFade works on its own copy, put on
 * a renderer for the time, while MaterialFade writes into the very material it was given.
 */
#include "render/effects/material_fade.h"

#include "engine/clock.h"

using engine::Clock;
using engine::Material;
using engine::Ptr;
using engine::ShaderName;

// With a total of 1, 0.3 in and 0.2 out, 0.15 seconds give 0.5, 0.5 seconds give 1 and 0.9 seconds
// give 0.5.
std::optional<float> MaterialFadeData::RatioAt(float seconds) const {
  if (seconds >= totalTime) return std::nullopt;
  if (seconds < fadeInTime) return seconds / fadeInTime;
  if (seconds < totalTime - fadeOutTime) return 1;
  return fadeOutTime > 0 ? (totalTime - seconds) / fadeOutTime : 0;
}

// --- AddMaterialFade ------------------------------------------------------------------------------------------

void AddMaterialFade::StartFade(engine::Renderer* r, MaterialFadeData* newData) {
  if (renderer_ || !r || !newData || !newData->matFade) return;
  data = newData;
  renderer_ = r;
  added_ = std::make_unique<Material>(*data->matFade);
  // Set before the renderer gets the copy, so that it does not first appear with the asset's own
  // value.
  Show(0);
  std::vector<Ptr<Material>> materials = r->sharedMaterials();
  if (!data->srcTex.empty() && !data->dstTex.empty() && !materials.empty() && materials[0]) {
    const auto picture = materials[0]->Get<Ptr<const engine::Texture>>(ShaderName(data->srcTex));
    if (picture) added_->Set(ShaderName(data->dstTex), picture.get());
  }
  // The exchange also empties the list, so that the copy becomes the renderer's only material.
  if (data->removeSrcMat) own_ = std::exchange(materials, {});
  materials.emplace_back(added_.get());
  r->SetSharedMaterials(std::move(materials));
  start_ = Clock::time();
}

void AddMaterialFade::Show(float ratio) {
  added_->Set(ShaderName(data->propFade), data->ValueAt(ratio));
}

void AddMaterialFade::OnUpdate() {
  if (!added_) return;
  const auto ratio = renderer_ && data ? data->RatioAt(Clock::time() - start_) : std::nullopt;
  ratio ? Show(*ratio) : End();
}

void AddMaterialFade::End() {
  if (!added_) return;
  std::vector<Ptr<Material>> materials = renderer_ ? renderer_->sharedMaterials() : std::vector<Ptr<Material>>();
  // Somebody may have given the renderer others meanwhile, which stay.
  if (std::erase(materials, Ptr<Material>(added_.get())) > 0) {
    // There is a renderer here, since without one the list is empty and nothing is erased.
    renderer_->SetSharedMaterials(own_.empty() ? std::move(materials) : std::move(own_));
  }
  own_.clear();
  added_ = nullptr;
  renderer_ = nullptr;
}

void AddMaterialFade::Restore() {
  End();
  data = nullptr;
}

// --- MaterialFade ---------------------------------------------------------------------------------------------

void MaterialFade::StartFade(Material* mat, MaterialFadeData* newData) {
  if (material_ || !mat || !newData) return;
  data = newData;
  material_ = mat;
  if (!data->colorFadeName.empty()) mat->Set(ShaderName(data->colorFadeName), data->colorLow);
  start_ = Clock::time();
}

void MaterialFade::OnUpdate() {
  if (!material_) return;
  const auto ratio = data ? data->RatioAt(Clock::time() - start_) : std::nullopt;
  ratio ? Show(*ratio) : End();
}

void MaterialFade::Show(float ratio) {
  const float value = data->ValueAt(ratio);
  if (!data->propFade.empty()) material_->Set(ShaderName(data->propFade), value);
  if (!data->colorFadeName.empty()) {
    // The colour follows the number, not the share: with `flip01` and a scale of 1, it goes from
    // high to low as the share rises.
    material_->Set(ShaderName(data->colorFadeName), Lerp(data->colorLow, data->colorHigh, value));
  }
}

void MaterialFade::End() {
  if (material_ && data && !data->colorFadeName.empty()) {
    material_->Set(ShaderName(data->colorFadeName), engine::Color{0, 0, 0, 0});
  }
  material_ = nullptr;
}

void MaterialFade::Restore() {
  // End needs the colour's name from `data`, so it comes first.
  End();
  data = nullptr;
}
