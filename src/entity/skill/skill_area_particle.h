#pragma once

#include <string>
#include <string_view>

#include "engine/scene/scene_object.h"

namespace Game::Common {
class ParticleInstance;
}

namespace Game::Logic::Skill {

/// An area of the ground that an effect marks: a sector between two distances. Without an effect nothing happens.
class SkillAreaParticle final : public engine::Object {
 public:
  ~SkillAreaParticle() override { Release(); }

  bool Load(const std::string& name);
  void Scale(float scaleX, float scaleY, float scaleZ);
  void Scale(float scale) { Scale(scale, scale, scale); }
  void Scale(std::string_view scale);
  void SetAngle(float degree);
  /// Turns the edge of that name, which is seen only below half a turn.
  void SetAngle(std::string_view name, float degree);
  void ScaleSector(float minDistance, float maxDistance);
  void SetPosition(engine::Vector3 pos);
  void Release();

  Common::ParticleInstance* particle() const { return particle_.get(); }

 private:
  /// Gives the effect, which is there now, what was asked for meanwhile.
  void ParticleLoadedComplete(Common::ParticleInstance& particleSystem);
  engine::SceneObject* Part(std::string_view name) const;
  /// Sets a value in all materials below the object whose shader's name begins so.
  static void SetMaterials(engine::SceneObject& object, std::string_view shader, const std::string& property,
                           float value);

  engine::Ptr<Common::ParticleInstance> particle_;
  engine::Vector3 scale_ = engine::kOne;
  float minDistance_ = 0, maxDistance_ = 1;
  float degree_ = 360;
};

}  // namespace Game::Logic::Skill
