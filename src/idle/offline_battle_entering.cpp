/*
 * Takes an idle map from its loaded resources to the heroes' run towards their first fight.
 * OnLoadSceneResFinished builds the road and its monsters, OnBeforeLoadSceneEnd gathers the heroes
 * and settles whether the map starts paused, and UpdateShow then reveals them one after another.
 * StartShowFinish leads either into a cinema or straight to RunToBattlePoint. The steps hand over
 * through sceneStatus_, which the per-frame update reads to choose what runs next, and they share
 * playerHeroes_, whose leader gives the pace and the camera's target.
 */
#include "common/events/notices.h"
#include "common/formation_place.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "common/state/present_map.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "entity/actor_kinds.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/round_shadow.h"
#include "fight/cinema/hand_up_cinema_controller.h"
#include "idle/generation/gen_monster_node.h"
#include "idle/generation/scene_node_pool.h"
#include "idle/offline_battle_logic.h"
#include "local_service/scene_manager.h"
#include "net/proto/player_messages.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "script/config/formation_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "script/host/call.h"
#include "world/camera/tp_camera.h"
#include "world/scene/map_manager.h"

// From the loaded map to the first fight.
namespace Game::Logic::OfflineBattle {

using Common::GameDebugLog;
using Common::MapManager;
using Common::TPCamera;
using engine::Vector3;
using Entity::CharacterEntity;
using Entity::EntityManager;
using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kWaitBefore = 1, kWaitBetween = 0.1f, kWaitAfter = 0.5f;  // seconds, for heroes that appear

// Yields 0 both without a running Lua state and when the field holds no usable number;
// OnLoadSceneResFinished stops on that value.
int ReadSiteId() {
  script::LuaState* const state = script::RunningState();
  if (!state) return 0;
  const script::StackGuard guard(*state);
  script::PushPath(state->L(), "GameDataMgr.GuaJiMgr.m_siteId");
  return script::TakeResult<int>(state->L()).value_or(0);
}
// Falls back to true when the script function is absent or gives no bool, so a missing script does
// not by itself make the map start paused.
bool IsInGuajiBattle() {
  if (!script::HasFunction("GameDataMgr.GuaJiMgr.IsInGuajiBattle")) return true;
  return script::Call<bool>("GameDataMgr.GuaJiMgr:IsInGuajiBattle").value_or(true);
}

/// Where that slot stands, or null. Slots count from 1.
script::Row<Config::ConfFormationPosition> FindSlot(int slot) {
  // A row with fewer than two coordinates counts as missing, so callers need only a null check
  // before they use its position.
  const auto row = script::FindRow<Config::ConfFormationPosition>(slot);
  return row && row->position().size() >= 2 ? row : nullptr;
}

// HasInstance is asked first, so the check does not reach for a controller that does not exist.
bool IsCinemaDue() {
  return HandUpCinemaController::HasInstance() && HandUpCinemaController::GetInstance().IsTriggerCinema;
}

// Puts the whole team into one warning. Null entries are left out of the list but still counted in
// its first line.
void LogMissingSlots(const std::vector<engine::Ptr<CharacterEntity>>& heroes) {
  std::string text = "OfflineBattleLogic  RunToBattlePoint playerHeroCount = " + std::to_string(heroes.size());
  for (const auto& hero : heroes) {
    if (!hero) continue;
    text += "\nentityId=" + std::to_string(hero->entityId()) + ",modelid=" + std::to_string(hero->modelId()) +
            ",templateId=" + std::to_string(hero->templateId());
  }
  GameDebugLog::LogWarning(text);
}

}  // namespace

// --- The first land -------------------------------------------------------------------------------------------------

void OfflineBattleLogic::OnLoadSceneResFinished(int sceneId) {
  const auto scene = script::FindRow<Config::ConfScene>(sceneId);
  if (!scene || !MapManager::JudgeUseHangUpScene(static_cast<Common::ESceneType>(scene->scene_type()))) return;
  LocalService::CSceneManager::GetInstance().Prepare(scene->id());  // the player may also have come back
  lastNodeListCount_ = 0;
  const int site = ReadSiteId();
  // The pool is emptied only when the site differs from the last one, so a return to the same site
  // can reuse its pieces.
  if (site != siteId_) SceneNode::nodePool().Clear();  // pieces keep the monsters of their first site
  siteId_ = site;
  // Integer division gets the key of the map row from the site: 12005 / 1000 gives 12. Without a
  // site or a row nothing is generated and sceneStatus_ stays as it was.
  if (siteId_ == 0 || !script::FindRow<Config::ConfSiteMap>(siteId_ / 1000)) return;
  if (!sceneGenerator_.InitSceneGenRoot()) return GameDebugLog::Log("sceenGenerator init failed.");
  sceneGenerator_.BeginProcess();
  FindPlayer();
  if (GenMonsterNode* const node = GetGenMonsterNodeScript()) {
    node->GenerateMonsters(FindPlayerPosition(), siteId_);
    // Both the wait before a fight on weak devices and IsCreateCharComplete compare against this
    // count.
    currentMonsterCount_ = node->GetMonsterCount();
  }
  sceneStatus_ = SceneStatus::INIT_SCENE;
}

