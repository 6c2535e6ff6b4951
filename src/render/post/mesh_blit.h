#pragma once

#include "engine/graphics/camera.h"

/// Draws one mesh alone into a texture, as a camera sees it.
class MeshBlit {
 public:
  /// Clears the texture first. Nothing happens without that pass.
  static void Render(const engine::Mesh& mesh, const engine::Matrix& meshTRS, const engine::Camera& camera,
                     engine::Texture& targetBuffer, engine::Color clearColor, const engine::Material& material,
                     std::size_t pass);
};
