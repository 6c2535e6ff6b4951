#pragma once

#include <vector>

#include "engine/graphics/gpu.h"

namespace engine {

/// Draws a picture anew only where it has changed: it remembers which shapes were where. For shaders that look at
/// nothing else, without perspective, such as those of shadow maps.
class Retouch {
 public:
  /// Narrows the drawing to the part of its target in which something came, went, moved or changed its shape since the
  /// last call. Nothing is left of it when there is none.
  void Narrow(Drawing& drawing);

 private:
  /// From the lower left corner of the target, in whole pixels.
  struct Area {
    int left = 0, bottom = 0, right = 0, top = 0;

    bool empty() const { return left >= right || bottom >= top; }
    void Add(const Area& other);
    bool Touches(const Area& other) const;
  };
  struct Thing {
    std::uint64_t mesh;  // its content
    std::size_t part;
    Matrix place;
    Area area{};

    static constexpr std::size_t kLook = sizeof(mesh) + sizeof(part) + sizeof(place);  // bytes, up to the area
  };

  static Area AreaOf(const Mesh& mesh, const Matrix& place, const Drawing& drawing);
  /// Around what only one of the lists has.
  static Area Difference(const std::vector<const Thing*>& before, const std::vector<const Thing*>& now);

  void KeepThoseIn(const Area& area, Drawing& drawing) const;

  std::vector<Thing> things_;  // in the order in which they were drawn
  Matrix worldToClip_;
  std::uint64_t target_ = 0;  // its content
  int device_ = 0;
};

}  // namespace engine
