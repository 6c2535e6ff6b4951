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
  /// is not empty. So many will be added.
  DrawOrder(const Shader* replacement, const std::string& replacedType, std::size_t count)
      : replacement_(replacement), replacedType_(replacedType) {
    members_.reserve(count);
    used_.reserve(count);
  }

  /// One of the scenery's looks. The place must stay where it is.
  void Add(std::uint32_t look, float distance, const Matrix& place) {
    Group& group = groups_[look];
    const auto member = static_cast<std::uint32_t>(members_.size());
    if (group.first == kNone) {
      group.first = member;
      group.distance = distance;
      used_.push_back(look);
    } else {
      members_[group.last].next = member;
      group.distance = std::min(group.distance, distance);
    }
    group.last = member;
    members_.push_back({&place, distance, kNone});
  }
  /// The places go into the drawing, and the draws where they are wanted.
  void Finish(Drawing& drawing, std::vector<Draw>& opaque, std::vector<Draw>& blended);

 private:
  static constexpr int kFirstBlended = 2501;  // queue
  static constexpr std::uint32_t kNone = ~0u;

  /// Things that look alike.
  struct Group {
    float distance = 0;                         // of the nearest
    std::uint32_t first = kNone, last = kNone;  // members
    std::size_t places = 0, count = 0;          // in the drawing, once they are there
  };
  struct Member {
    const Matrix* place;
    float distance;
    std::uint32_t next;
  };
  struct Part {
    std::uint32_t group;
    Draw draw;  // its first pass, and no places yet
  };
  /// What is drawn together: a part of a whole group, or of one member if its colours blend with those behind it.
  struct Step {
    std::int64_t rank;  // by queue and sorting order
    float distance;     // less than nothing for what blends
    std::uint32_t part;
    const Matrix* place;  // null for the whole group

    friend bool operator<(const Step& a, const Step& b) {
      if (a.rank != b.rank) return a.rank < b.rank;
      if (a.distance != b.distance) return a.distance < b.distance;
      return a.part != b.part ? a.part < b.part : a.place < b.place;
    }
  };

  const Shader* ShaderFor(const Material& material) const;
  void AddParts(std::uint32_t group);
  /// Where the group's places are in the drawing.
  const Group& Place(std::uint32_t group, std::vector<Matrix>& places);

  const Shader* const replacement_;
  const std::string& replacedType_;
  std::vector<Group> groups_ = std::vector<Group>(Scenery::looks().size());
  std::vector<std::uint32_t> used_;  // groups
  std::vector<Member> members_;
  std::vector<Part> parts_;
  std::vector<Step> opaque_, blended_;
};

}  // namespace engine
