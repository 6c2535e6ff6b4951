#pragma once

#include <vector>

#include "local_service/fighters/bullet.h"
#include "local_service/pooled.h"

namespace Game::LocalService {

/// The bullets that fly.
class CBulletManager {
 public:
  /// Those of the present fight.
  static CBulletManager& GetInstance();
  void AddBullet(Pooled<CBullet> bullet) { bullets_.push_back(std::move(bullet)); }
  CBullet* GetBullet(int id) const;
  void RemoveBullet(const CBullet& bullet);
  void UpdateFrame(float deltaTime);
  /// Finishes them all; they go at the next update.
  void Clear();
  std::size_t count() const { return bullets_.size(); }

 private:
  std::vector<Pooled<CBullet>> bullets_;  // in the order in which they were fired
};

}  // namespace Game::LocalService
