#pragma once

#include <unordered_map>
#include <vector>

#include "engine/graphics/gpu.h"

namespace engine {

/// Brings what a camera sees into the order in which it is drawn: by queue and sorting order; where colours blend, the
/// far before the near. Otherwise equal things become neighbours, which the device draws at one go.
class DrawOrder {
 public:
  static constexpr int kFirstBlended = 2501;  // queue

  /// Takes all passes of a part, whose place must stay where it is. The near are added first: what they hide costs
  /// nothing then.
  void Add(const Draw& part, int sortingOrder, float distance, const Matrix& place);
  void Finish(std::vector<Draw>& opaque, std::vector<Draw>& blended) const;

 private:
  /// What differs only in its place.
  struct Batch {
    Draw draw;
    int queue, sortingOrder;
    float nearness;    // 0 for all that hides what is behind it
    std::size_t kind;  // the first batch with that look
    std::size_t first, last;
  };
  struct Member {
    const Matrix* place;
    std::size_t next;
  };
  struct Look {
    const Material* material;
    const Mesh* mesh;
    std::size_t part;
    int sortingOrder;
    friend bool operator==(const Look&, const Look&) = default;
  };
  struct LookHash {
    std::size_t operator()(const Look& look) const {
      const auto number = [](const void* pointer) { return reinterpret_cast<std::size_t>(pointer) >> 4; };
      return number(look.material) * 31 + number(look.mesh) + look.part;
    }
  };

  std::vector<Batch> batches_;
  std::vector<Member> members_;
  std::unordered_map<Look, std::size_t, LookHash> kinds_;
};

}  // namespace engine
