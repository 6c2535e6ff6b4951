#pragma once

#include <vector>

#include "engine/math.h"
#include "entity/skill/skill_info.h"

namespace Game::Common {
class ParticleInstance;
}
namespace Game::Config {
class ConfEffect;
}

namespace Game::Logic::Skill {

/// The skill of an artifact. Its effects play on real time, while the fight stands still.
class ArtifactSkillInfo final : public SkillInfo {
 public:
  static inline int s_ShakeConfId = 2;  // the ConfShock at the end

  enum class EEffectPos : int { ALL_EMEMIES = 1, SELF = 2, SCENE_CENTER = 3, CAMERA_FOCUS = 4 };

  /// Throws always: an artifact needs to know all its targets.
  void CastSkill(int targetId, int animationId) override;
  void CastSkill(int targetId, const std::vector<int>& actionTargetIds, float timeScale);
  void Update(float deltaTime) override;
  /// Ends it, and lets the fight go on.
  void Finish(StopActionParams param = {}) override;

 private:
  void ShowEffect(const std::string& effectName, float duration, EEffectPos place, const std::vector<int>& targets);
  void ShowEffectOnTarget(const std::string& effectName, float duration, int targetId);
  void ShowEffectAtPosition(const std::string& effectName, float duration, engine::Vector3 position);

  float timeScale_ = 1;
  bool isActing_ = false;  // from the cast to its end
};

}  // namespace Game::Logic::Skill
