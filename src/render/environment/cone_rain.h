#pragma once

#include "engine/graphics/renderer.h"

/// Fills the renderer beside it with points around the eye, which its shader lets fall as drops or flakes, and
/// remembers its material.
class ConeRain final : public engine::Component {
 public:
  int drops = 0;  // at most; a vertex's blue says from which strength on its drop is there

  engine::Material* material() const { return material_.get(); }

  void OnStart() override;

  static void Fields(auto& self, auto&& field) { field("drops", self.drops); }

 private:
  engine::Ptr<engine::Material> material_;
  engine::Mesh mesh_;
};
