#pragma once

#include "common/pools/class_obj_pool.h"
#include "engine/math.h"

namespace Game::Logic::CountMasterNew {

/// A door as a plain record: where it stands and what it does, in whatever numbers its user counts.
class CDoor final : public Common::PooledClassObject {
 public:
  int m_EDoorType = 0;
  int m_param = 0;
  engine::Vector3 m_Position;

  void Init(engine::Vector3 position, int param, int kind) {
    m_Position = position;
    m_param = param;
    m_EDoorType = kind;
  }
  /// Returns true: nothing needs to happen to it first.
  bool IsCanRemoved() const { return true; }
  void OnRelease() override { Init({}, 0, 0); }
};

}  // namespace Game::Logic::CountMasterNew
