/*
 * Takes a character to a place by a tween of its position, with times, animation and effects from
 * the hero's row. Start must follow OnEnter, which resets the times. The tween sets out from Start
 * itself or, after a delay, from Update, and its end arrives in OnMoveComplete.
 */
#include "entity/fsm/character_state_winker_move.h"

#include "common/log/game_debug_log.h"
#include "common/time/game_coroutine.h"
#include "core/enum_names.h"
#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"
#include "render/effects/particle_instance.h"
#include "render/quality/game_quality.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity::FSM {

void CharacterStateWinkerMove::OnEnter(ID) {
  Clear();
  startTime_ = engine::Clock::preciseTime();
  passTime_ = 0;
  startDelayTime_ = 0;
}

void CharacterStateWinkerMove::Start(float duration, Vector3 targetPos) {
  CharacterEntity& entity = GetCharacterEntity();
  // An earlier glide may still run, and two would both set the position. What it has hidden is
  // shown here, without relying on its end being reported.
  engine::Tweens::Kill(glide_);
  ShowAgain();
  targetPos_ = targetPos;
  entity.SetDirection((targetPos - entity.position).Normalized(), 0.2f, false);

  const auto row = script::FindRow<Config::ConfHero>(entity.templateId(), false);
  const std::vector<float> delays = row ? row->blink_delay_time() : std::vector<float>();
  startDelayTime_ = !delays.empty() ? delays[0] : 0;
  endDelayTime_ = delays.size() > 1 ? delays[1] : 0;
  // A duration of 1.0 with delays of 0.2 and 0.3 leaves 0.5 for the glide, which sets out after
  // 0.2. Delays longer than the duration give a negative value, which counts as zero when the
  // tween starts.
  moveDuration_ = duration - startDelayTime_ - endDelayTime_;
  type_ = row ? static_cast<EBlinkType>(row->blink_type()) : EBlinkType::NONE;
  if (row && !row->blink_anim().empty()) entity.animations().Play({.name = row->blink_anim(), .restart = true}, {});
  if (row) PlayEffects(row->blink_effect());
  if (startDelayTime_ <= 0) MoveToTargetPosition();
}

CharacterState::Next CharacterStateWinkerMove::Update(float deltaTime) {
  passTime_ += deltaTime;
  if (startDelayTime_ > 0 && passTime_ >= startDelayTime_) {
    // Zero marks the delay as used up, so the glide sets out only once.
    startDelayTime_ = 0;
    MoveToTargetPosition();
  }
  return {};
}

void CharacterStateWinkerMove::MoveToTargetPosition() {
  CharacterEntity& entity = GetCharacterEntity();
  // A way this short is a jump. The attack particle goes off for it and comes back in
  // OnMoveComplete if the state is still current.
  if (moveDuration_ < 0.001f) ShowAttackParticle(false);
  if (type_ == EBlinkType::HIDE && entity.actorInstance()) {
    entity.actorInstance()->SetVisible(false);
    isHidden_ = true;
  }
  const auto step = [this, start = entity.position, end = targetPos_](float t) {
    CharacterEntity& entity = GetCharacterEntity();
    entity.SetPosition(engine::Lerp(start, end, t));
    // Repeated at each step, because the glide can outlast the state and standing may switch the
    // obstacle on meanwhile.
    if (ActorInstance* const actor = entity.actorInstance()) actor->SetNavMeshObstacleEnabled(false);
  };
  // It ends with the character.
  glide_ = engine::Tweens::Run(
      entity, {.seconds = std::max(moveDuration_, 0.0f), .whenDone = [this] { OnMoveComplete(); }}, step);
}

void CharacterStateWinkerMove::OnMoveComplete() {
  const ID current = manager().GetCurrentID();
  Common::GameDebugLog::Log(" OnMoveComplete stateId:" + core::EnumName(current));
  // Comes before the check of the state, or a character whose state changed on the way would stay
  // hidden.
  ShowAgain();
  if (current != ID::WINKER_MOVE) return;
  ShowAttackParticle(true);
  Stand();
}

void CharacterStateWinkerMove::ShowAgain() {
  ActorInstance* const actor = GetCharacterEntity().actorInstance();
  if (std::exchange(isHidden_, false) && actor) actor->SetVisible(true);
}

void CharacterStateWinkerMove::ShowAttackParticle(bool show) {
  if (auto* const effect = GetCharacterEntity().effects().attack()) effect->object().SetActive(show);
}

void CharacterStateWinkerMove::PlayEffects(const std::vector<std::string>& effects) {
  CharacterEntity& entity = GetCharacterEntity();
  if (!GameQuality::IsHardWareLowQuality()) {
    for (const std::string& name : effects) entity.effects().Play(name);
    return;
  }
  // A weak device gets one a frame.
  for (int frame = 1; const std::string& name : effects) {
    // Three effects come one, two and three frames from now. By then the character may be gone, so
    // the callback holds its own copy of the name and checks the pointer and the id.
    Common::GameCoroutine::GetInstance().WaitNextFrame(
        [character = engine::Ptr<CharacterEntity>(&entity), name] {
          if (character && character->entityId() != -1) character->effects().Play(name);
        },
        frame++);
  }
}

}  // namespace Game::Logic::Entity::FSM
