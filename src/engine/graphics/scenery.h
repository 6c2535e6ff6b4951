#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/bounds.h"
#include "engine/matrix.h"
#include "engine/object.h"
#include "engine/scene/transform.h"

namespace engine {

class Material;
class Mesh;
class Renderer;

/// What cameras may see, and where it stands. It is kept from frame to frame: only what has moved is worked out anew,
/// once for all that draw while one of these lives.
class Scenery {
 public:
  Scenery() {
    if (users_++ == 0) ForgetOldLooks();
  }
  Scenery(const Scenery&) = delete;
  ~Scenery() {
    if (--users_ == 0) Forget();
  }

  /// What equal things have in common. It keeps nothing in use.
  struct Look {
    Weak<const Mesh> mesh;
    std::vector<Weak<const Material>> materials;  // for each part; further ones draw the last part again
    int sortingOrder;
    bool mirrored;  // right is left
  };
  struct Thing {
    Renderer* renderer;
    std::uint32_t seat;
    std::uint32_t look = 0;  // its number
    int layer = 0;
    bool castsShadows = false, inWorld = false;
    bool mirrored = false;
    Vector3 position{};  // of its object
    Matrix place{};      // of its mesh
    Bounds bounds{};     // in the world
  };

  /// Each enabled renderer, in their order.
  std::shared_ptr<const std::vector<Thing>> things() const;
  /// Of all things. The numbers hold while one of these lives.
  static const std::vector<Look>& looks() { return looks_; }
  /// Returns the number of what the renderer looks like now.
  static std::uint32_t LookOf(const Renderer& renderer, bool mirrored);

  /// Whoever moves something or changes its layer or look between two cameras must call it.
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

  static void ForgetOldLooks();
  static void Collect();
  static std::uint32_t SeatOf(const Transform& transform);
  static void Follow(Seat& seat);
  static void Refresh(Thing& thing);

  static inline int users_ = 0;
  static inline bool isWhole_ = false, isFresh_ = false;
  static inline std::uint32_t regroupings_ = 0;
  static inline std::vector<Seat> seats_;  // parents come first
  static inline std::vector<Look> looks_;
  static inline std::unordered_multimap<const Mesh*, std::uint32_t> known_;  // looks
  static inline std::shared_ptr<std::vector<Thing>> things_ = std::make_shared<std::vector<Thing>>();
};

}  // namespace engine
