#pragma once

#include <string>

#include "common/pools/class_obj_pool.h"
#include "engine/delegate.h"
#include "engine/math.h"

namespace Game::LocalService {

/// Everything that a fight places on the battlefield: fighters and bullets.
class CEntity : public Common::PooledClassObject {
 public:
  int id = 0;
  int templateId = 0;
  std::string name;
  engine::Vector3 position;
  float angle = 0;          // degrees, as it was placed
  engine::Vector3 forward;  // where it looks now; length 1
  float radius = 0;
  double removeTime = 0;  // from when on a dead one may go; 0 while it lives

  /// Raised once, when it goes back to its pool.
  engine::Event<CEntity&> OnRemoveEvent;

  virtual void OnUpdate(float /*deltaTime*/) {}
  virtual bool IsCanRemoved() { return true; }
  void OnRelease() override;
};

}  // namespace Game::LocalService
