/*
 * Joins meshes so that fewer of them have to be drawn. CombineSceneMesh prepares the active scene:
 * it drops details on low quality, turns shadows off and lets MeshBatchUtil join small meshes that
 * share a material. MergeMesh serves callers that choose the meshes and the target themselves.
 * Positions are baked into the joined vertices, so a part can no longer move on its own.
 */
#include "render/quality/mesh_batch.h"

#include <map>

#include "assets/packaged.h"
#include "common/objects/object_common.h"
#include "engine/scene/scene.h"
#include "render/quality/game_quality_base.h"
#include "resources/assets/asset_manager.h"

using engine::Matrix;
using engine::Mesh;
using engine::Renderer;
using engine::SceneObject;

namespace {

constexpr std::size_t kMostVertices = 1000;  // of a mesh that is worth joining

/// One large mesh in place of many.
class Batch final : public Renderer {
 public:
  // The mesh is a member, so it lives exactly as long as the batch that draws it.
  void OnCreate() override { mesh = &joined_; }

 private:
  Mesh joined_;
};

// The exact type is asked for, which leaves out derived classes such as Batch, so an earlier
// result is not joined again. One material and one part are required because a batch draws with a
// single material. A mesh of exactly 1000 vertices still counts as small.
bool IsSmall(const Renderer& renderer) {
  return renderer.activeAndEnabled() && typeid(renderer) == typeid(Renderer) && renderer.mesh &&
         renderer.sharedMaterials().size() == 1 && renderer.mesh->geometry().parts.size() == 1 &&
         !renderer.mesh->geometry().vertices.empty() && renderer.mesh->geometry().vertices.size() <= kMostVertices;
}

}  // namespace

void MeshBatchUtil::CombineMesh(SceneObject* root) {
  if (!root) return;
  std::map<engine::Material*, std::vector<Renderer*>> byMaterial;
  for (Renderer* renderer : root->GetAllBelow<Renderer>(false)) {
    if (IsSmall(*renderer)) byMaterial[renderer->sharedMaterial()].push_back(renderer);
  }
  // The batch hangs below the root, so places in the world must be turned into places relative to
  // it. With an unrotated, unscaled root at x = 100, a part at x = 103 lands at x = 3.
  const Matrix toRoot = Matrix::LocalToWorld(root->transform()).Inverse();
  for (const auto& [material, renderers] : byMaterial) {
    // A lone renderer would gain nothing and goes on drawing itself.
    if (renderers.size() < 2) continue;
    Batch& batch = root->AddChild("batch").Add<Batch>();
    // Layer and shadow flags come from the first renderer and then hold for the whole group.
    batch.object().layer = renderers[0]->object().layer;
    batch.castShadows = renderers[0]->castShadows;
    batch.receiveShadows = renderers[0]->receiveShadows;
    batch.SetSharedMaterial(material);
    for (Renderer* renderer : renderers) {
      batch.mesh->Change().Add(renderer->mesh->geometry(), toRoot * renderer->place());
      // Otherwise the part would be drawn twice. Being disabled, it also fails IsSmall in a later
      // run.
      renderer->SetEnabled(false);
    }
  }
}

// Entries that are null or have no mesh are skipped; if none is left, the target ends up empty.
Mesh& MergeMesh::CombineMeshs(const Renderers& filters, Mesh& target) {
  engine::Geometry joined;
  for (const auto& filter : filters) {
    if (filter && filter->mesh) joined.Add(filter->mesh->geometry(), filter->place());
  }
  target.Change() = std::move(joined);  // which may have been one of them
  return target;
}
std::unique_ptr<Mesh> MergeMesh::CombineMeshs(const Renderers& filters) {
  auto joined = std::make_unique<Mesh>();
  CombineMeshs(filters, *joined);
  return joined;
}
Mesh& MergeMesh::CombineMeshs(Renderer& filter, Mesh& target) {
  return CombineMeshs(Renderers{&filter}, target);
}
void MergeMesh::CombineMeshs(SceneObject& newMesh, SceneObject& combineMesh) {
  // Needs a renderer that already has a mesh, since that mesh is overwritten in place; otherwise
  // nothing happens.
  auto* const target = newMesh.Get<Renderer>();
  if (!target || !target->mesh) return;
  Renderers filters;
  for (Renderer* each : Game::Common::FinderUtil::GetAllComponents<Renderer>(combineMesh)) filters.emplace_back(each);
  CombineMeshs(filters, *target->mesh);
}

void ApplicationOptimization::ErgodicNode(const engine::Transform& transform) {
  if (auto* const renderer = transform.object().Get<Renderer>())
    renderer->castShadows = renderer->receiveShadows = false;
  for (std::size_t i = 0; i < transform.childCount(); ++i) ErgodicNode(transform.child(i));
}

void ApplicationOptimization::CombineSceneMesh() {
  const std::string& path = assets::activeScene();
  // Keeps what follows the last slash: "scenes/town" gives "town". Without a slash, npos + 1 wraps
  // to 0 and the whole path is the name.
  const std::string name = path.substr(path.rfind('/') + 1);
  if (name.empty()) return;
  if (GameQualityBase::mQualityLevel == QualityLevelType::Low) {
    if (SceneObject* const details = engine::Scene::Find(name + "_medium")) details->Destroy();
  }
  SceneObject* const root = engine::Scene::Find(name + "_object");
  // Must come before the joining, because a batch copies the shadow flags of its first renderer.
  // Without a root, CombineMesh simply returns.
  if (root) ErgodicNode(root->transform());
  MeshBatchUtil::CombineMesh(root);
  if (auto* const assets = Game::Common::AssetManager::Find()) assets->UnloadUnusedAssets(false);
}
