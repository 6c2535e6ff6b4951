#pragma once

#include <string>
#include <vector>

#include "engine/graphics/gpu.h"

namespace engine {

class Renderer;

/// Brings what a camera sees into the order in which it is drawn: by queue and sorting order; where colours blend, the
/// far before the near. Otherwise equal things become neighbours, which the device draws at one go.
class DrawOrder {
 public:
  /// `replacement` draws instead of the materials' own shaders, if there is one, and then only those of a type, if that
  /// is not empty.
  DrawOrder(const Shader* replacement, const std::string& replacedType)
      : replacement_(replacement), replacedType_(replacedType) {}

  /// The near come first: what they hide costs nothing then. The place must stay where it is.
  void Add(const Renderer& renderer, float distance, const Matrix& place);
  void Finish(std::vector<Draw>& opaque, std::vector<Draw>& blended) const;

 private:
  static constexpr int kFirstBlended = 2501;  // queue
  static constexpr std::size_t kNone = ~std::size_t{0};

  struct Look {
    const Mesh* mesh;
    std::size_t part;
    const Material* material;
    int sortingOrder;
    friend bool operator==(const Look&, const Look&) = default;
  };
  /// What differs only in its place.
  struct Batch {
    Look look;
    const Shader* shader;  // null when it is not drawn
    int queue;
    std::size_t kind;                      // the first batch with that look
    float nearness = 0;                    // for all that hides what is behind it
    std::size_t first = kNone, last = {};  // members
  };
  struct Member {
    const Matrix* place;
    std::size_t next;
  };

  std::size_t KindOf(const Look& look);
  std::size_t& SlotOf(const Look& look);
  const Shader* ShaderFor(const Look& look) const;

  const Shader* const replacement_;
  const std::string& replacedType_;
  std::vector<Batch> batches_;
  std::vector<Member> members_;
  std::vector<std::size_t> kinds_ = std::vector(512, kNone);  // a hash table
};

}  // namespace engine
