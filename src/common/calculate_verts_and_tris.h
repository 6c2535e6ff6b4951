#pragma once

#include "engine/scene/component.h"

namespace Game::Utility {

/// Shows testers how much the meshes of the scene hold, counted anew once a second.
class CalculateVertsAndTris : public engine::Component {
 public:
  float f_UpdateInterval = 1;  // seconds
  float f_LastInterval = 0;    // real time of the last count
  static inline int verts = 0, tris = 0;

  void OnStart() override;
  void OnUpdate() override;
  void OnGui() override;

  /// Counts each mesh for its own object and for each one above it.
  void GetAllObjects();

  static void Fields(auto& self, auto&& field) { field("f_UpdateInterval", self.f_UpdateInterval); }
};

}  // namespace Game::Utility
