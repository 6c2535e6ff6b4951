/*
 * Switches a character between its ways of moving and runs the current one. SetCurrentID lets the
 * old move leave, stores the new id and lets the new move enter; Update ends a move through Stop
 * once its own Update returns false. When no move takes over, the character's current state is
 * told.
 */
#include "entity/fsm/cs_move_manager.h"

#include "core/enum_names.h"
#include "engine/log.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/fsm/anchored_moves.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/cs_move_auto.h"
#include "entity/fsm/cs_move_passive.h"
#include "entity/fsm/straight_moves.h"

namespace Game::Logic::Entity::FSM::CharacterStateMove {
namespace {

template <class T>
std::unique_ptr<CSMove> Make(CSMoveManager& manager) {
  return std::make_unique<T>(manager);
}

// Indexed by the value of CSMoveID, so the order must follow the enum: entry 7, MOVE_BY_DIR, makes
// CSMoveDirectly.
constexpr std::unique_ptr<CSMove> (*kMake[])(CSMoveManager&) = {
    Make<CSMoveAuto>,
    Make<CSMoveDirectlyToTargetThenStop>,
    Make<CSMoveUser>,
    Make<CSMoveElseEntity>,
    Make<CSMoveElseEntityThenStop>,
    Make<CSMovePassive>,
    Make<CSMoveFollow>,
    Make<CSMoveDirectly>,
};

}  // namespace

bool CSMoveManager::SetCurrentID(CSMoveID id, bool force) {
  if (id == currentID_) return true;
  if (CSMove* const move = GetCurrentMove()) {
    // NUM skips the question, so Stop also ends a move that refuses every change, as CSMovePassive
    // does.
    if (id != CSMoveID::NUM && !force && !move->CanChangeTo(id)) return false;
    move->OnExit();
  }
  currentID_ = id;
  if (CSMove* const move = GetCurrentMove()) {
    move->OnEnter();
    return true;
  }
  // Reached for NUM, but also when Create gives no move, as for AUTO without an agent; the id must
  // not name a move that does not run.
  currentID_ = CSMoveID::NUM;
  if (CharacterState* const state = manager_.GetCurrentState()) state->OnMoveFinished();
  return true;
}

void CSMoveManager::Clear() {
  // Neither OnExit nor OnMoveFinished is called here.
  currentID_ = CSMoveID::NUM;
  for (const auto& move : moves_) {
    if (move) move->Clear();
  }
}
void CSMoveManager::Update(float deltaTime) {
  CSMove* const move = GetCurrentMove();
  if (move && !move->Update(deltaTime)) Stop();
}

CSMove* CSMoveManager::Create(CSMoveID id) {
  // Through unsigned, a negative id becomes a huge index and fails the range check too.
  const auto index = static_cast<std::size_t>(static_cast<unsigned>(id));
  if (index >= moves_.size()) {
    engine::Log::Error(GetCharacterEntity().name() + ": Invalid id: " + core::EnumName(id));
    return nullptr;
  }
  // Asked on every call, even when the move was made before, because the view and its agent can
  // change.
  if (id == CSMoveID::AUTO) {
    const ActorInstance* const actor = GetCharacterEntity().actorInstance();
    if (!actor || !actor->navMeshAgent()) return nullptr;
  }
  if (!moves_[index]) moves_[index] = kMake[index](*this);
  return moves_[index].get();
}
CharacterEntity& CSMoveManager::GetCharacterEntity() const {
  return manager_.GetCharacterEntity();
}

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
