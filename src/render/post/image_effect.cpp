/*
 * Ties effects to the camera on the same object and gives them the helpers they draw with.
 * Enabling or disabling one calls Arrange, which rebuilds the camera's list of effects.
 * CheckSupport and CheckShaderAndCreateMaterial disable an effect that cannot work, and the passes
 * draw from one texture into another that they borrow.
 */
#include "render/post/image_effect.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/graphics/gpu.h"

using engine::Gpu;
using engine::Texture;
using Game::Common::GameDebugLog;

void ImageEffect::OnEnable() {
  isSupported = true;
  Arrange();
}
void ImageEffect::OnDisable() {
  Arrange();
}

void ImageEffect::Arrange() const {
  engine::Camera* const camera = this->camera();
  if (!camera) return;
  // Worked out anew from the effects below, so depth is no longer drawn once the last one that
  // needs it is gone.
  camera->drawsDepth = false;
  for (const auto& component : object().components()) {
    auto* const effect = dynamic_cast<ImageEffect*>(component.get());
    if (!effect) continue;
    // Removing each before adding it avoids doubles and restores the order of the components when
    // one is enabled late.
    camera->afterRender.Remove(engine::Bind<&ImageEffect::Render>(effect));
    if (!effect->activeAndEnabled() || effect->idle()) continue;
    camera->afterRender.Add(engine::Bind<&ImageEffect::Render>(effect));
    camera->drawsDepth |= effect->needsDepth();
  }
}

bool ImageEffect::CheckSupport(bool needDepth) {
  supportHDRTextures = Gpu::DrawsInto(Texture::Format::RgbaHalf);
  isSupported = !needDepth || Gpu::DrawsInto(Texture::Format::RedHalf);
  if (!isSupported) NotSupported();
  return isSupported;
}
void ImageEffect::NotSupported() {
  GameDebugLog::LogError("Not Supported PostEffect.");
  SetEnabled(false);
  isSupported = false;
}

bool ImageEffect::CheckShaderAndCreateMaterial(engine::Shader* shader, std::unique_ptr<engine::Material>& material) {
  if (!shader) {
    material = nullptr;
    SetEnabled(false);
    return false;
  }
  // Makes it cheap to call this for every picture, and keeps the values already set on the
  // material.
  if (material && material->shader.get() == shader) return true;
  material = nullptr;
  if (!Gpu::Complaint(*shader).empty()) {
    NotSupported();
    GameDebugLog::Log("The shader " + shader->name + " on effect " + std::string(type().name) +
                      " is not supported on this platform!");
    return false;
  }
  material = std::make_unique<engine::Material>(shader);
  return true;
}

void ImageEffect::ReportAutoDisable() const {
  GameDebugLog::LogWarning("The image effect " + std::string(type().name) +
                           " has been disabled as it's not supported on the current platform.");
}

ImageEffect::Picture ImageEffect::Borrow(const Picture& like, int width, int height) {
  // Dividing a small picture can give 0, so a side is at least 1.
  return Texture::Borrow(std::max(width, 1), std::max(height, 1), like->format());
}
ImageEffect::Picture ImageEffect::Pass(const Picture& from, engine::Material& material, std::size_t pass, int width,
                                       int height) {
  Picture to = Borrow(from, width, height);
  Gpu::Copy(from.get(), *to, &material, pass);
  return to;
}

ImageEffect::Picture ImageEffect::AllPasses(const Picture& from, engine::Material& material) {
  // Without a shader the caller gets its own picture back, not a borrowed one.
  if (!material.shader) return from;
  Picture to = Borrow(from);
  // Each pass reads the same source, not the result of the one before, and draws into the same
  // target.
  for (std::size_t pass = 0; pass < material.shader->passes.size(); ++pass) Gpu::Copy(from.get(), *to, &material, pass);
  return to;
}

void ImageEffect::BlitRectAndUV(engine::Rect area, engine::Rect uv, const Texture& source, Texture& target,
                                engine::Material& material, std::size_t pass) {
  engine::Mesh quad;
  // Turns shares from 0 to 1 into clip space from -1 to 1: x 0.25 with width 0.5 becomes -0.5 with
  // width 1.
  quad.Change().AddQuad({2 * area.x - 1, 2 * area.y - 1, 2 * area.width, 2 * area.height}, uv);
  material.Set("_MainTex", &source);
  engine::Drawing drawing(target);
  drawing.Add({&quad, &material, material.shader.get(), 0, pass});
  // The drawing points to the local quad, so it has to be played before this returns.
  Gpu::Play(drawing);
}
