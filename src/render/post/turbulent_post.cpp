/*
 * Keeps lists of meshes and particle systems that distort the picture. Callers add to them with
 * play and take out with stop. For each picture the listed meshes are drawn with the camera's own
 * projection into a borrowed texture, and a second pass over the whole picture then reads that
 * texture to shift it.
 */
#include "render/post/turbulent_post.h"

#include "engine/graphics/gpu.h"

using engine::Matrix;
using engine::ParticleSystem;
using engine::Renderer;

namespace {

constexpr std::size_t kMostParticles = 20;  // of one system

template <class T>
bool Has(const std::vector<engine::Ptr<T>>& list, const T* one) {
  return std::ranges::any_of(list, [&](const auto& each) { return each.get() == one; });
}
template <class T>
void Remove(std::vector<engine::Ptr<T>>& list, const T* one) {
  // Entries whose object has been destroyed are swept out along with the one that is asked for.
  std::erase_if(list, [&](const auto& each) { return !each || each.get() == one; });
}

}  // namespace

bool TurbulentPost::CheckResources() {
  return CheckShaderAndCreateMaterial("Hidden/Kestrim/PostProcess/DistortScreen", material_);
}

void TurbulentPost::Begin() {
  firstFrame_ = true;
  SetEnabled(true);
}
void TurbulentPost::play(Renderer* meshFilter) {
  if (!meshFilter) return;
  // A target that is played twice is listed once, so a single stop takes it out.
  if (!Has(meshTargets_, meshFilter)) meshTargets_.emplace_back(meshFilter);
  Begin();
}
void TurbulentPost::stop(const Renderer* meshFilter) {
  if (!meshFilter) return;
  Remove(meshTargets_, meshFilter);
  if (meshTargets_.empty()) SetEnabled(false);
}
void TurbulentPost::play(ParticleSystem* particleSystem) {
  if (!particleSystem) return;
  if (!Has(particleSys_, particleSystem)) particleSys_.emplace_back(particleSystem);
  Begin();
}
void TurbulentPost::stop(const ParticleSystem* particleSystem) {
  if (!particleSystem) return;
  Remove(particleSys_, particleSystem);
  if (particleSys_.empty()) SetEnabled(false);
}

void TurbulentPost::Collect(engine::Drawing& drawing) const {
  const auto add = [&](const engine::Mesh* mesh, const Matrix& place) {
    // A null mesh ends the loop before its first round, so targets without a mesh add nothing.
    for (std::size_t part = 0; mesh && part < mesh->geometry().parts.size(); ++part) {
      drawing.Add({mesh, material_.get(), material_->shader.get(), part, 0}, place);
    }
  };
  for (const auto& system : particleSys_) {
    if (!system) continue;
    const auto particles = system->particles().first(std::min(system->particles().size(), kMostParticles));
    for (const ParticleSystem::Particle& particle : particles) {
      const engine::Quaternion turn = engine::Quaternion::Euler({0, 0, particle.rotation});
      // The particle's turn about z and its position are relative to the system, whose own place
      // is applied last.
      add(system->particleMesh.get(), system->place() * Matrix::Of(turn * engine::kRight, turn * engine::kUp,
                                                                   turn * engine::kForward, particle.position));
    }
  }
  for (const auto& target : meshTargets_) {
    if (target) add(target->mesh.get(), target->place());
  }
}

void TurbulentPost::OnRenderImage(Picture& picture) {
  // The flag is cleared first, so the picture after play is skipped once, whatever CheckResources
  // says.
  if (std::exchange(firstFrame_, false) || !CheckResources()) return;
  const Picture pushes =
      engine::Texture::Borrow(picture->width(), picture->height(), engine::Texture::Format::Rgba, true);
  material_->Set("_BeforeFrameRT", picture.get());
  material_->Set("_BumpMap", _bumpMap.get());
  material_->Set("_BumpAmt", _bumpAmt);
  engine::Drawing drawing(*pushes);
  drawing.clearColor = drawing.clearDepth = true;
  drawing.background = {0, 0, 0, 1};
  drawing.worldToClip = camera()->projection() * camera()->worldToCamera();
  Collect(drawing);
  // With nothing to draw, the picture is handed on untouched and the full-screen pass is saved.
  if (drawing.draws.empty()) return;
  engine::Gpu::Play(drawing);
  // The texture is bound after it has been drawn, because the pass below reads it.
  material_->Set("_DistortTex", pushes.get());
  picture = Pass(picture, *material_, 1);
}
