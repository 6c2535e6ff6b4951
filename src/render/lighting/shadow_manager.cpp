/*
 * Sorts shadow quads by their owner's layer into one ShadowMesh each, made as a child object when
 * the layer first needs it. Removal asks every mesh, as an owner's layer may have changed since.
 */
#include "render/lighting/shadow_manager.h"

void ShadowManager::RegisterGeometry(ShadowQuad shadow) {
  const int layer = shadow.owner->object().layer;
  // Throws for a layer outside 0 to 31.
  auto& mesh = meshes_.at(static_cast<std::size_t>(layer));
  if (!mesh) mesh = &CreateShadowMeshForLayer(layer);
  mesh->RegisterGeometry(std::move(shadow));
}
ShadowMesh& ShadowManager::CreateShadowMeshForLayer(int layer) {
  engine::SceneObject& made = object().AddChild("ShadowMesh_" + std::to_string(layer));
  made.layer = layer;
  return made.Add<ShadowMesh>();
}

void ShadowManager::RemoveGeometry(const engine::Component& owner) {
  for (const auto& mesh : meshes_) {
    if (mesh) mesh->RemoveShadow(owner);
  }
}
void ShadowManager::ShowShadow(bool show) {
  for (const auto& mesh : meshes_) {
    if (mesh) mesh->object().SetActive(show);
  }
  object().SetActive(show);
}
