#include "assets/manifest.h"

#include <unordered_set>

namespace assets {

const std::vector<std::string>& Manifest::DirectDependencies(const std::string& archive) const {
  static const std::vector<std::string> none;
  if (needs_.empty()) {
    for (const auto& entry : entries) {
      if (!entry.empty()) needs_.try_emplace(entry[0], entry.begin() + 1, entry.end());
    }
  }
  const auto found = needs_.find(archive);
  return found == needs_.end() ? none : found->second;
}

std::vector<std::string> Manifest::AllDependencies(const std::string& archive) const {
  std::vector<std::string> all;
  std::unordered_set<std::string> seen{archive};  // a downloaded manifest may lead in circles
  const auto collect = [&](auto& self, const std::string& from) -> void {
    for (const std::string& needed : DirectDependencies(from)) {
      if (!seen.insert(needed).second) continue;
      self(self, needed);
      all.push_back(needed);
    }
  };
  collect(collect, archive);
  return all;
}

}  // namespace assets
