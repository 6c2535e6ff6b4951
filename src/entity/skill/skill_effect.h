#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "entity/skill/action_base.h"

namespace PBProto {
enum class ESkillSlot : std::int32_t;
}
namespace Game::Common {
class ParticleInstance;
}

namespace Game::Logic::Skill {

/// Plays an effect by its row of ConfEffect. What has time left when the skill ends plays on.
class SkillEffect final : public ActionBase {
 public:
  bool Init(float delayTime, const std::string& effectName, CharacterEntity& character);
  void Update(float deltaTime) override;
  void Pause() override;
  void Resume() override;
  void DelayStart() override;
  void Finish(StopActionParams param = {}) override;
  bool IsValid() const override;
  void OnFreezeFrame() override;
  void OnUnfreezeFrame() override;
  void OnRelease() override;

  void StopEffect();
  /// Ends those of earlier starts.
  void ClearParticles();

  /// Loads ahead, on weak devices, what a normal attack shows.
  static void PreloadGuajiSkillEffect(const CharacterEntity& entity, int skillId, PBProto::ESkillSlot slot);

 private:
  using ParticleInstance = Common::ParticleInstance;

  void StopEffect(ParticleInstance& particle);

  std::string effectName_;
  float removeTime_ = 0;
  engine::Ptr<ParticleInstance> particle_;                // missing once it has ended
  std::vector<engine::Ptr<ParticleInstance>> particles_;  // of earlier starts
  bool coexistsWithSkill_ = false;                        // ends with it
};

}  // namespace Game::Logic::Skill
