#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Game::Logic::Exploration {

/// How far the camera of a map may go, and what it carries.
struct MapConfigData {
  engine::Vector2 XEdge, ZEdge;  // least and most, in the world
  std::string CameraEffectName;  // may be empty

  static void Fields(auto& self, auto&& field) {
    field("XEdge", self.XEdge);
    field("ZEdge", self.ZEdge);
    field("CameraEffectName", self.CameraEffectName);
  }
};

/// The same on the drawer of a map's scene.
class JourneyMapConfig final : public engine::Component, public MapConfigData {
 public:
  static void Fields(auto& self, auto&& field) { MapConfigData::Fields(self, field); }
};

}  // namespace Game::Logic::Exploration
