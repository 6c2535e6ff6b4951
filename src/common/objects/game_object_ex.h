#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace Game::Common {

/// Operations that scripts find on every scene object. All but the first return the object.
class GameObjectEx {
 public:
  using SceneObject = engine::SceneObject;

  /// Copies a template that was loaded from that path; while the copy lives, so does what the asset needs. Null for
  /// anything else.
  static SceneObject* CreateInstance(SceneObject* go, const std::string& assetPath);

  static SceneObject& SetLocalPosition(SceneObject& go, float x, float y, float z) {
    go.transform().localPosition = {x, y, z};
    return go;
  }
  static SceneObject& SetLocalPositionX(SceneObject& go, float x) {
    go.transform().localPosition.x = x;
    return go;
  }
  static SceneObject& SetLocalPositionY(SceneObject& go, float y) {
    go.transform().localPosition.y = y;
    return go;
  }
  static SceneObject& SetLocalPositionZ(SceneObject& go, float z) {
    go.transform().localPosition.z = z;
    return go;
  }
};

}  // namespace Game::Common
