/*
 * Queues the frames of fight reports and plays them by a clock of its own, in milliseconds, which
 * UpdateFrame advances only while nothing holds the replay. A due frame moves from frameQueue_ to
 * last_; its actions go to frameActions_ and reach their handlers after their delays, while its
 * actors' states wait until the next frame starts or the fight is over. Handlers and listeners may
 * end the fight in the midst of this, so the code compares clears_ with an earlier copy before it
 * touches the queues again.
 */
#include "fight/action_report_manager.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/pools/pooled.h"
#include "common/state/frame_sync_mgr.h"
#include "common/state/present_map.h"
#include "core/enum_names.h"
#include "engine/clock.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "entity/entity_manager.h"
#include "fight/actor_damage_state.h"
#include "fight/cinema/cinema_trigger.h"
#include "fight/effect_preloader.h"
#include "fight/report_clean_up.h"
#include "fight/skill_action_handler_factory.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"

// How reports are taken and played; how a fight begins and ends is in fight_ending.cpp.
namespace Game::Logic::Fight {
namespace {

using Common::ClientEventManager;
using Common::ESceneType;
using Common::FrameSyncMgr;
using Common::GameDebugLog;
using Entity::CharacterEntity;

CharacterEntity* FindCharacter(int entityId) {
  return Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId);
}

}  // namespace

ActionReportManager::ActionReportManager() : preloader_(std::make_unique<EffectPreloader>()) {}
ActionReportManager::~ActionReportManager() = default;

bool ActionReportManager::IsLocalMap() {
  using enum ESceneType;
  const ESceneType type = Common::presentMap.type;
  return type == SCENE_TYPE_HANGUP || type == SCENE_TYPE_COUNT_MASTER || type == SCENE_TYPE_TOWER_DEFENSE;
}

// --- Reports --------------------------------------------------------------------------------------------------------

void ActionReportManager::ReceiveActionReport(PBProto::FightReport_S2C report, bool fromServer) {
  CleanUpReport(report);
  const bool hasPlace = report.sceneId > 0;
  if (hasPlace) {
    // The exchange yields the old flag, so the side and the outcome are taken from one report
    // only, for as long as the flag stays set.
    if (!std::exchange(isReceiveActionReport_, true)) TakeResult(report);
    MergeWalks(report);
    if (EffectPreloader::IsNeeded()) preloader_->Load(report);
  }
  std::ranges::move(report.frame, std::back_inserter(frameQueue_));
  // Moving leaves emptied frames behind; clearing them makes report_ a mere summary.
  report.frame.clear();
  // A report with neither mark only adds frames, and the earlier summary stays.
  if (fromServer || hasPlace) report_ = std::make_unique<PBProto::FightReport_S2C>(std::move(report));
}

void ActionReportManager::TakeResult(const PBProto::FightReport_S2C& report) {
  const bool attacks = report.attack_player_id == roleId || report.defender_player_id == -1;
  fightGroup_ = attacks ? EFightGroup::ATTACKER : EFightGroup::DEFENDER;
  // is_win speaks of the attacker. If it is false and the player defends, both sides of the
  // comparison are false, which makes it a WIN.
  fightResult_ = report.is_win == attacks ? EFightResult::WIN : EFightResult::LOSE;
  skipHeroShow_ = report.skip_hero_show;
  monsterGroupId_ = report.monster_group_id;
}

void ActionReportManager::OnReceiveFightTeamInfo(const PBProto::Team& attacker, const PBProto::Team& defender) {
  if (EffectPreloader::IsNeeded()) preloader_->SetTeams(attacker, defender);
}

void ActionReportManager::AddFightAction(int attackerId, int targetId, int fightActionType,
                                         const std::vector<int>& params) {
  if (!IsLocalMap()) return;
  PBProto::FightAction action;
  action.attacker_id = attackerId;
  action.target_id = targetId;
  action.action_type = static_cast<PBProto::EFightActionType>(fightActionType);
  action.int_param.assign(params.begin(), params.end());
  // Goes past the queue, so neither a delay nor a pause holds it back.
  HandleFightAction(action);
}
void ActionReportManager::AddFightState(int actorId, int energy) {
  if (!IsLocalMap()) return;
  if (CharacterEntity* const character = FindCharacter(actorId)) character->rage().Set(energy);
}

// --- Playing --------------------------------------------------------------------------------------------------------

bool ActionReportManager::IsPlaying() const {
  const bool isTest = Common::presentMap.type == ESceneType::SCENE_TYPE_BATTLE_TEST;  // it is reported bit by bit
  return IsLocalMap() || (isFighting_ && (isReceiveActionReport_ || isTest));
}

