/*
 * Leads a character from one state to the next. States are made from a table when first needed and
 * then kept by id, so their fields outlast a stay and must be reset by the states themselves. A
 * change first asks the current state, unless it is forced, then stops any movement, and then runs
 * OnExit, sets the new id and runs OnEnter. Update runs the current state and carries out the
 * change it asks for.
 */
#include "entity/fsm/character_state_manager.h"

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_born.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_controlled.h"
#include "entity/fsm/character_state_death.h"
#include "entity/fsm/character_state_floating.h"
#include "entity/fsm/character_state_hit.h"
#include "entity/fsm/character_state_last_cast.h"
#include "entity/fsm/character_state_preview_animation.h"
#include "entity/fsm/character_state_run.h"
#include "entity/fsm/character_state_skill_animation.h"
#include "entity/fsm/character_state_stand.h"
#include "entity/fsm/character_state_winker_move.h"
#include "entity/fsm/cs_move_manager.h"
#include "net/proto/enumerations.h"

namespace Game::Logic::Entity::FSM {
namespace {

using enum CharacterStateID;
using Common::GameDebugLog;

// Gives every state type a maker of the same signature, so that one constexpr table can hold them
// all.
template <class T>
std::unique_ptr<CharacterState> Make(CharacterStateManager& manager) {
  return std::make_unique<T>(manager);
}

struct Kind {
  CharacterStateID id;
  std::unique_ptr<CharacterState> (*make)(CharacterStateManager& manager);
};
// A state needs a row here to be created; ids that only name animations, such as WIN, have none.
// The id in the row decides the slot, even where the state passes another to its base, as
// CharacterStateHitBack does with HIT.
constexpr Kind kKinds[] = {
    {NONE, Make<CharacterStateNone>},
    {STAND, Make<CharacterStateStand>},
    {DEATH, Make<CharacterStateDeath>},
    {RUN, Make<CharacterStateRun>},
    {HIT, Make<CharacterStateHit>},
    {BORN, Make<CharacterStateBorn>},
    {GIDDY, Make<CharacterStateGiddy>},
    {PETRIFY, Make<CharacterStatePetrify>},
    {FROZEN, Make<CharacterStateFrozen>},
    {HIT_BACK, Make<CharacterStateHitBack>},
    {WINKER_MOVE, Make<CharacterStateWinkerMove>},
    {WALK, Make<CharacterStateWalk>},
    {CAST_SKILL, Make<CharacterStateCastSkill>},
    {PREVIEW_ANIMATION, Make<CharacterStatePreviewAnimation>},
    {PAUSE, Make<CharacterStatePause>},
    {LAST_CAST, Make<CharacterStateLastCast>},
    {PASSIVE_MOVE, Make<CharacterStatePassiveRun>},
    {RELIVE, Make<CharacterStateRelive>},
    {SIMPLE_STAND, Make<CharacterStateSimpleStand>},
    {AIR_FLOATING, Make<CharacterStateAirFloating>},
    {BUBBLE_FLOATING, Make<CharacterStateBubbleFloating>},
    {SKILL_ANIMATION, Make<CharacterStateSkillAnimation>},
    {HIT_FLOATING, Make<CharacterStateHitFloating>},
};

}  // namespace

CharacterStateManager::CharacterStateManager(CharacterEntity& entity)
    : entity_(entity), moveManager_(std::make_unique<CharacterStateMove::CSMoveManager>(*this)) {}
CharacterStateManager::~CharacterStateManager() = default;

bool CharacterStateManager::SetCurrentID(ID id, bool force) {
  // Asking for the current state succeeds without entering it again.
  if (id == currentID_) return true;
  if (CharacterState* const state = GetCurrentState(); state && !force && !state->CanChangeTo(id)) {
    GameDebugLog::LogError("state " + core::EnumName(state->id()) + " change to " + core::EnumName(id) + " failed.");
    return false;
  }
  moveManager_->Stop();  // who runs or walks stands now
  // Stopping can itself change the state. From RUN to STAND, for example, the goal may be reached
  // already, and going on would run OnExit and OnEnter of the same state.
  if (id == currentID_) return true;
  if (CharacterState* const state = GetCurrentState()) state->OnExit(id, force);
  // The id must change before OnEnter, because what runs in there may ask for it: OnFadeLoaded,
  // for one, drops its fade when the current id is not its own.
  const ID preState = std::exchange(currentID_, id);
  if (CharacterState* const state = GetCurrentState()) state->OnEnter(preState);
  return true;
}

CharacterState* CharacterStateManager::Create(ID id) {
  // A negative id becomes a huge index and fails the same check as one that is too large.
  const auto index = static_cast<std::size_t>(static_cast<unsigned>(id));  // ids come from scripts and the server
  if (index >= states_.size()) {
    engine::Log::Error(entity_.name() + ": Invalid id: " + core::EnumName(id));
    return nullptr;
  }
  if (states_[index]) return states_[index].get();
  const Kind* const kind = std::ranges::find(kKinds, id, &Kind::id);
  // The id has a slot but no row in the table.
  if (kind == std::end(kKinds)) {
    engine::Log::Error("Please create CharacterState " + core::EnumName(id));
    return nullptr;
  }
  states_[index] = kind->make(*this);
  return states_[index].get();
}

void CharacterStateManager::Update(float deltaTime) {
  CharacterState* const state = GetCurrentState();
  if (!state) return;
  const ID id = currentID_;
  std::optional<ID> next = state->Update(deltaTime);
  // The answer in `next` came from a state that is no longer current, so it is dropped.
  if (currentID_ != id) return;  // what it did has led elsewhere
  const bool stands = !next && state->id() == STAND;
  // Only a character that stands and wants nothing else is led to LAST_CAST. One that has just
  // asked for STAND gets there an update later.
  if (stands && entity_.IsInBuffState(PBProto::EBuffEffect::BUFF_EFFECT_LAST_CAST)) next = LAST_CAST;
  // Force is true just when the state forbids the very change it asks for, so its own wish is not
  // refused.
  if (next) SetCurrentID(*next, !state->CanChangeTo(*next));
}

CharacterStateID CharacterStateManager::GetIDFromServerState(int state) {
  // These numbers are not the ids: 4 means DEATH, whose id is 5. Any number besides 1, 2 and 4
  // gives STAND.
  return state == 1 ? RUN : state == 2 ? WALK : state == 4 ? DEATH : STAND;
}

bool CharacterStateManager::CanChangeDirection() {
  const CharacterState* const state = GetCurrentState();
  // Without a current state nothing keeps the character from turning.
  return !state || state->CanChangeDirection();
}

}  // namespace Game::Logic::Entity::FSM
