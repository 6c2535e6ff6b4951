/*
 * Keeps the flying bullets, finds them by id and updates them. Removal is delayed: a bullet that
 * finishes stays listed until an update finds it finished.
 */
#include "local_service/fighters/bullet_manager.h"

#include <algorithm>

namespace Game::LocalService {

CBullet* CBulletManager::GetBullet(int id) const {
  const auto found =
      std::find_if(bullets_.begin(), bullets_.end(), [&](const auto& bullet) { return bullet->id == id; });
  return found == bullets_.end() ? nullptr : found->get();
}

void CBulletManager::RemoveBullet(const CBullet& bullet) {
  std::erase_if(bullets_, [&](const auto& each) { return each.get() == &bullet; });
}

void CBulletManager::UpdateFrame(float deltaTime) {
  std::vector<CBullet*> finished;
  // Going by index survives growth of the vector, and bullets added during the loop still get
  // their update in it.
  for (std::size_t i = 0; i < bullets_.size(); ++i) {  // hits may fire further ones
    CBullet& bullet = *bullets_[i];
    if (bullet.IsFinished()) {
      finished.push_back(&bullet);
    } else {
      bullet.OnUpdate(deltaTime);
    }
  }
  // Bullets are removed only after the loop, so no index shifts under it.
  std::for_each(finished.rbegin(), finished.rend(), [this](CBullet* bullet) { RemoveBullet(*bullet); });
}

void CBulletManager::Clear() {
  for (const auto& bullet : bullets_) {
    if (!bullet->IsFinished()) bullet->Finish();
  }
}

}  // namespace Game::LocalService
