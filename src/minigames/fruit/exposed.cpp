/*
 * Makes the fruit game's two components known to Lua under dotted names, each with Component as
 * its base. A fruit's red line mark and timer are private, so scripts reach them through
 * SetTouchRedline and SetTimer.
 */
#include "minigames/collider_handler_2d.h"
#include "minigames/fruit/fruit.h"
#include "minigames/fruit/watermelon_controller.h"
#include "script/host/binding.h"

namespace script {

void ExposeFruitGame(lua_State* lua) {
  using namespace Game::Logic::Watermelon;
  using engine::Component;
  using F = Fruit;
  Class<F, Component>(lua, "Game.Logic.Watermelon.Fruit")
      .Fields<&F::id, &F::score, &F::radius, &F::fruitId, &F::nextLevelPrefab, &F::trigger, &F::line, &F::touchLineTime,
              &F::isTouchline, &F::effectScale, &F::isDowning, &F::OnGameOver, &F::parameter>()
      .Methods<&F::SetTouchRedline, &F::SetTimer, &F::SetLine, &F::SetSimulated>();
  using C = WatermelonController;
  // `instance` is static, so it belongs to the class, while the other fields belong to each
  // controller.
  Class<C, Component>(lua, "Game.Logic.Watermelon.WatermelonController")
      .Fields<&C::instance, &C::fruitPrefabList, &C::fruitPrefabList_B, &C::spawnPoint, &C::levelRoot, &C::effectRoot,
              &C::fruitRoot, &C::tipNode, &C::left, &C::right, &C::loseTimer, &C::parameter>();
}

}  // namespace script
