/*
 * Makes the pinball types known to the class registry, along with the methods that are registered
 * as operations, and has the type of the layout rows checked.
 */
#include "assets/class.h"
#include "engine/audio/audio.h"
#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "engine/scene/operations.h"
#include "engine/ui/tweens.h"
#include "minigames/pinball/pinball_fight_control.h"
#include "minigames/pinball/pinball_hero.h"
#include "minigames/pinball/pinball_layout.h"
#include "minigames/pinball/pinball_manager.h"
#include "render/effects/effect_controller.h"

namespace assets {

void DescribePinball() {
  using namespace Game::Logic;
  Classes::Add<PinballManager, PinballObject, PinballBullet, AimLine>();
  Classes::Add<PinballFightControl, PinballHero>();
  // PinballBullet, AimLine and PinballHero give no operation here, though their classes are
  // registered.
  engine::Operations::Add<&PinballObject::tweenPosOnHitOnFinish, &PinballManager::ShowResetEffect,
                          &PinballManager::ShowDZBGEffect, &PinballFightControl::ShowHeroEnterEffect,
                          &PinballFightControl::ShowHeroExitEffect>();
  script::CheckRows<Game::Config::ConfPinballLayout>();
}

}  // namespace assets
