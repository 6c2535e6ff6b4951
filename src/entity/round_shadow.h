#pragma once

#include <string>

#include "engine/object.h"

class ProjectorShadow;
namespace engine {
class SceneObject;
class Transform;
}  // namespace engine

namespace Game::Logic::Entity {

class CharacterEntity;

/// The round shadow under a character, for devices that draw no other.
class RoundShadow {
 public:
  explicit RoundShadow(CharacterEntity& character);
  ~RoundShadow();

  /// Makes one of that effect when it is first shown.
  void Show(const std::string& effect, bool show);
  /// Shows one that is there as the quality level says for the player's own.
  void Refresh();
  void Clear();

  /// Adds one below something that has none. Returns null when there is no such effect.
  static ProjectorShadow* AddTo(engine::Transform& carrier, const std::string& effect, int layer);

 private:
  CharacterEntity& character_;
  engine::Ptr<engine::SceneObject> shadow_;
};

}  // namespace Game::Logic::Entity
