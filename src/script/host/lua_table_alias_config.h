#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "common/log/game_debug_log.h"

namespace script {

/// Other modules that may stand in for one; which, is said by an index that holds for all.
class LuaTableAliasConfig {
 public:
  /// Keeps the earlier entry, and logs it, when there is one.
  void AddConfig(const std::string& tableName, std::vector<std::string> aliases) {
    if (!aliases_.emplace(tableName, std::move(aliases)).second) {
      Game::Common::GameDebugLog::LogError("duplicated " + tableName);
    }
  }
  /// The name itself when there is no alias for the index.
  const std::string& GetFilePath(const std::string& tableName, int index) const {
    const auto found = aliases_.find(tableName);
    const bool has = found != aliases_.end() && index >= 0 && static_cast<std::size_t>(index) < found->second.size();
    return has ? found->second[static_cast<std::size_t>(index)] : tableName;
  }
  void Clear() { aliases_.clear(); }

 private:
  std::unordered_map<std::string, std::vector<std::string>> aliases_;
};

}  // namespace script
