#pragma once

#include <array>
#include <memory>

#include "entity/fsm/character_state.h"

namespace Game::Logic::Entity::FSM {

/// The states of one character, of which one is current. States end and begin inside the request. Whoever is called
/// away from a run or a walk stands in between.
class CharacterStateManager final : public engine::Object {
 public:
  using ID = CharacterStateID;

  explicit CharacterStateManager(CharacterEntity& entity);
  ~CharacterStateManager() override;

  /// The only way from state to state. False, with a logged error, when the present one does not let go; with `force`
  /// it is not asked.
  bool SetCurrentID(ID id, bool force);
  ID GetCurrentID() const { return currentID_; }
  /// Null for ids that only name animations.
  CharacterState* GetCurrentState() { return Create(currentID_); }
  CharacterState* Create(ID id);
  void Update(float deltaTime);

  /// 1 runs, 2 walks, 4 is dead, any other stands.
  void SetServerState(int state) { SetCurrentID(GetIDFromServerState(state), false); }
  static ID GetIDFromServerState(int state);

  bool CanChangeDirection();
  CharacterStateMove::CSMoveManager& GetMoveManager() const { return *moveManager_; }
  CharacterEntity& GetCharacterEntity() const { return entity_; }

 private:
  CharacterEntity& entity_;
  std::unique_ptr<CharacterStateMove::CSMoveManager> moveManager_;
  std::array<std::unique_ptr<CharacterState>, static_cast<std::size_t>(ID::NUM)> states_;  // made on first use
  ID currentID_ = ID::STAND;
};

}  // namespace Game::Logic::Entity::FSM
