#pragma once

#include <string>

namespace Game::Common::Net {

/// The full path. Throws std::invalid_argument when it leaves the data folder, symbolic links resolved.
std::string InsideDataFolder(const std::string& path);

}  // namespace Game::Common::Net
