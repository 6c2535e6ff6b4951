/*
 * Starts and ends particle effects by the name of their ConfEffect row, with PlayAt reading
 * duration and offset from the row itself and PlayOn leaving the work to AttachActorEffect.
 */
#include "exploration/map_effects.h"

#include <utility>

#include "common/settings/layer_define.h"
#include "entity/actor_instance.h"
#include "entity/attachment.h"
#include "entity/view/actor_effect.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Exploration {

using Common::EParticleType;
using Common::LayerDefine;
using Common::ParticleInstance;
using Common::ParticleManager;
using Config::ConfEffect;

Effect PlayAt(const std::string& name, engine::Vector3 place, engine::Delegate<ParticleInstance&> onEnd) {
  const auto row = script::FindRow<ConfEffect>(name);
  ParticleInstance* const effect =
      row ? ParticleManager::GetInstance().GetParticleInstance(Common::ParticleResMgr::GetEffectLodName(name),
                                                               EParticleType::Static, LayerDefine::PlayerLayer)
          : nullptr;
  // Covers both a name without a row and a manager that gave no instance, so the row may be
  // dereferenced below.
  if (!effect) return nullptr;
  effect->SetDuration(row->remove_time());
  effect->transform().SetPosition(place + Entity::Attachment::Of(*row).offset);
  effect->OnParticleEnd.Add(std::move(onEnd));
  return effect;
}

Effect PlayOn(const std::string& name, Entity::ActorInstance& actor, engine::Vector3 offset) {
  return Entity::AttachActorEffect(actor, name, EParticleType::Static, LayerDefine::PlayerLayer, offset);
}

void End(Effect& effect) {
  // The caller's reference is emptied before the manager is called, so code that runs during the
  // end already sees no effect.
  ParticleManager::End(std::exchange(effect, nullptr));
}

}  // namespace Game::Logic::Exploration
