#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Game::Common {

/// Names of archives that are damaged in their store, with the MD5 that they should have.
class BrokenFileList {
 public:
  /// Adds the lines "name,md5" of a file, if there is one.
  void Load(const std::string& filePath);
  bool Contains(const std::string& fileName) const { return brokenFiles_.contains(fileName); }
  std::optional<std::string> GetMd5(const std::string& fileName) const;
  void Add(const std::string& fileName, const std::string& md5) { brokenFiles_[fileName] = md5; }
  /// Replaces the file; deletes it when there is nothing to tell. What fails is logged.
  void Flush(const std::string& filePath) const;
  int Count() const { return static_cast<int>(brokenFiles_.size()); }

 private:
  std::unordered_map<std::string, std::string> brokenFiles_;
};

}  // namespace Game::Common
