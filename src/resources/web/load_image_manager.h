#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/graphics/texture.h"
#include "engine/scene/routine.h"

namespace Game::Common {

/// Pictures from the web, such as those of players. Each is fetched once and kept: in the folder "pics" of the data
/// folder as long as there is room, and in memory also while somebody shows it. Main thread only.
class LoadImageManager {
 public:
  using Picture = std::shared_ptr<engine::Texture>;

  static LoadImageManager& instance();

  /// Calls back with the picture, which stays while a Ptr reaches it; not at all when it cannot be had.
  engine::Routine LoadImage(std::string url, std::function<void(const Picture&)> loadEnd);
  /// Fetches a picture past the cache; `url` may also begin with "file://". Calls back with false and null after a
  /// failure.
  static engine::Routine DownloadImage(std::string url, std::function<void(bool, Picture)> downloadEnd);
  static void Save2LocalPath(const std::string& url, const engine::Texture& texture);
  /// Makes the folder when it is missing.
  static std::string GetLocalPath();

  std::unordered_map<std::string, Picture> imageDic;  // by address

 private:
  void MakeRoom();
  static std::string FileOf(const std::string& url);
};

}  // namespace Game::Common
