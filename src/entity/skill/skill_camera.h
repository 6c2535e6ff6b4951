#pragma once

#include <string>

#include "entity/skill/action_base.h"

namespace Game::Logic::Skill {

enum class ECameraAnimationType : int { CameraTween = 1, CameraShake = 2, CameraAnimation = 4 };

/// Holds what the sheets say about the camera during a skill. Of its kinds only the shake is in use, and that is shown
/// by SkillShake: this one changes nothing.
class SkillCamera final : public ActionBase {
 public:
  bool Init(const std::string& cameraParam, CharacterEntity& character);
  /// Moves the camera, if a boss casts the skill: others have no say.
  void Start(int targetId) override;
  using ActionBase::Start;

 private:
  std::string cameraParam_;
  ECameraAnimationType type_ = ECameraAnimationType::CameraShake;
};

}  // namespace Game::Logic::Skill
