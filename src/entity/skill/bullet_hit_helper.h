#pragma once

#include <queue>

namespace Game::Logic::Skill {

/// The bullets that have hit in a tower defence, for its scripts.
class BulletHitHelper {
 public:
  static void EnqueueHitBullet(int id) { hitBullets_.push(id); }
  /// -1 when there is none.
  static int DequeueHitBullet() {
    if (hitBullets_.empty()) return -1;
    const int id = hitBullets_.front();
    hitBullets_.pop();
    return id;
  }
  static void ClearHitBullets() { hitBullets_ = {}; }

 private:
  static inline std::queue<int> hitBullets_;
};

}  // namespace Game::Logic::Skill
