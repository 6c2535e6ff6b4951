#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <vector>

#include "engine/scene/transform.h"

// Makes two of a function: one for processors that take 32 bytes at once, one for others. The program finds out as it
// starts, which is too early for the thread sanitizer.
#if defined(__x86_64__) && !defined(__SANITIZE_THREAD__)
#define ENGINE_WIDE [[gnu::target_clones("avx2", "default")]]
#else
#define ENGINE_WIDE
#endif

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
  ENGINE_WIDE bool IsSame() const {
    Block difference{};
    std::uint64_t rest = 0;
    for (std::size_t i = 0; i < places_.size(); ++i) {
      Compare(places_[i], known_[i].data(), difference);
      if constexpr (kBytes > sizeof(Block)) Compare(places_[i] + sizeof(Block), known_[i].data() + sizeof(Block), rest);
    }
    return (difference[0] | difference[1] | difference[2] | difference[3] | rest) == 0;
  }

 private:
  using Bytes = std::array<char, kBytes>;
  using Block [[gnu::vector_size(32)]] = std::uint64_t;

  static_assert(kBytes == 32 || kBytes == 40);

  template <class T>
  static void Compare(const char* place, const char* known, T& difference) {
    T a, b;
    std::memcpy(&a, place, sizeof a);
    std::memcpy(&b, known, sizeof b);
    difference |= a ^ b;
  }
  static Bytes Read(const char* place) {
    Bytes bytes;
    std::memcpy(&bytes, place, kBytes);
    return bytes;
  }

  std::vector<const char*> places_;
  std::vector<Bytes> known_;
};

/// The places of objects, each below its parent.
class Seats {
 public:
  void Add(const Transform& transform) {
    placements_.Add(static_cast<const Placement*>(&transform));
    children_.push_back({&transform, transform.parent()});
  }
  void Clear() {
    placements_.Clear();
    children_.clear();
  }
  bool empty() const { return children_.empty(); }
  /// Nobody has got another parent since they were added.
  void LookAgain() { placements_.LookAgain(); }
  bool IsSame() { return HaveSameParents() && placements_.IsSame(); }

 private:
  struct Child {
    const Transform *transform, *parent;

    bool IsSame() const { return transform->parent() == parent; }
  };

  bool HaveSameParents() {
    if (regroupings_ == Transform::regroupings()) return true;
    if (!std::ranges::all_of(children_, &Child::IsSame)) return false;
    regroupings_ = Transform::regroupings();
    return true;
  }

  Watched<sizeof(Placement)> placements_;
  std::vector<Child> children_;
  std::uint32_t regroupings_ = 0;  // when all were last seen below the same parents
};

}  // namespace engine
