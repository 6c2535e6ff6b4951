#pragma once

#include <string>

namespace core {

/// The full path of something that scripts or servers name; a relative one starts from the data folder. Throws
/// std::invalid_argument when it leads out of that folder.
std::string InDataFolder(const std::string& path);
/// The same for what is only read: it may lie in the package as well.
std::string InDataFolderOrPackage(const std::string& path);

}  // namespace core
