#pragma once

#include <array>

#include "common/log/mono_singleton.h"
#include "render/lighting/shadow_mesh.h"

/// Draws all round shadows, those of a layer at one go. Main thread only.
class ShadowManager final : public Game::Common::MonoSingleton<ShadowManager> {
 public:
  static ShadowManager& Manager() { return GetInstance(); }

  /// Shows one in this frame, on its owner's layer.
  void RegisterGeometry(ShadowQuad shadow);
  void RemoveGeometry(const engine::Component& owner);
  void ShowShadow(bool show);

 private:
  ShadowMesh& CreateShadowMeshForLayer(int layer);

  std::array<engine::Ptr<ShadowMesh>, 32> meshes_;  // by layer; made when first needed
};
