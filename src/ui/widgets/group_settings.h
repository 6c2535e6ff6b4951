#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Game::Common {

/// How large the atlases and cells of a group are, in pixels, at each level. The atlas manager asks ConfAtlasGroup.
struct GroupSettings {
  int atlasWidth = 0, atlasHeight = 0;
  int iconWidth = 0, iconHeight = 0;

  static inline int Level = 0;  // of all groups

  /// Adds a group. Nothing happens for one that is known.
  static void AddGroup(const std::string& group, std::vector<GroupSettings> settings) {
    Groups().try_emplace(group, std::move(settings));
  }
  /// Returns nothing for a group that lacks the present level.
  static std::optional<GroupSettings> GetGroupSettings(const std::string& group) {
    const auto found = Groups().find(group);
    const auto level = static_cast<std::size_t>(Level);
    if (found == Groups().end() || level >= found->second.size()) return std::nullopt;
    return found->second[level];
  }

 private:
  static std::map<std::string, std::vector<GroupSettings>>& Groups() {
    static std::map<std::string, std::vector<GroupSettings>> groups;
    return groups;
  }
};

}  // namespace Game::Common
