#pragma once

#include <optional>
#include <string>

namespace Game::Common::Net {

/// The full path when it lies inside the data folder, symbolic links resolved; else nothing.
std::optional<std::string> InsideDataFolder(const std::string& path);

}  // namespace Game::Common::Net
