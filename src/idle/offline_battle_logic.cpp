/*
 * Drives the idle fight as a state machine over sceneStatus_. Init subscribes to the scene, death
 * and pause notices; OnUpdate then carries out the step that belongs to the current status. The
 * usual round goes from the run through BeforeBattle and ReadyStage into OnBattle, which hands
 * over to the steps after the fight once no shown opponent lives. Two separate brakes exist:
 * isPaused_ follows the UI and affects sound and the start of the cinema, while isUpdateDisabled_
 * stops the frame update itself. Resume releases both. Weak devices take extra waits and messages
 * along the way.
 */
#include "idle/offline_battle_logic.h"

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "common/settings/player_prefses.h"
#include "common/state/present_map.h"
#include "common/time/game_coroutine.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/ai/battle_agent.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "local_service/guaji_msg_handler.h"
#include "local_service/scene_instance.h"
#include "local_service/scene_manager.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "world/camera/tp_camera.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::OfflineBattle {

using Common::ClientEventManager;
using Common::EFightGroup;
using Common::GameDebugLog;
using Common::MapManager;
using Common::TPCamera;
using Common::Net::NetManager;
using Common::Sound::ECustomSoundType;
using Common::Sound::SoundManager;
using Entity::CharacterEntity;
using Entity::EntityManager;
using TreeAI::BehaviourTreeManager;
using ID = Entity::FSM::CharacterStateID;

namespace {

// Key of the ConfCommonParam row whose param1 replaces playerSpeedSmoothParam in Init.
constexpr int kAccelerationParam = 2011;
constexpr float kPatience = 4;  // seconds, for the monsters of a weak device

// Does nothing on stronger devices, so BeforeBattle can call it without asking.
void SendReadyBattleEvent() {
  if (!GameQuality::IsHardWareLowQuality()) return;
  NetManager::GetInstance().Send(PBProto::ID_SCENE_BATTLEREAYSTAGE, PBProto::EmptyMsg());
}
void StartFight() {
  NetManager::GetInstance().Send(PBProto::ID_LOCAL_FIGHT_START, PBProto::EmptyMsg());
}

bool IsSoundOn() {
  using Playerprefes::PlayerPrefses;
  return PlayerPrefses::GetIntValue(PlayerPrefses::SOUND_ON, 1) != 0;
}

// Counts defenders whether or not they are shown, unlike OnBattle, which looks only at shown
// characters.
int CountLivingEnemies() {
  int count = 0;
  for (const CharacterEntity* const each : EntityManager::GetInstance().GetEntityList(EFightGroup::DEFENDER)) {
    count += !each->IsDead();
  }
  return count;
}

}  // namespace

// --- Its life -------------------------------------------------------------------------------------------------------

void OfflineBattleLogic::Init() {
  GameDebugLog::Log("OfflineBattle->  Init sceneStatus = SceneStatus.UNREADY");
  using L = OfflineBattleLogic;
  Common::BeforeSceneLoadEnds.Hear<&L::OnBeforeLoadSceneEnd>(this);
  Common::SceneResourcesLoaded.Hear<&L::OnLoadSceneResFinished>(this);
  Common::EntityDied.Hear<&L::OnEntityDeath>(this);
  Common::PauseIdleFight.Hear<&L::OnDisableUpdate>(this);
  Common::StartIdleFight.Hear<&L::OnFightStart>(this);

  BehaviourTreeManager::CreateInstance();  // heroes and monsters decide for themselves
  if (const auto row = script::FindRow<Config::ConfCommonParam>(kAccelerationParam, false)) {
    // A text that is no number leaves the present value in place.
    playerSpeedSmoothParam = core::TryParseNumber<float>(row->param1()).value_or(playerSpeedSmoothParam);
  }
}

void OfflineBattleLogic::OnDestroy() {
  ClearScene();
  MonoSingleton::OnDestroy();
}

// Forgets the heroes but leaves the generated road alone; Clear drops both.
void OfflineBattleLogic::OnChangeScene(int sceneId) {
  GameDebugLog::Log("OfflineBattleLogic OnChangeScene  ClearHeros " + std::to_string(sceneId));
  sceneStatus_ = SceneStatus::UNREADY;
  playerHeroes_.clear();
}
void OfflineBattleLogic::Clear() {
  sceneStatus_ = SceneStatus::UNREADY;
  playerHeroes_.clear();
  ClearScene();
}
void OfflineBattleLogic::ClearScene() {
  sceneGenerator_.ClearScene();
}

// The zero vector stands for a missing leader, so a caller cannot tell it from a leader at the
// origin.
OfflineBattleLogic::Vector3 OfflineBattleLogic::GetStartPosition() {
  const Hero* const first = leader();
  return first && first->tran() ? first->tran()->position() : Vector3();
}

// Compares the characters that are prepared and visible with the expected total: five heroes and
// three monsters need exactly eight. The test for more than zero keeps an empty scene, where 0
// equals 0, from passing as complete.
bool OfflineBattleLogic::IsCreateCharComplete() const {
  int shown = 0;
  for (const CharacterEntity* const each : EntityManager::GetInstance().characters()) {
    shown += each->IsPrepared() && each->IsModelShow();
  }
  return shown > 0 && shown == static_cast<int>(playerHeroes_.size()) + currentMonsterCount_;
}

