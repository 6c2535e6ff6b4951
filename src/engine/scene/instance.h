#pragma once

#include <optional>

#include "engine/scene/layer.h"
#include "engine/scene/scene.h"

namespace engine {

/// Puts a copy of a template below its object: a forest names one tree many times.
class Instance final : public Component {
 public:
  Ptr<SceneObject> of;
  std::optional<Layer> layer;  // for all of it, instead of its own

  void OnCreate() override {
    if (!of || transform().childCount() > 0) return;
    SceneObject& copy = Scene::Clone(*of, &object());
    copy.name = of->name;
    if (layer) copy.SetLayerOfAll(static_cast<int>(*layer));
  }

  static void Fields(auto& self, auto&& field) {
    field("of", self.of);
    field("layer", self.layer);
  }
};

}  // namespace engine
