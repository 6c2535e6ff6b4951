#pragma once

#include <vector>

#include "common/log/singleton.h"
#include "engine/scene/routine.h"

namespace Game::Logic::TreeAI {

class BaseAgent;

/// All that decide for characters. On weak devices, and where somebody wants it, it goes through them at its own pace,
/// about two in a frame; elsewhere each takes its steps by itself.
class BehaviourTreeManager final : public Common::Singleton<BehaviourTreeManager>, public Common::ITickFrame {
 public:
  void AddAgent(BaseAgent& agent);
  void RemoveAgent(BaseAgent& agent);
  /// Whether the manager goes through them; disabled ones stay as they are.
  void SetUpdateFlag(bool useUpdateFrame);
  void SetAgentEnable(bool value);
  /// Lets nobody decide anything until Resume.
  void Pause();
  void Resume();
  void CancelBehaviourRoutine();
  void UpdateFrame(float deltaTime) override;

 protected:
  void Init() override;
  void UnInit() override;

 private:
  engine::Routine Sweep();

  bool enabled_ = true;
  bool useUpdateFrame_ = false;
  std::vector<engine::Ptr<BaseAgent>> agents_;  // in order of creation
  engine::RoutineHandle behaviourRoutine_{};
  double lastExecTime_ = 0;          // game time
  float logicFrameInterval_ = 2.0f;  // seconds between two rounds
};

}  // namespace Game::Logic::TreeAI
