#include "exploration/map_effects.h"

#include <utility>

#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "entity/actor_instance.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Exploration {

using Common::EParticleType;
using Common::LayerDefine;
using Common::MathUtils;
using Common::ParticleInstance;
using Common::ParticleManager;
using Config::ConfEffect;

namespace {

ParticleInstance* Play(const ConfEffect& row) {
  auto* const effect = ParticleManager::GetInstance().GetParticleInstance(
      Common::ParticleResMgr::GetEffectLodName(row.id()), EParticleType::Static, LayerDefine::PlayerLayer);
  if (effect) effect->SetDuration(row.remove_time());
  return effect;
}

}  // namespace

Effect PlayAt(const std::string& name, engine::Vector3 place, engine::Delegate<ParticleInstance&> onEnd) {
  const auto row = script::FindRow<ConfEffect>(name);
  ParticleInstance* const effect = row ? Play(*row) : nullptr;
  if (!effect) return nullptr;
  effect->transform().SetPosition(place + MathUtils::StringToVector3(row->offset()));
  effect->OnParticleEnd.Add(std::move(onEnd));
  return effect;
}

Effect PlayOn(const std::string& name, Entity::ActorInstance& actor, engine::Vector3 offset) {
  const auto row = script::FindRow<ConfEffect>(name);
  ParticleInstance* const effect = row ? Play(*row) : nullptr;
  if (!effect) return nullptr;
  actor.AttachChild(effect->object(), static_cast<Entity::EAttachMode>(row->attatch_mode()),
                    Common::NameHash(row->stick_bone()), offset + MathUtils::StringToVector3(row->offset()), nullptr,
                    row->is_on_pet() == 1, row.get());
  return effect;
}

void End(Effect& effect) {
  const Effect ending = std::exchange(effect, nullptr);
  ParticleManager* const effects = ParticleManager::Find();
  if (ending && effects) effects->AddToCache(ending.get());
}

}  // namespace Game::Logic::Exploration
