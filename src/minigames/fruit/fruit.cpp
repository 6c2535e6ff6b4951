/*
 * Runs the count towards the end of the game while a fruit is marked as touching the red line.
 */
#include "minigames/fruit/fruit.h"

#include "engine/clock.h"
#include "engine/physics/physics_2d.h"
#include "engine/scene/scene_object.h"
#include "minigames/fruit/watermelon_controller.h"

namespace Game::Logic::Watermelon {

void Fruit::SetLine(bool shown) {
  if (line) line->SetActive(shown);
}

void Fruit::SetSimulated(bool simulated) {
  if (!body_) body_ = object().Get<engine::Body2D>();
  if (body_) body_->simulated = simulated;
}

void Fruit::OnUpdate() {
  // The timer keeps its count when the mark is lifted; only SetTimer sets it back.
  if (!isTouchRedline_ || !WatermelonController::instance) return;
  timer_ += engine::Clock::delta();
  if (timer_ > WatermelonController::instance->loseTimer) OnGameOver();
}

}  // namespace Game::Logic::Watermelon
