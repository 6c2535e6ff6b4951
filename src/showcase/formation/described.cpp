#include "assets/class.h"
#include "showcase/formation/hero_formation_avatar.h"

namespace assets {

void DescribeFormationBoard() {
  Classes::Add<HeroFormationAvatar>();
}

}  // namespace assets
