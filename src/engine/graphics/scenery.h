#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/bounds.h"
#include "engine/matrix.h"
#include "engine/scene/transform.h"

namespace engine {

class Renderer;

/// What cameras may see, and where it stands. It is kept from frame to frame: only what has moved is worked out anew,
/// once for all that draw while one of these lives.
class Scenery {
 public:
  Scenery() { ++users_; }
  Scenery(const Scenery&) = delete;
  ~Scenery() {
    if (--users_ == 0) Forget();
  }

  struct Thing {
    Renderer* renderer;
    std::uint32_t seat;
    int layer = 0;
    bool castsShadows = false, inWorld = false;
    bool mirrored = false;  // right is left
    Vector3 position{};     // of its object
    Matrix place{};         // of its mesh
    Bounds bounds{};        // in the world
  };

  /// Each enabled renderer, in their order.
  std::shared_ptr<const std::vector<Thing>> things() const;
  /// Whoever moves something or changes its layer between two cameras must call it.
  static void Forget() { isFresh_ = false; }
  /// A renderer has come or gone.
  static void LookAgain() { isWhole_ = isFresh_ = false; }

 private:
  /// The place of a renderer's object, or of one above it.
  struct Seat {
    const Transform* transform;
    std::uint32_t above;  // the seat of its parent; none for a root
    bool moved = true;    // since the last look, by itself or with its parent
    Placement placement{};
    Matrix toWorld{};
  };

  static void Collect();
  static void Follow(Seat& seat);
  static void Refresh(Thing& thing);

  static inline int users_ = 0;
  static inline bool isWhole_ = false, isFresh_ = false;
  static inline std::uint32_t regroupings_ = 0;
  static inline std::vector<Seat> seats_;  // parents come first
  static inline std::shared_ptr<std::vector<Thing>> things_ = std::make_shared<std::vector<Thing>>();
};

}  // namespace engine
