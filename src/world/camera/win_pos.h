#pragma once

#include <string>
#include <vector>

#include "engine/graphics/renderer.h"

namespace Game::Common {

/// The places of the winners, the first one for the best.
class WinPos final : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::Transform>> positions;
  engine::Ptr<engine::Renderer> render;  // what lies on the ground and fades
  float startAlpha = 90, endAlpha = 0;   // of 255

  static void Fields(auto& self, auto&& field) {
    field("positions", self.positions);
    field("render", self.render);
    field("startAlpha", self.startAlpha);
    field("endAlpha", self.endAlpha);
  }
};

/// How far a winner stands from an earlier one: the larger both are, the further.
class PointData final : public engine::Component {
 public:
  float minRadius = 0, maxRadius = 0;      // of both together
  float minDistance = 0, maxDistance = 0;  // for these radii
  int baseIndex = 1;                       // the earlier place, counted from 1

  std::string ToString() const;

  static void Fields(auto& self, auto&& field) {
    field("minRadius", self.minRadius);
    field("maxRadius", self.maxRadius);
    field("minDistance", self.minDistance);
    field("maxDistance", self.maxDistance);
    field("baseIndex", self.baseIndex);
  }
};

}  // namespace Game::Common