// Fills the list only while it is empty, so repeated calls keep the present team and its order.
// Whoever needs a fresh look must clear playerHeroes_ first, as the end of the cinema does.
void OfflineBattleLogic::FindPlayer() {
  GameDebugLog::Log("OfflineBattleLogic FindPlayer " + std::to_string(playerHeroes_.size()));
  if (!playerHeroes_.empty()) return;
  for (CharacterEntity* const each : EntityManager::GetInstance().characters()) {
    if (each->fightGroup != Common::EFightGroup::DEFENDER && each->IsShowInScene()) playerHeroes_.emplace_back(each);
  }
}

// Before a leader exists the map's configured hero position stands in, and without a map row the
// zero vector.
Vector3 OfflineBattleLogic::FindPlayerPosition() const {
  if (const Hero* const first = leader()) return first->position;
  const auto scene = MapManager::GetInstance().confScene();
  return scene ? Common::PointOf(scene->hero_position()) : Vector3();
}

// Gives the camera something to follow that needs no hero entity: an object placed where the first
// attacker's slot lies, facing the way the map turns its heroes. Without a full position, an
// attacker or a slot row the camera is left alone.
void OfflineBattleLogic::InitCamerTarget(int sceneId, const std::vector<PBProto::FormationHero>& attackerHeros) {
  const auto scene = script::FindRow<Config::ConfScene>(sceneId);
  if (!scene || scene->hero_position().size() < 3 || attackerHeros.empty()) return;
  const auto slot = FindSlot(attackerHeros.front().pos);
  if (!slot) return;
  const float turn = scene->hero_rotation();
  engine::Transform& born = engine::Scene::Create("BornPoint").transform();
  born.SetPosition(Common::FormationPlace(Common::PointOf(scene->hero_position()), slot->position(), turn));
  born.SetForward(Common::MathUtils::AngleToVector3(turn));
  TPCamera::FollowRunner(&born);
}

// --- The heroes appear ----------------------------------------------------------------------------------------------

void OfflineBattleLogic::OnBeforeLoadSceneEnd(int sceneId, int lastSceneId) {
  GameDebugLog::Log("OfflineBattleLogic OnBeforeLoadSceneEnd " + std::to_string(sceneId) + " " +
                    std::to_string(lastSceneId));
  sceneStatus_ = SceneStatus::UNREADY;
  if (!Common::presentMap.IsHangUp()) return;
  FindPlayer();
  // The map starts paused when there was no earlier scene id above zero or when the script says
  // that no idle battle is on.
  const bool startsPaused = lastSceneId <= 0 || !IsInGuajiBattle();
  GameDebugLog::Log("pauseFlag:" + core::BoolText(startsPaused));
  SetPauseProcess(startsPaused || pauseFight);
  // The request to pause counts for one load only: it was merged into the line above and must not
  // leak into the next map.
  pauseFight = false;

  sceneGenerator_.ShowConn();
  sceneGenerator_.ShowConn();
  sceneGenerator_.GenNext(false);
  sceneGenerator_.ShowConn();
  sceneGenerator_.GenNext(true);
  sceneGenerator_.ShowConn();
  // sceneStatus_ is still UNREADY here, so the frame update does nothing until OnFightStart calls
  // StartShowPlayers.
  if (isFirstEntry_ && GameQuality::IsHardWareLowQuality()) {
    return GameDebugLog::Log("the heroes cannot be shown yet");
  }
  StartShowPlayers();
}

void OfflineBattleLogic::StartShowPlayers() {
  // The entrance belongs to a changed site; otherwise the heroes stay visible and go on at once.
  if (!isSiteChanged) return StartShowFinish();
  if (leader() && leader()->tran()) TPCamera::FollowRunner(leader()->tran());
  nextShown_ = 0;
  lastShowTime_ = engine::Clock::preciseTime();
  sceneStatus_ = SceneStatus::WAITING_BORN;
  isSiteChanged = false;
  for (const auto& hero : std::vector(playerHeroes_)) {  // whoever hears that one is hidden may end the battle
    if (!hero || !hero->actorInstance()) continue;
    hero->actorInstance()->SetVisible(false);
    hero->roundShadow().Show({}, false);
  }
}

// Runs the entrance on one clock, lastShowTime_. The change to HERO_BORN does not reset it, so the
// first hero appears on the next frame, and later ones follow at steps of over 0.1 seconds. Five
// heroes thus take at least 1 + 4 * 0.1 + 0.5 = 1.9 seconds, plus the rounding up to whole frames.
// With an empty list the last branch is met right after the first wait.
void OfflineBattleLogic::UpdateShow() {
  const double waited = engine::Clock::preciseTime() - lastShowTime_;
  if (sceneStatus_ == SceneStatus::WAITING_BORN) {
    if (waited > kWaitBefore) sceneStatus_ = SceneStatus::HERO_BORN;
  } else if (nextShown_ < playerHeroes_.size()) {
    if (waited > kWaitBetween) ShowNextCharacter(nextShown_);
  } else if (waited >= kWaitAfter) {
    StartShowFinish();
  }
}
void OfflineBattleLogic::ShowNextCharacter(std::size_t index) {
  // The index moves on before the null check, so an entry whose hero is gone costs one short wait
  // instead of holding up the rest.
  ++nextShown_;
  lastShowTime_ = engine::Clock::preciseTime();
  Hero* const hero = playerHeroes_[index].get();
  if (!hero) return;
  if (hero->actorInstance()) hero->actorInstance()->SetVisible(true);
  hero->OnBlackShadow(Common::GlobalDefine::BALCK_SHADOW_NAME);
  hero->effects().Play("Player/fx_nm_chuxianjuese1", 2, Entity::EAttachMode::Spawn, 1);
  if (!IsHidden()) Common::Sound::SoundManager::GetInstance().PlaySound("hero_born");
}

