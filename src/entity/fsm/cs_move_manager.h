#pragma once

#include <array>
#include <memory>

#include "entity/fsm/cs_move.h"

namespace Game::Logic::Entity::FSM {
class CharacterStateManager;
}

namespace Game::Logic::Entity::FSM::CharacterStateMove {

/// The ways in which one character moves, of which at most one is current. The character's state hears when it ends.
class CSMoveManager {
 public:
  explicit CSMoveManager(CharacterStateManager& manager) : manager_(manager) {}

  /// Changes to another move. Returns false when the current one does not give way.
  bool SetCurrentID(CSMoveID id, bool force);
  bool Stop() { return SetCurrentID(CSMoveID::NUM, false); }
  /// Forgets the move, whose end nobody hears of.
  void Clear();
  void Update(float deltaTime);

  CSMoveID GetCurrentID() const { return currentID_; }
  bool IsMoving() const { return currentID_ != CSMoveID::NUM; }
  /// Null when it does not move.
  CSMove* GetCurrentMove() { return IsMoving() ? Create(currentID_) : nullptr; }
  /// Null for AUTO while the character has no view that can find ways.
  CSMove* Create(CSMoveID id);
  CharacterEntity& GetCharacterEntity() const;

 private:
  CharacterStateManager& manager_;
  std::array<std::unique_ptr<CSMove>, static_cast<std::size_t>(CSMoveID::NUM)> moves_;  // made on first use
  CSMoveID currentID_ = CSMoveID::NUM;
};

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
