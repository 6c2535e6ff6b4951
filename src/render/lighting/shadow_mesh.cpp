#include "render/lighting/shadow_mesh.h"

#include "render/lighting/projector_shadow.h"

namespace {

constexpr std::size_t kMostShadows = 16249;  // as many as 65000 vertices can show

}  // namespace

void ShadowMesh::OnCreate() {
  mesh = &quads_;
  castShadows = receiveShadows = false;
}

void ShadowMesh::RegisterGeometry(ProjectorShadow& shadow) {
  if (!shadow.mShadowMaterial) return;
  if (std::exchange(isClear_, false)) shadows_.clear();
  if (!sharedMaterial()) SetSharedMaterial(shadow.mShadowMaterial.get());
  shadows_.emplace_back(&shadow);
}
void ShadowMesh::RemoveShadow(const ProjectorShadow& shadow) {
  const auto found = std::ranges::find_if(shadows_, [&](const auto& each) { return each.get() == &shadow; });
  if (found != shadows_.end()) shadows_.erase(found);
}
void ShadowMesh::ShowShadow(bool show) {
  for (const auto& shadow : shadows_) {
    if (shadow) shadow->object().SetActive(show);
  }
}

void ShadowMesh::CreateGeometry() {
  std::erase_if(shadows_, [](const auto& each) { return !each; });
  isClear_ = true;
  if (shadows_.size() > kMostShadows || (shadows_.empty() && quads_.geometry().vertices.empty())) return;
  engine::Geometry& geometry = quads_.Change();
  geometry.Clear();
  constexpr engine::Vector2 kUv[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  for (const auto& shadow : shadows_) {
    const auto first = static_cast<std::uint32_t>(geometry.vertices.size());
    for (std::size_t i = 0; i < 4; ++i) {
      geometry.vertices.push_back({shadow->QuadPoint()[i], ProjectorShadow::Normal(), kUv[i]});
    }
    for (const std::uint32_t corner : {0, 1, 2, 2, 3, 0}) geometry.parts[0].push_back(first + corner);
  }
}
