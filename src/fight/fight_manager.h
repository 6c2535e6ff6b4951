#pragma once

#include <deque>

#include "common/log/singleton.h"
#include "engine/object.h"

namespace Game::Logic::Fight {

class FightTask;

/// Carries out orders to characters on the next tick, in the order in which they came; also those that an order gives.
/// Who creates it also ticks it, and returns the tasks to their pools afterwards. Main thread only.
class FightManager final : public Common::Singleton<FightManager>, public Common::ITickFrame {
 public:
  void PushTask(FightTask* task);
  void Clear() { taskQueue_.clear(); }
  void UpdateFrame(float deltaTime) override;

 private:
  std::deque<engine::Ptr<FightTask>> taskQueue_;
};

}  // namespace Game::Logic::Fight
