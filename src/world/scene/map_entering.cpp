/*
 * Takes a map change from Awaited to Entered and runs the rest as a coroutine: music and panels,
 * boss platform and game state, then waits for idle fighters and open panels, with notices in
 * between. A handler or a later frame may start another change, so the routine keeps its own
 * pointer and gives up once change_ differs. Each wait has a Patience, so a panel that does not
 * open delays the entry without blocking it.
 */
#include <utility>

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/game_state_manager.h"
#include "common/state/present_map.h"
#include "engine/scene/scene.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "idle/offline_battle_logic.h"
#include "render/sound/map_music.h"
#include "render/sound/sound_manager.h"
#include "script/config/scene_sheets.h"
#include "ui/game_ui_manager.h"
#include "world/camera/win_camera_controller.h"
#include "world/scene/map_manager.h"

// What happens once the server agrees that the map is entered.
namespace Game::Common {
namespace {

using enum ESceneType;

/// Bosses stand on a platform, which idle battles do without.
void ShowBossPlatform(ESceneType type) {
  // These four types show the platform and SCENE_TYPE_HANGUP hides it; for other types it is left
  // as it is.
  const bool hasBoss = type == SCENE_TYPE_HANGUP_BOSS || type == SCENE_TYPE_JOURNEY_BATTLE ||
                       type == SCENE_TYPE_COLLECTING_BATTLE || type == SCENE_TYPE_SUMMER_BOSS;
  if (!hasBoss && type != SCENE_TYPE_HANGUP) return;
  engine::SceneObject* const root = engine::Scene::Find("SceneRoot");
  // The path must match the scene's object names; where it finds nothing, the step is skipped.
  auto* const platform = root ? root->transform().Find("SceneDynamic/DynamicObject/Tmpl_boss/Tmpl_boss_RSL") : nullptr;
  if (platform) platform->object().SetActive(hasBoss);
}

bool IsIdleBattlePeopled() {
  const auto* const battle = Logic::OfflineBattle::OfflineBattleLogic::Find();
  // Without a battle there is nobody to wait for, so that counts as complete.
  return !battle || battle->IsCreateCharComplete();
}

void EnterState(ESceneType type) {
  if (type == SCENE_TYPE_LOGIN || type == SCENE_TYPE_CINEMA) return;
  // Whatever is not named falls to STATE_BATTLE: SCENE_TYPE_SUMMER_BOSS does, for example. Login
  // and cinema have left above and keep the current state.
  GameStateManager::GetInstance().TranslateTo(type == SCENE_TYPE_HANGUP    ? GameStateName::STATE_MAIN
                                              : type == SCENE_TYPE_JOURNEY ? GameStateName::STATE_JOURNEY
                                                                           : GameStateName::STATE_BATTLE);
}

}  // namespace

void MapManager::OnServerLoadSceneFinish() {
  // A repeated answer from the server finds the stage at Entered and does nothing, so one change
  // starts this routine once.
  if (change_->stage != Stage::Awaited) return;
  change_->stage = Stage::Entered;
  StartRoutine(Enter(change_));
}

// Takes the pointer by value, so it still names this change after change_ has moved on; the
// comparisons below rest on that.
engine::Routine MapManager::Enter(ChangePtr change) {
  const auto tell = [&](const Notice<int, int>& notice) { notice.Push(change->sceneId, last_->sceneId); };
  GoOn();
  OpenPanels();
  // Within the same scene and with no cover up, no loading panel will report its closing, so the
  // event is sent from here.
  const bool tellsClosed = !change->isNewScene && CheckNeedEvent() && !IsCovered();
  if (tellsClosed) ClientEventManager::GetInstance().PushEvent(GELoadClosed, {change->sceneId});
  tell(BeforeSceneLoadEnds);
  if (change != change_) co_return;  // a handler asked for another map
  ShowBossPlatform(presentMap.type);
  EnterState(presentMap.type);

  // The flag is cleared only when the wait is over. If another map is asked for meanwhile, the
  // routine leaves before that and the next landing waits again.
  if (isFirstLand_ && change->isWeak && IsHangUpScene()) {
    Patience patience{4};
    while (!IsIdleBattlePeopled() && !patience.IsOver()) {
      co_await engine::NextFrame();
      if (change != change_) co_return;
    }
    isFirstLand_ = false;
  }
  if (change != change_) co_return;
  tell(SceneLoadFinished);

  Patience patience;
  // The loop also ends when another change begins, which the test after it catches. Running out of
  // patience is logged, and the entry goes on.
  while (change == change_ && !GameUIManager::GetInstance().CheckSceneUI()) {
    if (patience.IsOver()) {
      GameDebugLog::LogError("the panels of map " + std::to_string(presentMap.sceneId) + " do not open");
      break;
    }
    co_await engine::NextFrame();
  }
  if (change != change_) co_return;
  // Read before the notice, whose handlers may change the answer.
  const bool isCovered = IsCovered();  // then the loading panel goes now, and says so
  tell(SceneLoadEnded);
  if (change != change_) co_return;
  if (!isCovered) FightPrepared.Push();
  WinCameraController::Clear();
}

void MapManager::GoOn() {
  // At login the behaviour trees are not resumed and the music is left alone.
  if (presentMap.type == SCENE_TYPE_LOGIN) return;
  if (auto* const minds = Logic::TreeAI::BehaviourTreeManager::Find()) minds->Resume();
  Sound::MapMusic::GetInstance().Play(confScene(), false);
  Sound::SoundManager::GetInstance().UpdateMusicVolume();
}

void MapManager::OpenPanels() {
  // Updated before the login check, so the next call compares with this map even if no panel was
  // opened.
  const int before = std::exchange(entered_, presentMap.sceneId);
  const auto state = GameStateManager::GetInstance().CurrentState();
  if (state && state->StateName == GameStateName::STATE_LOGIN) return;
  auto& panels = GameUIManager::GetInstance();
  // Only entering the same map again in the same scene can keep the panels. From map 7 to map 7,
  // an idle map leaves them and a battle with an active scene UI refreshes them; any other case
  // closes all and opens the HUD.
  if (!change_->isNewScene && entered_ == before) {
    if (presentMap.type == SCENE_TYPE_HANGUP) return;
    if (presentMap.type == SCENE_TYPE_BATTLE && panels.CheckSceneUIIsActive()) return panels.RefreshUI();
  }
  panels.CloseAllUIAndOpenHud();
}

}  // namespace Game::Common
