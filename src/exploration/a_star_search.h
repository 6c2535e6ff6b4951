#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "exploration/hex_grid.h"

namespace Game::Logic::Exploration {

/// Hands out what has the smallest priority; among equals what came first.
template <class T>
class PriorityQueue {
 public:
  std::size_t Count() const { return elements_.size(); }
  void Enqueue(T item, std::int64_t priority) {
    elements_.push_back({priority, order_++, std::move(item)});
    std::ranges::push_heap(elements_, IsLater());
  }
  /// Removes the smallest and returns it. The queue must not be empty.
  T Dequeue() {
    std::ranges::pop_heap(elements_, IsLater());
    T item = std::move(elements_.back().item);
    elements_.pop_back();
    return item;
  }

 private:
  struct Element {
    std::int64_t priority;
    std::uint64_t order;
    T item;
  };
  struct IsLater {
    bool operator()(const Element& a, const Element& b) const {
      return a.priority != b.priority ? a.priority > b.priority : a.order > b.order;
    }
  };

  std::vector<Element> elements_;  // a heap
  std::uint64_t order_ = 0;
};

/// Finds a shortest path on the grid as it is now. Among several it is the one whose steps come first in HexGrid::DIRS,
/// as far as the search meets them in that order. Where it starts need not be a place to walk on.
class AStarSearch {
 public:
  AStarSearch(const HexGrid& graph, Location start, Location goal);

  /// Returns the way from the first step to the goal; empty when there is none, and for the way to where one is.
  /// Nothing for a goal that is blocked.
  const std::optional<std::vector<Location>>& GetPath() const { return path_; }
  static int Heuristic(Location a, Location b) { return Location::GetDistance(a, b); }

 private:
  std::optional<std::vector<Location>> path_;
};

}  // namespace Game::Logic::Exploration
