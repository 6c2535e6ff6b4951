#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object.h"

namespace assets {
struct Pending;
}

namespace Game::Common {

/// Loads assets that the application package itself carries, before any store is open: the panels of the start,
/// templates of models. Their archives stay open. Main thread only.
class ResourceLoadVersion {
 public:
  /// Loads an asset by its path, such as "UI/Panel/login_panel". Null when there is none.
  static engine::Object* Load(const std::string& assetPath);
  template <class T>
  static T* Load(const std::string& assetPath) {
    return dynamic_cast<T*>(Load(FixLocalizationPath(assetPath)));
  }
  /// Loads all assets below a path.
  static std::vector<engine::Object*> LoadAll(const std::string& assetPath);
  template <class T>
  static std::vector<T*> LoadAll(const std::string& assetPath) {
    std::vector<T*> all;
    for (engine::Object* const each : LoadAll(FixLocalizationPath(assetPath))) {
      if (T* const fits = dynamic_cast<T*>(each)) all.push_back(fits);
    }
    return all;
  }
  /// Loads it in a later frame.
  static std::shared_ptr<assets::Pending> LoadAsync(const std::string& assetPath);

  static const std::string& FixLocalizationPath(const std::string& assetPath) { return assetPath; }
};

}  // namespace Game::Common