// --- Pauses ---------------------------------------------------------------------------------------------------------

bool OfflineBattleLogic::IsPaused() const {
  // A pause has effect only on an idle map; elsewhere the flag may stay set without being
  // reported.
  return isPaused_ && Common::presentMap.IsHangUp();
}
// Tells whether the player cannot see the idle map just now: it is paused, its camera is inactive
// or another camera covers it. HasInstance comes first, because this may be asked before the logic
// exists. Off the idle map the answer is false.
bool OfflineBattleLogic::IsHidden() {
  if (!HasInstance() || !Common::presentMap.IsHangUp()) return false;
  const auto* const eye = TPCamera::Find();
  const auto& cover = engine::Camera::cover;
  return GetInstance().IsPaused() || (eye && !eye->active()) || (cover && cover->activeAndEnabled());
}
void OfflineBattleLogic::SetPauseProcess(bool paused) {
  isPaused_ = paused;
  auto& sounds = SoundManager::GetInstance();
  if (paused) {
    sounds.CloseSoundType(ECustomSoundType::Skill);
  } else if (IsSoundOn()) {
    sounds.OpenSoundType(ECustomSoundType::Skill);
  }
}

// Lifts the pause first and then picks up what waited for it: a cinema held in BEFORE_CINEMA
// starts, and a fight held in PAUSE goes back to its preparation. In other statuses the frame
// update simply carries on.
void OfflineBattleLogic::Resume() {
  if (auto* const camera = TPCamera::Find()) camera->SetActive(true);
  SetPauseProcess(false);
  // The trees are resumed here only if OnDisableUpdate had stopped them, and the exchange clears
  // the flag in the same step.
  if (std::exchange(isUpdateDisabled_, false)) BehaviourTreeManager::GetInstance().Resume();
  if (sceneStatus_ == SceneStatus::BEFORE_CINEMA) {
    GameDebugLog::Log("Execute cinema");
    PlayCinema();
  } else if (sceneStatus_ == SceneStatus::PAUSE) {
    BeforeBattle();
  }
}
void OfflineBattleLogic::OnUIShowed(const core::Value&) {
  Resume();
  SoundManager::GetInstance().RestoreAllSoundVolumeByType(ECustomSoundType::Skill);
  GameQuality::setHuxLightQuality();
}
// The status is not touched, so the fight goes on unseen and silent while the UI is away.
void OfflineBattleLogic::OnUIHide() {
  SetPauseProcess(true);
  SoundManager::GetInstance().SetAllSoundVolumeByType(ECustomSoundType::Skill, 0);
  if (auto* const camera = TPCamera::Find(); camera && Common::presentMap.IsHangUp()) camera->SetActive(false);
}

void OfflineBattleLogic::OnFightStart() {
  // Counterpart of the early return in OnBeforeLoadSceneEnd: the first start notice on a weak
  // device begins the entrance. The exchange makes later notices do nothing.
  if (GameQuality::IsHardWareLowQuality() && std::exchange(isFirstEntry_, false)) StartShowPlayers();
}
void OfflineBattleLogic::OnDisableUpdate() {
  isUpdateDisabled_ = true;
  BehaviourTreeManager::GetInstance().Pause();
}

// --- Every frame ----------------------------------------------------------------------------------------------------

void OfflineBattleLogic::OnUpdate() {
  // Only this flag stops the steps; isPaused_ is not consulted here.
  if (isUpdateDisabled_) return;
  switch (sceneStatus_) {
    case SceneStatus::WAITING_BORN:
    case SceneStatus::HERO_BORN:
      return UpdateShow();
    case SceneStatus::RUN_TO_BATTLE:
      return UpdateRunToBattle();
    case SceneStatus::BEFORE_BATTLE:
      return UpdateBeforeBattle();
    case SceneStatus::BATTLE:
      return OnBattle();
    case SceneStatus::AFTER_BATTLE:
      return OnAfterBattle();
    case SceneStatus::PAUSE:
      return OnPause();
    // The other statuses, such as BEFORE_CINEMA and CINEMA, wait for a call from elsewhere and
    // need no work per frame.
    default:
      return;
  }
}

void OfflineBattleLogic::UpdateRunToBattle() {
  const Hero* const first = leader();
  if (!battlePoint_ || !first || !first->tran()) return;
  const float distance = Common::MathUtils::Distance(first->tran()->position(), battlePoint_->position());
  const bool isFirstOfWeak = !hasFought_ && GameQuality::IsHardWareLowQuality();
  // On a weak device the first fight is prepared as soon as the leader is within 200 units.
  // Otherwise it must nearly arrive: a stopping distance of 0.5 gives a limit of 0.55.
  const float limit = isFirstOfWeak ? 200 : first->stoppingDistance() + 0.05f;
  // A leader that stands also ends the run, or one that halted short of the point would hold up
  // the fight for good.
  if (distance <= limit || first->currentStateId() == ID::STAND) BeforeBattle();
}

