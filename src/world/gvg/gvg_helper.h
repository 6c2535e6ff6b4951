#pragma once

#include <string>

namespace Game::Logic::Gvg {

/// Where scripts keep the wars that they have fetched, in the player's data folder: one folder for each war, all of one
/// season.
class GvgHelper {
 public:
  /// Makes nothing. Empty, with an error, for a name that would lead elsewhere.
  static std::string GetReplayCachePath(const std::string& warId, int fileId);
  /// Deletes the wars of other seasons. What fails is logged, and tried again with the next call.
  static void CheckReplayCache(int seasonId);

  static inline int CacheSeasonId = -1;  // that of the wars there, once it is known
};

}  // namespace Game::Logic::Gvg
