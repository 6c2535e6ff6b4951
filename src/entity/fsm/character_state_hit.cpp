/*
 * Shows blows on a character. The rim light is put on and taken off by static methods, whatever
 * state the character is in, and starts once its fade asset is loaded. Being thrown back is a
 * state of its own: HitBack starts the movement and the animation, and Update asks for STAND when
 * the movement is over.
 */
#include "entity/fsm/character_state_hit.h"

#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/fight_object_behaviour.h"
#include "render/effects/material_fade.h"
#include "resources/assets/load_promptly.h"

namespace Game::Logic::Entity::FSM {

void CharacterStateHit::RimHightLight(const CharacterEntity& entity) {
  ActorInstance* const actor = entity.actorInstance();
  FightObjectBehaviour* const model = actor ? actor->fightObjectBehaviour() : nullptr;
  RenderNode* const node = model ? model->GetRenderNodeByIndex(0) : nullptr;
  if (!node || !node->nodeRenderer) return;
  // The asset can come when the model is gone, so the callback checks both the fade and the
  // renderer before it uses them.
  const auto light = [fade = engine::Ptr(&actor->object().GetOrAdd<MaterialFade>()), renderer = node->nodeRenderer](
                         const std::string&, engine::Object* asset) {
    if (fade && renderer) fade->StartFade(renderer->material(), dynamic_cast<MaterialFadeData*>(asset));
  };
  Common::LoadPromptly("Effect/assets/High_Light_Illum", light);
}

void CharacterStateHit::RestoreHightList(const CharacterEntity& entity) {
  ActorInstance* const actor = entity.actorInstance();
  // Get adds nothing: a model that was never lit has no MaterialFade and needs no restoring.
  if (auto* const fade = actor ? actor->object().Get<MaterialFade>() : nullptr) fade->Restore();
}

void CharacterStateHitBack::HitBack(Vector3 targetPosition, ID state) {
  // A second blow in flight changes neither the target nor the animation.
  if (IsMoving()) return;
  MovePassively(targetPosition, 0);
  CharacterEntity& entity = GetCharacterEntity();
  const std::string animation = entity.animations().NameOf(state);
  if (!animation.empty()) entity.animations().Play({.name = animation, .restart = true}, {});
}

CharacterState::Next CharacterStateHitBack::Update(float deltaTime) {
  CharacterState::Update(deltaTime);
  // CanChangeTo lets only DEATH through, so this change to STAND works because the manager forces
  // what a state asks for itself.
  return IsMoving() ? Next() : ID::STAND;
}

}  // namespace Game::Logic::Entity::FSM
