/*
 * Builds the nodes of behaviour trees as closures that carry their own progress, so that a step
 * resumes where the last one stopped.
 */
#include "fight/ai/behaviour_tree.h"

#include <optional>

#include "engine/clock.h"

namespace Game::Logic::TreeAI {

using enum EBTStatus;

Node Sequence(std::vector<Node> steps) {
  return [steps = std::move(steps), at = std::size_t{0}]() mutable {
    // A step that succeeds leads to the next within the same call; a running one ends the call and
    // keeps its place.
    for (; at < steps.size(); ++at) {
      const EBTStatus status = steps[at]();
      if (status == BT_RUNNING) return BT_RUNNING;
      if (status == BT_FAILURE) {
        at = 0;
        return BT_FAILURE;
      }
    }
    at = 0;
    return BT_SUCCESS;
  };
}

Node Forever(Node child) {
  return [child = std::move(child)] {
    child();
    return BT_RUNNING;
  };
}

Node UntilSuccess(Node child) {
  return [child = std::move(child)] { return child() == BT_SUCCESS ? BT_SUCCESS : BT_RUNNING; };
}

Node Wait(float seconds) {
  return [seconds, end = std::optional<double>()]() mutable {
    const double now = engine::Clock::preciseTime();
    // The time runs from the first call, not from the building of the tree.
    if (!end) end = now + seconds;
    if (now < *end) return BT_RUNNING;
    end.reset();
    return BT_SUCCESS;
  };
}

Node Condition(std::function<bool()> question) {
  return [question = std::move(question)] { return question() ? BT_SUCCESS : BT_FAILURE; };
}

}  // namespace Game::Logic::TreeAI
