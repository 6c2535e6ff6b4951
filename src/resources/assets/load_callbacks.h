#pragma once

#include <string>

#include "common/events/delegates.h"

namespace Game::Common {

/// Called once with the path as it was asked for; the asset is null when it could not be had.
using LoadComplete = engine::Delegate<const std::string&, engine::Object*>;
/// From 0 to 1.
using LoadProgress = FloatDelegate;

}  // namespace Game::Common
