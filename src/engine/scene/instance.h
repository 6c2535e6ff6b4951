#pragma once

#include "engine/scene/scene.h"

namespace engine {

/// Puts a copy of a template below its object: a forest names one tree many times.
class Instance final : public Component {
 public:
  Ptr<SceneObject> of;

  void OnCreate() override {
    if (of && transform().childCount() == 0) Scene::Clone(*of, &object()).name = of->name;
  }

  static void Fields(auto& self, auto&& field) { field("of", self.of); }
};

}  // namespace engine
