#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <vector>

#include "engine/scene/transform.h"

namespace engine {

/// Pieces of memory, each so many bytes long, that anybody may write to, and what they held when somebody looked.
/// Physics asks before each step whether all is still the same, so no piece costs a branch.
template <std::size_t kBytes>
class Watched {
 public:
  void Add(const void* place) {
    places_.push_back(static_cast<const char*>(place));
    known_.push_back(Read(places_.back()));
  }
  void Clear() {
    places_.clear();
    known_.clear();
  }
  std::size_t size() const { return places_.size(); }

  void LookAgain() { std::ranges::transform(places_, known_.begin(), Read); }
  bool IsSame() const {
    Block difference{};
    for (std::size_t i = 0; i < places_.size(); ++i) {
      const Blocks now = Read(places_[i]);
      for (std::size_t k = 0; k < now.size(); ++k) difference |= now[k] ^ known_[i][k];
    }
    return (difference[0] | difference[1]) == 0;
  }

 private:
  using Block [[gnu::vector_size(16)]] = std::uint64_t;  // what a processor compares at once
  using Blocks = std::array<Block, (kBytes + sizeof(Block) - 1) / sizeof(Block)>;

  static Blocks Read(const char* place) {
    Blocks blocks;
    for (std::size_t k = 0; k < blocks.size(); ++k) {
      const std::size_t at = std::min(k * sizeof(Block), kBytes - sizeof(Block));  // the last may overlap another
      std::memcpy(&blocks[k], place + at, sizeof(Block));
    }
    return blocks;
  }

  std::vector<const char*> places_;
  std::vector<Blocks> known_;
};

/// The places of objects, each below its parent.
class Seats {
 public:
  void Add(const Transform& transform) {
    places_.Add(&transform.localPosition);  // and the scale and rotation behind it
    parents_.push_back({&transform, transform.parent()});
  }
  void Clear() {
    places_.Clear();
    parents_.clear();
  }
  bool empty() const { return parents_.empty(); }
  /// Nobody has got another parent since they were added.
  void LookAgain() { places_.LookAgain(); }
  bool IsSame() const {
    return std::ranges::all_of(parents_, [](const Child& each) { return each.transform->parent() == each.parent; }) &&
           places_.IsSame();
  }

 private:
  struct Child {
    const Transform *transform, *parent;
  };

  Watched<sizeof(Vector3) * 2 + sizeof(Quaternion)> places_;
  std::vector<Child> parents_;
};

}  // namespace engine
