#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Game::Common {

/// Where an asset lies.
struct AssetNameNode {
  std::string name;        // in its archive, below "assets/resources/"
  std::string bundleName;  // of the archive
};

/// Says in which archive each asset lies. The text names an archive, then its assets, each in a line that begins with a
/// tab: path|suffix.
class AssetNameMap {
 public:
  AssetNameMap() = default;
  explicit AssetNameMap(std::string_view text);

  /// Finds an asset by its path in lower case; null when no archive is known to have it.
  const AssetNameNode* Find(const std::string& path) const;
  /// Returns them in alphabetical order.
  std::vector<std::string> PathsBelow(const std::string& folder) const;

 private:
  std::unordered_map<std::string, AssetNameNode> assets_;
};

}  // namespace Game::Common
