/*
 * Collects quads and builds them into a single geometry. CreateGeometry keeps the list but marks
 * it as used up, and the next RegisterGeometry then starts a new one. If nobody registers, the old
 * quads stay listed, so an owner that goes off has to be taken out by RemoveShadow.
 */
#include "render/lighting/shadow_mesh.h"

namespace {

constexpr std::size_t kMostShadows = 16249;  // as many as 65000 vertices can show

}  // namespace

void ShadowMesh::OnCreate() {
  mesh = &quads_;
  castShadows = receiveShadows = false;
}

void ShadowMesh::RegisterGeometry(ShadowQuad shadow) {
  if (!shadow.material) return;
  if (std::exchange(isClear_, false)) shadows_.clear();
  // The first material serves for all quads of this mesh.
  if (!sharedMaterial()) SetSharedMaterial(shadow.material.get());
  shadows_.push_back(std::move(shadow));
}
void ShadowMesh::RemoveShadow(const engine::Component& owner) {
  const auto found = std::ranges::find_if(shadows_, [&](const auto& each) { return each.owner.get() == &owner; });
  if (found != shadows_.end()) shadows_.erase(found);
}
void ShadowMesh::ShowShadow(bool show) {
  for (const ShadowQuad& shadow : shadows_) {
    if (shadow.owner) shadow.owner->object().SetActive(show);
  }
}

void ShadowMesh::CreateGeometry() {
  std::erase_if(shadows_, [](const auto& each) { return !each.owner; });
  isClear_ = true;
  // Too many shadows leave the geometry as it was; with nothing to show and nothing shown before,
  // the change is spared.
  if (shadows_.size() > kMostShadows || (shadows_.empty() && quads_.geometry().vertices.empty())) return;
  engine::Geometry& geometry = quads_.Change();
  geometry.Clear();
  constexpr engine::Vector2 kUv[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  for (const ShadowQuad& shadow : shadows_) {
    const auto first = static_cast<std::uint32_t>(geometry.vertices.size());
    for (std::size_t i = 0; i < 4; ++i) geometry.vertices.push_back({shadow.corners[i], normal, kUv[i]});
    // Two triangles share four vertices: the second quad starts at 4 and gets 4, 5, 6 and 6, 7, 4.
    for (const std::uint32_t corner : {0, 1, 2, 2, 3, 0}) geometry.parts[0].push_back(first + corner);
  }
}
