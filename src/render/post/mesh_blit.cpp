/*
 * Draws all parts of a mesh with one pass of a material into a texture that is cleared first, with
 * the matrices of a given camera but without changing that camera.
 */
#include "render/post/mesh_blit.h"

#include "engine/graphics/gpu.h"

void MeshBlit::Render(const engine::Mesh& mesh, const engine::Matrix& meshTRS, const engine::Camera& camera,
                      engine::Texture& targetBuffer, engine::Color clearColor, const engine::Material& material,
                      std::size_t pass) {
  if (!material.shader || pass >= material.shader->passes.size()) return;
  engine::Drawing drawing(targetBuffer);
  drawing.clearColor = drawing.clearDepth = true;
  drawing.background = clearColor;
  // The right factor works first: world to camera, then the projection.
  drawing.worldToClip = camera.projection() * camera.worldToCamera();
  for (std::size_t part = 0; part < mesh.geometry().parts.size(); ++part) {
    drawing.Add({&mesh, &material, material.shader.get(), part, pass}, meshTRS);
  }
  engine::Gpu::Play(drawing);
}
