/*
 * Shows the effects that a character's buffs name and shares one particle among buffs that need
 * the same one. Start walks the rows of a buff and hands each effect name to Add, which either
 * counts the buff in on an existing trace or makes a trace and has Play fetch and place the
 * particle. The keys a buff holds are kept in the buff itself, so Release lowers just those
 * counts, and a trace that reaches zero ends its particle. On weak devices the same walk runs as a
 * coroutine.
 */
#include "entity/buff/buff_effects.h"

#include "common/settings/layer_define.h"
#include "common/time/game_coroutine.h"
#include "core/format_text.h"
#include "entity/actor_kinds.h"
#include "entity/buff/buff_info.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "render/effects/segmented_effect.h"
#include "render/quality/game_quality.h"
#include "script/config/buff_sheets.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

namespace Game::Logic::Buff {
namespace {

using Common::EParticleType;
using Common::LayerDefine;
using Common::ParticleInstance;
using Common::ParticleManager;
using Entity::CharacterEntity;
using Entity::EAttachMode;
using script::FindRow;

/// What the rows say, unless the attacker's looks have effects of their own.
std::vector<std::string> EffectNames(const BuffInfo& buff, const Config::ConfBuffPerform& perform) {
  const auto* const attacker = Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(buff.attackerId);
  const auto model = attacker ? FindRow<Config::ConfModel>(attacker->modelId(), false) : nullptr;
  if (model) {
    for (const auto& own : model->outfit_replace_list()) {
      // The first match replaces the whole list, not single names in it.
      if (own && own->replace_buffperform_id() == perform.id()) return own->replace_effect();
    }
  }
  return perform.effect();
}

// Does nothing while the particle has no scene object or the effect has no segments, so it can be
// called at any time.
void StretchToStart(const ParticleInstance& particle, float seconds) {
  const engine::SceneObject* const effect = particle.particleObj();
  if (auto* const segments = effect ? effect->Get<SegmentedEffect>() : nullptr) segments->ResetToStart(seconds);
}

/// 0, 1, 2 and 4 of the rules by which a buff meets itself.
bool PlaysAgain(const Config::ConfBuff& row) {
  return row.effect_repeat() && row.rule() >= 0 && row.rule() <= 4 && row.rule() != 3;
}

}  // namespace

void BuffEffects::Trace::OnRelease() {
  reference = 0;
  // The pointer is emptied before End runs, so a call that comes back here finds no particle to
  // end a second time.
  ParticleManager::End(std::exchange(particle, nullptr));
}

void BuffEffects::Start(BuffInfo& buff, const Config::ConfBuff& row, bool isNew) {
  if (row.performid().empty() || (!isNew && !PlaysAgain(row))) return;
  if (GameQuality::IsHardWareLowQuality()) {
    Common::GameCoroutine::GetInstance().StartRoutine(AddSlowly(this, &buff, isNew));
    return;
  }
  for (const int id : row.performid()) {
    const auto perform = FindRow<Config::ConfBuffPerform>(id, false);
    if (!perform) continue;
    for (const std::string& name : EffectNames(buff, *perform)) Add(buff, name, row, *perform, isNew);
  }
}

engine::Routine BuffEffects::AddSlowly(engine::Ptr<BuffEffects> effects, engine::Ptr<BuffInfo> buff, bool isNew) {
  co_await engine::NextFrame();
  // Only the template id is carried over the wait, and the row is found anew from it.
  const auto row = buff ? FindRow<Config::ConfBuff>(buff->templateId(), false) : nullptr;
  if (!row) co_return;
  for (const int id : row->performid()) {
    const auto perform = buff ? FindRow<Config::ConfBuffPerform>(id, false) : nullptr;
    if (!perform) continue;
    // The names are a copy and outlast the waits, but the buff and this object may not, hence the
    // test before each Add.
    for (const std::string& name : EffectNames(*buff, *perform)) {
      if (!buff || !effects) co_return;  // it has ended meanwhile
      effects->Add(*buff, name, *row, *perform, isNew);
      co_await engine::NextFrame();
    }
  }
}

void BuffEffects::Add(BuffInfo& buff, const std::string& effectName, const Config::ConfBuff& buffRow,
                      const Config::ConfBuffPerform& perform, bool isNew) {
  if (effectName.empty() || !character_) return;
  const auto row = FindRow<Config::ConfEffect>(effectName);
  const bool connects = row && row->attach_on_target() == Entity::ATTACH_SELF_TARGET;  // to who sent the buff
  // An effect "beam" from attacker 7 on character 12 gets the key "beam_7_12", so each attacker
  // has a connection of its own, while other effects are shared under their plain name.
  const std::string key =
      connects ? core::FormatText("{0}_{1}_{2}", {effectName, buff.attackerId, character_->entityId()}) : effectName;
  const bool segmented = perform.dynamic_time() > 0;
  if (const auto found = traces_.find(key); found != traces_.end()) {
    Trace& trace = *found->second;
    // A renewed buff holds the key already. Counting it again would leave the trace above zero
    // after its Release.
    if (isNew) {
      ++trace.reference;
      buff.effects_.push_back(key);
    }
    if (!buffRow.effect_repeat() || !trace.particle) return;
    if (segmented) StretchToStart(*trace.particle, buff.leftTime);
    trace.particle->RePlay();
    return;
  }
  if (!row) return;
  // A renewed buff gets here too when its key is new, for example when the key contains another
  // attacker's id than before; it then becomes a holder like a new one.
  Trace& trace = *(traces_[key] = Common::TakePooled<Trace>());
  trace.reference = 1;
  buff.effects_.push_back(key);
  // Play may return null. The trace stays even so, which keeps its count in step with the key in
  // the buff.
  trace.particle = Play(buff, effectName, *row, segmented);
}

ParticleInstance* BuffEffects::Play(const BuffInfo& buff, const std::string& effectName, const Config::ConfEffect& row,
                                    bool segmented) {
  const auto mode = static_cast<EAttachMode>(row.attatch_mode());
  const EParticleType type = mode == EAttachMode::FullScreen     ? EParticleType::FullScreen
                             : mode == EAttachMode::UIFullScreen ? EParticleType::UIFullScreen
                                                                 : EParticleType::Player;
  auto* const particle = ParticleManager::GetInstance().GetParticleInstance(
      Common::ParticleResMgr::GetEffectLodName(effectName), type,
      type == EParticleType::Player ? LayerDefine::FightEffect : LayerDefine::UILayer);
  if (!particle) return nullptr;
  particle->SetDuration(-1);
  if (segmented) {
    // The segments can be reached only once the scene object is there. The seconds are copied, as
    // the buff may be gone by then.
    particle->AddLoadedCallBack(
        [seconds = buff.leftTime](ParticleInstance& loaded) { StretchToStart(loaded, seconds); });
  }
  character_->effects().Place(effectName, particle, buff.attackerId);
  return particle;
}

void BuffEffects::Release(BuffInfo& buff) {
  // The buff's list is emptied first, so a second Release lowers nothing. With two holders the
  // first call takes the count from 2 to 1 and the effect stays; the second takes it to 0.
  for (const std::string& key : std::exchange(buff.effects_, {})) {
    const auto found = traces_.find(key);
    // Extracted, not erased: whoever hears that it ends may clear the list.
    if (found != traces_.end() && --found->second->reference <= 0) traces_.extract(found);
  }
}

void BuffEffects::SetScale(const std::string& effectName, float scale) {
  const auto found = traces_.find(effectName);
  if (found != traces_.end() && found->second->particle) found->second->particle->SetScale(scale);
}

}  // namespace Game::Logic::Buff
