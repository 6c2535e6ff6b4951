#include "entity/fsm/character_state_controlled.h"

#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/fight_object_behaviour.h"
#include "entity/fsm/character_state_manager.h"
#include "net/proto/enumerations.h"
#include "render/effects/material_fade.h"
#include "resources/asset_manager.h"

namespace Game::Logic::Entity::FSM {

using PBProto::EBuffEffect;

void CharacterStateControlled::Update(float deltaTime) {
  CharacterState::Update(deltaTime);
  if (!GetCharacterEntity().IsInBuffState(effect_)) Stand();
}

// --- Frozen and petrified ------------------------------------------------------------------------------------------

CharacterStateFrozen::CharacterStateFrozen(CharacterStateManager& manager)
    : CharacterStateStiff(manager, ID::FROZEN, EBuffEffect::BUFF_EFFECT_FROZEN, "Effect/assets/Ice_Fade_Effect") {}
CharacterStatePetrify::CharacterStatePetrify(CharacterStateManager& manager)
    : CharacterStateStiff(manager, ID::PETRIFY, EBuffEffect::BUFF_EFFECT_PETRIFY, "Effect/assets/Rock_Effect") {}

void CharacterStateStiff::OnEnter(ID) {
  waitAssetLoaded_ = !OnEnterInternal();
}
void CharacterStateStiff::Update(float deltaTime) {
  CharacterStateControlled::Update(deltaTime);
  if (waitAssetLoaded_ && manager().GetCurrentID() == id()) waitAssetLoaded_ = !OnEnterInternal();
}
void CharacterStateStiff::OnExit(ID nextState, bool force) {
  CharacterState::OnExit(nextState, force);
  CharacterEntity& entity = GetCharacterEntity();
  entity.PauseAnimation(false);
  entity.ExitMaterialFade();
}

bool CharacterStateStiff::OnEnterInternal() {
  CharacterEntity& entity = GetCharacterEntity();
  if (!entity.actorInstance()) return true;
  const FightObjectBehaviour* const model = entity.actorInstance()->fightObjectBehaviour();
  if (!model) return false;
  entity.PauseAnimation(true);
  if (model->GetRenderNodeCount() > 0) {
    Common::AssetManager::GetInstance().LoadAsync(fadePath_, engine::Bind<&CharacterStateStiff::OnFadeLoaded>(this));
  }
  return true;
}
void CharacterStateStiff::OnFadeLoaded(const std::string&, engine::Object* asset) {
  auto* const fade = dynamic_cast<MaterialFadeData*>(asset);
  if (!fade || manager().GetCurrentID() != id()) return;
  fade->totalTime = 999;  // the end of the state ends it
  GetCharacterEntity().EnterMaterialFade(fade, true);
}

// --- Dizzy, and held -----------------------------------------------------------------------------------------------

CharacterStateGiddy::CharacterStateGiddy(CharacterStateManager& manager)
    : CharacterStateControlled(manager, ID::GIDDY, EBuffEffect::BUFF_EFFECT_GIDDY) {}

void CharacterStateGiddy::OnEnter(ID) {
  CharacterEntity& entity = GetCharacterEntity();
  std::string animation = entity.GetAnimationName(ID::GIDDY);
  if (animation.empty()) animation = entity.GetAnimationName(CharacterEntity::GetUseStateID(ID::STAND));
  if (!animation.empty()) entity.PlayAnimation({.name = animation}, {});
}

void CharacterStatePause::OnEnter(ID) {
  GetCharacterEntity().PauseAnimation(true);
}
void CharacterStatePause::OnExit(ID nextState, bool force) {
  CharacterState::OnExit(nextState, force);
  GetCharacterEntity().PauseAnimation(false);
}

}  // namespace Game::Logic::Entity::FSM
