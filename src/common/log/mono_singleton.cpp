/*
 * Creates the scene object for a MonoSingleton that found no existing component, names it after
 * the type and places it under the manager root.
 */
#include "common/log/mono_singleton.h"

#include "common/objects/root_utility.h"

namespace Game::Common {

engine::Component& AddManager(const engine::ComponentType& type) {
  engine::SceneObject& object = engine::Scene::Create(std::string(type.name));
  engine::Component& manager = object.Add(type);
  object.transform().SetParent(&Utils::RootUtility::managerRoot());
  return manager;
}

}  // namespace Game::Common
