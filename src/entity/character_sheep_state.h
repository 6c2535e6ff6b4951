#pragma once

#include <map>
#include <string>

#include "engine/object.h"
#include "entity/fsm/character_state_id.h"

namespace Game::Logic::Entity {

class ActorInstance;
class CharacterEntity;

/// Makes a character look like a sheep, whatever it does, until the buff ends or the character dies. Under battle AI it
/// strays about.
class CharacterSheepState final : public engine::Object {
 public:
  using ID = FSM::CharacterStateID;

  /// Ends an earlier one of the character. It owns the new one.
  static void Enter(CharacterEntity& entity);

  explicit CharacterSheepState(CharacterEntity& entity);
  void Update(float deltaTime);
  /// Shows the character as itself again. This object is gone when the frame ends.
  void OnExit();
  void PlayAnimation(ID stateId);

 private:
  void InitActorInstance();
  void OnLoaded(ActorInstance& sheep);
  void OnDeath(int) { OnExit(); }
  void AttachEffect();

  CharacterEntity& character_;
  const int templateId_;
  std::string effectPath_;
  float randomRadius_ = 3, randomIdleTime_ = 2;  // of its straying; seconds
  double nextMoveTime_ = 0;
  bool isRandomMove_ = false;
  std::map<ID, std::string> animations_;
  engine::Ptr<ActorInstance> actor_;
};

}  // namespace Game::Logic::Entity