void OfflineBattleLogic::BeforeBattle() {
  SendReadyBattleEvent();
  sceneStatus_ = SceneStatus::BEFORE_BATTLE;
}
// Strong devices pass straight through to ReadyStage. Weak ones wait until the expected monsters
// live, but no longer than about four seconds: with 3 of 5 present the fight waits, and once the
// time is over it begins with those 3.
void OfflineBattleLogic::UpdateBeforeBattle() {
  if (GameQuality::IsHardWareLowQuality()) {
    waitCostTime_ += engine::Clock::delta();
    const int alive = CountLivingEnemies();
    const bool isReady = alive >= currentMonsterCount_ || waitCostTime_ > kPatience;
    GameDebugLog::Log(std::string(isReady ? "the idle fight begins with " : "the idle fight waits: ") +
                      std::to_string(alive) + " of " + std::to_string(currentMonsterCount_) + " monsters");
    if (!isReady) return;
    // Reset so that the next fight gets its full patience again.
    waitCostTime_ = 0;
  }
  ReadyStage();
}

void OfflineBattleLogic::ChangeTree(Hero& hero, const char* tree) {
  if (auto* const agent = hero.battleAgent()) agent->SetCurrentTree(tree);
}

// Sets everything for the fight before the start message: the heroes switch to their battle trees,
// the generator updates its centre and the camera takes the battle view. On weak devices the
// message is put off through the coroutine, though the status becomes BATTLE at once.
void OfflineBattleLogic::ReadyStage() {
  const bool isWeak = GameQuality::IsHardWareLowQuality();
  // The exchange lets the update flag be set only at the first fight.
  if (isWeak && !std::exchange(hasReadied_, true)) BehaviourTreeManager::GetInstance().SetUpdateFlag(true);
  sceneGenerator_.ShowConn();
  for (const auto& hero : playerHeroes_) {
    if (hero) ChangeTree(*hero, "Battle");
  }
  sceneGenerator_.UpdateNearestGrowBoundCenter();
  if (auto* const camera = TPCamera::Find()) camera->SetCameraView(TPCamera::ECameraView::BattleView);
  if (isWeak) {
    // Meanwhile the player may have asked for another fight, which must not begin yet.
    const auto start = [fight = engine::Ptr(&LocalService::CSceneManager::GetInstance().fight())] {
      if (fight) StartFight();
    };
    Common::GameCoroutine::WaitNextFrame(start, 1);
  } else {
    StartFight();
  }
  sceneStatus_ = SceneStatus::BATTLE;
  // From now on UpdateRunToBattle uses the short arrival distance on weak devices too.
  hasFought_ = true;
}

void OfflineBattleLogic::OnBattle() {
  for (const CharacterEntity* const each : EntityManager::GetInstance().characters()) {
    // One shown, living character outside the attackers keeps the fight going; hidden or dead ones
    // do not.
    if (each->fightGroup != EFightGroup::ATTACKER && each->IsShowInScene() && !each->IsDead()) return;
  }
  afterBattleStatus_ = EAfterBattleStatus::GEN_MONSTER;
  step_ = 0;
  // The status is set before the camera is looked up, so a missing camera does not keep the round
  // from going on.
  sceneStatus_ = SceneStatus::AFTER_BATTLE;
  auto* const camera = TPCamera::Find();
  if (!camera) return;
  camera->SetCameraView(TPCamera::ECameraView::LockFreeView);
  if (leader()) camera->Target = leader()->tran();
}

void OfflineBattleLogic::OnPause() {
  // OnUpdate calls this every frame during PAUSE, but the event, the halt of the trees and the
  // change to STAND must happen only once.
  if (std::exchange(isPauseDone_, true)) return;
  ClientEventManager::GetInstance().PushEvent(Common::GEFightPaused);
  BehaviourTreeManager::GetInstance().Pause();
  for (CharacterEntity* const each : EntityManager::GetInstance().GetEntityList(EFightGroup::ATTACKER)) {
    each->SetCurrentStateId(ID::STAND);
  }
}

// Reports a kill only for a defender that died in the fight on the special scene. The place sent
// along is the hit bone, or the monster's own position if the model lacks that bone.
void OfflineBattleLogic::OnEntityDeath(int id) {
  auto* const monster = EntityManager::GetInstance().GetEntity<CharacterEntity>(id);
  if (!monster || monster->fightGroup != EFightGroup::DEFENDER) return;
  if (monster->deathReason != Entity::EDeathReason::Fight) return;
  if (Common::presentMap.sceneId != LocalService::CGuajiMsgHandler::specialSceneid) return;
  const engine::Transform* const hit = monster->GetBoneByHashName(Common::GlobalDefine::Bind_Hit);
  ClientEventManager::GetInstance().PushEvent(Common::GEKillMonster,
                                              {core::ToValue(hit ? hit->position() : monster->position)});
}

}  // namespace Game::Logic::OfflineBattle
