#pragma once

#include <string>

#include "engine/scene/scene.h"
#include "engine/type_name.h"

namespace com::zemo {

/// Base of a component of which there is one, made when it is first asked for, on an object of its own that survives
/// scene loads: `class ConnectionMonitor : public Singleton<ConnectionMonitor>`. Main thread only.
template <class T>
class Singleton : public engine::Component {
 public:
  static T& Instance() {
    if (!instance_) {
      engine::SceneObject& object = engine::Scene::Create(std::string(engine::SimpleName<T>()));
      object.KeepAcrossLoads();
      instance_ = &object.Add<T>();
    }
    return *instance_;
  }
  /// Puts another component in its place.
  static void SetInstance(T& component) { instance_ = &component; }

 private:
  static inline engine::Ptr<T> instance_;
};

}  // namespace com::zemo
