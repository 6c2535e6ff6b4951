/*
 * Resolves a path against the data folder and rejects results that lie elsewhere.
 */
#include "net/data_folder.h"

#include <filesystem>
#include <stdexcept>

#include "engine/application.h"

namespace Game::Common::Net {

std::string InsideDataFolder(const std::string& path) {
  namespace fs = std::filesystem;
  const fs::path root = fs::weakly_canonical(engine::Application::dataPath());
  // An absolute path replaces the root here and has to pass the same check.
  const fs::path full = fs::weakly_canonical(root / path);
  // Compares whole path elements: with root /a/data, /a/data2/x fails, though a comparison of
  // characters would accept it.
  const auto [end, rest] = std::mismatch(root.begin(), root.end(), full.begin(), full.end());
  if (end != root.end()) throw std::invalid_argument("outside the data folder: " + path);
  return full.string();
}

}  // namespace Game::Common::Net
