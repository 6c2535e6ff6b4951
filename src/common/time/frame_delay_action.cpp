#include "common/time/frame_delay_action.h"

namespace Game::Common {

void FrameDelayAction::ExecuteDelayAction(int delayFrame) {
  executeFrame_ = std::int64_t{engine::Clock::frame()} + delayFrame;
  StopAllRoutines();
  StartRoutine(WaitAndRun());
}

engine::Routine FrameDelayAction::WaitAndRun() {
  while (engine::Clock::frame() < executeFrame_) co_await engine::NextFrame();
  const auto actions = m_Action;  // one may change the list, or destroy this component
  for (const auto& action : actions) action();
}

}  // namespace Game::Common
