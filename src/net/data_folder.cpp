#include "net/data_folder.h"

#include <filesystem>

#include "engine/application.h"

namespace Game::Common::Net {

std::optional<std::string> InsideDataFolder(const std::string& path) {
  namespace fs = std::filesystem;
  const fs::path root = fs::weakly_canonical(engine::Application::dataPath());
  const fs::path full = fs::weakly_canonical(root / path);
  const auto [end, rest] = std::mismatch(root.begin(), root.end(), full.begin(), full.end());
  return end == root.end() ? std::optional(full.string()) : std::nullopt;
}

}  // namespace Game::Common::Net
