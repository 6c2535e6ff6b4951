/*
 * Registers the fruit game's two component classes with the asset system.
 */
#include "assets/class.h"
#include "minigames/collider_handler_2d.h"
#include "minigames/fruit/fruit.h"
#include "minigames/fruit/watermelon_controller.h"

namespace assets {

void DescribeFruitGame() {
  using namespace Game::Logic::Watermelon;
  Classes::Add<Fruit, WatermelonController>();
}

}  // namespace assets
