#pragma once

#include <string>
#include <vector>

#include "assets/archive.h"

namespace engine {
class SceneObject;
}

namespace assets {

/// The bytes of an archive in the application's package. Throws when there is none.
std::string Packaged(const std::string& name);

/// An archive of the package and those that it needs, open while this lives; what was open before stays so.
class PackagedArchive {
 public:
  explicit PackagedArchive(const std::string& name);
  PackagedArchive(const PackagedArchive&) = delete;
  ~PackagedArchive();

  /// Its first asset, in alphabetical order.
  template <class T>
  T& Load() const {
    return *own_->Load<T>(own_->names().at(0));
  }

 private:
  std::vector<engine::Ptr<Archive>> opened_;
  engine::Ptr<Archive> own_;
};

/// Replaces what does not survive scene loads by a scene of the package, such as "scene/old_road".
engine::SceneObject& LoadScene(const std::string& name);
/// The last that was loaded; may be empty.
const std::string& activeScene();

}  // namespace assets
