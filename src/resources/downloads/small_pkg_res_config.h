#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Game::Common {

enum class EPkgResPathType : int { Dir = 0, File = 1 };

/// A resource, or a folder of them, that a small package carries.
struct SmallPkgResData {
  struct SamllPkgFileInfo {
    int priority;
    std::filesystem::directory_entry file;
  };

  int id = 0;
  int priority = 0;
  std::string path;  // without extension
  EPkgResPathType pathType = EPkgResPathType::Dir;

  void Set(int newId, int newPriority, const std::string& newPath, EPkgResPathType newType);
};

/// What a small package carries, as a script lists it in "ConfPkgResAndroid".
class SmallPkgResConfig {
 public:
  /// Runs the module and takes the entries whose priority is at most 0. Starts an interpreter when none runs.
  void Init(const std::string& luaScript);
  void Clear() { dataList_.clear(); }
  const std::vector<SmallPkgResData>& dataList() const { return dataList_; }

 private:
  std::vector<SmallPkgResData> dataList_;
};

}  // namespace Game::Common
