/*
 * Drops the selected target once it is dead or gone, and moves a single ring effect between
 * characters. The target is kept as an id and looked up each frame, so no pointer to a vanished
 * character remains. Target and ring are independent: changing the id does not move the ring.
 */
#include "entity/skill/target_manager.h"

#include "common/settings/layer_define.h"
#include "entity/attachment.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/entity_kinds.h"
#include "entity/entity_manager.h"
#include "render/effects/follow_target.h"
#include "render/effects/particle_manager.h"

namespace Game::Logic::Skill {

using Common::ParticleInstance;
using Entity::CharacterEntity;
using Entity::EntityManager;

namespace {

// Where the ring is parked while nobody wears it.
constexpr engine::Vector3 DEFAULT_TARGET_POS{10000, 10000, 10000};

}  // namespace

void TargetManager::UpdateFrame(float) {
  // Both INVALID_TARGET and 0 mean that nobody is selected.
  if (mainTargetEntityID == INVALID_TARGET || mainTargetEntityID == 0) return;
  const auto* const target = EntityManager::GetInstance().GetEntity<CharacterEntity>(mainTargetEntityID);
  if (!target || target->IsDead()) mainTargetEntityID = INVALID_TARGET;
}

// If no instance can be had, the result is null and the next call tries again.
ParticleInstance* TargetManager::targetSelectEffect() {
  if (ring_) return ring_.get();
  ring_ = Common::ParticleManager::GetInstance().GetParticleInstance(TARGET_SELECT_EFFECT_KEY,
                                                                     Common::EParticleType::Other);
  if (!ring_) return nullptr;
  ring_->AddLoadedCallBack(
      [](ParticleInstance& ring) { ring.object().SetLayerOfAll(Common::LayerDefine::EffectLayer); });
  return ring_.get();
}

void TargetManager::AddEffect(int entityID) {
  auto* const character = EntityManager::GetInstance().GetEntity<CharacterEntity>(entityID);
  const auto* const npc = dynamic_cast<Entity::NPCEntity*>(character);
  // An NPC may refuse the ring, other characters may not. The ring is only requested once the
  // character qualifies.
  ParticleInstance* const ring = character && (!npc || npc->IsCanShowSelectEffect()) ? targetSelectEffect() : nullptr;
  if (!ring) return;
  character->effects().Attach(&ring->object(), {.mode = Entity::EAttachMode::Follow});
}
void TargetManager::RemoveEffect() {
  if (!ring_) return;
  // Parent and follower are released before the ring is parked, or they could carry it back to the
  // character.
  ring_->transform().SetParent(nullptr);
  if (auto* const follow = ring_->object().Get<FollowTarget>()) follow->Clear();
  ring_->transform().SetPosition(DEFAULT_TARGET_POS);
}

}  // namespace Game::Logic::Skill
