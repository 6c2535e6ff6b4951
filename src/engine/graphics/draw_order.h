#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/graphics/gpu.h"
#include "engine/graphics/scenery.h"

namespace engine {

/// Brings what a camera sees into the order in which it is drawn: by queue and sorting order; where colours blend, the
/// far before the near. Otherwise the near come first, since what they hide costs nothing then, and equal things are
/// drawn at one go.
class DrawOrder {
 public:
  /// `replacement` draws instead of the materials' own shaders, if there is one, and then only those of a type, if that
  /// is not empty.
  DrawOrder(const Shader* replacement, const std::string& replacedType)
      : replacement_(replacement), replacedType_(replacedType) {}

  /// The thing must stay where it is.
  void Add(const Scenery::Thing& thing, float distance);
  /// The places go into the drawing, and the draws where they are wanted.
  void Finish(Drawing& drawing, std::vector<Draw>& opaque, std::vector<Draw>& blended) const;

 private:
  static constexpr int kFirstBlended = 2501;  // queue
  static constexpr std::uint32_t kNone = ~0u;

  struct Look {
    const Mesh* mesh;
    const Material* material;
    std::uint32_t part;
    int sortingOrder;
    bool mirrored;
    friend bool operator==(const Look&, const Look&) = default;
  };
  /// Equal things, which differ only in their place.
  struct Kind {
    Look look;
    const Shader* shader;  // null when it is not drawn
    std::int64_t rank;     // by queue and sorting order
    bool blends;
    float distance = 0;                          // of the nearest, where nothing blends
    std::uint32_t first = kNone, last = kNone;  // of those members
  };
  struct Member {
    const Matrix* place;
    std::uint32_t next;
  };
  /// One whose colours blend with those behind it.
  struct Single {
    std::int64_t rank;
    float distance;
    std::uint32_t kind;
    const Matrix* place;
  };

  std::uint32_t KindOf(const Look& look);
  std::uint32_t& SlotOf(const Look& look);
  const Shader* ShaderFor(const Look& look) const;
  static void AddPasses(const Kind& kind, std::size_t first, std::size_t count, std::vector<Draw>& draws);

  const Shader* const replacement_;
  const std::string& replacedType_;
  std::vector<Kind> kinds_;
  std::vector<Member> members_;
  std::vector<Single> singles_;
  std::vector<std::uint32_t> table_ = std::vector(512, kNone);  // of kinds, by a hash of their look
};

}  // namespace engine
