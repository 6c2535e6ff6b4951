/*
 * Adds the raid's chunk, stage and panel to the class registry, and the going on and falling
 * silent of stage and panel to the engine's operations.
 */
#include "assets/class.h"
#include "engine/animation/animation.h"
#include "engine/scene/operations.h"
#include "world/raid/unlimited_raid.h"

namespace assets {

void DescribeRaids() {
  using namespace Game::Logic::UnlimitedRaid;
  Classes::Add<UnlimitedRaidChunk, UnlimitedRaidAvatarScene, UnlimitedSceneAvatar>();
  engine::Operations::Add<&UnlimitedSceneAvatar::GoNextChunk, &UnlimitedSceneAvatar::StopVoiceAndSoundEffect,
                          &UnlimitedRaidAvatarScene::GoNextChunk, &UnlimitedRaidAvatarScene::StopVoiceAndSoundEffect>();
}

}  // namespace assets
