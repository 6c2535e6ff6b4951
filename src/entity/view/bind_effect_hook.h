#pragma once

#include <string>
#include <vector>

#include "common/entity_kinds.h"
#include "engine/scene/component.h"

/// Scenes in which an effect of the model does not show.
struct BindEffectBlock {
  std::string effectPath;
  std::vector<Game::Common::ESceneType> blockedSceneType;

  static void Fields(auto& self, auto&& field) {
    field("effectPath", self.effectPath);
    field("blockedSceneType", self.blockedSceneType);
  }
};

/// Beside a FightObjectBehaviour: the model's effects differ from scene to scene.
class BindEffectHook final : public engine::Component {
 public:
  std::vector<BindEffectBlock> blocks;

  void OnCreate() override;
  /// Whether it belongs to the present scene.
  bool CanBindEffect(const std::string& effectPath) const;

  static void Fields(auto& self, auto&& field) { field("blocks", self.blocks); }
};
