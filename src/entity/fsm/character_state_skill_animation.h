#pragma once

#include <map>

#include "common/pools/pooled.h"
#include "entity/fsm/character_state.h"

namespace Game::Logic::Skill {
class SkillAction;
}

namespace Game::Logic::Entity::FSM {

/// Shows what belongs to a skill's animation without a cast.
class CharacterStateSkillAnimation final : public CharacterState {
 public:
  explicit CharacterStateSkillAnimation(CharacterStateManager& manager);
  ~CharacterStateSkillAnimation() override;

  /// Ends what it shows already.
  void Play(int animationId);

  void OnExit(ID nextState, bool force) override;
  Next Update(float deltaTime) override;

 private:
  std::map<int, Common::Pooled<Skill::SkillAction>> actions_;  // made on first use, by the id of their animation
  Skill::SkillAction* current_ = nullptr;
};

}  // namespace Game::Logic::Entity::FSM
