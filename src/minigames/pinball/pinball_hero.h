#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace Game::Common {
class ParticleInstance;
}
namespace Game::Logic::Entity {
class ActorInstance;
}

namespace Game::Logic {

/// Shows heroes at places beside the pinball table.
class PinballHero final : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::Transform>> posList;

  /// Shows a hero in place of whoever stands there.
  void ShowHero(int modelId, float modelScale, int pos, const std::string& stand);
  void PlayEffect(int pos, const std::string& name);
  void ClearEffects();
  void RemoveHero();

  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) { field("posList", self.posList); }

 private:
  std::map<int, engine::Ptr<Entity::ActorInstance>> heroes_;
  std::vector<engine::Ptr<Common::ParticleInstance>> effects_;
};

}  // namespace Game::Logic
