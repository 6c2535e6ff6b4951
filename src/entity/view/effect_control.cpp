/*
 * Swaps a model's particle effects whenever its animation changes. The ConfModel row is searched
 * for the animation's name; its effect ids are attached one by one, and its ban list goes to the
 * view, which hides bound effects by name. The particles are kept so that the next change, a new
 * time scale or the release can reach them.
 */
#include "entity/view/effect_control.h"

#include "common/settings/layer_define.h"
#include "common/utils.h"
#include "engine/scene/named_layer.h"
#include "entity/attachment.h"
#include "entity/view/animation_control.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

namespace Game::Logic::Entity {

using Common::LayerDefine;
using Common::ParticleManager;

namespace {

std::vector<std::string> Names(const std::string& list) {
  // An empty cell gives no names at all and is not passed to the splitter; "a;b" gives two.
  return list.empty() ? std::vector<std::string>() : *Common::Utils::Utils::SplitString(list, ';');
}

}  // namespace

void EffectControl::OnAnimationChanged(const CurrentAnimation& newAnimation, float simulateTimeScale) {
  const AnimationParameter now = newAnimation.param;
  // Runs before the null check, so a null animation still ends the old effects.
  ClearParticles();
  if (!m_ActorInstnace || now.IsNull()) return;
  const auto row = script::FindRow<Config::ConfModel>(m_ActorInstnace->templateId(), false);
  // Once a valid animation is known, each way out sets the ban list. An empty one lifts the bans
  // of the animation before.
  if (!row) return m_ActorInstnace->SetBindEffectState({});
  for (const auto& each : row->animationlist()) {
    if (!each || each->name() != now.name) continue;
    for (const std::string& id : Names(each->effect())) Attach(id, now.startTime, simulateTimeScale);
    // The first entry with the name ends the search; later ones of the same name are not read.
    return m_ActorInstnace->SetBindEffectState(Names(each->effect_ban()));
  }
  m_ActorInstnace->SetBindEffectState({});
}

void EffectControl::Attach(const std::string& effectId, float startTime, float simulateTimeScale) {
  const auto row = script::FindRow<Config::ConfEffect>(effectId);
  if (!row) return;
  Common::ParticleInstance* const effect = ParticleManager::GetInstance().GetParticleInstance(
      Common::ParticleResMgr::GetEffectLodName(effectId), Common::EParticleType::FreezeFrameAnimation, LayerOf(*row),
      true, startTime);
  if (!effect) return;
  particles_.emplace_back(effect);
  effect->SetDuration(-1);
  effect->SetSimulateTimeScale(simulateTimeScale);
  Attachment how = Attachment::Of(*row);
  // The offset taken from the row is replaced by zero before attaching.
  how.offset = {};
  m_ActorInstnace->AttachChild(effect->object(), how);
}

int EffectControl::LayerOf(const Config::ConfEffect& effect) const {
  const engine::SceneObject* const model = m_ActorInstnace->GetActorObj();
  const int of = model ? model->layer : LayerDefine::DefaultLayer;
  // GuiderLayer wins even over the row's special layer. Without a model the layer counts as
  // DefaultLayer, so FightEffect is passed on as the alternative.
  if (of == LayerDefine::GuiderLayer) return of;
  const bool isShownAlone = of == LayerDefine::ModelOverUI || of == LayerDefine::AvatarLayer;
  return engine::NamedLayer(effect.speciallayer(), isShownAlone ? of : LayerDefine::FightEffect);
}

void EffectControl::ClearParticles() {
  // The list is emptied before the particles are ended.
  for (const auto& effect : std::exchange(particles_, {})) ParticleManager::End(effect);
}
void EffectControl::SimulateTimeScale(float simulateTimeScale) {
  for (const auto& effect : particles_) {
    if (effect) effect->SetSimulateTimeScale(simulateTimeScale);
  }
}
void EffectControl::OnRelease() {
  m_ActorInstnace = nullptr;
  ClearParticles();
}

}  // namespace Game::Logic::Entity
