/*
 * Parses the list of archives once into a hash map by asset path, which then answers single
 * lookups and searches by folder.
 */
#include "resources/assets/asset_name_map.h"

#include <algorithm>

namespace Game::Common {

AssetNameMap::AssetNameMap(std::string_view text) {
  std::string_view bundle;
  while (!text.empty()) {
    std::string_view line = text.substr(0, text.find('\n'));
    // The last line may lack a line break, hence the limit.
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    if (line.ends_with('\r')) line.remove_suffix(1);
    if (line.empty()) continue;
    if (!line.starts_with('\t')) {
      bundle = line;
      continue;
    }
    line.remove_prefix(1);
    if (std::ranges::count(line, '|') != 1) continue;
    const std::size_t end = line.find('|');
    std::string path(line.substr(0, end));
    std::string name = path + std::string(line.substr(end + 1));
    // Under the line "ui/a", a line with a tab and "ui/login|.prefab" maps "ui/login" to
    // "ui/login.prefab" in "ui/a". A repeated path replaces the earlier entry.
    assets_.insert_or_assign(std::move(path), AssetNameNode{std::move(name), std::string(bundle)});
  }
}

const AssetNameNode* AssetNameMap::Find(const std::string& path) const {
  const auto found = assets_.find(path);
  return found == assets_.end() ? nullptr : &found->second;
}

std::vector<std::string> AssetNameMap::PathsBelow(const std::string& folder) const {
  // The slash keeps "ui/log" from matching "ui/login/x"; an empty folder matches every path.
  const std::string start = folder.empty() || folder.ends_with('/') ? folder : folder + "/";
  std::vector<std::string> paths;
  for (const auto& [path, place] : assets_) {
    if (path.starts_with(start)) paths.push_back(path);
  }
  std::ranges::sort(paths);
  return paths;
}

}  // namespace Game::Common
