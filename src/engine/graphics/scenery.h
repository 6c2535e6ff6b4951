#pragma once

#include <memory>
#include <vector>

#include "engine/bounds.h"
#include "engine/matrix.h"

namespace engine {

class Renderer;

/// What cameras may see, and where it stands. It is worked out once for all that draw while one of these lives.
class Scenery {
 public:
  Scenery() { ++users_; }
  Scenery(const Scenery&) = delete;
  ~Scenery() {
    if (--users_ == 0) Forget();
  }

  struct Thing {
    Renderer* renderer;
    int layer;
    bool castsShadows;
    bool mirrored;     // right is left
    Vector3 position;  // of its object
    Matrix place;      // of its mesh
    Bounds bounds;     // in the world
  };

  /// Each enabled renderer, in their order.
  std::shared_ptr<const std::vector<Thing>> things() const;
  /// Whoever moves something or changes its layer between two cameras must call it.
  static void Forget() { things_ = nullptr; }

 private:
  static inline int users_ = 0;
  static inline std::shared_ptr<const std::vector<Thing>> things_;
};

}  // namespace engine
