/*
 * Registers the formation board as a component and its two cloud effect methods as operations.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "showcase/formation/hero_formation_avatar.h"

namespace assets {

void DescribeFormationBoard() {
  Classes::Add<HeroFormationAvatar>();
  engine::Operations::Add<&HeroFormationAvatar::ShowCloudEffect, &HeroFormationAvatar::HideCloudEffect>();
}

}  // namespace assets
