#pragma once

#include <string>

#include "engine/delegate.h"
#include "entity/skill/action_base.h"

namespace Game::Logic::Skill {

/// Plays an animation of the caster and one of its pet, but only while it casts.
class SkillAnimation final : public ActionBase {
 public:
  using EndCallBack = engine::Delegate<bool>;  // whether it ran to its end

  bool Init(float delayTime, const std::string& animationName, CharacterEntity& character, EndCallBack onAnimationEnd,
            const std::string& animationPetName);
  void DelayStart() override;
  void OnRelease() override;

 private:
  void OnAnimationEnd(const std::string& modelName, const std::string& animationName, bool isFinished);

  std::string animationName_, animationNamePet_;
  EndCallBack onAnimationEnd_;
};

}  // namespace Game::Logic::Skill
