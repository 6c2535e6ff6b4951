/*
 * Turns one action of a fight report into what the player sees and hears. Handle queues the action
 * on its target, while HandleAction looks up the animation row of a skill action and plays its
 * parts: effects on the target and the attacker, a sound, a material and a lift. Both characters
 * are looked up by the ids in the action, and either may be absent, so the parts that need a
 * missing one are left out and the rest still plays. The accessors read the action given to Init
 * and may be used only until OnRelease.
 */
#include "fight/base_skill_action_handler.h"

#include "common/settings/layer_define.h"
#include "common/state/present_map.h"
#include "entity/actor_kinds.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/character_materials.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_floating.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/skill/outfit_animations.h"
#include "idle/offline_battle_logic.h"
#include "net/proto/fight_report_messages.h"
#include "render/effects/material_fade.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"

namespace Game::Logic::Skill {
namespace {

using Common::ParticleManager;
using Common::ParticleResMgr;
using Config::ConfTriggerAnimation;
using Entity::CharacterEntity;
using Entity::FSM::CharacterStateID;

void ShowHitEffect(CharacterEntity& target, const std::string& name) {
  if (target.creatureType() == Common::ECreatureType::GiantSnake) return;
  const auto row = script::FindRow<Config::ConfEffect>(name);
  if (!row) return;
  // An effect marked as not scaled keeps size 1 even on an enlarged target.
  target.effects().Play(name, static_cast<Entity::EAttachMode>(row->attatch_mode()),
                        row->is_not_scaled() > 0 ? 1 : target.scale());
}

// Petrified and frozen characters keep the look of their state, so no fade may replace it.
bool KeepsMaterial(const CharacterEntity& target) {
  return target.currentStateId() == CharacterStateID::PETRIFY || target.currentStateId() == CharacterStateID::FROZEN;
}
void FadeMaterial(CharacterEntity& target, const std::string& name) {
  if (KeepsMaterial(target)) return;
  Common::AssetManager::GetInstance().LoadAsync(
      "Effect/assets/" + name,
      Common::LoadComplete::While(&target, [&target](const std::string&, engine::Object* asset) {
        auto* const data = dynamic_cast<MaterialFadeData*>(asset);
        // Asks again, because the target may have been petrified or frozen while the asset was
        // loading.
        if (data && !KeepsMaterial(target)) target.materials().Fade(data, false);
      }));
}

void Lift(CharacterEntity& target, const ConfTriggerAnimation& row) {
  // All three must be above zero, as both times are divisors below.
  if (row.floating() <= 0 || row.floating_uptime() <= 0 || row.floating_downtime() <= 0) return;
  auto& states = target.characterStateManager();
  if (states.GetCurrentID() != CharacterStateID::HIT_FLOATING) {
    // A target that is not floating yet is lifted only if the row of its present state permits it
    // with control_5 of at least 1. One that floats already skips this question and just gets new
    // values.
    const auto state = script::FindRow<Config::ConfSkillState>(static_cast<int>(states.GetCurrentID()), false);
    if (!state || state->control_5() < 1) return;
    states.SetCurrentID(CharacterStateID::HIT_FLOATING, true);
  }
  if (auto* const state = dynamic_cast<Entity::FSM::CharacterStateHitFloating*>(states.GetCurrentState())) {
    // Passes the height and the two speeds that follow from it: a height of 3 with an uptime of
    // 0.5 and a downtime of 0.25 gives 6 up and 12 down.
    state->SetHitFloating(row.floating(), row.floating() / row.floating_uptime(),
                          row.floating() / row.floating_downtime());
  }
}

}  // namespace

bool BaseSkillActionHandler::Handle() {
  // Elsewhere the action counts as handled although nothing is queued; the same goes for a missing
  // target.
  if (!Common::presentMap.isFight && !Common::presentMap.IsTowerDefense()) return true;
  if (CharacterEntity* const character = target()) character->PushAction(*fightAction_);
  return true;
}

void BaseSkillActionHandler::HandleAction(int actionId) {
  const auto row = GetTriggerAnimationConfWithOutfit(actionId, attacker());
  if (!row) return;
  const engine::Ptr<CharacterEntity> hit = target();
  for (const std::string& name : row->hit_effect()) {
    if (hit) ShowHitEffect(*hit, name);
  }
  // The attacker's effects and the sound do not depend on the target, so they play even when it is
  // gone.
  ShowAttackEffects(*row);
  if (!row->hit_sound().empty() && !OfflineBattle::OfflineBattleLogic::IsHidden()) {
    Common::Sound::SoundManager::GetInstance().PlaySound(row->hit_sound());
  }
  if (!row->switch_material().empty() && hit) FadeMaterial(*hit, row->switch_material());
  if (hit) Lift(*hit, *row);
}

void BaseSkillActionHandler::ShowAttackEffects(const ConfTriggerAnimation& row) const {
  CharacterEntity* const character = attacker();
  if (!character) return;
  for (const std::string& name : row.action_effect()) {
    Common::ParticleInstance* const particle = ParticleManager::GetInstance().GetParticleInstance(
        ParticleResMgr::GetEffectLodName(name), Common::EParticleType::Other, Common::LayerDefine::FightEffect);
    if (particle) character->effects().Place(name, particle, targetId());
  }
}

int BaseSkillActionHandler::GetIntParam(const PBProto::FightAction& action, int index) {
  // The sign is tested before the cast, since a negative index would become a huge unsigned one.
  return index >= 0 && static_cast<std::size_t>(index) < action.int_param.size()
             ? action.int_param[static_cast<std::size_t>(index)]
             : 0;
}
int BaseSkillActionHandler::paramCount() const {
  return static_cast<int>(fightAction_->int_param.size());
}
std::vector<int> BaseSkillActionHandler::GetIntParams(int first, int count) const {
  // With three parameters, first 1 and count 5 give begin 1 and end 3, so the last two are
  // returned. A first beyond the end or a negative count gives an empty list.
  const int begin = std::clamp(first, 0, paramCount());
  const int end = begin + std::clamp(count, 0, paramCount() - begin);
  return {fightAction_->int_param.begin() + begin, fightAction_->int_param.begin() + end};
}

int BaseSkillActionHandler::targetId() const {
  return fightAction_->target_id;
}
int BaseSkillActionHandler::attackerId() const {
  return fightAction_->attacker_id;
}
CharacterEntity* BaseSkillActionHandler::target() const {
  return FindCharacter(targetId());
}
CharacterEntity* BaseSkillActionHandler::attacker() const {
  return FindCharacter(attackerId());
}
CharacterEntity* BaseSkillActionHandler::FindCharacter(int entityId) {
  return Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId);
}

}  // namespace Game::Logic::Skill
