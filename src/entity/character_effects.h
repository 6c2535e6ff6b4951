#pragma once

#include <string>

#include "engine/object.h"

namespace engine {
class SceneObject;
}
namespace Game::Common {
class ParticleInstance;
}
namespace Game::Config {
class ConfEffect;
}

namespace Game::Logic::Entity {

class CharacterEntity;
struct Attachment;
enum class EAttachMode : int;

/// The effects that a character carries. They end with its view.
class CharacterEffects {
 public:
  using ParticleInstance = Common::ParticleInstance;

  explicit CharacterEffects(CharacterEntity& character);
  ~CharacterEffects();

  /// Plays one where its row of ConfEffect says. Returns null for a name without a row.
  ParticleInstance* Play(const std::string& name);
  ParticleInstance* Play(const std::string& name, EAttachMode mode, float scale);
  /// Plays one at its feet for some seconds; needs no row.
  ParticleInstance* Play(const std::string& name, float seconds, EAttachMode mode, float scale);
  /// Does the same, once the model is there when the mode needs it.
  void PlayOnModel(const std::string& name, float seconds, EAttachMode mode, float scale);

  /// Places one that plays already on this character, on its target, or between them, as the row says.
  void Place(const std::string& name, ParticleInstance* particle, int targetId);
  /// Does the same with that of an attack, which replaces its last one.
  void PlaceAttack(const std::string& name, ParticleInstance* particle, int targetId);
  ParticleInstance* attack() const { return attack_.get(); }  // null when it has ended

  void Attach(engine::SceneObject* child, Attachment how);
  /// Ends all that it carries.
  void Clear();

 private:
  void AimAt(int targetId, ParticleInstance& particle, const Config::ConfEffect& row);

  CharacterEntity& character_;
  engine::Ptr<ParticleInstance> attack_;
};

}  // namespace Game::Logic::Entity
