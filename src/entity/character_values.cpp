/*
 * Keeps hit points, maximum and shield up to date and carries a character through death and
 * revival. Each of the three updates raises the same HP event, so a listener hears of a new shield
 * there too. Battle actions wait in a queue, from which at most one a frame is shown over the
 * head.
 */
#include "common/events/notices.h"
#include "common/settings/global_define.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/loading_bubble.h"
#include "entity/round_shadow.h"
#include "entity/view/character_instance.h"
#include "fight/headinfo/head_info_mgr.h"
#include "net/proto/fight_report_messages.h"

// How much a character can still take, how it dies, and what appears over its head.
namespace Game::Logic::Entity {

std::int64_t CharacterEntity::ChangeHp(int low, int high) {
  // Both halves become unsigned before they are joined. Otherwise a low half of -1 would fill the
  // high bits with ones; so low -1 and high 0 give 4294967295, and low 0 and high 1 give
  // 4294967296.
  return static_cast<std::int64_t>(static_cast<std::uint64_t>(static_cast<std::uint32_t>(high)) << 32 |
                                   static_cast<std::uint32_t>(low));
}
void CharacterEntity::UpdateHp(int low, int high) {
  // An update that arrives after the death must not give a dead character hit points again.
  hp = currentStateId() == ID::DEATH ? 0 : ChangeHp(low, high);
  OnHPChangeEvent(entityId_, static_cast<float>(hp), static_cast<float>(maxHp));
}
void CharacterEntity::UpdateMaxHp(int low, int high) {
  maxHp = ChangeHp(low, high);
  OnHPChangeEvent(entityId_, static_cast<float>(hp), static_cast<float>(maxHp));
}
void CharacterEntity::UpdateShield(int shield) {
  shieldValue = currentStateId() == ID::DEATH ? 0 : shield;
  OnHPChangeEvent(entityId_, static_cast<float>(hp), static_cast<float>(maxHp));
}
float CharacterEntity::Share(std::int64_t value) const {
  // Divides as double, since a float cannot hold large 64-bit values exactly: 250 of 1000 gives
  // 0.25. Without a maximum the share is 1, which also avoids dividing by zero.
  return maxHp < 1 ? 1 : static_cast<float>(static_cast<double>(value) / static_cast<double>(maxHp));
}

void CharacterEntity::SetDeath() {
  loadingBubble_->Hide();
  OnDeath();
  Common::HideHeadInfo.PushLater(0, entityId_);
}
void CharacterEntity::OnDeath() {
  // Listeners come first, while the view is still whole: a sheep state shows the character's own
  // model again here.
  OnDeathEvent(entityId_);
  roundShadow_->Show({}, false);  // the figure may be gone long before the entity
  if (actor_) {
    if (auto* const view = dynamic_cast<CharacterInstance*>(actor_.get())) view->DisposeBottomEffect();
    actor_->SetNavMeshAgentEnabled(false);
    actor_->SetNavMeshObstacleEnabled(false);
  }
  Common::EntityDied.PushLater(0, entityId_, fightGroup);
  enemyList_.clear();
}
void CharacterEntity::Relive() {
  auto* const view = dynamic_cast<CharacterInstance*>(actor_.get());
  if (view && Common::presentMap.isFight) view->InitBottomEffect();
  OnBlackShadow(Common::GlobalDefine::BALCK_SHADOW_NAME);
  if (currentStateId() == ID::DEATH) {
    stateManager_->SetCurrentID(ID::RELIVE, false);
    OnReliveEvent(entityId_);
  } else {
    stateManager_->SetCurrentID(ID::STAND, false);
  }
  Common::ShowHeadInfo.PushLater(0, entityId_);
}

void CharacterEntity::PushAction(const PBProto::FightAction& action) {
  actionQueue_.push_back(action);
}
void CharacterEntity::ClearAction() {
  actionQueue_.clear();
}
void CharacterEntity::UpdateActionQueue(float deltaTime) {
  if (deltaTime == 0 || actionQueue_.empty() || IsDead()) return;
  // A second call in the same frame ends here.
  if (std::exchange(lastActionFrame_, engine::Clock::frame()) == engine::Clock::frame()) return;
  for (bool isShown = false; !isShown && !actionQueue_.empty();) {
    const PBProto::FightAction action = std::move(actionQueue_.front());
    // Taken off the queue before it is shown. Actions that Show turns down are dropped: if it
    // refuses A and shows B, C waits for a later frame.
    actionQueue_.erase(actionQueue_.begin());
    isShown = HeadInfoMgr::GetInstance().Show(action);
  }
}

CharacterEntity::Vector3 CharacterEntity::headInfoPos() const {
  return position + headPos + headPosOffset + Common::GlobalDefine::HEAD_OFFSIDE;
}
CharacterEntity::Vector3 CharacterEntity::GetHeadInfoViewPortPos() const {
  const engine::Camera* const camera = engine::Camera::main();
  return camera ? camera->WorldToViewport(headInfoPos()) : Vector3();
}

}  // namespace Game::Logic::Entity