// --- The story, and the way to the first fight ----------------------------------------------------------------------

void OfflineBattleLogic::StartShowFinish() {
  if (IsCinemaDue()) return InitCinemaController();
  sceneStatus_ = SceneStatus::RUN_TO_BATTLE;
  RunToBattlePoint();
}

SceneNode* OfflineBattleLogic::FirstPiece() const {
  const NodeList* const road = sceneGenerator_.GetNearestNodeList();
  return road && !road->empty() ? road->front().get() : nullptr;
}

void OfflineBattleLogic::InitCinemaController() {
  sceneStatus_ = SceneStatus::BEFORE_CINEMA;
  SceneNode* const piece = FirstPiece();
  // The cinema needs a piece of road to play on; without one the heroes run as if none were due.
  if (!piece) {
    sceneStatus_ = SceneStatus::RUN_TO_BATTLE;
    return RunToBattlePoint();
  }
  HandUpCinemaController::GetInstance().SetParams(
      {engine::Ptr(&piece->object()), engine::Ptr(leader()), static_cast<int>(playerHeroes_.size())});
  // While paused the status stays BEFORE_CINEMA, which the frame update ignores; Resume starts the
  // cinema from there.
  if (isPaused_) return;
  GameDebugLog::Log("InitCinemaController sceneStatus -> BEFORE_CINEMA");
  PlayCinema();
}
void OfflineBattleLogic::PlayCinema() {
  sceneStatus_ = SceneStatus::CINEMA;
  HandUpCinemaController::GetInstance().Execute(Common::VoidDelegate::While(this, [this] {
    // If the scene was changed or cleared meanwhile, the status is no longer CINEMA and the late
    // callback must not start a run.
    if (sceneStatus_ != SceneStatus::CINEMA) return;
    // Cleared so that FindPlayer really searches again instead of keeping the old list.
    playerHeroes_.clear();
    FindPlayer();
    sceneStatus_ = SceneStatus::RUN_TO_BATTLE;
    RunToBattlePoint();
  }));
}

// Sends the heroes to their formation places around the battle point of the nearest piece. If
// there is no such point, no run is possible, so the camera turns to the battle view and
// BeforeBattle follows directly. Otherwise UpdateRunToBattle notices the arrival.
void OfflineBattleLogic::RunToBattlePoint() {
  const SceneNode* const piece = FirstPiece();
  battlePoint_ = piece ? piece->transform().Find("Node_battle") : nullptr;
  if (!battlePoint_) {
    if (auto* const camera = TPCamera::Find()) {
      camera->SetCameraView(TPCamera::ECameraView::BattleView);
      camera->SetCameraInfo(true);
    }
    return BeforeBattle();
  }
  const auto scene = MapManager::GetInstance().confScene();
  bool isSlotMissing = false;
  for (std::size_t i = 0; i < playerHeroes_.size(); ++i) {
    Hero* const hero = playerHeroes_[i].get();
    if (!hero || !leader()) continue;
    // Slots count from 1 and the list from 0: the third hero, i = 2, takes slot 3. A hero without
    // a slot is not sent anywhere, and the warning comes once after the loop.
    const auto slot = FindSlot(static_cast<int>(i) + 1);
    if (!slot) {
      isSlotMissing = true;
      continue;
    }
    hero->SetRunSpeed(leader()->runSpeed());
    // Without a row for the map all meet in one point.
    Vector3 target = battlePoint_->position();
    if (scene) target = Common::FormationPlace(target, slot->position(), scene->hero_rotation());
    // Each hero keeps its own height; only the place on the ground comes from the formation.
    target.y = hero->position.y;
    RunTo(*hero, target, false);
  }
  if (isSlotMissing) LogMissingSlots(playerHeroes_);
  if (!leader() || !leader()->tran()) return;
  TPCamera::FollowRunner(leader()->tran());
  Common::FollowedHeroCame.Push();
}

// The state must be RUN before the current state is fetched, since AutoMove is called on that
// object. The result is false when there is no state or it refuses the move.
bool OfflineBattleLogic::RunTo(Hero& hero, Vector3 target, bool isFollow) {
  hero.SetCurrentStateId(ID::RUN);
  Entity::FSM::CharacterState* const state = hero.characterStateManager().GetCurrentState();
  return state && state->AutoMove(target, isFollow, false, -1, true);
}

}  // namespace Game::Logic::OfflineBattle
