#pragma once

#include <algorithm>
#include <vector>

namespace Game::LocalService {

/// Numbers by the ids of attribute components, ordered by id. Missing ones read as 0. They are doubles, so that what
/// was added and taken back leaves nothing behind.
class CAttrData {
 public:
  struct Entry {
    int id;
    double value;
  };

  void SetAttr(int id, double value) { At(id) = value; }
  float AddAttr(int id, double value) { return static_cast<float>(At(id) += value); }
  float SubAttr(int id, double value) { return AddAttr(id, -value); }
  float GetAttr(int id) const {
    const auto found = From(id);
    return found != entries_.end() && found->id == id ? static_cast<float>(found->value) : 0;
  }
  void Clear() { entries_.clear(); }
  int count() const { return static_cast<int>(entries_.size()); }

  const std::vector<Entry>& AttrDict() const { return entries_; }
  /// The entries from `id` on.
  std::vector<Entry>::const_iterator From(int id) const {
    return std::lower_bound(entries_.begin(), entries_.end(), id, Before);
  }
  template <class Callback>
  void Foreach(Callback&& callback) const {
    for (const Entry& entry : entries_) callback(entry.id, static_cast<float>(entry.value));
  }

 private:
  static bool Before(const Entry& entry, int id) { return entry.id < id; }
  double& At(int id) {
    auto place = std::lower_bound(entries_.begin(), entries_.end(), id, Before);
    if (place == entries_.end() || place->id != id) place = entries_.insert(place, {id, 0});
    return place->value;
  }

  std::vector<Entry> entries_;
};

}  // namespace Game::LocalService
