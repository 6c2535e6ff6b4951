#pragma once

#include "resources/assets/load_callbacks.h"

namespace Game::Common {

/// Loads an asset inside the call when all of it is on the device, else as soon as it has arrived.
void LoadPromptly(const std::string& path, LoadComplete onComplete);

}  // namespace Game::Common
