#pragma once

#include <vector>

#include "core/value.h"
#include "engine/delegate.h"
#include "engine/math.h"

namespace engine {
class SceneObject;
class Transform;
}  // namespace engine
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Cinema {

/// A short scene in an idle battle. The enemies are out of sight until it ends.
class CinemaBase : public engine::Object {
 public:
  using CharacterEntity = Entity::CharacterEntity;
  using VoidDelegate = engine::Delegate<>;

  virtual void Init(const core::List&) {}
  virtual void SetParams(const core::List& args);
  virtual void Execute(VoidDelegate callback);
  virtual void OnUpdate() = 0;
  virtual void FinishDialog() {}
  virtual void Finish();

 protected:
  static void SetEnemiesVisible(bool visible);
  /// Returns a child of the scene's node; null when it has none of that name.
  engine::Transform* FindMark(const char* name) const;
  /// Lets the player's camera go with the heroes' leader.
  void FollowLeader() const;

  engine::Ptr<engine::SceneObject> sceneRoot_;
  engine::Ptr<CharacterEntity> leader_;

 private:
  VoidDelegate onComplete_;
};

}  // namespace Game::Logic::Cinema
