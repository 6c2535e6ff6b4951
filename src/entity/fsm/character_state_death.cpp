/*
 * Plays a character's death and removes it from the entity manager when its time is up. OnEnter
 * fixes the time of removal, marks the entity as dead and, depending on the reason of the death,
 * adds an effect, a sound and a camera shake. Update then only compares the clock with that time.
 * Clones can have an animation and an effect of their own from the hero's row; an empty text there
 * leads to the default. The sound's name is shared by all death states.
 */
#include "entity/fsm/character_state_death.h"

#include "common/settings/layer_define.h"
#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "idle/offline_battle_logic.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "render/sound/sound_manager.h"
#include "script/config/effect_sheets.h"
#include "script/config/general_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "world/camera/camera_shake.h"

namespace Game::Logic::Entity::FSM {
namespace {

constexpr int kShakeConfId = 1;  // a ConfShock row

/// What the hero's row says only counts for its clones.
std::string OfClone(const CharacterEntity& entity, const std::string& (*read)(const Config::ConfHero&)) {
  // Anything but a clone, or a clone without a row, gives an empty text. The result is a copy,
  // because `read` returns a reference into a row that is let go here.
  const auto row = entity.isClone ? script::FindRow<Config::ConfHero>(entity.templateId(), false) : nullptr;
  return row ? read(*row) : "";
}

void ShakeCamera() {
  const engine::Camera* const camera = engine::Camera::main();
  auto* const shake = camera ? camera->object().Get<Common::CameraShake>() : nullptr;
  // Without a main camera, or without a CameraShake on it, nothing shakes. A missing row only
  // means a shake without parameters.
  if (!shake) return;
  if (const auto row = script::FindRow<Config::ConfShock>(kShakeConfId, false)) {
    shake->PlayShake(*row, false, 0);
  } else {
    shake->PlayShake();
  }
}

}  // namespace

CharacterStateDeath::CharacterStateDeath(CharacterStateManager& manager) : CharacterState(manager, ID::DEATH) {
  // Each new death state reads the row again. A missing row leaves the name as it is, and while
  // that is empty PlayDeathSound stays silent.
  if (const auto row = script::FindRow<Config::ConfCommonParam>(400000, false)) s_DeathSoundName = row->param1();
}

void CharacterStateDeath::OnEnter(ID) {
  Clear();
  startTime_ = engine::Clock::preciseTime();
  CharacterEntity& entity = GetCharacterEntity();
  const std::string animation =
      OfClone(entity, [](const Config::ConfHero& row) -> const std::string& { return row.death_animation(); });
  if (animation.empty()) {
    entity.animations().Play();
  } else {
    entity.animations().Play(animation);
  }
  // With a start at 100 and a delete time of 2, removal is due from 102 on.
  deleteTime_ = startTime_ + entity.deleteTime();
  entity.SetDeath();
  // Such a death still has its animation and its time of removal; only effect, sound and shake are
  // left out.
  if (entity.deathReason == EDeathReason::Kill) return;
  PlayEffect(entity);
  PlayDeathSound();
  ShakeCamera();
}

void CharacterStateDeath::PlayEffect(CharacterEntity& entity) {
  const engine::Transform* const place = entity.tran();
  if (!place) return;
  std::string name =
      OfClone(entity, [](const Config::ConfHero& row) -> const std::string& { return row.death_effect(); });
  if (name.empty()) name = "Player/fx_comm_dead";
  auto* const effect = Common::ParticleManager::GetInstance().GetParticleInstance(
      Common::ParticleResMgr::GetEffectLodName(name), Common::EParticleType::Player, Common::LayerDefine::FightEffect);
  if (!effect) return;
  effect->object().layer = Common::LayerDefine::FightEffect;
  // The same delete time as for the body, so the effect is meant to last as long as the body lies
  // there.
  effect->SetDuration(entity.deleteTime());
  effect->transform().SetPosition(place->position());
  effect->transform().SetRotation(place->rotation());
}
void CharacterStateDeath::PlayDeathSound() {
  if (s_DeathSoundName.empty() || OfflineBattle::OfflineBattleLogic::IsHidden()) return;
  Common::Sound::SoundManager::GetInstance().PlaySound(s_DeathSoundName);
}

CharacterState::Next CharacterStateDeath::Update(float) {
  const CharacterEntity& entity = GetCharacterEntity();
  // Asked anew on each update: a character whose battle agent goes away after the time has passed
  // is removed on the next one. With the reason Manual it is not removed here, however late it is.
  const bool stays = entity.IsHaveBattleAgent() || entity.deathReason == EDeathReason::Manual;
  if (!stays && engine::Clock::preciseTime() >= deleteTime_) {
    EntityManager::GetInstance().RemoveEntity(entity.entityId());
  }
  // Death never asks for a next state, so the way out is a SetCurrentID from elsewhere.
  return {};
}

}  // namespace Game::Logic::Entity::FSM
