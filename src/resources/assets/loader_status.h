#pragma once

#include <cstdint>

namespace Game::Common {

/// How urgent a load is; a smaller number is more urgent.
enum class EPriorityLevel : std::uint8_t { NONE = 0, Urgent = 1, High = 2, Medium = 3, Low = 4, MAX = 99 };

/// The state of an asset's loader, or of a file that can be downloaded.
enum class LoaderStatus : int { None = 0, Inited = 1, Waiting = 2, Loading = 3, Done = 4, Error = 5, Cancel = 6 };

}  // namespace Game::Common
