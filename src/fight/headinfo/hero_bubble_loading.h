#pragma once

#include "engine/scene/scene_object.h"

namespace Game::Logic::Entity {
class CharacterEntity;
}

/// Floats over a character whose model is still being downloaded. It goes with the character.
class HeroBubbleLoading final : public engine::Component {
 public:
  void Show(Game::Logic::Entity::CharacterEntity& entity);
  void Hide() { object().SetActive(false); }
  void OnLateUpdate() override;

  static void Fields(auto&, auto&&) {}

 private:
  engine::Ptr<Game::Logic::Entity::CharacterEntity> character_;
};
