/*
 * Gives scripts the path of a cached replay and empties the cache when the season changes. Both
 * work below one folder in the player's data root, where a marker file holds the season of what is
 * stored.
 */
#include "world/gvg/gvg_helper.h"

#include <filesystem>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/files/file.h"
#include "resources/file_system_path.h"

namespace Game::Logic::Gvg {
namespace {

namespace fs = std::filesystem;

constexpr const char* kMarker = "season";

/// Empty while there is no data folder.
fs::path Folder() {
  const fs::path root = Common::FileSystemPath::dataRootPath;
  // A root that is not absolute counts as no data folder, which keeps remove_all from working
  // relative to the current directory.
  return root.is_absolute() ? root / "gvg" : fs::path();
}

}  // namespace

std::string GvgHelper::GetReplayCachePath(const std::string& warId, int fileId) {
  const fs::path name = warId;
  // The name has to be a single path component: "a/b" fails because its filename is "b". The
  // marker's own name is refused as well, as a war's folder would collide with that file.
  const bool isPlain = !name.empty() && name == name.filename() && name != "." && name != ".." && name != kMarker &&
                       warId.find('\0') == warId.npos;
  if (!isPlain || Folder().empty()) {
    Common::GameDebugLog::LogError("there is no place for a war called " + warId);
    return {};
  }
  return Folder() / name / std::to_string(fileId);
}

void GvgHelper::CheckReplayCache(int seasonId) {
  if (seasonId == CacheSeasonId || Folder().empty()) return;
  try {
    const fs::path marker = Folder() / kMarker;
    const auto known = engine::ReadFile(marker);
    // A marker that is missing or does not hold a number counts as another season.
    if (!known || core::TryParseNumber<int>(*known) != seasonId) {
      fs::remove_all(Folder());  // links in it go, not what they lead to
      fs::create_directories(Folder());
      // Written last, so that the new season is not recorded before the old wars are gone.
      engine::ReplaceFile(marker, std::to_string(seasonId));
    }
    CacheSeasonId = seasonId;
  } catch (const std::exception& failure) {
    Common::GameDebugLog::LogException(failure);
  }
}

}  // namespace Game::Logic::Gvg
