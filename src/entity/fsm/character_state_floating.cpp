/*
 * Lifts a character's model and lets it down again in the steps Rise, Floating and Fall. A state
 * held by a buff works out its step on each update from the buff and the height; without a buff,
 * the rise turns into a fall at the top. Height and speeds come from a config row or, for a blow,
 * from SetHitFloating, which must follow OnEnter because entering sets the top to 0. The height is
 * kept in the actor's local position and in headPosOffset, which counts while there is no model.
 */
#include "entity/fsm/character_state_floating.h"

#include <algorithm>

#include "common/utils.h"
#include "core/parse.h"
#include "entity/actor_instance.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "net/proto/enumerations.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity::FSM {

void CharacterStateFloating::OnEnter(ID) {
  CharacterEntity& entity = GetCharacterEntity();
  const std::string animation = entity.animations().NameOf(id());
  if (!animation.empty()) entity.animations().Play(animation);
}

void CharacterStateFloating::OnExit(ID nextState, bool force) {
  SetHeight(0);
  // Takes back the spin that Update has added up.
  if (ActorInstance* const actor = GetCharacterEntity().actorInstance()) actor->SetActorLocalRotation({});
  floatingState_ = FloatingState::None;
  CharacterState::OnExit(nextState, force);
}

CharacterState::Next CharacterStateFloating::Update(float deltaTime) {
  CharacterEntity& entity = GetCharacterEntity();
  const bool isUp = Height() >= floatingHeight_;  // no longer once its model comes, or another one
  if (buffEffect_ != EBuffEffect::BUFF_EFFECT_NONE) {
    // With a top of 3, it rises at height 2 and floats at 3; without the buff it falls from
    // either.
    const FloatingState held = isUp ? FloatingState::Floating : FloatingState::Rise;
    floatingState_ = entity.IsInBuffState(buffEffect_) ? held : FloatingState::Fall;
  } else if (isUp && floatingState_ == FloatingState::Rise) {
    floatingState_ = FloatingState::Fall;
  }
  if (floatingState_ == FloatingState::Fall) {
    const float height = Height() - fallSpeed_ * deltaTime;
    // On landing, a state that another buff still forces goes before STAND. The height is not set
    // here, as OnExit puts it to 0.
    if (height <= 0) return entity.buffMgr()->ControlState().value_or(ID::STAND);
    SetHeight(height);
  } else if (floatingState_ == FloatingState::Rise) {
    // Cut off at the top: from 2.9, at speed 6 and 0.05 seconds, it comes to 3 and not to 3.2.
    SetHeight(std::min(Height() + riseSpeed_ * deltaTime, floatingHeight_));
  }
  if (ActorInstance* const actor = entity.actorInstance(); actor && rotationSpeed_ != 0) {
    actor->RotateActor(engine::kUp, rotationSpeed_ * deltaTime, ActorInstance::Space::Self);
  }
  return CharacterState::Update(deltaTime);
}

float CharacterStateFloating::Height() const {
  const ActorInstance* const actor = GetCharacterEntity().actorInstance();
  return actor && actor->GetActorObj() ? actor->GetActorLocalPosition().y : GetCharacterEntity().headPosOffset.y;
}
void CharacterStateFloating::SetHeight(float height) {
  CharacterEntity& entity = GetCharacterEntity();
  ActorInstance* const actor = entity.actorInstance();
  // In the air the model keeps its sideways offset; on the ground x and z go back to 0 as well.
  const Vector3 place = actor && height > 0 ? actor->GetActorLocalPosition() : Vector3();
  entity.headPosOffset = {place.x, height, place.z};
  if (actor) actor->SetActorLocalPosition(entity.headPosOffset);
}

void CharacterStateFloating::ReadParameters(int rowId, bool spins) {
  std::vector<float*> wanted{&floatingHeight_, &riseSpeed_, &fallSpeed_};
  // The spin stands second in the text: "3,90,2,4" means height 3, spin 90, rise 2 and fall 4.
  if (spins) wanted.insert(wanted.begin() + 1, &rotationSpeed_);
  // Once all are above 0 they are kept for later entries. A single one that is not makes the whole
  // row be read again.
  if (std::ranges::all_of(wanted, [](const float* number) { return *number > 0; })) return;
  const auto row = script::FindRow<Config::ConfCommonParam>(rowId, false);
  const auto texts = row ? Common::Utils::Utils::SplitString(row->param1(), ',') : std::nullopt;
  // Too few numbers change nothing, and surplus ones are ignored. Below, a text that is no number
  // leaves its field as it was.
  if (!texts || texts->size() < wanted.size()) return;
  for (std::size_t i = 0; i < wanted.size(); ++i) {
    *wanted[i] = core::TryParseNumber<float>((*texts)[i]).value_or(*wanted[i]);
  }
}

void CharacterStateAirFloating::OnEnter(ID preState) {
  ReadParameters(7039, true);
  buffEffect_ = EBuffEffect::BUFF_EFFECT_AIR_FLOATING;
  CharacterStateFloating::OnEnter(preState);
}
void CharacterStateBubbleFloating::OnEnter(ID preState) {
  ReadParameters(7040, false);
  buffEffect_ = EBuffEffect::BUFF_EFFECT_BUBBLE_FLOATING;
  CharacterStateFloating::OnEnter(preState);
}

void CharacterStateHitFloating::OnEnter(ID) {
  // The base is not called, because SetHitFloating plays the animation itself, and restarts it for
  // each blow.
  floatingHeight_ = 0;
}
void CharacterStateHitFloating::SetHitFloating(float height, float riseSpeed, float fallSpeed) {
  GetCharacterEntity().animations().Play(ID::HIT_FLOATING, true, 0);
  // Counted from the present height, so blows add up, but only to the limit: at 3.5, a blow of 2
  // gives a top of 5 and not 5.5.
  floatingHeight_ = std::min(Height() + height, MAX_FLOATING_HEIGHT);
  riseSpeed_ = riseSpeed;
  fallSpeed_ = fallSpeed;
  // Also turns a fall that has begun into a new rise.
  floatingState_ = FloatingState::Rise;
}

}  // namespace Game::Logic::Entity::FSM
