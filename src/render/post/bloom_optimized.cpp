/*
 * Adds a glow to the camera's picture: bright parts go into a smaller picture, the player's figure
 * may be drawn on top, and the result is blurred and combined with the original. Each frame begins
 * with CheckResources, which also gathers the figures anew, so DrawActors works on a list from the
 * same frame. The effect is enabled only when the quality level admits it.
 */
#include "render/post/bloom_optimized.h"

#include <algorithm>

#include "engine/graphics/gpu.h"
#include "engine/graphics/skinned_renderer.h"
#include "engine/scene/layer.h"
#include "render/quality/graphic_quality.h"

using engine::Vector4;

void BloomOptimized::OnEnable() {
  if (GraphicQuality::InitQuality(*this)) ImageEffect::OnEnable();
}
void BloomOptimized::OnDisable() {
  ImageEffect::OnDisable();
  fastBloomMaterial_ = nullptr;
}

bool BloomOptimized::CheckResources() {
  if (CheckSupport() && CheckShaderAndCreateMaterial(fastBloomShader.get(), fastBloomMaterial_)) FindActors();
  if (!isSupported) ReportAutoDisable();
  return fastBloomMaterial_ != nullptr;  // it goes when the figures have no shader, which disables the effect, too
}

// Leaves the list empty unless the option, the light and the shader are all there. DrawActors
// relies on this: a filled list means that `actorLight`, `actorMaterial_` and the shared material
// of each figure exist. Only skinned renderers with both the tag and the layer count.
void BloomOptimized::FindActors() {
  meshRenders_.clear();
  if (!bloomActorUser || !actorLight || !CheckShaderAndCreateMaterial(actorShader.get(), actorMaterial_)) return;
  for (engine::Renderer* const renderer : engine::Renderer::all()) {
    const engine::SceneObject& actor = renderer->object();
    const bool shines = actor.tag == "User" && actor.layer == static_cast<int>(engine::Layer::User);
    if (shines && renderer->sharedMaterial() && dynamic_cast<engine::SkinnedRenderer*>(renderer)) {
      meshRenders_.emplace_back(renderer);
    }
  }
}

void BloomOptimized::DrawActors(engine::Texture& shine) {
  const engine::Camera& eye = *camera();
  // The light shines along its forward axis, so the opposite is the way towards it. The 0 as
  // fourth component below marks a direction, not a place.
  const engine::Vector3 toLight = (-actorLight->transform().forward()).Normalized();
  // The drawing keeps plain pointers to these materials until Play, so they must live that long.
  // Holding them through unique_ptr keeps their addresses valid when the vector grows.
  std::vector<std::unique_ptr<engine::Material>> looks;  // each with its own picture
  engine::Drawing drawing(shine);
  drawing.worldToClip = eye.projection() * eye.worldToCamera();
  for (const auto& renderer : meshRenders_) {
    if (!renderer || !renderer->mesh || !eye.Sees(*renderer)) continue;
    // A copy, so that the swapped shader and the bloom values don't reach the material with which
    // the figure is normally drawn.
    engine::Material& look = *looks.emplace_back(std::make_unique<engine::Material>(*renderer->sharedMaterial()));
    look.shader = actorMaterial_->shader;
    look.Set("_BloomIntensity", bloomActorIntensity);
    look.Set("_BloomThreshhold", bloomActorThreshhold);
    look.Set("_SunLightColor", actorLight->color);
    look.Set("_SunLightDir", Vector4{toLight.x, toLight.y, toLight.z, 0});
    for (std::size_t part = 0; part < renderer->mesh->geometry().parts.size(); ++part) {
      drawing.Add({renderer->mesh.get(), &look, look.shader.get(), part, 0}, renderer->place());
    }
  }
  if (!drawing.draws.empty()) engine::Gpu::Play(drawing);
}

void BloomOptimized::OnRenderImage(Picture& picture) {
  // The values are the indices of the shader's passes, which is why Resize is set to 6 explicitly.
  enum Pass : std::size_t { Combine, KeepBright, Upright, Sideways, Resize = 6 };
  if (!CheckResources()) return;
  engine::Material& material = *fastBloomMaterial_;
  const bool high = resolution == Resolution::High;
  const auto spread = [&](int step) {
    const float distance = blurSize * (high ? 1.0f : 0.5f) + static_cast<float>(step);
    material.Set("_Parameter", Vector4{distance, 0, threshold, intensity});
  };

  spread(0);
  const int divisor = high ? 2 : 4, halvings = std::clamp(downIteration, 0, 5);
  Picture shine =
      ImageEffect::Pass(picture, material, KeepBright, picture->width() / divisor, picture->height() / divisor);
  // The figures come after KeepBright, so the threshold of the whole picture doesn't apply to
  // them, but before the blur, so they glow over their edges, too.
  if (!meshRenders_.empty()) DrawActors(*shine);
  // At High, 1920x1080 starts as 960x540; with two halvings it is blurred at 240x135, which costs
  // less and spreads wider, and then doubled twice, back to 960x540.
  for (int i = 0; i < halvings; ++i) {
    shine = ImageEffect::Pass(shine, material, Resize, shine->width() / 2, shine->height() / 2);
  }
  for (int i = 0; i < std::clamp(blurIterations, 1, 4); ++i) {
    spread(i);
    shine = ImageEffect::Pass(shine, material, Upright);
    shine = ImageEffect::Pass(shine, material, Sideways);
  }
  for (int i = 0; i < halvings; ++i) {
    shine = ImageEffect::Pass(shine, material, Resize, shine->width() * 2, shine->height() * 2);
  }
  material.Set("_Bloom", shine.get());
  picture = ImageEffect::Pass(picture, material, Combine);
}
