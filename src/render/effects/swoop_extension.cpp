/*
 * Hangs the wait on the manager root, so callers need no object of their own.
 */
#include "render/effects/swoop_extension.h"

#include "common/objects/root_utility.h"

engine::TweenHandle SwoopExtension::Delay(std::function<void()> callback, float delayTime) {
  return engine::Tweens::After(Game::Common::Utils::RootUtility::managerRoot(), delayTime, std::move(callback));
}
