#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"

/// What a board shows on its places, such as buffs and targets: each kind by its name, which is that of a template in
/// Prefab/Character/. Those that arrive after a clean-up are not shown.
class BoardObjects {
 public:
  /// Shows an effect below the stage, at a place in the world. What it has in an object named "over" is lifted to
  /// that height above it, unless that is 0.
  void Show(const std::string& name, engine::Transform& stage, engine::Vector3 position, float height = 0);
  /// Returns it to the pool of effects with `cached`, else destroys it.
  void Clear(bool cached);

  ~BoardObjects() { Clear(false); }

 private:
  using Shown = std::map<std::string, std::vector<engine::Ptr<engine::SceneObject>>>;  // by name

  std::shared_ptr<Shown> shown_ = std::make_shared<Shown>();  // loads know it only while it counts
};
