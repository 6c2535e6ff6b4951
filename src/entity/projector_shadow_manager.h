#pragma once

#include <string>
#include <unordered_map>

#include "common/log/singleton.h"

namespace engine {
class SceneObject;
}

namespace Game::Logic::Entity {

/// The templates of round shadows that the application package brings along. Main thread only.
class ProjectorShadowManager final : public Common::Singleton<ProjectorShadowManager> {
 public:
  /// Makes a new one of that name; null when there is no such template. What is missing is looked for once.
  engine::SceneObject* GetShadowEffectObj(const std::string& shadowName);

 private:
  std::unordered_map<std::string, engine::Ptr<engine::SceneObject>> templates_;
};

}  // namespace Game::Logic::Entity
