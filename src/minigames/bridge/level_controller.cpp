/*
 * Finds the level's train and switches everything with two looks to one of them.
 */
#include "minigames/bridge/level_controller.h"

#include "minigames/bridge/reset_ab.h"
#include "minigames/bridge/train_controller.h"

namespace Game::Logic::BuildBridge {

void LevelController::SetTrain() {
  if (!train) train = object().GetBelow<TrainController>(true);
}

void LevelController::ResetAB(int type) {
  const auto things = object().GetAllBelow<BuildBridge::ResetAB>(true);
  SetTrain();
  for (auto* const thing : things) thing->ResetABSyte(type);
  // A look without a train of its own keeps the one that SetTrain left.
  if (type == 0 && trainA) train = trainA;
  if (type == 1 && trainB) train = trainB;
}

}  // namespace Game::Logic::BuildBridge
