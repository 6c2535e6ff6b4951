/*
 * Plays the lasting animation of a buff and asks for STAND when the LAST_CAST effect is gone. The
 * buff's id must be set before the state is entered, since only OnEnter reads it.
 */
#include "entity/fsm/character_state_last_cast.h"

#include "common/log/game_debug_log.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "net/proto/enumerations.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity::FSM {

void CharacterStateLastCast::OnEnter(ID) {
  // The state stays entered after this error, just without an animation, and ends in Update as
  // usual.
  if (buffId < 1) return Common::GameDebugLog::LogError("CharacterStateLastCast buffid is zero.");
  const auto buff = script::FindRow<Config::ConfBuff>(buffId);
  if (buff && !buff->lasting_animation().empty()) GetCharacterEntity().animations().Play(buff->lasting_animation());
}
CharacterState::Next CharacterStateLastCast::Update(float deltaTime) {
  CharacterState::Update(deltaTime);
  return GetCharacterEntity().IsInBuffState(PBProto::EBuffEffect::BUFF_EFFECT_LAST_CAST) ? Next() : ID::STAND;
}

}  // namespace Game::Logic::Entity::FSM
