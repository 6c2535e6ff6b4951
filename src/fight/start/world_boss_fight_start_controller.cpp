/*
 * Holds the defending world boss in state NONE, lets it play its birth animation, then plays the
 * camera's clip and makes the fight ready when the clip ends. Execute starts this, Fly begins the
 * flight once, and OnUpdate watches for its end.
 */
#include "fight/start/world_boss_fight_start_controller.h"

#include <utility>

#include "engine/animation/animation.h"
#include "engine/animation/tween.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/world_boss_entity.h"
#include "world/camera/tp_camera.h"

using Game::Common::TPCamera;
using Game::Logic::Entity::WorldBossEntity;
using ID = Game::Logic::Entity::FSM::CharacterStateID;

FightStartController& WorldBossFightStartController::Make() {
  return LoadRig("Camera/worldboss_battle_start_camera");
}

// Returns true for everybody; those who are not the defending boss are simply not kept.
bool WorldBossFightStartController::AddEntity(CharacterEntity* entity) {
  auto* const boss = dynamic_cast<WorldBossEntity*>(entity);
  if (state() != State::Init || !boss || boss->fightGroup != EFightGroup::DEFENDER) return true;
  worldBoss_ = boss;
  boss->characterStateManager().SetCurrentID(ID::NONE, false);
  return true;
}

void WorldBossFightStartController::Init() {
  FightStartController::Init();
  if (attachTarget_) HangCamera(attachTarget_->transform());
  if (!animation_) return;
  animation_->Rewind();
  animation_->Evaluate(0);
}

void WorldBossFightStartController::Execute() {
  constexpr float kPatience = 10;  // seconds that the boss may take to arrive with its figure
  isFlying_ = false;
  if (!worldBoss_) return Fly();
  worldBoss_->TryPlayBirthAnimation(engine::Bind<&WorldBossFightStartController::Fly>(this));
  // The callback may already have run inside the call above, and then no timer is needed.
  // Otherwise callback and timer may both come, and Fly lets the first one win.
  if (!isFlying_) engine::Tweens::After(*this, kPatience, [this] { Fly(); });
}

void WorldBossFightStartController::Fly() {
  // The player may have gone meanwhile, or the boss comes late.
  if (state() != State::Init || std::exchange(isFlying_, true)) return;
  if (animation_) animation_->Play();
}

void WorldBossFightStartController::OnUpdate() {
  // Without an animation the flight ends at the next update. The base class runs afterwards and
  // can look for the report in the same update.
  if (isFlying_ && state() == State::Init && (!animation_ || !animation_->isPlaying())) OnStartBattle();
  FightStartController::OnUpdate();
}

void WorldBossFightStartController::OnStartBattle() {
  isFlying_ = false;
  if (worldBoss_) worldBoss_->characterStateManager().SetCurrentID(ID::STAND, false);
  SetState(State::ReadyBattle);
}

void WorldBossFightStartController::StartBattle() {
  Clear();
  TPCamera::GetInstance().SetCameraView(TPCamera::ECameraView::BattleView);
  ReleaseCamera();
  TPCamera::GetInstance().SetCameraInfo(false);
  TellStarted();
}
