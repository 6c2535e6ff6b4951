#pragma once

#include <functional>
#include <stop_token>

namespace engine {

/// Runs long work on a thread of its own. `work` must own everything it uses. At exit it is asked to
/// stop, then joined. What it throws is logged.
void RunInBackground(std::function<void(std::stop_token)> work);

}  // namespace engine
