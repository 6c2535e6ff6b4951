/*
 * Puts a round shadow below a character's model and switches it on and off. Show makes the shadow
 * on first need, Refresh only adjusts one that exists, and Clear destroys it. In both Show and
 * Refresh, a hidden character gets no visible shadow.
 */
#include "entity/round_shadow.h"

#include "common/settings/global_define.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/projector_shadow_manager.h"
#include "render/lighting/projector_shadow.h"
#include "render/quality/game_quality_base.h"

namespace Game::Logic::Entity {

RoundShadow::RoundShadow(CharacterEntity& character) : character_(character) {}
RoundShadow::~RoundShadow() = default;

void RoundShadow::Show(const std::string& effect, bool show) {
  ActorInstance* const actor = character_.actorInstance();
  if (!actor) return;
  // Once there is a shadow, a different effect name no longer changes it.
  if (!shadow_ && show) {
    ProjectorShadow* const made = AddTo(actor->rootTrans(), effect, character_.GetLayerMask());
    if (!made) return;
    shadow_ = &made->object();
    made->SetProjectorShadowEnable(true);
  }
  if (shadow_) shadow_->SetActive(show && character_.isVisible());
}
void RoundShadow::Refresh() {
  const bool show = GameQualityBase::mCurrentQualityInfo.EnablePlayerCircularShadow();
  if (shadow_) shadow_->SetActive(show && character_.isVisible());
}
void RoundShadow::Clear() {
  if (shadow_) shadow_->DestroyNow();  // the view may serve another one at once
}

// The shadow is recognised by its name below the carrier, so a second call returns the one already
// there, whatever effect and layer are asked for.
ProjectorShadow* RoundShadow::AddTo(engine::Transform& carrier, const std::string& effect, int layer) {
  const std::string& name = Common::GlobalDefine::BALCK_SHADOW_NAME;
  if (const engine::Transform* const present = carrier.Find(name)) return present->object().Get<ProjectorShadow>();
  engine::SceneObject* const shadow = ProjectorShadowManager::GetInstance().GetShadowEffectObj(effect);
  if (!shadow) return nullptr;
  shadow->SetLayerOfAll(layer);
  // Replaces the name of the clone, since the search above looks for this one.
  shadow->name = name;
  // With false, the shadow keeps its local placement and takes it relative to the carrier.
  shadow->transform().SetParent(&carrier, false);
  return shadow->Get<ProjectorShadow>();
}

}  // namespace Game::Logic::Entity