bool ActionReportManager::IsElsewhere() const {
  // With fightSceneId_ 7 on a local map whose scene is 3 this is true, and UpdateFrame leaves the
  // clock and the queues alone until the two agree.
  return IsLocalMap() && fightSceneId_ > 0 && fightSceneId_ != Common::presentMap.sceneId;
}

void ActionReportManager::UpdateFrame(float deltaTime) {
  // Must come before the test of the pause: held casters are themselves a reason for isPaused(),
  // so further down this would never be reached.
  StopHeldCasters();
  if (isPaused() && !IsLocalMap()) HoldBuffs(deltaTime);
  // The exchange stands last, so the flag is set only when an update really begins. A nested call
  // returns here and leaves the flag to the outer one.
  if (isPaused() || !IsPlaying() || IsElsewhere() || std::exchange(isUpdating_, true)) return;
  if (deltaTime > 0) time_ += deltaTime * 1000.0;
  engine::Guard("replaying a fight", [&] {
    // Older actions that are due go first. The second call below lets a frame that has just
    // started play its undelayed actions in the same update.
    HandleFrameActions(false);
    StartNextFrame();
    HandleFrameActions(false);
    if (!IsFightOver()) return;
    // The last frame has no successor that would apply its states. Its listeners may end the
    // fight, hence the test that follows.
    HandleFrameActorState();
    if (isFighting_) FightOver(true, false);
  });
  isUpdating_ = false;
}

void ActionReportManager::PauseForCastOf(int attackerId) {
  // Counted in game time, because the replay's own clock stands still during this very pause.
  heldCasters_[attackerId] = engine::Clock::preciseTime() + 2;
}
void ActionReportManager::StopHeldCasters() {
  using enum CharacterEntity::ID;
  // Walks a copy, since entries are erased on the way.
  for (const auto& [id, latest] : std::map(heldCasters_)) {
    CharacterEntity* const runner = FindCharacter(id);
    if (!runner) {
      heldCasters_.erase(id);  // its cast never comes back
    } else if (engine::Clock::preciseTime() >= latest && runner->currentStateId() == RUN) {
      runner->SetCurrentStateId(STAND);
    }
  }
}

void ActionReportManager::HoldBuffs(float deltaTime) {
  for (CharacterEntity* const character : Entity::EntityManager::GetInstance().characters()) {
    // Moving the start along keeps the elapsed time: a buff begun at 10 and seen at 12 has used 2
    // seconds; after a pause of 1 it counts from 11 at 13, still 2.
    character->buffMgr()->Foreach([=](Buff::BuffInfo& buff) { buff.startTime += deltaTime; });
  }
}

bool ActionReportManager::IsFightOver() const {
  return !IsLocalMap() && isReceiveActionReport_ && isFighting_ && !isPaused() && frameQueue_.empty() &&
         frameActions_.empty();
}

void ActionReportManager::StartNextFrame() {
  if (isPaused() || frameQueue_.empty()) return;
  // Turns milliseconds into logic frames: with an interval of 50, a frame of tick 20 starts once
  // time_ reaches 1000. One call starts one frame at most.
  if (frameQueue_.front().tick > time_ / FrameSyncMgr::logicFrameInterval()) return;
  const int clears = clears_;
  HandleFrameActorState();
  if (clears != clears_ || isPaused()) return;  // a listener has ended the fight, or holds it
  last_ = std::make_unique<PBProto::Frame>(std::move(frameQueue_.front()));
  // Taken off before any handler runs, so that the queue is consistent if one of them drops it.
  frameQueue_.pop_front();

  // Plays what older frames have left, whatever its delay, so that no action falls behind those of
  // a later frame.
  HandleFrameActions(true);
  if (clears != clears_) return;
  // Delays count from the moment the frame really started, not from its tick, so a late frame
  // keeps the spacing of its actions.
  frameStart_ = time_;
  std::ranges::move(last_->action, std::back_inserter(frameActions_));
  last_->action.clear();
  if (playMode_ == EActionPlayMode::TICK) engine::Clock::timeScale = 0;
}

void ActionReportManager::HandleFrameActions(bool all) {
  if (frameActions_.empty() || isPaused()) return;
  const int clears = clears_;
  // Takes the list out of the member, so that a handler that ends the fight can empty
  // frameActions_ without destroying what this loop walks.
  std::vector<PBProto::FightAction> actions = std::exchange(frameActions_, {});
  auto waiting = actions.begin();
  for (PBProto::FightAction& action : actions) {
    if (clears != clears_) break;  // a handler has ended the fight
    // With frameStart_ 1000 and time_ 1200, a delay of 150 is played and one of 300 waits. The
    // pause is asked for each action, as the one before may have begun it.
    if ((all || action.delay_time <= time_ - frameStart_) && !isPaused()) {
      engine::Guard("playing an action of a fight", [&] { HandleFightAction(action); });
      continue;
    }
    if (all) action.delay_time = 0;  // a pause keeps it back: it is still older than the next frame
    // Waiting actions close up to the front in their old order. The test avoids moving an action
    // onto itself, which could empty its parameters.
    if (&*waiting != &action) *waiting = std::move(action);
    ++waiting;
  }
  // Putting the rest back would revive actions of a fight that has ended.
  if (clears != clears_) return;
  actions.erase(waiting, actions.end());
  frameActions_ = std::move(actions);
}

