#include "assets/packaged.h"

#include "assets/manifest.h"
#include "engine/device/application.h"
#include "engine/files/packed_reader.h"
#include "engine/scene/scene.h"

namespace assets {
namespace {

std::vector<std::unique_ptr<PackagedArchive>> sceneArchives;
std::string sceneName;

engine::SceneObject& Show(const engine::SceneObject& scene, const std::string& name) {
  engine::SceneObject& copy = engine::Scene::Clone(scene);
  copy.name = scene.name;
  sceneName = name;
  return copy;
}

}  // namespace

std::string Packaged(const std::string& name, const std::string& store) {
  auto bytes = engine::PackedReader(engine::Application::packagePath + "/" + store).Get(name);
  if (!bytes) throw std::runtime_error("the package has no " + name);
  return std::move(*bytes);
}

PackagedArchive::PackagedArchive(const std::string& name) {
  std::vector<std::string> names;
  if (Archive* const all = Archive::Open(Packaged("assetbundles"))) {
    names = all->Load<Manifest>("assetbundlemanifest")->AllDependencies(name);
    all->Unload(true);
  }
  names.push_back(name);
  for (const std::string& each : names) {
    own_ = Archive::Share(each);  // perhaps a newer one
    if (!own_) own_ = Archive::Open(Packaged(each));
    opened_.push_back(own_);
  }
}
PackagedArchive::~PackagedArchive() {
  for (const auto& archive : opened_) {
    if (archive) archive->Unload(true);
  }
}

engine::SceneObject& LoadScene(const std::string& name, bool additional) {
  Packaged(name);  // throws before anything is lost
  if (!additional) {
    engine::Scene::Unload();
    sceneArchives.clear();
  }
  const auto& archive = sceneArchives.emplace_back(std::make_unique<PackagedArchive>(name));
  return Show(archive->Load<engine::SceneObject>(), name);
}
engine::SceneObject& ShowScene(const engine::SceneObject& scene, const std::string& name) {
  engine::Scene::Unload();
  engine::SceneObject& shown = Show(scene, name);
  sceneArchives.clear();
  return shown;
}
const std::string& activeScene() {
  return sceneName;
}

}  // namespace assets
