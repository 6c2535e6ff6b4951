#pragma once

#include <vector>

#include "engine/delegate.h"
#include "engine/scene/component.h"

namespace Game::Common {

/// Runs the actions configured on its object some frames after it is asked to; a new request replaces a waiting one.
class FrameDelayAction : public engine::Component {
 public:
  std::vector<engine::Delegate<>> m_Action;

  /// Runs the actions after so many frames; 0 or less runs them inside the call.
  void ExecuteDelayAction(int delayFrame);

  static void Fields(auto& self, auto&& field) { field("m_Action", self.m_Action); }

 private:
  engine::Routine WaitAndRun();

  std::int64_t executeFrame_ = 0;
};

}  // namespace Game::Common