void ActionReportManager::HandleFightAction(const PBProto::FightAction& action) {
  Skill::BaseSkillActionHandler* const handler = Skill::SkillActionHandlerFactory::Create(action.action_type);
  if (!handler) return GameDebugLog::LogError(core::EnumName(action.action_type) + " not handle.");
  const Common::Pooled<Skill::BaseSkillActionHandler> held(handler);
  handler->Init(action);
  if (!handler->Handle()) GameDebugLog::Log("handle failed: " + core::EnumName(action.action_type));
}

void ActionReportManager::HandleFrameActorState() {
  if (!last_) return;
  // Emptying last_ first applies each frame's states once, and the local pointer keeps the frame
  // alive through the loop and the events.
  const auto last = std::exchange(last_, nullptr);  // a listener may end the fight
  for (const PBProto::ActorState& state : last->actorState) {
    if (CharacterEntity* const character = FindCharacter(state.actor_id)) character->rage().Set(state.energy);
  }
  TellDamage(*last);
}

void ActionReportManager::TellDamage(const PBProto::Frame& frame) {
  using enum ESceneType;
  const ESceneType type = Common::presentMap.type;
  const bool isSummer = type == SCENE_TYPE_SUMMER_BOSS;
  const bool isBossBattle = type == SCENE_TYPE_WORLD_BOSS_BATTLE || type == SCENE_TYPE_GVG_BOSS_BATTLE ||
                            type == SCENE_TYPE_GVG_BOSS_TEST_BATTLE;
  if (!isSummer && !isBossBattle) return;
  std::vector<ActorDamageState> attackers, defenders;
  for (const PBProto::ActorState& state : frame.actorState) {
    const CharacterEntity* const character = FindCharacter(state.actor_id);
    // In boss battles a fighter without damage dealt is left out of both lists; for the summer
    // boss, attackers with none are still told.
    if (!character || (isBossBattle && state.totalDamageDps <= 0)) continue;
    if (character->fightGroup == EFightGroup::ATTACKER) attackers.emplace_back(state);
    if (character->fightGroup == EFightGroup::DEFENDER && isBossBattle) defenders.emplace_back(state);
  }
  auto& events = ClientEventManager::GetInstance();
  if (!attackers.empty()) events.PushEvent(Common::GEActorDamageState, {core::ToValue(attackers)});
  if (!defenders.empty()) events.PushEvent(Common::GEActorDamageTakenState, {core::ToValue(defenders)});
}

// --- What others ask and say ---------------------------------------------------------------------

bool ActionReportManager::IsFightStart() const {
  return IsPlaying();
}

int ActionReportManager::GetAnySurvivedActorId() const {
  if (!report_) return -1;
  // Looks at the winners only. Heroes with no health left, or without a character on the map, are
  // passed over.
  const auto& heroes = report_->is_win ? report_->attacker_legacy_property : report_->defender_legacy_property;
  for (const PBProto::ActorLegacyProperty& hero : heroes) {
    const CharacterEntity* const character =
        hero.hpRatio > 0 ? Entity::EntityManager::GetInstance().GetEntityByHeroId(hero.heroId) : nullptr;
    if (character) return character->entityId();
  }
  return -1;
}

void ActionReportManager::ResumeAll() {
  pauses_ = 0;
  heldCasters_.clear();
}
void ActionReportManager::SetPlayMode(EActionPlayMode mode) {
  // Time runs again only on a real change to NORMAL; setting NORMAL twice leaves a time scale from
  // elsewhere alone.
  if (std::exchange(playMode_, mode) != mode && mode == EActionPlayMode::NORMAL) engine::Clock::timeScale = 1;
}

void ActionReportManager::SetSaveReportWithFightType(int fightType, bool enable) {
  if (enable) {
    // This set lists what is not saved, so enabling erases; in the set of reversed viewports
    // below, enabling inserts.
    saveReportBlacklist_.erase(fightType);
  } else {
    saveReportBlacklist_.insert(fightType);
  }
}
void ActionReportManager::SetReverseViewportFightType(int fightType, bool enable) {
  if (enable) {
    reverseViewportFightTypes_.insert(fightType);
  } else {
    reverseViewportFightTypes_.erase(fightType);
  }
}

}  // namespace Game::Logic::Fight
