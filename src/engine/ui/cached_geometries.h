#pragma once

#include <map>
#include <vector>

#include "engine/ui/shape.h"

namespace engine::UI {

/// Lists of geometry that nobody uses any more, sorted by capacity: a panel that opens takes over what another left
/// instead of growing its own, step by step. Main thread only.
class CachedGeometries {
 public:
  static constexpr std::size_t VertsCacheCount = 50;       // capacities of each kind that a trim keeps
  static constexpr std::size_t BetterListCacheCount = 50;  // lists of each capacity that it keeps

  /// The shape gives its lists away and is empty afterwards.
  static void PushToCachedGeometries(Shape& shape) {
    PushToCachedGeometries(shape.points);
    PushToCachedGeometries(shape.uvs);
    PushToCachedGeometries(shape.colors);
    PushToCachedGeometries(shape.placed);
  }
  template <class T>
  static void PushToCachedGeometries(std::vector<T>& list) {
    if (list.capacity() > 0) lists_<T>[list.capacity()].push_back(std::exchange(list, {}));
  }

  /// Makes room for that many vertices in an empty shape.
  static void PullFromCachedGeometries(std::size_t count, Shape& shape) {
    PullFromCachedGeometries(count, shape.points);
    PullFromCachedGeometries(count, shape.placed);
    PullFromCachedGeometries(count, shape.uvs);
    PullFromCachedGeometries(count, shape.colors);
  }
  /// Puts the smallest cached list that is large enough in place of this one. Without any, this one grows.
  template <class T>
  static void PullFromCachedGeometries(std::size_t count, std::vector<T>& list) {
    const auto found = lists_<T>.lower_bound(count);
    if (found == lists_<T>.end()) return list.reserve(std::max<std::size_t>(count, 32));
    list = std::move(found->second.back());
    list.clear();
    found->second.pop_back();
    if (found->second.empty()) lists_<T>.erase(found);
  }

  /// Forgets the smallest of too many lists.
  static void Clear() {
    Trim(lists_<Vector2>);
    Trim(lists_<Vector3>);
    Trim(lists_<Color32>);
    Trim(lists_<Vertex>);
  }
  template <class T>
  static std::size_t count() {
    std::size_t sum = 0;
    for (const auto& [capacity, lists] : lists_<T>) sum += lists.size();
    return sum;
  }

 private:
  template <class T>
  using Lists = std::map<std::size_t, std::vector<std::vector<T>>>;  // by capacity; none is empty

  template <class T>
  static void Trim(Lists<T>& lists) {
    while (lists.size() > VertsCacheCount) lists.erase(lists.begin());
    for (auto& [capacity, equal] : lists) equal.resize(std::min(equal.size(), BetterListCacheCount));
  }

  template <class T>
  static inline Lists<T> lists_;
};

}  // namespace engine::UI
