/*
 * Hangs a particle effect on a figure: the table row gives its lifetime and attachment,
 * ParticleResMgr the asset name, and ParticleManager the instance.
 */
#include "entity/view/actor_effect.h"

#include "entity/actor_instance.h"
#include "entity/attachment.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity {

using namespace Common;

ParticleInstance* AttachActorEffect(ActorInstance& actor, const std::string& name, EParticleType type, int layer,
                                    engine::Vector3 offset) {
  const auto row = script::FindRow<Config::ConfEffect>(name);
  if (!row) return nullptr;
  const std::string asset = ParticleResMgr::GetEffectLodName(name);
  ParticleInstance* const effect = ParticleManager::GetInstance().GetParticleInstance(asset, type, layer);
  if (!effect) return nullptr;
  effect->SetDuration(row->remove_time());
  Attachment how = Attachment::Of(*row);
  // The caller's offset is added to the row's, so (0, 1, 0) in the row and (0, 0.5, 0) here give
  // (0, 1.5, 0).
  how.offset = how.offset + offset;
  actor.AttachChild(effect->object(), how);
  return effect;
}

}  // namespace Game::Logic::Entity
