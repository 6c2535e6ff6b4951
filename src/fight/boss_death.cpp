/*
 * Swaps a dying giant snake for its death timeline while the replay is held. PlayBossDeath pauses
 * the replay for BossTimeline and loads the asset; Replace shows a copy and hides the boss, and
 * the director's stop lifts the pause. Every way out of the load callback must lead to Resume, or
 * the replay would stand still.
 */
#include "fight/boss_death.h"

#include "engine/animation/director.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/action_report_manager.h"
#include "resources/assets/asset_manager.h"
#include "script/config/boss_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/game_ui_manager.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Fight {
namespace {

// Find is used because the timeline may end when there is no replay manager to resume.
void Resume() {
  if (auto* const replay = ActionReportManager::Find()) replay->Resume(EReplayPause::BossTimeline);
}

void Replace(Entity::CharacterEntity& boss, const engine::SceneObject& timeline) {
  engine::SceneObject& shown = engine::Scene::Clone(timeline);
  if (auto* const director = shown.Get<engine::Director>()) {
    director->stopped.Add([](engine::Director&) { Resume(); });
  } else {
    Resume();  // nothing will end
  }
  Common::GameUIManager::GetInstance().ShowPanel("phb_hpbar_panel", true);
  boss.characterStateManager().SetCurrentID(Entity::FSM::CharacterStateID::NONE, false);
  if (boss.actorInstance()) boss.actorInstance()->SetVisible(false);
  if (auto* const camera = Common::TPCamera::Find()) camera->SetActive(false);
}

}  // namespace

bool PlayBossDeath(Entity::CharacterEntity& boss, std::function<void()> die) {
  auto& replay = ActionReportManager::GetInstance();
  // The checks come before the pause, so a false result leaves the replay untouched and the caller
  // handles the death.
  if (boss.creatureType() != Common::ECreatureType::GiantSnake || replay.fightType() != TestBoss) return false;
  const auto row = script::FindRow<Config::ConfBoss>(boss.templateId());
  if (!row || row->dead_timeline().empty()) return false;
  replay.Pause(EReplayPause::BossTimeline);
  Common::AssetManager::GetInstance().LoadAsync(
      row->dead_timeline(),
      [boss = engine::Ptr<Entity::CharacterEntity>(&boss), die](const std::string&, engine::Object* asset) {
        const auto* const timeline = dynamic_cast<const engine::SceneObject*>(asset);
        if (boss && timeline) return Replace(*boss, *timeline);
        // Reached when the boss has gone or the asset is no scene object. The replay goes on in
        // both cases, but die is called only for a boss that still exists.
        Resume();
        if (boss) die();
      });
  return true;
}

}  // namespace Game::Logic::Fight
