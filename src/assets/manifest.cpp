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
  struct Step {
    const std::string* archive;
    std::size_t next;  // of those that it needs
  };
  std::vector<std::string> all;
  // A downloaded manifest may lead in circles, and further than calls can follow.
  std::unordered_set<std::string> seen{archive};
  std::vector<Step> way{{&archive, 0}};
  while (!way.empty()) {
    Step& last = way.back();
    const std::vector<std::string>& needs = DirectDependencies(*last.archive);
    if (last.next < needs.size()) {
      const std::string& needed = needs[last.next++];
      if (seen.insert(needed).second) way.push_back({&needed, 0});
    } else {
      if (way.size() > 1) all.push_back(*last.archive);
      way.pop_back();
    }
  }
  return all;
}

}  // namespace assets
