#pragma once

#include <array>

#include "common/log/mono_singleton.h"
#include "render/lighting/shadow_mesh.h"

/// Draws all round shadows, those of a layer at one go. Main thread only.
class ShadowManager final : public Game::Common::MonoSingleton<ShadowManager> {
 public:
  /// For this frame.
  void RegisterGeometry(ProjectorShadow& shadow);
  void RemoveGeometry(const ProjectorShadow& shadow);
  void ShowShadow(bool show);

 private:
  ShadowMesh& CreateShadowMeshForLayer(int layer);

  std::array<engine::Ptr<ShadowMesh>, 32> meshes_;  // by layer; made when first needed
};
