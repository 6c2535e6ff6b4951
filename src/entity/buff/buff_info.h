#pragma once

#include <string>
#include <vector>

#include "common/pools/class_obj_pool.h"

namespace Game::LocalService {
enum class EBuffType : int;
}

namespace Game::Logic::Buff {

/// One buff on one character, as long as it lasts. Times are in seconds.
class BuffInfo final : public Common::PooledClassObject {
 public:
  using EBuffType = LocalService::EBuffType;

  int count = 0;  // of its stacks
  int attackerId = 0;
  float leftTime = 0;    // when it came, or was last renewed, ...
  double startTime = 0;  // ... and that moment, in game time

  void Init(int templateId, int entityId);
  void OnRelease() override;

  int templateId() const { return templateId_; }  // of the ConfBuff
  int entityId() const { return entityId_; }      // its own, not its carrier's
  double endTime() const { return startTime + leftTime; }
  EBuffType buffType() const { return buffType_; }
  bool isForever() const { return isForever_; }
  int sort() const { return sort_; }  // among the icons

 private:
  friend class BuffEffects;

  int templateId_ = 0, entityId_ = 0;
  EBuffType buffType_{};
  bool isForever_ = false;
  int sort_ = 0;
  std::vector<std::string> effects_;  // that it holds
};

}  // namespace Game::Logic::Buff
