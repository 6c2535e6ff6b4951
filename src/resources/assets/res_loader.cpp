/*
 * Reads packaged bytes either inside the call or through a binary loader, and turns a failed read
 * into a log line and an empty optional.
 */
#include "resources/assets/res_loader.h"

#include "common/log/game_debug_log.h"
#include "engine/files/packaged_file.h"
#include "resources/web/g_web_loaders.h"

namespace Game::Common {

std::optional<std::string> ResLoader::SyncReadBytesByPath(const std::string& path) {
  if (path.empty()) {
    GameDebugLog::LogError("path is null");
    return std::nullopt;
  }
  try {
    // The exception ends here, so callers need only check the optional.
    return engine::ReadPackagedFile(path);
  } catch (const std::exception&) {
    GameDebugLog::LogError("failed to load path》》" + path);
    return std::nullopt;
  }
}

void ResLoader::ASyncReadBytesByPath(const std::string& path, TakeBytes callback) {
  if (path.empty()) return GameDebugLog::LogError("path is null");
  GBinaryLoader& loader = GBaseLoader::Make<GBinaryLoader>();
  loader.Url = path;
  // The loader is captured by reference because its content is asked for only on completion. Both
  // handlers are added before Load starts.
  loader.OnLoadComplete.Add([callback, &loader](GBaseLoader&) { callback(loader.Content()); });
  loader.OnLoadError.Add([callback, path](GBaseLoader&) {
    GameDebugLog::LogError("failed to load path》》" + path);
    callback(std::nullopt);
  });
  loader.Load();
}

}  // namespace Game::Common
