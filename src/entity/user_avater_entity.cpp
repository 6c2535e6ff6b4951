/*
 * Ties an entity to an existing figure and keeps the positions of both equal.
 */
#include "entity/user_avater_entity.h"

#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "entity/actor_instance.h"
#include "entity/character_skills.h"
#include "render/lighting/projector_shadow.h"

namespace Game::Logic::Entity {

bool UserAvaterEntity::InitAvaterEntity(ActorInstance* actorInstance) {
  if (!actorInstance) return false;
  // Has to be set before SetPosition, which passes the position on to the figure. The figure stays
  // put here, as it receives its own position; the entity is what catches up.
  actor_ = actorInstance;
  actor_->FixAnimation(true);
  actor_->entityId = entityId_;
  SetPosition(actor_->rootTrans().position());
  resetPosition_ = position;
  SetModes(modes() | ENTITY_MODE_FIGHT);
  return true;
}
void UserAvaterEntity::InitSkill() {
  // A repeated call does nothing while a manager exists.
  if (!skills().manager()) skills().Begin();
}

int UserAvaterEntity::GetLayerMask() const {
  return Common::LayerDefine::AvatarLayer;
}
void UserAvaterEntity::SetPosition(Vector3 pos) {
  position = pos;
  if (actor_) actor_->rootTrans().SetPosition(pos);
}
void UserAvaterEntity::OnModelLoaded(ActorInstance& actorInstance) {
  // A model without this shadow node or its projector is left as it is.
  const engine::Transform* const shadow = actorInstance.rootTrans().Find(Common::GlobalDefine::BALCK_SHADOW_NAME);
  auto* const projector = shadow ? shadow->object().Get<ProjectorShadow>() : nullptr;
  if (projector) projector->SetProjectorShadowEnable(true);
}

}  // namespace Game::Logic::Entity
