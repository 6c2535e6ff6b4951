/*
 * Marks a sector of the ground with a particle effect, whose parts it finds by name and adjusts.
 * Load has to come first, as the setters do nothing without an effect. They remember their values
 * and apply them to the parts that are there; once the effect has loaded, a callback applies them
 * all again. Release gives the effect back and restores the defaults for the next Load.
 */
#include "entity/skill/skill_area_particle.h"

#include <cmath>

#include "common/objects/object_common.h"
#include "common/settings/layer_define.h"
#include "common/utils.h"
#include "engine/graphics/renderer.h"
#include "render/effects/particle_manager.h"

namespace Game::Logic::Skill {

using Common::LayerDefine;
using Common::ParticleInstance;

namespace {

constexpr const char* kEdges[] = {"radius_left", "radius_right"};

}  // namespace

bool SkillAreaParticle::Load(const std::string& name) {
  // True means that an instance was handed out. Its parts may still be on their way, hence the
  // callback.
  particle_ = Common::ParticleManager::GetInstance().GetParticleInstance(name, Common::EParticleType::Static,
                                                                         LayerDefine::FightEffect);
  if (!particle_) return false;
  particle_->object().SetLayerOfAll(LayerDefine::FightEffect);
  particle_->AddLoadedCallBack(engine::Bind<&SkillAreaParticle::ParticleLoadedComplete>(this));
  return true;
}
void SkillAreaParticle::ParticleLoadedComplete(ParticleInstance&) {
  Scale(scale_.x, scale_.y, scale_.z);
  SetAngle(degree_);
  ScaleSector(minDistance_, maxDistance_);
}
engine::SceneObject* SkillAreaParticle::Part(std::string_view name) const {
  // Needs particle_, so callers test it first. They also have to expect null, for an effect
  // without such a child or one not loaded yet.
  return Common::ObjectCommon::GetChild(&particle_->object(), name);
}

void SkillAreaParticle::Scale(float scaleX, float scaleY, float scaleZ) {
  if (!particle_) return;
  scale_ = {scaleX, scaleY, scaleZ};
  particle_->transform().localScale = scale_;
}
void SkillAreaParticle::Scale(std::string_view scale) {
  Scale(Common::Utils::Utils::ToFloat(scale));
}

void SkillAreaParticle::SetAngle(float degree) {
  if (!particle_) return;
  degree_ = degree;
  // The edges share the angle evenly around the middle: 90 degrees puts them at -45 and 45, while
  // the material gets the full 90.
  SetAngle(kEdges[0], -degree / 2);
  SetAngle(kEdges[1], degree / 2);
  SetMaterials(particle_->object(), "Kestrim/Particles/Additive Angle ", "_Angle", degree);
}
void SkillAreaParticle::SetAngle(std::string_view name, float degree) {
  engine::SceneObject* const edge = particle_ ? Part(name) : nullptr;
  if (!edge) return;
  edge->transform().SetLocalEulerAngles({0, degree, 0});
  // A full circle has no edges to show: 360 degrees gives halves of -180 and 180, and both are
  // switched off.
  edge->SetActive(std::abs(degree) < 180);
}

void SkillAreaParticle::ScaleSector(float minDistance, float maxDistance) {
  // Written as a negation so that NaN is turned away as well as zero and less. The distances set
  // before then stay.
  if (!particle_ || !(maxDistance > 0)) return;
  minDistance_ = minDistance;
  maxDistance_ = maxDistance;
  const auto scale = [this](std::string_view name, float size) {
    engine::SceneObject* const part = Part(name);
    if (part) part->transform().localScale = engine::kOne * size;
    return part;
  };
  // With distances of 2 and 8 this part is scaled to 8 and the next to 2; a part that does not
  // exist is passed over.
  scale("waiceng", maxDistance);
  scale("neiceng", minDistance);
  for (const char* const name : kEdges) {
    // The edges reach to the outer distance by their scale. The inner one gets to them only
    // through the material.
    engine::SceneObject* const edge = scale(name, maxDistance);
    if (!edge) continue;
    SetMaterials(*edge, "Kestrim/Particles/Additive Distance", "_MinDistance", minDistance);
    SetMaterials(*edge, "Kestrim/Particles/Additive Distance", "_MaxDistance", maxDistance);
  }
}
void SkillAreaParticle::SetMaterials(engine::SceneObject& object, std::string_view shader, const std::string& property,
                                     float value) {
  for (engine::Renderer* const renderer : object.GetAllBelow<engine::Renderer>(true)) {
    for (std::size_t i = 0; i < renderer->sharedMaterials().size(); ++i) {
      // The shared material serves only to test the shader; the value is set on what material(i)
      // returns.
      const auto& shared = renderer->sharedMaterials()[i];
      // Compares only the beginning of the name, so a space at the end of the text that is passed
      // in counts too.
      if (!shared || !shared->shader || !shared->shader->name.starts_with(shader)) continue;
      renderer->material(i)->Set(engine::ShaderName(property), value);
    }
  }
}

void SkillAreaParticle::SetPosition(engine::Vector3 pos) {
  // Lifted by 0.3 above the position asked for.
  if (particle_) particle_->transform().SetPosition(pos + engine::kUp * 0.3f);
}
void SkillAreaParticle::Release() {
  // The destructor comes here too, so End is given null when the effect was released before or
  // never loaded.
  Common::ParticleManager::End(std::exchange(particle_, nullptr));
  scale_ = engine::kOne;
  minDistance_ = 0;
  maxDistance_ = 1;
  degree_ = 360;
}

}  // namespace Game::Logic::Skill
