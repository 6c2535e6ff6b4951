#include <sstream>
#include <utility>

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/game_state_manager.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "engine/scene/scene.h"
#include "render/sound/sound_manager.h"
#include "script/config/scene_sheets.h"
#include "ui/game_ui_manager.h"
#include "world/scene/map_life.h"
#include "world/scene/map_manager.h"

// What happens once the server agrees that the map is entered.
namespace Game::Common {
namespace {

using Sound::SoundManager;
using enum ESceneType;

/// How long a wait may take, in real seconds.
struct Patience {
  explicit Patience(double seconds) : end(engine::Clock::preciseRealTime() + seconds) {}
  bool isOver() const { return engine::Clock::preciseRealTime() > end; }
  double end;
};

/// Bosses stand on a platform, which idle battles do without.
void ShowBossPlatform(ESceneType type) {
  const bool hasBoss = type == SCENE_TYPE_HANGUP_BOSS || type == SCENE_TYPE_JOURNEY_BATTLE ||
                       type == SCENE_TYPE_COLLECTING_BATTLE || type == SCENE_TYPE_SUMMER_BOSS;
  if (!hasBoss && type != SCENE_TYPE_HANGUP) return;
  engine::SceneObject* const root = engine::Scene::Find("SceneRoot");
  auto* const platform = root ? root->transform().Find("SceneDynamic/DynamicObject/Tmpl_boss/Tmpl_boss_RSL") : nullptr;
  if (platform) platform->object().SetActive(hasBoss);
}

void EnterState(ESceneType type) {
  if (type == SCENE_TYPE_LOGIN || type == SCENE_TYPE_CINEMA) return;
  GameStateManager::GetInstance().TranslateTo(type == SCENE_TYPE_HANGUP    ? GameStateName::STATE_MAIN
                                              : type == SCENE_TYPE_JOURNEY ? GameStateName::STATE_JOURNEY
                                                                           : GameStateName::STATE_BATTLE);
}

}  // namespace

void MapManager::OnServerLoadSceneFinish() {
  if (change_->stage != Stage::Awaited) return;
  change_->stage = Stage::Entered;
  StartRoutine(Enter(change_));
}

engine::Routine MapManager::Enter(ChangePtr change) {
  const auto tell = [&](const Notice<int, int>& notice) { notice.Push(change->sceneId, last_->sceneId); };
  GoOn();
  OpenPanels();
  const bool tellsClosed = !change->isNewScene && CheckNeedEvent() && !IsCovered();
  if (tellsClosed) ClientEventManager::GetInstance().PushEvent(GELoadClosed, {change->sceneId});
  tell(BeforeSceneLoadEnds);
  if (change != change_) co_return;  // a handler asked for another map
  ShowBossPlatform(presentMap.type);
  EnterState(presentMap.type);

  if (isFirstLand_ && change->isWeak && IsHangUpScene()) {
    const Patience patience(4);
    while (!MapLife::isPeopled() && !patience.isOver()) {
      co_await engine::NextFrame();
      if (change != change_) co_return;
    }
    isFirstLand_ = false;
  }
  if (change != change_) co_return;
  tell(SceneLoadFinished);

  const Patience patience(30);
  while (change == change_ && !GameUIManager::GetInstance().CheckSceneUI()) {
    if (patience.isOver()) {
      GameDebugLog::LogError("the panels of map " + std::to_string(presentMap.sceneId) + " do not open");
      break;
    }
    co_await engine::NextFrame();
  }
  if (change != change_) co_return;
  const bool isCovered = IsCovered();  // then the loading panel goes now, and says so
  tell(SceneLoadEnded);
  if (change != change_) co_return;
  if (!isCovered) FightPrepared.Push();
  MapLife::forgetVictory(true);
}

void MapManager::GoOn() {
  if (presentMap.type == SCENE_TYPE_LOGIN) return;
  MapLife::wake();
  if (const auto row = confScene()) PlaySceneMusic(row->music(), row->music1(), false);
  SoundManager::GetInstance().UpdateMusicVolume();
}

void MapManager::OpenPanels() {
  const int before = std::exchange(panelsOf_, 0);
  const auto state = GameStateManager::GetInstance().CurrentState();
  if (state && state->StateName == GameStateName::STATE_LOGIN) return;
  panelsOf_ = presentMap.sceneId;
  auto& panels = GameUIManager::GetInstance();
  if (!change_->isNewScene && panelsOf_ == before) {
    if (presentMap.type == SCENE_TYPE_HANGUP) return;
    if (presentMap.type == SCENE_TYPE_BATTLE && panels.CheckSceneUIIsActive()) return panels.RefreshUI();
  }
  panels.CloseAllUIAndOpenHud();
}

void MapManager::PlaySceneMusic(const std::string& musicA, const std::string& musicB, bool bForce) {
  if (musicA.empty()) return;
  std::vector<std::string> names;
  std::istringstream list(musicA);
  for (std::string name; std::getline(list, name, ',');) names.push_back(name);
  const std::size_t turn = names.size() > 1 ? static_cast<std::size_t>(musicOrder_[musicA]++) % names.size() : 0;
  const std::string next = names.empty() ? "" : names[turn];
  if (!bForce && next == music_) return;
  auto& sounds = SoundManager::GetInstance();
  if (!music_.empty()) sounds.StopSound(music_);
  music_ = next;
  sounds.PlaySound(next);
  if (!musicB.empty()) sounds.PlaySound(musicB);
}

void MapManager::ResumeSceneMusic() {
  if (const auto row = confScene()) PlaySceneMusic(row->music(), row->music1(), true);
}
void MapManager::StopSceneMusic() {
  SoundManager::GetInstance().StopAllSoundByType(Sound::ECustomSoundType::BackgroundMusic);
}

}  // namespace Game::Common
