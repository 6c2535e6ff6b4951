/*
 * Brings a character to rest and sends a fighter with a battle agent on strolls while it has no
 * target. The simple stand does the work of entering, and the full stand adds the timing. Its two
 * fields for that outlast the stroll, so coming back to the state knows whether one has just
 * ended.
 */
#include "entity/fsm/character_state_stand.h"

#include "common/math_utils.h"
#include "engine/clock.h"
#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/character_sheep_state.h"
#include "fight/ai/battle_agent.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity::FSM {
namespace {

constexpr float kStrollRadius = 3, kSecondsBetweenStrolls = 10;  // unless the sheet says otherwise

float Parameter(int id, float otherwise) {
  const auto row = script::FindRow<Config::ConfCommonParam>(id, false);
  // The fallback serves for a missing row and goes to the parser as well.
  return row ? Common::MathUtils::GetFloatByString(row->param1(), otherwise) : otherwise;
}

}  // namespace

void CharacterStateSimpleStand::OnEnter(ID) {
  Clear();
  CharacterEntity& entity = GetCharacterEntity();
  if (ActorInstance* const actor = entity.actorInstance()) {
    // The agent goes off before the obstacle goes on, or the character would be in its own way.
    actor->SetNavMeshAgentEnabled(false);
    if (entity.IsHaveBattleAgent()) actor->SetNavMeshObstacleEnabled(true);
  }
  entity.animations().Play(ID::STAND_BATTLE, false, 0.15f);
  entity.attackPos = entity.position;
  if (entity.sheepState) entity.sheepState->PlayAnimation(ID::STAND);
}
bool CharacterStateSimpleStand::CanMove() const {
  return GetCharacterEntity().CanMove();
}
bool CharacterStateSimpleStand::CanChangeDirection() const {
  return GetCharacterEntity().CanRotation();
}

CharacterStateStand::CharacterStateStand(CharacterStateManager& manager)
    : CharacterStateSimpleStand(manager),
      randomRadius_(Parameter(10, kStrollRadius)),
      randomIdleTime_(Parameter(9, kSecondsBetweenStrolls)) {}

void CharacterStateStand::OnEnter(ID preState) {
  CharacterStateSimpleStand::OnEnter(preState);
  // After a stroll the pause counts from the return. With 10 seconds between strolls, one that set
  // out at 100 and ended at 104 is followed by the next at 114, not at 110.
  if (isRandomMove_) nextIdleTime_ = engine::Clock::preciseTime() + randomIdleTime_;
}

CharacterState::Next CharacterStateStand::Update(float deltaTime) {
  CharacterState::Update(deltaTime);
  if (GetCharacterEntity().IsHaveBattleAgent()) StrollAbout();
  return {};
}
void CharacterStateStand::StrollAbout() {
  if (!IdleTimeInFighting()) {
    // Forgetting the last stroll lets the next idle time begin with one at once, without a wait.
    isRandomMove_ = false;
    return;
  }
  const double now = engine::Clock::preciseTime();
  // Only a stroll that came about makes the next one wait. A failed attempt is repeated at the
  // next update.
  if (isRandomMove_ && now < nextIdleTime_) return;
  nextIdleTime_ = now + randomIdleTime_;
  isRandomMove_ = GetCharacterEntity().RandomMove(randomRadius_);
}

bool CharacterStateStand::IdleTimeInFighting() const {
  return GetCharacterEntity().IsInFightMode() && !IsHaveAttackTarget();
}
bool CharacterStateStand::IsHaveAttackTarget() const {
  const auto* const agent = GetCharacterEntity().battleAgent();
  return agent && agent->attackTarget();
}

}  // namespace Game::Logic::Entity::FSM
