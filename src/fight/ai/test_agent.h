#pragma once

#include "fight/ai/base_agent.h"

namespace Game::Logic::TreeAI {

/// Walks about at random, to try out trees.
class TestAgent final : public BaseAgent {
 public:
  EBTStatus Walk();
  EBTStatus TryUseSkill() { return EBTStatus::BT_SUCCESS; }

  void OnCreate() override;

 protected:
  Node Grow(std::string_view tree) override;
};

}  // namespace Game::Logic::TreeAI
