#pragma once

#include <cstdint>

#include "entity/fsm/character_state.h"

namespace PBProto {
enum class EBuffEffect : std::int32_t;
}

// States that buffs force on a character.
namespace Game::Logic::Entity::FSM {

/// Stands again when no buff has the effect any more.
class CharacterStateControlled : public CharacterState {
 public:
  CharacterStateControlled(CharacterStateManager& manager, ID id, PBProto::EBuffEffect effect)
      : CharacterState(manager, id), effect_(effect) {}

  Next Update(float deltaTime) override;
  bool CanChangeDirection() const override { return false; }

 private:
  const PBProto::EBuffEffect effect_;
};

/// Does not move at all, and looks as if it were of another material.
class CharacterStateStiff : public CharacterStateControlled {
 public:
  CharacterStateStiff(CharacterStateManager& manager, ID id, PBProto::EBuffEffect effect, const char* fadePath)
      : CharacterStateControlled(manager, id, effect), fadePath_(fadePath) {}

  void OnEnter(ID preState) override;
  void OnExit(ID nextState, bool force) override;
  Next Update(float deltaTime) override;

 private:
  /// Returns false while the model is not there yet.
  bool OnEnterInternal();
  void OnFadeLoaded(const std::string& path, engine::Object* asset);

  const char* const fadePath_;  // of a MaterialFadeData
  bool waitAssetLoaded_ = false;
};

class CharacterStateFrozen final : public CharacterStateStiff {
 public:
  explicit CharacterStateFrozen(CharacterStateManager& manager);
};
class CharacterStatePetrify final : public CharacterStateStiff {
 public:
  explicit CharacterStatePetrify(CharacterStateManager& manager);
};

class CharacterStateGiddy final : public CharacterStateControlled {
 public:
  explicit CharacterStateGiddy(CharacterStateManager& manager);
  void OnEnter(ID preState) override;
};

/// Stands still until somebody wants something else of it.
class CharacterStatePause final : public CharacterState {
 public:
  explicit CharacterStatePause(CharacterStateManager& manager) : CharacterState(manager, ID::PAUSE) {}
  void OnEnter(ID preState) override;
  void OnExit(ID nextState, bool force) override;
  bool CanChangeDirection() const override { return false; }
};

}  // namespace Game::Logic::Entity::FSM
