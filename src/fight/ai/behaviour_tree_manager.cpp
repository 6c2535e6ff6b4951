/*
 * Gives the agents their turns from one shared routine when the update flag is set. UpdateFrame
 * starts a round once the interval has passed and no round is running, and Sweep then goes through
 * the agents over several frames. Pause stops a round midway and disables the agents; after Resume
 * the next round begins with the first agent again.
 */
#include "fight/ai/behaviour_tree_manager.h"

#include "engine/clock.h"
#include "engine/log.h"
#include "fight/ai/base_agent.h"
#include "render/quality/game_quality.h"

namespace Game::Logic::TreeAI {

void BehaviourTreeManager::Init() {
  useUpdateFrame_ = GameQuality::IsHardWareLowQuality();
}
void BehaviourTreeManager::UnInit() {
  SetAgentEnable(false);
  agents_.clear();
  CancelBehaviourRoutine();
}

void BehaviourTreeManager::AddAgent(BaseAgent& agent) {
  agents_.push_back(&agent);
  agent.SetUseUpdateFrmae(useUpdateFrame_);
}
void BehaviourTreeManager::RemoveAgent(BaseAgent& agent) {
  std::erase_if(agents_, [&](const auto& each) { return !each || each == &agent; });
}

void BehaviourTreeManager::SetUpdateFlag(bool useUpdateFrame) {
  // The shorter interval stays when the flag is cleared, but UpdateFrame returns before it
  // matters.
  if (useUpdateFrame) logicFrameInterval_ = 0.2f;
  useUpdateFrame_ = useUpdateFrame;
  for (const auto& agent : agents_) {
    if (agent && agent->enable) agent->SetUseUpdateFrmae(useUpdateFrame);
  }
}

void BehaviourTreeManager::SetAgentEnable(bool value) {
  for (const auto& agent : agents_) {
    if (agent) agent->enable = value;
  }
}

void BehaviourTreeManager::Pause() {
  enabled_ = false;
  CancelBehaviourRoutine();
  SetAgentEnable(false);
}
void BehaviourTreeManager::Resume() {
  enabled_ = true;
  SetAgentEnable(true);
}

void BehaviourTreeManager::CancelBehaviourRoutine() {
  engine::Routines::Stop(std::exchange(behaviourRoutine_, {}));
}

void BehaviourTreeManager::UpdateFrame(float) {
  if (!useUpdateFrame_ || !enabled_ || engine::Clock::preciseTime() - lastExecTime_ <= logicFrameInterval_) return;
  if (engine::Routines::IsRunning(behaviourRoutine_)) return;  // in long frames, too, the last ones have their turn
  lastExecTime_ = engine::Clock::preciseTime();
  behaviourRoutine_ = engine::Routines::Start(Sweep());
}

engine::Routine BehaviourTreeManager::Sweep() {
  for (std::size_t i = 0; i < agents_.size(); ++i) {
    const auto agent = agents_[i];
    if (!agent || !agent->enable) continue;
    lastExecTime_ = engine::Clock::preciseTime();
    engine::Guard("letting a fighter think", [&] { agent->UpdateFrmae(); });  // the others have their turn all the same
    // Five enabled agents have their turns as 0, then 1 and 2, then 3 and 4, each group in a frame
    // of its own.
    if (i % 2 == 0) co_await engine::NextFrame();
  }
  // The pause between two rounds counts from the end of a round, not from its start.
  lastExecTime_ = engine::Clock::preciseTime();
}

}  // namespace Game::Logic::TreeAI
