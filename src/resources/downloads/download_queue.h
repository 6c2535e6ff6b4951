#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "resources/downloads/file_list.h"

namespace Game::Common {

/// Files that wait for their download, the next one at the front. Main thread only.
class DownloadQueue {
 public:
  using Item = FileList::Item;

  void Add(const Item& item) { items_.push_back(item); }
  /// Adds those that are not there yet, and sorts all by their priority.
  void Merge(const std::vector<Item>& items);
  /// Makes it the next one.
  void PutFirst(const Item& item);
  /// Removes the first such entry, if there is one.
  void Remove(const Item& item);
  void Clear() { items_.clear(); }
  /// Takes the next one out; null when there is none. What is on the way or present meanwhile is passed over.
  Item Pop();

  const std::deque<Item>& items() const { return items_; }
  bool Contains(const Item& item) const;
  std::int64_t size() const;  // bytes of those that wait

 private:
  std::deque<Item> items_;
};

}  // namespace Game::Common
