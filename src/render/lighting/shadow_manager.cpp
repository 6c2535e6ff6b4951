#include "render/lighting/shadow_manager.h"

#include "render/lighting/projector_shadow.h"

void ShadowManager::RegisterGeometry(ProjectorShadow& shadow) {
  const int layer = shadow.object().layer;
  auto& mesh = meshes_.at(static_cast<std::size_t>(layer));
  if (!mesh) mesh = &CreateShadowMeshForLayer(layer);
  mesh->RegisterGeometry(shadow);
}
ShadowMesh& ShadowManager::CreateShadowMeshForLayer(int layer) {
  engine::SceneObject& made = object().AddChild("ShadowMesh_" + std::to_string(layer));
  made.layer = layer;
  return made.Add<ShadowMesh>();
}

void ShadowManager::RemoveGeometry(const ProjectorShadow& shadow) {
  for (const auto& mesh : meshes_) {
    if (mesh) mesh->RemoveShadow(shadow);
  }
}
void ShadowManager::ShowShadow(bool show) {
  for (const auto& mesh : meshes_) {
    if (mesh) mesh->object().SetActive(show);
  }
  object().SetActive(show);
}
