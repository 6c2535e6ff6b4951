/*
 * Stop, abort and the end of a cut-scene all lead to FightOver, which halts the replay and the
 * characters, sets the clock back to 1 and hands on the result. The result is shown by a routine
 * that waits a little, clears the field, forgets the fight and then tells who won; during a guide
 * it is held until the story lets it go. LeaveMap takes another way and drops the fight without
 * showing a result. The ids of the fight, its report and the handle of the routine are shared by
 * all of these, so the order in which they are reset matters.
 */
#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/frame_sync_mgr.h"
#include "common/state/game_state_manager.h"
#include "common/state/present_map.h"
#include "common/time/game_coroutine.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/graphics/window.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/skill/bullet_manager.h"
#include "fight/action_report_manager.h"
#include "fight/battle_speed.h"
#include "fight/cinema/cinema_trigger.h"
#include "fight/effect_preloader.h"
#include "fight/freeze_frame_manager.h"
#include "fight/start/fight_start_controller.h"
#include "net/proto/fight_report_messages.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "render/sound/map_music.h"
#include "script/config/cinema_sheets.h"
#include "script/config/lua_data_manager.h"
#include "world/camera/tp_camera.h"
#include "world/camera/win_camera_controller.h"

// How fights begin and end: by their events, when nothing is left to play, and when the player goes elsewhere.
namespace Game::Logic::Fight {
namespace {

using Common::ClientEventManager;
using Common::GameDebugLog;

ClientEventManager& events() {
  return ClientEventManager::GetInstance();
}

}  // namespace

void ActionReportManager::Init() {
  Common::FightPrepared.Hear<&ActionReportManager::OnFightPrepare>(this);
  Common::FightStarted.Hear<&ActionReportManager::OnFightStarted>(this);
  Common::StopFight.Hear<&ActionReportManager::OnFightStop>(this);
  Common::AbortFight.Hear<&ActionReportManager::OnFightAbort>(this);
  Common::WaitForStory.Hear<&ActionReportManager::OnWaitForStory>(this);
  Common::HandleFightAction.Hear<&ActionReportManager::OnHandleFightAction>(this);
}
void ActionReportManager::UnInit() {
  Clear(true);
}

// --- Events --------------------------------------------------------------------------------------

void ActionReportManager::OnFightPrepare() {
  engine::Clock::timeScale = Common::presentMap.isFight ? BattleSpeed() : 1;
}

void ActionReportManager::OnFightStarted() {
  if (!IsLocalMap()) {
    InitCinemaTrigger();
    for (Entity::CharacterEntity* const each : Entity::EntityManager::GetInstance().characters()) {
      each->SetMode(Entity::ENTITY_MODE_FIGHT);
    }
  }
  Common::FrameSyncMgr::GetInstance().ResetSync();
  // The distance between the two values stays the same: with frameStart_ at 10 and time_ at 3 it
  // is 7, and afterwards frameStart_ is 7 and time_ is 0.
  frameStart_ -= std::exchange(time_, 0);  // what is left to play keeps its delay
  isFighting_ = true;
}

void ActionReportManager::InitCinemaTrigger() {
  GameDebugLog::Log("MonsterGroupID:" + std::to_string(monsterGroupId_));
  // The result is read here, when the fight starts, so fightResult_ must be set before this runs.
  // A lost fight gets no cut-scene, even if its group has a row.
  const bool hasCinema = monsterGroupId_ > 0 && fightResult_ == EFightResult::WIN &&
                         script::FindRow<Config::ConfBattleCinema>(monsterGroupId_, false);
  // Comes before the test, so that a fight without a cut-scene does not keep the trigger of the
  // last one.
  cinemaTrigger_ = nullptr;
  if (!hasCinema) return;
  // The callback tests its pointer because it may be called after the manager has gone. It ends
  // the fight without the delay of two seconds.
  cinemaTrigger_ = std::make_unique<CinemaTrigger>(monsterGroupId_, [self = engine::Ptr<ActionReportManager>(this)] {
    if (self) self->FightOver(false, false);
  });
}

// The flag must be tested first, since Clear resets it. Clear gets false here because FightOver
// still needs the report for the damage figures, and the result routine needs the id of the fight.
void ActionReportManager::OnFightStop() {
  if (!isFighting_) return;
  Clear(false);
  FightOver(true, false);
}
// Unlike a stop, this does not ask whether a fight is running, so it also ends one that is still
// being prepared.
void ActionReportManager::OnFightAbort() {
  if (FightStartController::current()) FightStartController::current()->Clear();  // or it would open the fight yet
  FightOver(false, true);
  isReceiveActionReport_ = false;
}

void ActionReportManager::OnWaitForStory(bool waits) {
  isInGuide_ = waits;
  // A held result waits for both: the story must have let go and no fight may be running. It is
  // taken out before it is shown, so a second event shows nothing. After FightOver(true, false) in
  // a guide, for example, {true, false} is held and later shown once, two seconds after the story
  // ends.
  if (isInGuide_ || isFighting_ || !heldResult_) return;
  const HeldResult held = *std::exchange(heldResult_, std::nullopt);
  ShowResult(held.delay, held.abort);
}

void ActionReportManager::OnHandleFightAction(const std::optional<PBProto::FightAction>& action) {
  if (!action) return;
  heldCasters_.erase(action->attacker_id);  // a freeze that the cast begins now holds the replay itself
  if (IsPlaying()) HandleFightAction(*action);
}

// --- The end -------------------------------------------------------------------------------------

void ActionReportManager::DropActions() {
  ++clears_;
  last_ = nullptr;
  frameQueue_.clear();
  frameActions_.clear();
}

void ActionReportManager::FightOver(bool delayShowResult, bool abort) {
  GameDebugLog::Log("FightOver." + core::BoolText(isFighting_));
  // Goes out before anything is reset here, so listeners still find the queued actions and the
  // group of monsters.
  events().PushEvent(Common::GEFightWillOver, {abort});

  isFighting_ = false;
  ResumeAll();
  if (auto* const freeze = FreezeFrameManager::Find(); freeze && freeze->IsFrozen()) {
    freeze->ClearFreezeFrame();  // or it would change the game's speed when it ends
  }
  monsterGroupId_ = 0;
  if (auto* const camera = Common::TPCamera::Find()) camera->SetIsFighting(false);
  DropActions();
  Entity::EntityManager::GetInstance().StopAllEntities();
  engine::Clock::timeScale = 1;  // an artifact that was stopped has given back the speed of the fight
  // There may be no report, as when a fight is aborted before one came; then no damage figures are
  // passed on.
  if (report_) {
    for (const PBProto::ActorDamageStat& hero : report_->attacker_damage_stat) {
      Common::WinCameraController::UpdateDps(hero.hero_id, static_cast<float>(hero.total_damage_dps));
    }
  }

  GameDebugLog::Log("FightOver bIsInGuide " + core::BoolText(isInGuide_));
  if (isInGuide_) {
    // OnWaitForStory shows this later. Until then the ids of the fight stay as they are, because
    // only the result routine forgets them.
    heldResult_ = {delayShowResult, abort};
    const bool won = fightResult_ == EFightResult::WIN;
    events().PushEvent(won ? Common::GEOnStartStoryInFight : Common::GEOnBreakCurrentStep);
  } else {
    ShowResult(delayShowResult, abort);
  }
  preloader_->Clear();
}

void ActionReportManager::ShowResult(bool delay, bool abort) {
  // Only one result routine may run at a time. A second one would clear the field again and find
  // the id of the fight already empty.
  StopResultShow();
  resultShow_ = Common::GameCoroutine::GetInstance().StartRoutine(FightResultShowRoutine(delay, abort));
}
void ActionReportManager::StopResultShow() {
  // The handle is set to 0, which stands for no routine, so stopping twice does no harm.
  engine::Routines::Stop(std::exchange(resultShow_, 0));
}

engine::Routine ActionReportManager::FightResultShowRoutine(bool delay, bool abort) {
  constexpr float kDelay = 2;
  if (delay) {
    co_await engine::Seconds(kDelay);
  } else {
    engine::KeepPicture();  // the field has come back from behind a cut-scene, and is about to be cleared
    co_await engine::NextFrame();
  }
  // From here on the routine no longer counts as the one to stop. A listener to the events below
  // may begin the next fight and so call Clear(true), which must not stop this routine from within
  // itself.
  resultShow_ = 0;
  Common::Sound::MapMusic::GetInstance().Stop();
  ClearBattlefield();
  // Copied first, because ForgetFight empties the id. The result of the fight is not forgotten
  // there, so ShowWinner can still read it.
  const std::string reportId = fightReportId_;
  ForgetFight();

  const auto state = Common::GameStateManager::GetInstance().CurrentState();
  const std::string stateName = state ? state->StateName : "";
  GameDebugLog::Log("FightOver stateName " + stateName + " " + core::BoolText(abort));
  // After an abort, or when the player is no longer in the battle state, the fight ends without
  // GEFightOver.
  if (stateName == Common::GameStateName::STATE_BATTLE && !abort) ShowWinner(reportId);
}

void ActionReportManager::ShowWinner(const std::string& reportId) {
  // Holds copies of the id and the result, since the camera may call it when the fields already
  // belong to another fight.
  const auto tell = [reportId, result = fightResult_] {
    events().PushEvent(Common::GEFightOver, {reportId, static_cast<int>(result)});
  };
  // Without a victory to show, the news goes out at once; otherwise it is left to the camera
  // controller to send it.
  if (fightResult_ != EFightResult::WIN || skipHeroShow_) return tell();
  Common::WinCameraController::Play(tell);
  if (!Common::ParticleManager::HasInstance()) return;
  using enum Common::EParticleType;
  for (const auto type : {Player, FullScreen, Bullet, FreezeFrameSkill, Other}) {
    Common::ParticleManager::GetInstance().ClearType(type);
  }
}

void ActionReportManager::ClearBattlefield() {
  cinemaTrigger_ = nullptr;
  if (auto* const bullets = Entity::BulletManager::Find()) bullets->Clear();
  if (auto* const entities = Entity::EntityManager::Find()) entities->ClearScenePointEntity();
  FreezeFrameManager::GetInstance().ClearFreezeFrame();
}
void ActionReportManager::ForgetFight() {
  fightReportId_.clear();
  reverseViewport_ = false;
  // In both fields -1 means none; LeaveMap relies on this when it asks for a scene above 0.
  fightType_ = fightSceneId_ = -1;
}

// With false, only the replay is emptied, while the report, the ids and a held result remain. With
// true, everything about the fight goes, which is why a new fight must set its ids after this call
// and not before.
void ActionReportManager::Clear(bool clearFightReport) {
  DropActions();
  isFighting_ = isReceiveActionReport_ = false;
  fightGroup_ = EFightGroup::NONE;
  ResumeAll();
  if (!clearFightReport) return;
  StopResultShow();  // it would forget the next fight
  heldResult_.reset();
  cinemaTrigger_ = nullptr;
  preloader_->Clear();
  report_ = nullptr;
  ForgetFight();
}

void ActionReportManager::LeaveMap(int newSceneId) {
  if (FightStartController::current()) FightStartController::current()->Clear();
  // The scene of a fight is set before its map is loaded, so arriving there must not drop it. With
  // fightSceneId_ 7 and newSceneId 7 the fight is kept, unless it is already running or its result
  // is being shown; with newSceneId 9 it is dropped.
  const bool isAwaited =
      fightSceneId_ > 0 && fightSceneId_ != newSceneId;  // elsewhere, but the player does not go there
  if (!isAwaited && !isFighting_ && !engine::Routines::IsRunning(resultShow_)) return;
  ClearBattlefield();
  Clear(true);
  Entity::EntityManager::GetInstance().StopAllEntities();
  engine::Clock::timeScale = 1;
}

}  // namespace Game::Logic::Fight
