/*
 * Runs a change of maps from the request to the message that tells the server the map is there.
 * Begin ends the old map, makes a new Change the present one and starts a routine, Cover or Load;
 * OnUpdate then drives the registered work each frame until FinishLoad closes the change. Nothing
 * cancels a routine: each holds its own ChangePtr and stops once that differs from change_. So
 * after a call that may reach other code, a step must compare the two before it goes on.
 * presentMap holds the state that others read, and follows change_ only after the old map has been
 * left.
 */
#include "world/scene/map_manager.h"

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/settings/player_prefses.h"
#include "common/state/present_map.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "entity/entity_manager.h"
#include "entity/skill/skill_attack_area_control.h"
#include "fight/action_report_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "fight/start/fight_start_controller.h"
#include "idle/offline_battle_logic.h"
#include "local_service/scene_manager.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "render/quality/game_quality.h"
#include "render/sound/map_music.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/pkg_setting.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "ui/wait_load_map_manager.h"
#include "world/camera/tp_camera.h"
#include "world/camera/win_camera_controller.h"

namespace Game::Common {
namespace {

using Logic::OfflineBattle::OfflineBattleLogic;
using Sound::SoundManager;

constexpr const char* kCover = PkgSetting::NameUILoadScenePanel;  // the loading panel

GameUIManager& panels() {
  return GameUIManager::GetInstance();
}

/// Becomes true when a panel calls it.
struct Signal final : core::Callable {
  // Cover polls this once a frame; a second call changes nothing.
  bool isGiven = false;
  core::Value Call(std::span<const core::Value>) override {
    isGiven = true;
    return {};
  }
};

void LeaveFight(int newSceneId) {
  using Logic::Fight::ActionReportManager;
  if (auto* const replay = ActionReportManager::Find()) replay->LeaveMap(newSceneId);
  using Logic::Skill::SkillAttackAreaControl;
  if (auto* const areas = SkillAttackAreaControl::Find()) areas->Clear();
}
void LeaveIdleBattle(int newSceneId) {
  if (auto* const battle = OfflineBattleLogic::Find()) battle->OnChangeScene(newSceneId);
  if (auto* const service = LocalService::CSceneManager::Find()) service->OnChangeScene(newSceneId);
  if (auto* const minds = Logic::TreeAI::BehaviourTreeManager::Find()) minds->Pause();
}
void LeaveEntities(int) {
  if (auto* const entities = Logic::Entity::EntityManager::Find()) entities->RemoveAllEntity();
}
void LeaveCamera(int newSceneId) {
  // The camera gets false only on the way to the cinema scene, and true for all other maps.
  auto* const camera = TPCamera::Find();
  if (camera) camera->LeaveMap(newSceneId != GlobalDefine::KAI_CHANGE_CINEMA_SCENE_ID);
}
void LeaveSounds(int) {
  auto& sounds = SoundManager::GetInstance();
  using Playerprefes::PlayerPrefses;
  // Skill sounds are opened again unless the player has turned sound off; true is the default for
  // a setting that was never saved.
  if (PlayerPrefses::GetBoolValue(PlayerPrefses::SOUND_ON, true)) sounds.OpenSoundType(Sound::ECustomSoundType::Skill);
  sounds.StopAllSounds();
  Sound::MapMusic::GetInstance().Forget();
}

/// What ends with the old map, in this order.
constexpr void (*kLeave[])(int newSceneId) = {
    [](int) { RemoveOldHeadInfo.Push(); },
    LeaveFight,
    LeaveIdleBattle,  // before those who fight it go
    LeaveEntities,
    LeaveCamera,
    LeaveSounds,
};

}  // namespace

// Ids below 1 mean that there is no map, so the sheet is not asked for them.
script::Row<Config::ConfScene> MapManager::confScene() const {
  return presentMap.sceneId < 1 ? nullptr : script::FindRow<Config::ConfScene>(presentMap.sceneId);
}
std::string MapManager::GetScenePath(int sceneId) {
  return WaitLoadMapManager::GetScenePath(sceneId);
}

// --- A request -------------------------------------------------------------------------------------------------------

void MapManager::LoadSceneById(int newSceneId, IntValueDelegate OnLoadStartCallback) {
  const double passed = engine::Clock::preciseRealTime() - change_->begin;
  // With an interval of 2, a second click on the same map after 1.5 seconds is dropped, while a
  // click on another map goes through at once.
  if (newSceneId == change_->sceneId && passed < intervalTime) return;
  LoadSceneByIdCoroutine(newSceneId, std::move(OnLoadStartCallback), false);
}

void MapManager::LoadSceneByIdCoroutine(int newSceneId, IntValueDelegate OnLoadStartCallback, bool showPanel) {
  // The operator |= evaluates its right side even if showPanel is true already. With || the flag
  // would survive such a request and force the panel on a later one.
  showPanel |= std::exchange(forceShowLoading, false) || NeedsLoadingPanel(newSceneId);
  const auto row = newSceneId < 1 ? nullptr : script::FindRow<Config::ConfScene>(newSceneId);
  Begin({.sceneId = newSceneId,
         .resource = row ? row->resource_name() : "",
         .onLoadStart = std::move(OnLoadStartCallback)},
        showPanel);
}

void MapManager::Begin(Change next, bool showPanel) {
  // Must come before change_ is replaced. If the present change has not shown its scene yet, last_
  // stays as it is, so that GoBack leads to a map that was really on the screen.
  last_ = shown();
  // Reads isLoading before it is set below. Between changes the list holds work meant for this
  // map; during a change it belongs to the overtaken one and is dropped with it.
  if (!isLoading()) next.operations = std::move(change_->operations);  // registered since
  next.begin = engine::Clock::preciseRealTime();
  next.stage = Stage::Loading;
  next.isNewScene = next.resource != last_->resource;
  next.isWeak = GameQuality::IsHardWareLowQuality();
  next.progress = next.isNewScene ? 0.0f : 1.0f;
  const ChangePtr change = change_ = std::make_shared<Change>(std::move(next));
  presentMap.isLoading = true;

  if (change->isWeak) Net::NetManager::GetInstance().Send(PBProto::ID_SCENE_LOAD_MONSTERS_CANCEL, PBProto::EmptyMsg());
  for (const auto leave : kLeave) {
    leave(change->sceneId);
    if (change != change_) return;  // somebody has heard of it, and asked for another map
  }
  // Comes after the loop, so that those who leave still find the old map in presentMap.
  SetScene(change->sceneId);
  ClientEventManager::GetInstance().PushEvent(GEClearFightRecordData);
  if (change != change_) return;

  GameDebugLog::Log("sceneName:" + change->resource + ", showLoading:" + core::BoolText(showPanel));
  // The cover of the last change serves this one, too, unless it has not come in time.
  const bool isCovered = IsCovered();
  // A panel that is visible but not yet covering would report to the Signal of the earlier change.
  // It is hidden, and Cover asks for it anew if this change wants one.
  if (!isCovered && panels().IsPanelVisible(kCover)) panels().ShowPanel(kCover, false);
  StartRoutine(showPanel && !isCovered ? Cover(change) : Load(change));
}

// The new Change keeps only the resource of the shown scene. A later request for a map with that
// resource therefore counts as no new scene and loads nothing. Running routines end, because their
// change is no longer change_.
void MapManager::Clear() {
  last_ = change_ = std::make_shared<Change>(Change{.resource = shown()->resource});
  presentMap.isLoading = false;
  entered_ = 0;
  SetScene(0);
}

void MapManager::SetScene(int sceneId) {
  if (sceneId == presentMap.sceneId) return;
  // The id has to be set first, since confScene looks up the row by it. Without a row the map
  // counts as a login scene without a fight.
  presentMap.sceneId = sceneId;
  const auto row = confScene();
  presentMap.type = row ? static_cast<ESceneType>(row->scene_type()) : ESceneType::SCENE_TYPE_LOGIN;
  presentMap.isFight = row && row->is_fighting() == 1;
}

// --- The loading panel -----------------------------------------------------------------------------------------------

bool MapManager::NeedsLoadingPanel(int newSceneId) const {
  const int login = GlobalDefine::LOGIN_SCENE_ID;
  if (presentMap.sceneId == 0 || presentMap.sceneId == login ||
      presentMap.sceneId == GlobalDefine::KAI_CHANGE_CINEMA_SCENE_ID)
    return false;
  if (newSceneId == login) return false;
  const auto row = newSceneId < 1 ? nullptr : script::FindRow<Config::ConfScene>(newSceneId);
  // An id without a row gets the panel. Otherwise the row must ask for it and the scene must
  // really differ: two maps that share a resource change without it.
  return !row || (row->show_loading_panel() != 0 && row->resource_name() != shown()->resource);
}

bool MapManager::Patience::IsOver() {
  // Each call takes a frame's time off, so two calls a frame would halve the 30 seconds.
  return (left -= engine::Clock::unscaledDelta()) < 0;
}

bool MapManager::IsCovered() {
  const UIPanelBase* const panel = panels().GetPanel(kCover);
  return panel && panel->isShown();
}

/// The panel says when it covers the old map, and goes by itself when the new one has been entered. It is asked for at
/// once, since the old map is empty already.
engine::Routine MapManager::Cover(ChangePtr change) {
  // Shared with the panel, which may still call it after this routine has given up waiting.
  const auto covered = std::make_shared<Signal>();
  panels().ShowPanel(kCover, true, "", "", {core::Function(covered)});
  Patience patience;
  do {
    co_await engine::NextFrame();
    if (change != change_) co_return;
  } while (!covered->isGiven && !patience.IsOver());
  // After 30 seconds without an answer the map loads uncovered, and the late panel is taken back.
  if (!covered->isGiven) panels().ShowPanel(kCover, false);
  co_await Load(change);
}

// --- Loading ---------------------------------------------------------------------------------------------------------

/// Whoever is told or called may ask for another map: then nothing more is done for this one. A weak device shows the
/// scene that it has already step by step.
engine::Routine MapManager::Load(ChangePtr change) {
  // The steps are named as std::function because lambdas have a type each and could not share a
  // vector. They may refer to `change`, as the parameter lives in the routine's frame across each
  // wait.
  const std::function<void()> tell = [&] { SceneLoadStarted.Push(change->sceneId); };
  const std::function<void()> begin = [&] { change->onLoadStart(change->sceneId); };
  const std::function<void()> clear = [] {
    if (auto* const battle = OfflineBattleLogic::Find()) battle->ClearScene();
  };
  const std::function<void()> load = [&] { LoadScene(change); };
  const std::function<void()> preload = [&] { Preload(*change); };
  const std::function<void()> show = [this] { OnSceneShown(); };
  // A new scene is asked for before onLoadStart, so that work gets registered while it loads. For
  // a scene that stays, onLoadStart comes first, and the last step marks it as shown without
  // LoadScene.
  const auto steps =
      change->isNewScene ? std::vector{tell, clear, load, begin, preload} : std::vector{begin, clear, tell, show};
  for (const auto& step : steps) {
    if (change->isWeak && !change->isNewScene && &step != &steps.front()) co_await engine::NextFrame();
    if (change != change_) co_return;
    step();
  }
}

void MapManager::Preload(const Change& change) {
  const auto row = confScene();
  if (!row) return;
  for (std::string path : row->preload_assets()) {
    // On a weak device "tree_lod1" becomes "tree_lod2"; names with other endings stay.
    if (change.isWeak && path.ends_with("_lod1")) path.back() = '2';
    RegisterPreloadAsyOperation(path);
  }
}

void MapManager::OnSceneShown() {
  change_->stage = Stage::Shown;
  // OnUpdate does not finish the change in this same frame, even if no work is registered.
  change_->shownIn = engine::Clock::frame();
  // OnUpdate has used up patience during the load, too. After 40 seconds of loading it would stand
  // at -10, and the registered work would be given up at once.
  change_->patience = {};
  WinCameraController::ClearLight();
  if (presentMap.isFight) FightStartController::Create();
  SceneResourcesLoaded.Push(presentMap.sceneId);
}

void MapManager::RegisterPostAsyOperation(std::shared_ptr<MapAsyncOperation> operation) {
  auto& operations = change_->operations;
  // The same operation, compared by pointer, is waited for only once.
  if (!operation || std::ranges::find(operations, operation) != operations.end()) return;
  operations.push_back(std::move(operation));
}

void MapManager::RegisterPreloadAsyOperation(const std::string& assetPath) {
  for (const auto& each : change_->operations) {
    const auto* const preload = dynamic_cast<const MapPreloadAsyncOperation*>(each.get());
    if (preload && preload->assetPath == assetPath) return;
  }
  GameDebugLog::Log("[Map] Register Preload " + assetPath);
  auto operation = std::make_shared<MapPreloadAsyncOperation>();
  operation->assetPath = assetPath;
  // The operation owns this function, so a strong pointer in it would keep both alive for ever.
  // When the change is overtaken, the late answer finds nothing to mark.
  operation->onStart = [assetPath, waiting = std::weak_ptr(operation)] {
    GameDebugLog::Log("[Map] Start Preload " + assetPath);
    AssetManager::GetInstance().LoadAsync(assetPath, [waiting](const std::string& path, engine::Object*) {
      GameDebugLog::Log("[Map] Preloaded " + path);
      // The loaded object is not looked at: an answer without one ends the wait as well.
      if (const auto operation = waiting.lock()) operation->isDone = true;
    });
  };
  change_->operations.push_back(std::move(operation));
}

void MapManager::OnUpdate() {
  if (!isLoading()) return;
  const ChangePtr change = change_;
  const bool isLeft = change->isFetched && WaitLoadMapManager::GetInstance().beginLoadTime <= 0;  // by the player
  if (isLeft) return GoBack();
  const bool isShown = change->stage == Stage::Shown && engine::Clock::frame() != change->shownIn;
  // Asked in each frame of a change, whatever its stage; OnSceneShown starts the count afresh.
  const bool isLate = change->patience.IsOver();
  const auto isDone = [](const auto& operation) { return operation->isDone; };
  if (isShown && (isLate || std::ranges::all_of(change->operations, isDone))) return FinishLoad();
  // Goes by index, because a call may add operations and move the vector's storage. Work starts
  // while the scene is still loading, and the loop ends when a call asks for another map.
  for (std::size_t i = 0; i < change->operations.size() && change == change_; ++i) {
    const auto operation = change->operations[i];  // the call may register others
    if (operation->isDone) continue;
    // Taken out before the call, so it runs once.
    if (const auto start = std::exchange(operation->onStart, nullptr)) start();
    if (operation->onUpdate) operation->onUpdate();
  }
}

void MapManager::FinishLoad() {
  // The list is emptied first: what is registered from here on belongs to the next change. Work
  // that is not done by now has outlasted its patience and is only logged.
  for (const auto& operation : std::exchange(change_->operations, {})) {
    if (operation->isDone) continue;
    const auto* const preload = dynamic_cast<const MapPreloadAsyncOperation*>(operation.get());
    GameDebugLog::LogError("map " + std::to_string(presentMap.sceneId) + " no longer waits for " +
                           (preload ? preload->assetPath : "registered work"));
  }
  change_->progress = 1;
  change_->stage = Stage::Awaited;
  // From here OnUpdate does nothing until the next request.
  presentMap.isLoading = false;
  const auto row = confScene();
  auto* const camera = TPCamera::Find();
  camera ? camera->EnterMap(row ? row->camera_state() : "") : GameDebugLog::Log("change camera state name failed");
  GameQuality::OnEnterScene();
  if (presentMap.type != ESceneType::SCENE_TYPE_HANGUP_BOSS &&
      presentMap.type != ESceneType::SCENE_TYPE_GIANT_SNAKE_BATTLE) {
    AssetManager::GetInstance().UnloadUnusedAssets(change_->isNewScene);
  }
  SendSceneLoadFinishToServer();
}

void MapManager::SendSceneLoadFinishToServer() const {
  PBProto::SceneLoadFinish_C2S message;
  message.scene_id = presentMap.sceneId;
  Net::NetManager::GetInstance().Send(PBProto::ID_SCENE_LOAD_FINISHED, message);
}

}  // namespace Game::Common
