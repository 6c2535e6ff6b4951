/*
 * Hands out places in a file and takes them back, with two indexes of the same gaps: by position
 * to find neighbours, by size to find the best fit. Add and Remove change both together with the
 * sum of unused bytes.
 */
#include "engine/files/free_space.h"

#include <algorithm>

namespace engine {

std::uint64_t FreeSpace::Take(std::uint64_t size) {
  if (size == 0) return 0;  // the file may end before any other place
  const auto best = bySize_.lower_bound({size, 0});
  if (best == bySize_.end()) return std::exchange(end_, end_ + size);
  // A copy, as Remove erases the node behind `best`. With a gap of 30 at 50, Take(20) returns 50
  // and leaves 10 at 70.
  const auto [found, position] = *best;
  Remove(parts_.find(position));
  if (found > size) Add(position + size, found - size);
  return position;
}

void FreeSpace::Give(std::uint64_t position, std::uint64_t size) {
  if (size == 0) return;
  auto next = parts_.lower_bound(position);
  if (next != parts_.end() && next->first == position + size) {
    size += next->second;
    next = Remove(next);
  }
  if (next != parts_.begin()) {
    const auto before = std::prev(next);
    if (before->first + before->second == position) {
      position = before->first;
      size += before->second;
      Remove(before);
    }
  }
  // With the end at 100 and a gap of 20 at 60, Give(80, 20) has merged both by now and moves the
  // end back to 60.
  if (position + size == end_) {
    end_ = position;
  } else {
    Add(position, size);
  }
}

void FreeSpace::Skip(std::uint64_t position, std::uint64_t size) {
  if (position > end_) Add(end_, position - end_);
  end_ = std::max(end_, position + size);
}

void FreeSpace::Add(std::uint64_t position, std::uint64_t size) {
  parts_.emplace(position, size);
  bySize_.emplace(size, position);
  unused_ += size;
}

FreeSpace::Parts::iterator FreeSpace::Remove(Parts::iterator part) {
  bySize_.erase({part->second, part->first});
  unused_ -= part->second;
  return parts_.erase(part);
}

}  // namespace engine
