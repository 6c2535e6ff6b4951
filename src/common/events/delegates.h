#pragma once

#include <string>

#include "engine/delegate.h"

namespace Game::Common {

using VoidDelegate = engine::Delegate<>;
using BoolDelegate = engine::Delegate<bool>;
using IntValueDelegate = engine::Delegate<int>;
using IntIntDelegate = engine::Delegate<int, int>;
using FloatDelegate = engine::Delegate<float>;
using StringDelegate = engine::Delegate<const std::string&>;

}  // namespace Game::Common
