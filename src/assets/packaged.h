#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "assets/archive.h"

namespace engine {
class SceneObject;
}

namespace assets {

/// The bytes of an entry in a store of the application's package, mostly an archive. Throws when there is none.
std::string Packaged(const std::string& name, const std::string& store = "assetbundle");

/// An archive of the package and those that it needs, open while this lives.
class PackagedArchive {
 public:
  explicit PackagedArchive(const std::string& name);
  PackagedArchive(const PackagedArchive&) = delete;
  ~PackagedArchive();

  /// Loads its first asset, in alphabetical order. Throws when it cannot be made.
  template <class T>
  T& Load() const {
    if (T* const asset = own_->Load<T>(own_->names().at(0))) return *asset;
    throw std::runtime_error("an archive of the package is damaged");
  }
  /// Loads an asset by its full name; null when there is none.
  engine::Object* Load(const std::string& fullName) const { return own_->Load(fullName); }

 private:
  PackagedArchive();  // with none open yet

  const std::shared_ptr<struct Package> package_;
  std::vector<engine::Ptr<Archive>> opened_;
  engine::Ptr<Archive> own_;
};

/// Replaces what does not survive scene loads by a scene of the package, such as "scene/old_road"; an additional one
/// leaves the others as they are.
engine::SceneObject& LoadScene(const std::string& name, bool additional = false);
/// The same with a scene that is loaded already.
engine::SceneObject& ShowScene(const engine::SceneObject& scene, const std::string& name);
/// The last that was loaded; may be empty.
const std::string& activeScene();

}  // namespace assets
