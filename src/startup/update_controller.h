#pragma once

#include "engine/scene/scene.h"

namespace Game::Common {

/// A place for updates beside those of UpdateManager, on an object that survives scene loads. There are none.
class UpdateController : public engine::Component {
 public:
  /// Created when it is first asked for.
  static UpdateController& instance() {
    if (!instance_) {
      engine::SceneObject& object = engine::Scene::Create("UpdateCon");
      object.KeepAcrossLoads();
      instance_ = &object.Add<UpdateController>();
    }
    return *instance_;
  }
  void BeginUpdate() {}

 private:
  static inline engine::Ptr<UpdateController> instance_;
};

}  // namespace Game::Common
