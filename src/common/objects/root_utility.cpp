/*
 * Keeps two root transforms, one for pooled objects and one for managers, and hands them out
 * through one helper that creates them on demand.
 */
#include "common/objects/root_utility.h"

#include "engine/scene/scene.h"

namespace Game::Common::Utils {
namespace {

engine::Ptr<engine::Transform> s_PoolRootTran, m_ManagerRootTran;

engine::Transform& Root(engine::Ptr<engine::Transform>& root, const char* name, engine::Vector3 position) {
  // Only an empty pointer leads to a new object, so later calls return the same root and leave its
  // position alone.
  if (!root) {
    engine::SceneObject& object = engine::Scene::Create(name);
    object.KeepAcrossLoads();
    root = &object.transform();
    root->SetPosition(position);
  }
  return *root;
}

}  // namespace

engine::Transform& RootUtility::poolRootTran() {
  return Root(s_PoolRootTran, "Pool_Root", {-100000, -100000, -100000});
}
engine::Transform& RootUtility::managerRoot() {
  return Root(m_ManagerRootTran, "ManagerRoot", {});
}

}  // namespace Game::Common::Utils
