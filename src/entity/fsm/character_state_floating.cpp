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
  floatingState_ = FloatingState::Rise;
}

void CharacterStateFloating::OnExit(ID nextState, bool force) {
  SetHeight(0);
  if (ActorInstance* const actor = GetCharacterEntity().actorInstance()) actor->SetActorLocalRotation({});
  floatingState_ = FloatingState::None;
  CharacterState::OnExit(nextState, force);
}

CharacterState::Next CharacterStateFloating::Update(float deltaTime) {
  CharacterEntity& entity = GetCharacterEntity();
  if (buffEffect_ != EBuffEffect::BUFF_EFFECT_NONE) {
    if (!entity.IsInBuffState(buffEffect_)) {
      floatingState_ = FloatingState::Fall;
    } else if (floatingState_ == FloatingState::Fall) {
      floatingState_ = FloatingState::Rise;  // a new buff has caught it
    }
  }
  if (floatingState_ == FloatingState::Fall) {
    const float height = height_ - fallSpeed_ * deltaTime;
    if (height <= 0) return entity.buffMgr()->ControlState().value_or(ID::STAND);
    SetHeight(height);
  } else if (floatingState_ == FloatingState::Rise) {
    Rise(deltaTime);
  }
  if (ActorInstance* const actor = entity.actorInstance(); actor && rotationSpeed_ != 0) {
    actor->RotateActor(engine::kUp, rotationSpeed_ * deltaTime, ActorInstance::Space::Self);
  }
  return CharacterState::Update(deltaTime);
}

void CharacterStateFloating::Rise(float deltaTime) {
  SetHeight(std::min(height_ + riseSpeed_ * deltaTime, floatingHeight_));
  if (height_ < floatingHeight_) return;
  floatingState_ = buffEffect_ == EBuffEffect::BUFF_EFFECT_NONE ? FloatingState::Fall : FloatingState::Floating;
}

void CharacterStateFloating::SetHeight(float height) {
  height_ = height;
  CharacterEntity& entity = GetCharacterEntity();
  ActorInstance* const actor = entity.actorInstance();
  const Vector3 place = actor && height > 0 ? actor->GetActorLocalPosition() : Vector3();
  entity.headPosOffset = {place.x, height, place.z};
  if (actor) actor->SetActorLocalPosition(entity.headPosOffset);
}

void CharacterStateFloating::ReadParameters(int rowId, bool spins) {
  std::vector<float*> wanted{&floatingHeight_, &riseSpeed_, &fallSpeed_};
  if (spins) wanted.insert(wanted.begin() + 1, &rotationSpeed_);
  if (std::ranges::all_of(wanted, [](const float* number) { return *number > 0; })) return;
  const auto row = script::FindRow<Config::ConfCommonParam>(rowId, false);
  const auto texts = row ? Common::Utils::Utils::SplitString(row->param1(), ',') : std::nullopt;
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
  floatingHeight_ = 0;
}
void CharacterStateHitFloating::SetHitFloating(float height, float riseSpeed, float fallSpeed) {
  GetCharacterEntity().animations().Play(ID::HIT_FLOATING, true, 0);
  floatingHeight_ = std::min(height_ + height, MAX_FLOATING_HEIGHT);
  riseSpeed_ = riseSpeed;
  fallSpeed_ = fallSpeed;
  floatingState_ = FloatingState::Rise;
}

}  // namespace Game::Logic::Entity::FSM
