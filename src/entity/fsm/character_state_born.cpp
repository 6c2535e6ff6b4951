#include "entity/fsm/character_state_born.h"

#include "entity/actor_instance.h"
#include "entity/character_entity.h"

namespace Game::Logic::Entity::FSM {

void CharacterStateBorn::OnEnter(ID preState) {
  CharacterEntity& entity = GetCharacterEntity();
  if (entity.IsModelReady()) entity.actorInstance()->isNeedFixAnimation = true;
  CharacterState::OnEnter(preState);
}
void CharacterStateBorn::OnExit(ID nextState, bool force) {
  CharacterEntity& entity = GetCharacterEntity();
  const EntityShowState shown = entity.showState();
  if (entity.IsModelReady() && shown != EntityShowState::None && shown != EntityShowState::Hide) entity.ShowActor();
  CharacterState::OnExit(nextState, force);
}

}  // namespace Game::Logic::Entity::FSM
