/*
 * Keeps the defending snake out of sight until its opening is over and, in fights of type
 * TestBoss, first plays a timeline scene with the usual camera switched off. Execute goes either
 * straight to OnStartBattle or through the loaded timeline, whose end leads there too. A running
 * story holds it back, and OnStateInit calls Execute again when the story is over.
 */
#include "fight/start/giant_snake_fight_start_controller.h"

#include "common/events/client_event_manager.h"
#include "engine/animation/director.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/action_report_manager.h"
#include "resources/assets/asset_manager.h"
#include "world/camera/tp_camera.h"

using namespace Game::Common;
using ID = Game::Logic::Entity::FSM::CharacterStateID;

namespace {

constexpr const char* kTimeline = "Character/Boss/Boss_long/boss_long_bianshen_timeline_lod1";

void SetVisible(const Game::Logic::Entity::CharacterEntity& character, bool visible) {
  if (auto* const actor = character.actorInstance()) actor->SetVisible(visible);
}

}  // namespace

// This rig is a bare object without a template, and the camera is never hung on it.
FightStartController& GiantSnakeFightStartController::Make() {
  return engine::Scene::Create("giantsnake_battle_start_camera").Add<GiantSnakeFightStartController>();
}

bool GiantSnakeFightStartController::AddEntity(CharacterEntity* entity) {
  if (state() != State::Init || !entity || entity->fightGroup != EFightGroup::DEFENDER) return true;
  giantSnake_ = entity;
  entity->characterStateManager().SetCurrentID(ID::NONE, false);
  SetVisible(*entity, false);
  return true;
}

void GiantSnakeFightStartController::Execute() {
  if (isInStory()) return ClientEventManager::GetInstance().PushEvent(GEOperateExecute);
  namespace Fight = Game::Logic::Fight;
  if (Fight::ActionReportManager::GetInstance().fightType() != Fight::TestBoss) return OnStartBattle();
  AssetManager::GetInstance().LoadAsync(kTimeline,
                                        engine::Bind<&GiantSnakeFightStartController::OnTimelineLoaded>(this));
}

void GiantSnakeFightStartController::OnTimelineLoaded(const std::string&, engine::Object* asset) {
  auto* const scene = dynamic_cast<engine::SceneObject*>(asset);
  if (state() != State::Init) return;  // the player has gone meanwhile
  change_ = scene ? &engine::Scene::Clone(*scene) : nullptr;
  auto* const director = change_ ? change_->GetBelow<engine::Director>(true) : nullptr;
  // If the asset or its director is missing, nothing would ever report the end of the timeline, so
  // the fight is made ready at once.
  if (!director) return OnStartBattle();
  director->stopped.Add(engine::Bind<&GiantSnakeFightStartController::OnTimelineStopped>(this));
  TPCamera::GetInstance().SetActive(false);
}
void GiantSnakeFightStartController::OnTimelineStopped(engine::Director&) {
  OnStartBattle();
}

void GiantSnakeFightStartController::ShowSnake() {
  if (!giantSnake_) return;
  SetVisible(*giantSnake_, true);
  giantSnake_->characterStateManager().SetCurrentID(ID::STAND, false);
}

void GiantSnakeFightStartController::OnStartBattle() {
  // The timeline's scene goes first, so that its figure and the real snake are not both left
  // standing.
  EndChange();
  ShowSnake();
  SetState(State::ReadyBattle);
  TPCamera::GetInstance().SetActive(true);
}

// Called on each update in Init, so each flag is cleared before its step and the step runs once
// per story. If a cut-scene ends while the story still runs, the snake is shown first; Execute
// follows when the story has ended.
void GiantSnakeFightStartController::OnStateInit() {
  if (story_.isStop && !story_.isRunning) {
    story_.isStop = false;
    Execute();
  }
  if (story_.haveCinema && !story_.playCinema) {
    story_.haveCinema = false;
    BeforeExecute();
  }
}

void GiantSnakeFightStartController::EndChange() {
  // change_ is emptied before the scene is destroyed, so a later call finds nothing to destroy.
  if (const auto change = std::exchange(change_, nullptr)) change->Destroy();
}
void GiantSnakeFightStartController::Clear() {
  FightStartController::Clear();
  // A scene still held here means that the timeline was cut short, and the camera may still be
  // off.
  if (!change_) return;
  EndChange();
  TPCamera::GetInstance().SetActive(true);
}

void GiantSnakeFightStartController::StartBattle() {
  Clear();
  TellStarted();
}
