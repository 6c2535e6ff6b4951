#pragma once

#include <array>
#include <vector>

#include "engine/graphics/renderer.h"

/// What ProjectorShadow has found for one round shadow.
struct ShadowQuad {
  engine::Ptr<engine::Component> owner;
  std::array<engine::Vector3, 4> corners;  // in the world, clockwise from above
  engine::Ptr<engine::Material> material;
};

/// The round shadows of a layer, as one mesh. Each frame shows those that registered in it; when none did, the last
/// ones stay.
class ShadowMesh final : public engine::Renderer {
 public:
  static inline engine::Vector3 normal = engine::kUp;  // of the ground that was found last, under any of them

  void RegisterGeometry(ShadowQuad shadow);
  void RemoveShadow(const engine::Component& owner);
  /// Shows or hides the objects of the shadows themselves.
  void ShowShadow(bool show);

  void OnCreate() override;
  void OnLateUpdate() override { CreateGeometry(); }
  bool inWorld() const override { return true; }

 private:
  void CreateGeometry();

  std::vector<ShadowQuad> shadows_;
  bool isClear_ = true;  // the next one that registers begins a new list
  engine::Mesh quads_;
};
