#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <utility>

namespace engine {

/// The unused parts of a file, and its end. Neighbouring parts become one.
class FreeSpace {
 public:
  /// Allocates `size` bytes and returns their position: the smallest gap that fits, else the end.
  std::uint64_t Take(std::uint64_t size);
  void Give(std::uint64_t position, std::uint64_t size);
  /// Marks a part as used. Call it in ascending order, before anything is allocated.
  void Skip(std::uint64_t position, std::uint64_t size);

  /// Where the used part of the file ends.
  std::uint64_t end() const { return end_; }
  /// How much of it is unused.
  std::uint64_t unused() const { return unused_; }

 private:
  using Parts = std::map<std::uint64_t, std::uint64_t>;  // position to size

  void Add(std::uint64_t position, std::uint64_t size);
  Parts::iterator Remove(Parts::iterator part);

  Parts parts_;
  std::set<std::pair<std::uint64_t, std::uint64_t>> bySize_;  // the same parts as (size, position)
  std::uint64_t end_ = 0;
  std::uint64_t unused_ = 0;
};

}  // namespace engine
