/*
 * Looks up an effect's row by name, takes a particle instance for it from the manager and hangs it
 * on the actor as the row says. Without a row or an instance it returns null, and the actor stays
 * as it was.
 */
#include "showcase/actor_effect.h"

#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "entity/actor_instance.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

using namespace Game::Common;

ParticleInstance* AttachActorEffect(Game::Logic::Entity::ActorInstance& actor, const std::string& name,
                                    EParticleType type, int layer, engine::Vector3 offset) {
  const auto row = script::FindRow<Game::Config::ConfEffect>(name);
  if (!row) return nullptr;
  const std::string asset = ParticleResMgr::GetEffectLodName(name);
  ParticleInstance* const effect = ParticleManager::GetInstance().GetParticleInstance(asset, type, layer);
  if (!effect) return nullptr;
  effect->SetDuration(row->remove_time());
  // The caller's offset is added to the row's: (0, 1, 0) and (0, 0.5, 0) give (0, 1.5, 0).
  actor.AttachChild(effect->object(), static_cast<Game::Logic::Entity::EAttachMode>(row->attatch_mode()),
                    NameHash(row->stick_bone()), offset + MathUtils::StringToVector3(row->offset()), nullptr,
                    row->is_on_pet() == 1, row.get());
  return effect;
}
