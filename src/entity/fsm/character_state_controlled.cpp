/*
 * Holds a character in a state for as long as it has the state's buff effect, and then asks for
 * STAND. The stiff states also pause the animations and lay a material fade over the model. Both
 * wait for the model, so entering is tried again on each update while an actor is there without
 * one. The fade arrives through a load callback, which can come after the state has ended. OnExit
 * lifts the pause and the fade, however far entering got.
 */
#include "entity/fsm/character_state_controlled.h"

#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/character_materials.h"
#include "entity/fight_object_behaviour.h"
#include "entity/fsm/character_state_manager.h"
#include "net/proto/enumerations.h"
#include "render/effects/material_fade.h"
#include "resources/assets/asset_manager.h"

namespace Game::Logic::Entity::FSM {

using PBProto::EBuffEffect;

CharacterState::Next CharacterStateControlled::Update(float deltaTime) {
  CharacterState::Update(deltaTime);
  // An empty Next keeps the state, so it goes on until no buff with this effect is left.
  return GetCharacterEntity().IsInBuffState(effect_) ? Next() : ID::STAND;
}

// --- Frozen and petrified ------------------------------------------------------------------------------------------

CharacterStateFrozen::CharacterStateFrozen(CharacterStateManager& manager)
    : CharacterStateStiff(manager, ID::FROZEN, EBuffEffect::BUFF_EFFECT_FROZEN, "Effect/assets/Ice_Fade_Effect") {}
CharacterStatePetrify::CharacterStatePetrify(CharacterStateManager& manager)
    : CharacterStateStiff(manager, ID::PETRIFY, EBuffEffect::BUFF_EFFECT_PETRIFY, "Effect/assets/Rock_Effect") {}

void CharacterStateStiff::OnEnter(ID) {
  waitAssetLoaded_ = !OnEnterInternal();
}
CharacterState::Next CharacterStateStiff::Update(float deltaTime) {
  const Next next = CharacterStateControlled::Update(deltaTime);
  // Left out when the state is about to end, so that no fade is loaded for a character that stands
  // again.
  if (!next && waitAssetLoaded_) waitAssetLoaded_ = !OnEnterInternal();
  return next;
}
void CharacterStateStiff::OnExit(ID nextState, bool force) {
  waitAssetLoaded_ = false;
  CharacterState::OnExit(nextState, force);
  CharacterEntity& entity = GetCharacterEntity();
  entity.animations().Pause(false);
  entity.materials().EndFade();
}

// True means that there is nothing to wait for. That includes a character without an actor
// instance, which gets neither pause nor fade and is not tried again.
bool CharacterStateStiff::OnEnterInternal() {
  CharacterEntity& entity = GetCharacterEntity();
  if (!entity.actorInstance()) return true;
  const FightObjectBehaviour* const model = entity.actorInstance()->fightObjectBehaviour();
  if (!model) return false;
  entity.animations().Pause(true);
  // A model without render nodes is still paused; only the fade is left out.
  if (model->GetRenderNodeCount() > 0) {
    Common::AssetManager::GetInstance().LoadAsync(fadePath_, engine::Bind<&CharacterStateStiff::OnFadeLoaded>(this));
  }
  return true;
}
void CharacterStateStiff::OnFadeLoaded(const std::string&, engine::Object* asset) {
  auto* const fade = dynamic_cast<MaterialFadeData*>(asset);
  // If the state has changed during the load, its OnExit has already run and could not end a fade
  // started now. A null asset or one of another type is dropped here too.
  if (!fade || manager().GetCurrentID() != id()) return;
  fade->totalTime = 999;  // the end of the state ends it
  GetCharacterEntity().materials().Fade(fade, true);
}

// --- Dizzy, and held -----------------------------------------------------------------------------------------------

CharacterStateGiddy::CharacterStateGiddy(CharacterStateManager& manager)
    : CharacterStateControlled(manager, ID::GIDDY, EBuffEffect::BUFF_EFFECT_GIDDY) {}

void CharacterStateGiddy::OnEnter(ID) {
  CharacterEntity& entity = GetCharacterEntity();
  std::string animation = entity.animations().NameOf(ID::GIDDY);
  // Without an animation for GIDDY the standing one is played; without either, the current one
  // goes on.
  if (animation.empty()) animation = entity.animations().NameOf(ID::STAND);
  if (!animation.empty()) entity.animations().Play({.name = animation}, {});
}

void CharacterStatePause::OnEnter(ID) {
  GetCharacterEntity().animations().Pause(true);
}
void CharacterStatePause::OnExit(ID nextState, bool force) {
  CharacterState::OnExit(nextState, force);
  // The pause lies on the character's animations, not on this state, so it would last into the
  // next state if it were not lifted here.
  GetCharacterEntity().animations().Pause(false);
}

}  // namespace Game::Logic::Entity::FSM
