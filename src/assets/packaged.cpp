#include "assets/packaged.h"

#include "assets/manifest.h"
#include "engine/device/application.h"
#include "engine/files/packed_reader.h"
#include "engine/scene/scene.h"

namespace assets {
namespace {

std::string Get(const engine::PackedReader& store, const std::string& name) {
  if (auto bytes = store.Get(name)) return std::move(*bytes);
  throw std::runtime_error("the package has no " + name);
}

std::vector<std::unique_ptr<PackagedArchive>> sceneArchives;
std::string sceneName;

engine::SceneObject& Show(const engine::SceneObject& scene, const std::string& name) {
  sceneName = name;  // first: scripts on the copy may show another scene
  engine::SceneObject& copy = engine::Scene::Clone(scene);
  copy.name = scene.name;
  return copy;
}

}  // namespace

std::string Packaged(const std::string& name, const std::string& store) {
  return Get(engine::PackedReader(engine::Application::packagePath + "/" + store), name);
}

/// What archives of the package are opened with. Its tables may be long: they are read once, and kept while one of the
/// archives is open.
struct Package {
  const std::string path = engine::Application::packagePath;
  const engine::PackedReader store{path + "/assetbundle"};
  Manifest manifest;

  Package() {
    Archive* const all = Archive::Open(Get(store, "assetbundles"));
    if (!all) return;
    if (const auto* const loaded = all->Load<Manifest>("assetbundlemanifest")) manifest.entries = loaded->entries;
    all->Unload(true);
  }
  static std::shared_ptr<Package> Open() {
    static std::weak_ptr<Package> last;
    std::shared_ptr<Package> package = last.lock();
    if (!package || package->path != engine::Application::packagePath) last = package = std::make_shared<Package>();
    return package;
  }
};

PackagedArchive::PackagedArchive() : package_(Package::Open()) {}
/// When one is missing, the destructor closes those before it.
PackagedArchive::PackagedArchive(const std::string& name) : PackagedArchive() {
  std::vector<std::string> names = package_->manifest.AllDependencies(name);
  names.push_back(name);
  for (const std::string& each : names) {
    own_ = Archive::Share(each);  // perhaps a newer one
    if (!own_) own_ = Archive::Open(Get(package_->store, each));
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
    const auto left = std::exchange(sceneArchives, {});  // scripts that hear of it may load scenes of their own
    engine::Scene::Unload();
  }
  const auto& archive = sceneArchives.emplace_back(std::make_unique<PackagedArchive>(name));
  return Show(archive->Load<engine::SceneObject>(), name);
}
engine::SceneObject& ShowScene(const engine::SceneObject& scene, const std::string& name) {
  const auto left = std::exchange(sceneArchives, {});
  engine::Scene::Unload();
  return Show(scene, name);
}
const std::string& activeScene() {
  return sceneName;
}

}  // namespace assets
