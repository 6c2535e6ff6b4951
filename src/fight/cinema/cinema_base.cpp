/*
 * Holds what idle battle scenes share: Execute keeps the callback and hides the defenders, and
 * Finish shows them again and calls back. SetParams supplies the node and the leader that FindMark
 * and FollowLeader use.
 */
#include "fight/cinema/cinema_base.h"

#include "engine/scene/scene_object.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Cinema {

void CinemaBase::SetParams(const core::List& args) {
  // Expects the scene's node first and the leader second; a missing argument clears its pointer.
  sceneRoot_ = args.size() > 0 ? args[0].object<engine::SceneObject>() : nullptr;
  leader_ = args.size() > 1 ? args[1].object<CharacterEntity>() : nullptr;
}

void CinemaBase::Execute(VoidDelegate callback) {
  onComplete_ = std::move(callback);
  SetEnemiesVisible(false);
}

void CinemaBase::Finish() {
  SetEnemiesVisible(true);
  leader_ = nullptr;
  // The member is emptied before the call, so a callback may run Execute again without its new
  // delegate being wiped out.
  std::exchange(onComplete_, {})();
}

void CinemaBase::SetEnemiesVisible(bool visible) {
  for (const auto* const enemy : Entity::EntityManager::GetInstance().GetEntityList(Common::EFightGroup::DEFENDER)) {
    if (auto* const actor = enemy->actorInstance()) actor->SetVisible(visible);
  }
}

engine::Transform* CinemaBase::FindMark(const char* name) const {
  return sceneRoot_ ? sceneRoot_->transform().Find(name) : nullptr;
}

void CinemaBase::FollowLeader() const {
  if (leader_ && leader_->tran()) Common::TPCamera::FollowRunner(leader_->tran());
}

}  // namespace Game::Logic::Cinema
