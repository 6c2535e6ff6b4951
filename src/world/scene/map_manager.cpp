#include "world/scene/map_manager.h"

#include "common/client_event_manager.h"
#include "common/fps_statics.h"
#include "common/game_debug_log.h"
#include "common/global_define.h"
#include "common/player_prefs_ex.h"
#include "engine/clock.h"
#include "fight/action_report_manager.h"
#include "fight/skill/skill_attack_area_control.h"
#include "local_service/surroundings.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "resources/asset_manager.h"
#include "resources/pkg_setting.h"
#include "resources/wait_load_map_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "ui/game_ui_manager.h"
#include "ui/surroundings.h"
#include "world/scene/map_life.h"

namespace Game::Common {
namespace {

using Sound::SoundManager;

constexpr double kPatience = 30;  // seconds that registered work may take once the scene is shown

/// Becomes true when a panel calls it.
struct Signal final : core::Callable {
  bool isGiven = false;
  core::Value Call(std::span<const core::Value>) override {
    isGiven = true;
    return {};
  }
};

void Push(int event, core::List args = {}) {
  ClientEventManager::GetInstance().PushEvent(event, std::move(args));
}

}  // namespace

void MapManager::Init() {
  LocalService::Surroundings::mapSceneType = [] {
    return HasInstance() ? GetInstance().sceneType() : ESceneType::SCENE_TYPE_LOGIN;
  };
  Surroundings::map = [] {
    if (!HasInstance()) return ShownMap();
    const MapManager& maps = GetInstance();
    return ShownMap{maps.sceneId(), maps.sceneType(), maps.IsFightScene()};
  };
  FPSStatics::isFightScene = [] { return HasInstance() && GetInstance().IsFightScene(); };
}

script::Row<Config::ConfScene> MapManager::confScene() const {
  return sceneId_ < 1 ? nullptr : script::FindRow<Config::ConfScene>(sceneId_);
}
std::string MapManager::GetScenePath(int sceneId) {
  return WaitLoadMapManager::GetScenePath(sceneId);
}

void MapManager::LoadSceneById(int newSceneId, IntValueDelegate OnLoadStartCallback) {
  const double now = engine::Clock::preciseRealTime();
  if (newSceneId == requestedId_ && now - requestTime_ < intervalTime) return;
  requestTime_ = now;
  requestedId_ = newSceneId;
  LoadSceneByIdCoroutine(newSceneId, std::move(OnLoadStartCallback), std::exchange(forceShowLoading, false));
}

void MapManager::LoadSceneByIdCoroutine(int newSceneId, IntValueDelegate OnLoadStartCallback, bool forceShowLoading) {
  const int change = ++change_;
  isWeak_ = GameQuality::IsHardWareLowQuality();
  if (isWeak_) Net::NetManager::GetInstance().Send(PBProto::ID_SCENE_LOAD_MONSTERS_CANCEL, PBProto::EmptyMsg());
  LeaveOldMap(newSceneId);
  const bool showPanel = forceShowLoading || NeedsLoadingPanel(newSceneId);

  music_.clear();
  if (isSceneShown_) lastSceneId_ = sceneId_;  // not one that another request has overtaken
  SetScene(newSceneId);
  isSceneShown_ = isLoadFinished_ = isAwaited_ = false;
  Push(GEClearFightRecordData);

  const auto row = confScene();
  nextResource_ = row ? row->resource_name() : "";
  GameDebugLog::Log("sceneName:" + nextResource_ + ", showLoading:" + (showPanel ? "True" : "False"));
  isNewScene_ = nextResource_ != resource_;
  if (isNewScene_) progress_ = 0;
  StartRoutine(showPanel ? ShowLoadingPanel(change, std::move(OnLoadStartCallback))
                         : Load(change, std::move(OnLoadStartCallback)));
}

void MapManager::SetScene(int sceneId) {
  if (sceneId == sceneId_) return;
  sceneId_ = sceneId;
  const auto row = confScene();
  sceneType_ = row ? static_cast<ESceneType>(row->scene_type()) : ESceneType::SCENE_TYPE_LOGIN;
  isFightScene_ = row && row->is_fighting() == 1;
}

void MapManager::LeaveOldMap(int newSceneId) {
  Push(GERemoveAllHeadInfo);
  if (Logic::Fight::ActionReportManager::HasInstance()) {
    Logic::Fight::ActionReportManager::GetInstance().LeaveMap(newSceneId);
  }
  MapLife::leaveIdleBattle(newSceneId);
  MapLife::leave(newSceneId);
  using Logic::Skill::SkillAttackAreaControl;
  if (SkillAttackAreaControl::HasInstance()) SkillAttackAreaControl::GetInstance().Clear();
  auto& sounds = SoundManager::GetInstance();
  if (PlayerPrefsEx::soundVolume() > 0) sounds.OpenSoundType(Sound::ECustomSoundType::Skill);
  MapLife::detachCamera(newSceneId);
  sounds.StopAllSounds();
}

bool MapManager::NeedsLoadingPanel(int newSceneId) const {
  const int login = GlobalDefine::LOGIN_SCENE_ID;
  if (sceneId_ == 0 || sceneId_ == login || sceneId_ == GlobalDefine::KAI_CHANGE_CINEMA_SCENE_ID) return false;
  if (newSceneId == login) return false;
  const auto row = newSceneId < 1 ? nullptr : script::FindRow<Config::ConfScene>(newSceneId);
  return !row || (row->show_loading_panel() != 0 && row->resource_name() != resource_);
}

engine::Routine MapManager::ShowLoadingPanel(int change, IntValueDelegate onLoadStart) {
  co_await engine::NextFrame();
  if (change != change_) co_return;
  auto& panels = GameUIManager::GetInstance();
  const std::string panel = PkgSetting::NameUILoadScenePanel;
  if (!panels.IsPanelVisible(panel)) {
    // The panel says when it covers the old map.
    const auto covered = std::make_shared<Signal>();
    panels.ShowPanel(panel, true, "", "", {core::Function(covered)});
    const double end = engine::Clock::preciseRealTime() + kPatience;
    while (!covered->isGiven && engine::Clock::preciseRealTime() < end) co_await engine::NextFrame();
  }
  co_await Load(change, std::move(onLoadStart));
}

engine::Routine MapManager::Load(int change, IntValueDelegate onLoadStart) {
  if (change != change_) co_return;
  if (isNewScene_) {
    Push(GELoadSceneStart, {sceneId_});
    MapLife::clearLand();
    LoadScene(change);
    onLoadStart(sceneId_);
    const auto row = confScene();
    if (!row) co_return;
    for (std::string path : row->preload_assets()) {
      if (isWeak_ && path.ends_with("_lod1")) path.back() = '2';
      RegisterPreloadAsyOperation(path);
    }
    co_return;
  }
  onLoadStart(sceneId_);
  // On a weak device each of these steps has a frame of its own.
  const std::function<void()> steps[] = {[] { MapLife::clearLand(); }, [this] { Push(GELoadSceneStart, {sceneId_}); },
                                         [this] { OnSceneShown(); }};
  for (const auto& step : steps) {
    if (isWeak_) co_await engine::NextFrame();
    if (change != change_) co_return;
    step();
  }
}

void MapManager::OnSceneShown() {
  MapLife::forgetVictory(false);
  if (isFightScene_) MapLife::prepareFight();
  Push(GELoadSceneResFinished, {sceneId_});
  isSceneShown_ = true;
  waitingSince_ = engine::Clock::preciseRealTime();
}

void MapManager::RegisterPostAsyOperation(std::shared_ptr<MapAsyncOperation> operation) {
  if (std::ranges::find(operations_, operation) == operations_.end()) operations_.push_back(std::move(operation));
}

void MapManager::RegisterPreloadAsyOperation(const std::string& assetPath) {
  for (const auto& each : operations_) {
    const auto* const preload = dynamic_cast<const MapPreloadAsyncOperation*>(each.get());
    if (preload && preload->assetPath == assetPath) return;
  }
  GameDebugLog::Log("[Map] Register Preload " + assetPath);
  auto operation = std::make_shared<MapPreloadAsyncOperation>();
  operation->assetPath = assetPath;
  operation->onStart = [assetPath, waiting = std::weak_ptr(operation)] {
    GameDebugLog::Log("[Map] Start Preload " + assetPath);
    AssetManager::GetInstance().LoadAsync(assetPath, [waiting](const std::string& path, engine::Object*) {
      GameDebugLog::Log("[Map] Preloaded " + path);
      if (const auto operation = waiting.lock()) operation->isDone = true;
    });
  };
  operations_.push_back(std::move(operation));
}

void MapManager::OnUpdate() {
  if (isLoadFinished_) return;
  const auto isDone = [](const auto& operation) { return operation->isDone; };
  const bool isLate = isSceneShown_ && engine::Clock::preciseRealTime() - waitingSince_ > kPatience;
  if (isSceneShown_ && (isLate || std::ranges::all_of(operations_, isDone))) return FinishLoad();
  for (std::size_t i = 0; i < operations_.size(); ++i) {
    const auto operation = operations_[i];  // the call may register others
    if (operation->isDone) continue;
    if (const auto start = std::exchange(operation->onStart, nullptr)) start();
    if (operation->onUpdate) operation->onUpdate();
  }
}

void MapManager::FinishLoad() {
  for (const auto& operation : std::exchange(operations_, {})) {
    if (operation->isDone) continue;
    const auto* const preload = dynamic_cast<const MapPreloadAsyncOperation*>(operation.get());
    GameDebugLog::LogError("map " + std::to_string(sceneId_) + " no longer waits for " +
                           (preload ? preload->assetPath : "registered work"));
  }
  progress_ = 1;
  isLoadFinished_ = true;
  const auto row = confScene();
  MapLife::placeCamera(row ? row->camera_state() : "");
  GameQuality::OnEnterScene();
  if (sceneType_ != ESceneType::SCENE_TYPE_HANGUP_BOSS && sceneType_ != ESceneType::SCENE_TYPE_GIANT_SNAKE_BATTLE) {
    AssetManager::GetInstance().UnloadUnusedAssets(isNewScene_);
  }
  isAwaited_ = true;
  PBProto::SceneLoadFinish_C2S message;
  message.scene_id = sceneId_;
  Net::NetManager::GetInstance().Send(PBProto::ID_SCENE_LOAD_FINISHED, message);
}

}  // namespace Game::Common
