#pragma once

#include <string>
#include <vector>

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// Addresses of one type that a run of the game has used, each once.
struct SmallApkResLog {
  std::string resType;
  std::vector<std::string> resList;

  void Add(const std::string& resName) {
    if (!Contains(resName)) resList.push_back(resName);
  }
  bool Contains(const std::string& resName) const { return std::ranges::find(resList, resName) != resList.end(); }

  static void Fields(auto& self, auto&& field) {
    field("resType", self.resType);
    field("resList", self.resList);
  }
};

/// Tells which resources a small package needs.
class SmallApkResLogController : public MonoSingleton<SmallApkResLogController> {
 public:
  std::vector<SmallApkResLog> logList;

  void AddSmallApkResLog(const std::string& type, const std::string& url);
};

class SmallApkResLogManager : public MonoSingleton<SmallApkResLogManager> {
 public:
  /// Writes what was recorded to "SmallApkLogRes.txt" in the data folder.
  void Save();
};

}  // namespace Game::Common
