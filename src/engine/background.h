#pragma once

#include <functional>
#include <stop_token>

namespace engine {

/// Runs long work on a thread of its own. The work owns what it uses, since nobody may be left waiting for it; at the
/// end of the program it is asked to stop and waited for. What it throws is logged.
void RunInBackground(std::function<void(std::stop_token)> work);

}  // namespace engine
