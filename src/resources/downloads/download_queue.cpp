/*
 * Keeps files in download order and hands out the next one that still waits. Pop is also what
 * drops entries whose status changed while they were queued. PutFirst leaves the priority alone,
 * so a later Merge may move that item back.
 */
#include "resources/downloads/download_queue.h"

#include <algorithm>
#include <unordered_set>

namespace Game::Common {

void DownloadQueue::Merge(const std::vector<Item>& items) {
  std::unordered_set<Item> known(items_.begin(), items_.end());
  for (const Item& item : items) {
    // New items go in front and so win ties in the stable sort: merging A and B into a queue of C,
    // all of priority 5, gives B, A, C.
    if (known.insert(item).second) items_.push_front(item);
  }
  std::ranges::stable_sort(items_, {}, &FileItem::priority);
}
void DownloadQueue::PutFirst(const Item& item) {
  Remove(item);
  items_.push_front(item);
}
void DownloadQueue::Remove(const Item& item) {
  if (const auto found = std::ranges::find(items_, item); found != items_.end()) items_.erase(found);
}

DownloadQueue::Item DownloadQueue::Pop() {
  while (!items_.empty()) {
    const Item item = std::move(items_.front());
    items_.pop_front();
    if (item->status == LoaderStatus::Waiting) return item;
  }
  return nullptr;
}

bool DownloadQueue::Contains(const Item& item) const {
  return std::ranges::find(items_, item) != items_.end();
}
std::int64_t DownloadQueue::size() const {
  std::int64_t size = 0;
  for (const Item& item : items_) size += item->status == LoaderStatus::Waiting ? item->size : 0;
  return size;
}

}  // namespace Game::Common
