#include "core/data_folder.h"

#include <filesystem>
#include <stdexcept>

#include "engine/device/application.h"
#include "engine/files/file.h"

namespace core {

std::string InDataFolder(const std::string& path) {
  if (const auto inside = engine::PathInFolder(engine::Application::dataPath(), path)) return *inside;
  throw std::invalid_argument("outside the data folder: " + path);
}

std::string InDataFolderOrPackage(const std::string& path) {
  const auto packaged = engine::PathInFolder(engine::Application::packagePath, path);
  return packaged && std::filesystem::path(path).is_absolute() ? *packaged : InDataFolder(path);
}

}  // namespace core
