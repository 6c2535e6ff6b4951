#include "minigames/placed_effect.h"
#include "render/effects/effect_controller.h"
#include "script/host/binding.h"

namespace script {

void ExposeFair(lua_State* lua) {
  using E = Game::Logic::PlacedEffect;
  Class<E>(lua, "Game.Logic.PlacedEffect")
      .Fields<&E::offset, &E::scale, &E::isfollow, &E::duration, &E::isInCollsionPoint, &E::parameters>()
      .Property<[](const E& effect) { return effect.control.get(); },
                [](E& effect, EffectController* control) { effect.control = engine::Ptr(control); }>("control");
}

}  // namespace script
