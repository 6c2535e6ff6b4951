/*
 * Loads the particle effects of a fight report ahead of their use, spread over frames. SetTeams
 * notes the outfits' models, which go into the choice of animation rows, so it has to come before
 * Load. Load walks through the actions, gathers effect names per entity and gives them to a
 * coroutine. Stop ends that coroutine, and Clear also forgets the outfits.
 */
#include "fight/effect_preloader.h"

#include "common/time/game_coroutine.h"
#include "entity/skill/outfit_animations.h"
#include "fight/base_skill_action_handler.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "render/effects/particle_res_mgr.h"
#include "render/quality/game_quality.h"
#include "script/config/buff_sheets.h"
#include "script/config/hero_outfit_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"

namespace Game::Logic::Fight {
namespace {

using enum PBProto::EFightActionType;

constexpr int kPerFrame = 4;

int Param(const PBProto::FightAction& action, int index) {
  return Skill::BaseSkillActionHandler::GetIntParam(action, index);
}

/// What each type shows of its ConfTriggerAnimation, whose id is among its parameters.
struct TriggerEffects {
  PBProto::EFightActionType type;
  int parameter;
  bool hits, actions, bullet;
};
// A hurt action keeps its id in parameter 2 and shows a hit and an action effect; a bounce keeps
// it in parameter 0 and shows just the bullet.
constexpr TriggerEffects kTriggers[] = {
    {FIGHT_ACTION_HURT, 2, true, true, false},       {FIGHT_ACTION_CURE, 2, true, true, false},
    {FIGHT_CHANGE_ENERGY, 2, true, true, false},     {FIGHT_ACTION_RELIVE, 1, true, true, false},
    {FIGHT_ACTION_BE_TAUNT, 0, true, true, false},   {FIGHT_DISPEL, 0, true, true, false},
    {FIGHT_ACTION_ADD_BULLET, 0, false, true, true}, {FIGHT_ACTION_BULLET_BOUNCE, 0, false, false, true},
};

}  // namespace

bool EffectPreloader::IsNeeded() {
  return GameQuality::IsHardWareLowQuality();
}

void EffectPreloader::SetTeams(const PBProto::Team& attacker, const PBProto::Team& defender) {
  outfitModels_.clear();
  for (const PBProto::Team* const team : {&attacker, &defender}) {
    for (const PBProto::Actor& actor : team->actor) {
      const auto row = actor.outfit_id > 0 ? script::FindRow<Config::ConfHeroOutfit>(actor.outfit_id, false) : nullptr;
      if (row) outfitModels_[actor.actor_id] = row->model_id();
    }
  }
}
int EffectPreloader::OutfitModel(int entityId) const {
  const auto found = outfitModels_.find(entityId);
  // -1 stands for an entity without a known outfit.
  return found == outfitModels_.end() ? -1 : found->second;
}

void EffectPreloader::Load(const PBProto::FightReport_S2C& report) {
  effects_.clear();
  bool hasActions = false;
  for (const PBProto::Frame& frame : report.frame) {
    hasActions |= !frame.action.empty();
    for (const PBProto::FightAction& action : frame.action) Collect(action);
  }
  // A report without actions starts nothing and leaves a routine already running alone.
  if (!hasActions) return;
  // The old routine must end before its handle is overwritten, or nothing here could stop it any
  // more.
  Stop();
  routine_ = Common::GameCoroutine::GetInstance().StartRoutine(PreLoadEffect(std::move(effects_)));
}
void EffectPreloader::Stop() {
  // Zeroing the handle keeps a second call from stopping the same routine again.
  engine::Routines::Stop(std::exchange(routine_, 0));
}
void EffectPreloader::Clear() {
  outfitModels_.clear();
  Stop();
}

void EffectPreloader::Collect(const PBProto::FightAction& action) {
  if (action.action_type == FIGHT_ACTION_INSERT_BUFF) return CollectBuff(action);
  if (action.action_type == FIGHT_ACTION_USE_SKILL || action.action_type == FIGHT_ACTION_USE_SKILL_NEW) {
    return CollectSkill(action);
  }
  CollectTrigger(action);
}
void EffectPreloader::CollectBuff(const PBProto::FightAction& action) {
  const auto buff = script::FindRow<Config::ConfBuff>(Param(action, 1), false);
  if (!buff) return;
  // One buff may have several performances, and each effect is counted for the target, unlike a
  // skill's, which belongs to the attacker.
  for (const int id : buff->performid()) {
    if (const auto row = script::FindRow<Config::ConfBuffPerform>(id, false)) Add(action.target_id, row->effect());
  }
}
void EffectPreloader::CollectSkill(const PBProto::FightAction& action) {
  const int id = Param(action, 2);
  const auto row = id > 0 ? Skill::GetSkillAnimationConfWithOutfit(id, OutfitModel(action.attacker_id)) : nullptr;
  if (row) Add(action.attacker_id, row->effect());
}
void EffectPreloader::CollectTrigger(const PBProto::FightAction& action) {
  const auto found = std::ranges::find(kTriggers, action.action_type, &TriggerEffects::type);
  // Types outside the table have nothing to preload.
  if (found == std::end(kTriggers)) return;
  const int id = Param(action, found->parameter);
  const auto row = id > 0 ? Skill::GetTriggerAnimationConfWithOutfit(id, OutfitModel(action.attacker_id)) : nullptr;
  if (!row) return;
  // The hit effect belongs to the target, the action effect and the bullet to the attacker.
  if (found->hits) Add(action.target_id, row->hit_effect());
  if (found->actions) Add(action.attacker_id, row->action_effect());
  if (found->bullet) Add(action.attacker_id, row->bullet_model());
}
void EffectPreloader::Add(int entityId, const std::string& name) {
  if (entityId <= 0 || name.empty()) return;
  Names& names = effects_[entityId];
  // A name is kept once per entity, in the order of first use; two entities may still list the
  // same one.
  if (std::ranges::find(names, name) == names.end()) names.push_back(name);
}

// Takes the map by value, so that it lives in the coroutine's frame across the pauses, whatever
// Load does with effects_ next.
engine::Routine EffectPreloader::PreLoadEffect(Effects effects) {
  for (const auto& [entityId, names] : effects) {
    for (std::size_t i = 0; i < names.size(); ++i) {
      Common::ParticleResMgr::GetInstance().PreloadParticleRes(Common::ParticleResMgr::GetEffectLodName(names[i]),
                                                               Pool::EPoolType::PreloadFightEffect);
      // The count starts anew for each entity: with six names it pauses after the first and the
      // fifth.
      if (i % kPerFrame == 0) co_await engine::NextFrame();
    }
  }
}

}  // namespace Game::Logic::Fight
