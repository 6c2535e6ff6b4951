/*
 * Subscribes to the joystick's moves when created and forwards those that pass IsOperable to the
 * script handlers. The conditions are checked anew for each event.
 */
#include "minigames/survival/survival_controller.h"

#include "common/state/present_map.h"

namespace Game::Logic::Survival {
namespace {

bool IsOperable(const SurvivalController::Move& move) {
  return move.name == "survivalPommelard" && !Common::presentMap.isLoading && !engine::Input::pointerOverUi();
}

}  // namespace

void SurvivalController::OnCreate() {
  using engine::Bind;
  using engine::VirtualJoystick;
  // These delegates are static and so shared by all sticks, which is why IsOperable compares the
  // name.
  VirtualJoystick::moveStart.Add(Bind<&SurvivalController::OnMoveStart>(this));
  VirtualJoystick::move.Add(Bind<&SurvivalController::OnMove>(this));
  VirtualJoystick::moveEnd.Add(Bind<&SurvivalController::OnMoveEnd>(this));
}

void SurvivalController::OnMoveStart(const Move& move) {
  if (IsOperable(move)) OnMoveStartHandler(move);
}
void SurvivalController::OnMove(const Move& move) {
  // A stick resting at its centre, with axis (0, 0), is not reported as moving.
  if (IsOperable(move) && move.axis != engine::Vector2()) OnMoveHandler(move);
}
void SurvivalController::OnMoveEnd(const Move& move) {
  if (IsOperable(move)) OnMoveEndHandler(move);
}

}  // namespace Game::Logic::Survival
