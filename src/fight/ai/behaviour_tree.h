#pragma once

#include <functional>
#include <vector>

namespace Game::Logic::TreeAI {

enum class EBTStatus { BT_SUCCESS, BT_FAILURE, BT_RUNNING };

/// A tree of decisions is a function that is called for each step and says how it went:
///
///   Forever(Sequence({[&] { return FindFood(); }, [&] { return GoThere(); }, Wait(2), [&] { return Eat(); }}))
///
/// A node keeps how far it has come, so that a step goes on with what is running. A tree begins anew when it is built
/// anew.
using Node = std::function<EBTStatus()>;

/// Carries out one after the other until one fails.
Node Sequence(std::vector<Node> steps);
/// Begins again when the child has ended, with the next step.
Node Forever(Node child);
/// The same, until the child succeeds.
Node UntilSuccess(Node child);
/// Waits so many seconds of game time.
Node Wait(float seconds);
/// Succeeds when the answer is yes.
Node Condition(std::function<bool()> question);

}  // namespace Game::Logic::TreeAI
