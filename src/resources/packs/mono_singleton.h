#pragma once

#include <string>

#include "engine/log.h"
#include "engine/scene/scene.h"
#include "engine/type_name.h"

namespace TAsset {

/// The one component of its class, on an object of its own that survives scene loads. Null once it has been destroyed.
template <class T>
class MonoSingleton : public engine::Component {
 public:
  static inline bool applicationIsQuitting = false;

  static T* Instance() {
    if (applicationIsQuitting || instance_) return instance_.get();
    std::vector<T*> placed;
    for (const auto& root : engine::Scene::roots()) {
      for (T* each : root->GetAllBelow<T>(false)) placed.push_back(each);
    }
    if (placed.size() > 1) {
      engine::Log::Error(
          "[Singleton] Something went really wrong  - there should never be more than 1 singleton! Reopening the scene "
          "might fix it.");
    }
    if (!placed.empty()) {
      instance_ = placed.front();
      return placed.front();
    }
    engine::SceneObject& object = engine::Scene::Create("(singleton)" + std::string(engine::TypeName<T>()));
    object.KeepAcrossLoads();
    instance_ = &object.Add<T>();
    return instance_.get();
  }

  /// Overrides must call this.
  void OnDestroy() override {
    applicationIsQuitting = true;
    instance_ = nullptr;
  }

 private:
  static inline engine::Ptr<T> instance_;
};

}  // namespace TAsset
