#include "assets/class.h"
#include "engine/animation/animation.h"
#include "world/raid/unlimited_raid.h"

namespace assets {

void DescribeRaids() {
  using namespace Game::Logic::UnlimitedRaid;
  Classes::Add<UnlimitedRaidChunk, UnlimitedRaidAvatarScene, UnlimitedSceneAvatar>();
}

}  // namespace assets
