#include "resources/res_loader.h"

#include "core/game_debug_log.h"
#include "engine/packaged_file.h"

namespace Game::Common {

std::optional<std::string> ResLoader::SyncReadBytesByPath(const std::string& path) {
  if (path.empty()) {
    GameDebugLog::LogError("path is null");
    return std::nullopt;
  }
  try {
    return engine::ReadPackagedFile(path);
  } catch (const std::exception&) {
    GameDebugLog::LogError("failed to load path》》" + path);
    return std::nullopt;
  }
}

}  // namespace Game::Common
