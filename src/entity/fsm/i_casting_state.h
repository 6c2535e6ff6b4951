#pragma once

namespace Game::Logic::Entity::FSM {

/// The state in which a character casts a skill, for who wants to end that.
class ICastingState {
 public:
  virtual ~ICastingState() = default;
  virtual int skillId() const = 0;
  virtual void InterruptSkill() = 0;
};

}  // namespace Game::Logic::Entity::FSM
