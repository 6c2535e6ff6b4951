/*
 * Sends a character running to a place and checks during the walk whether it is within the range
 * its work needs. A walk ends in SetArrived, which calls the delegate, or in StopPath, which drops
 * it.
 */
#include "entity/control/a_star_controller.h"

#include <array>

#include "common/events/client_event_manager.h"
#include "entity/character_entity.h"
#include "entity/control/ai_controller.h"
#include "entity/fsm/character_state_manager.h"

namespace Game::Logic::Entity {

using ID = FSM::CharacterStateID;

void AStarController::SetCharacter(CharacterEntity* character) {
  character_ = character;
}

bool AStarController::MoveToPosByAI(Vector3 pos, MoveArrived moveDelegate, EMoveToWorkType moveType) {
  if (!character_) return false;
  // Nothing is stored until the character really runs, so a refused walk leaves the earlier target
  // and delegate as they were.
  if (!character_->RunTo(pos) || character_->currentStateId() != ID::RUN) return false;
  targetPosition_ = pos;
  moveType_ = moveType;
  if (moveDelegate) onMoveArrived_ = std::move(moveDelegate);
  arrived_ = false;
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEAutoFindWayChange);
  return true;
}

void AStarController::UpdateAI() {
  if (moveType_ == EMoveToWorkType::Undefine) return;
  if (!character_) return AIController::GetInstance().StopAIIntent();  // it has left the map
  if (IsArrivedTargetRange(targetPosition_, moveType_)) SetArrived(true);
}

bool AStarController::IsArrivedTargetRange(Vector3 targetPos, EMoveToWorkType moveType) const {
  // In the order of EMoveToWorkType. Undefine is 8, past the end, and is never in range. Height is
  // ignored: for Talk, 2 along x and 1 along z give 5, within 2.3 squared, 5.29.
  const std::array ranges = {1.0f, mAttackRange, 2.0f, 2.3f, 0.4f, 2.0f, 2.0f, 2.0f};
  const auto kind = static_cast<std::size_t>(moveType);
  if (!character_ || kind >= ranges.size()) return false;
  const Vector3 way = targetPos - character_->position;
  return way.x * way.x + way.z * way.z <= ranges[kind] * ranges[kind];
}

void AStarController::SetArrived(bool arrived) {
  arrived_ = arrived;
  if (!arrived) return;
  if (character_) character_->characterStateManager().SetCurrentID(ID::STAND, false);
  ForgetTarget();
  // The target and the delegate are cleared before the call, so the delegate may start a new walk.
  std::exchange(onMoveArrived_, {})();
}

void AStarController::StopPath() {
  if (arrived_) return;
  arrived_ = true;
  onMoveArrived_ = {};
  ForgetTarget();
  if (character_ && character_->currentStateId() == ID::RUN) {
    character_->characterStateManager().SetCurrentID(ID::STAND, false);
  }
}

void AStarController::ForgetTarget() {
  targetPosition_ = {};
  moveType_ = EMoveToWorkType::Undefine;
}

}  // namespace Game::Logic::Entity
