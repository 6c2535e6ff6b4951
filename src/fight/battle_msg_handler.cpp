/*
 * Connects the messages of a battle with the parts of the client that act on them. Register binds
 * each message id to a handler; skill messages go to the skills of the character they name, fight
 * messages to the start of the fight and the agents, and reports to the replay. Reports of fights
 * with more teams are first kept in reports_ and played only when a later message asks for them by
 * id. Changes of scene and the loading of characters are turned into conditions for
 * FightTeams::WaitUntil, and the server is told of a scene once it is ready.
 */
#include "fight/battle_msg_handler.h"

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/state/game_state_manager.h"
#include "common/state/present_map.h"
#include "common/time/game_coroutine.h"
#include "common/utils.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/skill/skill_manager.h"
#include "fight/action_report_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "fight/fight_teams.h"
#include "fight/start/fight_start_controller.h"
#include "idle/offline_battle_logic.h"
#include "net/net_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/fight_start_messages.h"
#include "net/proto/message_ids.h"
#include "net/proto/notice_messages.h"
#include "net/proto/scene_messages.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "world/scene/map_manager.h"

namespace Game::Common::Net {
namespace {

using namespace PBProto;
using Logic::Entity::CharacterEntity;
using Logic::Entity::EntityManager;
using Logic::Fight::ActionReportManager;
using Logic::TreeAI::BehaviourTreeManager;

NetManager& net() {
  return NetManager::GetInstance();
}
ActionReportManager& replay() {
  return ActionReportManager::GetInstance();
}
CharacterEntity* FindCharacter(int id) {
  return EntityManager::GetInstance().GetEntity<CharacterEntity>(id);
}

// The handler is a template argument, so each registration is bound to one member function at
// compile time and a mismatch with the message type does not build.
template <class Message, auto Handle>
void Listen(BattleMsgHandler& handler, int msgId) {
  net().Register<Message>(msgId, engine::Bind<Handle>(&handler));
}
// The same for messages that come from within the client, which have a registry of their own.
template <class Message, auto Handle>
void ListenInside(BattleMsgHandler& handler, int msgId) {
  net().RegisterClientMsgHandler<Message>(msgId, engine::Bind<Handle>(&handler));
}

}  // namespace

BattleMsgHandler::BattleMsgHandler() = default;
BattleMsgHandler::~BattleMsgHandler() = default;

void BattleMsgHandler::Register() {
  using B = BattleMsgHandler;
  // Reports that were kept but not asked for are dropped when the net manager is cleared.
  net().cleared.Add(engine::Bind<&B::ForgetReports>(this));
  Listen<UseSkill_S2C, &B::OnUseSkillResponse>(*this, ID_FIGHT_USESKILL);
  Listen<FightStart_S2C, &B::OnFightStart>(*this, ID_FIGHT_START);
  Listen<FightReport_S2C, &B::OnFightReportNotice>(*this, ID_FIGHT_REPORT);
  Listen<SkillCDInfo_S2C, &B::OnSkillCDNotice>(*this, ID_FIGHT_SKILLCD);
  Listen<FightReport_S2C, &B::OnMoreTeamFightReport>(*this, ID_MORE_TEAM_FIGHT_REPORT);
  Listen<FightReport_S2C, &B::OnGuildMoreTeamFightReport>(*this, ID_UNION_ADVENTURE_MORE_TEAM_FIGHT_REPORT);
  Listen<SkillInfoList_S2C, &B::OnSkillListNotify>(*this, ID_FIGHT_SKILL_LIST);
  Listen<WaitCastPassiveSkill_S2C, &B::OnWaitCastPassiveSkillNotify>(*this, ID_FIGHT_WAIT_CASE_PASSIVE_SKILL);
  Listen<EmptyMsg, &B::OnLocalFightStartedNotify>(*this, ID_LOCAL_FIGHT_START);
  Listen<EmptyMsg, &B::OnFightPausedNotify>(*this, ID_FIGHT_PAUSE);
  Listen<ChangeScene_S2C, &B::OnChangeSceneMsg>(*this, ID_CHANGE_SCENE);
  Listen<SceneLoadFinish_S2C, &B::OnEnityLoadSceneFinish>(*this, ID_SCENE_LOAD_FINISHED);
  Listen<GMCommand_S2C, &B::OnGMCommandResponse>(*this, ID_GM_COMMAND);
  // A fight may be started by the server or from within the client; both ways lead to the same
  // handler, and so do a report and its resending below.
  ListenInside<FightStart_S2C, &B::OnFightStart>(*this, ID_DISTRIBUTE_FIGHT_START);
  ListenInside<FightReport_CS2C, &B::OnFightReport>(*this, ID_DISTRIBUTE_FIGHT_REPORT);
  ListenInside<BoolMsg, &B::OnReconnected>(*this, ID_NET_RECONNECTED);
  ListenInside<FightReport_S2C, &B::OnFightReportNotice>(*this, ID_FIGHT_RESEND_REPORT);
}

// --- Skills --------------------------------------------------------------------------------------

void BattleMsgHandler::OnUseSkillResponse(int, const UseSkill_S2C* message) {
  CharacterEntity* const character = message ? FindCharacter(message->attacker_id) : nullptr;
  // The character may have left or may have no skill manager yet; the answer is then dropped.
  if (character && character->skills().manager()) character->skills().manager()->OnCastSkillSuccess(message->skill_id);
}
void BattleMsgHandler::OnSkillListNotify(int, const SkillInfoList_S2C* message) {
  CharacterEntity* const character = message ? FindCharacter(message->entity_id) : nullptr;
  if (character) character->skills().Begin(*message);
}
void BattleMsgHandler::OnSkillCDNotice(int, const SkillCDInfo_S2C* message) {
  CharacterEntity* const character = message ? FindCharacter(message->entity_id) : nullptr;
  if (!character || !character->skills().manager()) return;
  // Both times arrive as whole milliseconds and are scaled by the same factor before the skill
  // manager gets them.
  const auto seconds = [](int milliseconds) { return static_cast<float>(milliseconds) * GlobalDefine::INT2FLOAT; };
  character->skills().manager()->ChangeSkillCDTime(message->skill_id, seconds(message->left_time),
                                                   seconds(message->common_time));
}
void BattleMsgHandler::OnWaitCastPassiveSkillNotify(int, const WaitCastPassiveSkill_S2C* message) {
  CharacterEntity* const character = message ? FindCharacter(message->entity_id) : nullptr;
  if (!character || !character->skills().manager()) return;
  character->skills().manager()->SetWaitCastPassiveSkill(message->skill_id, message->target_id);
}

void BattleMsgHandler::SendUseSkillRequest(int skillId, int attackerId, int targetId, float x, float y, float z) {
  // The leading empty braces leave the first element of the message at its default; without them
  // the values would no longer line up with the fields.
  net().Send(ID_FIGHT_USESKILL, UseSkill_C2S{{}, skillId, attackerId, targetId, PBPosition{{}, x, y, z}});
}
void BattleMsgHandler::SendInterruptSkillRequest(int entityId, int skillId) {
  net().Send(ID_FIGHT_INTERRUPT_SKILL, InterruptSkill_C2S{{}, entityId, skillId});
}
void BattleMsgHandler::SendBulletFinishRequest(int bulletId) {
  net().Send(ID_FIGHT_BULLET_FINISH, BulletFinish_C2S{{}, bulletId});
}
void BattleMsgHandler::SendBulletHitRequest(int bulletId) {
  net().Send(ID_FIGHT_BULLET_HIT, BulletHit_C2S{{}, bulletId});
}

// --- Fights --------------------------------------------------------------------------------------

void BattleMsgHandler::OnLocalFightStartedNotify(int, const EmptyMsg*) {
  FightStarted.Push();
  // Resume enables the agents again, so that characters begin to decide only once the local fight
  // has started.
  if (auto* const minds = BehaviourTreeManager::Find()) minds->Resume();
}
void BattleMsgHandler::OnFightPausedNotify(int, const EmptyMsg*) {
  ClientEventManager::GetInstance().PushEvent(GEFightPaused);
  // Pause also stops a round of the agents that is under way, so none of them decides in the
  // middle of a paused fight.
  if (auto* const minds = BehaviourTreeManager::Find()) minds->Pause();
}
void BattleMsgHandler::OnReconnected(int, const BoolMsg* message) {
  auto* const opening = FightStartController::current();
  // Matters only in a fight whose start controller still exists; otherwise there is nothing to
  // tell.
  if (message && presentMap.isFight && opening) opening->OnReconnected(message->value);
}

void BattleMsgHandler::OnFightStart(int, const FightStart_S2C* message) {
  if (!message) return;
  const auto state = GameStateManager::GetInstance().CurrentState();
  // A missing state gives an empty name, so the test below covers it together with the login
  // state.
  const std::string name = state ? state->StateName : "";
  if (name.empty() || name == GameStateName::STATE_LOGIN) {
    return GameDebugLog::LogError("Discard Fight: " + message->id + ", State: " + name);
  }
  // The start runs as a routine over several frames; this handler returns without waiting for the
  // fight to be there.
  GameCoroutine::GetInstance().StartRoutine(FightTeams::StartFight(*message));
}

void BattleMsgHandler::OnFightFormations(const FightStart_S2C& message) {
  // Made for the first fight and used again for later ones, so every field must be set anew below
  // or it would keep the value of the fight before.
  if (!fightFormations_) fightFormations_ = std::make_unique<FightFormations_CS2C>();
  fightFormations_->fight_id = message.id;
  fightFormations_->attack_player_id = message.attack_player_id;
  fightFormations_->attacker_formation = FightTeams::FormationOf(message.attacker_team, message.attack_fight_capacity);
  fightFormations_->defender_formation =
      FightTeams::FormationOf(message.defender_team, message.defender_fight_capacity);
  net().SendToClient(ID_FIGHT_FORMATIONS, *fightFormations_);
}

// --- Reports -------------------------------------------------------------------------------------

void BattleMsgHandler::OnFightReportNotice(int, const FightReport_S2C* message) {
  if (message) ShowReport(*message);
}

// Takes the report by value, because it may swap the sides in it and then moves it into the
// replay. A report that belongs to a scene must carry the id the replay expects and must not
// arrive while another is being received; otherwise it is logged and dropped.
void BattleMsgHandler::ShowReport(FightReport_S2C report) {
  // Without a scene there is nothing to match, so the report goes on at once and skips the checks,
  // the recording and the swap of sides.
  if (report.sceneId == 0) return replay().ReceiveActionReport(std::move(report), false);
  const std::string& current = replay().fightReportId();
  GameDebugLog::Log("sceneId:" + std::to_string(report.sceneId) + ", FightReport " + current + "," + report.id);
  if (report.id != current) return GameDebugLog::LogError("[ERROR]FightReport " + current + "," + report.id);
  if (replay().isReceiveActionReport()) {
    return GameDebugLog::LogError("重新接收FightReport " + current + "," + report.id);
  }
  // Noting the id before handing the report on keeps it from being recorded twice: when the same
  // one is sent again, its id equals the noted one and only the replay gets it.
  if (report.id != replay().receiveActionReportId() && replay().CanSaveReport(report.fight_type)) {
    replay().SetReceiveActionReportId(report.id);
    net().SendToClient(ID_FIGHT_RECORD_REPORT, report);
  }
  // Comes after the recording, so that the report handed over for the record has its sides as they
  // were received.
  if (replay().reverseViewport()) Utils::Utils::ReverseAttackerAndDefender(report);
  replay().ReceiveActionReport(std::move(report), true);
}

void BattleMsgHandler::OnMoreTeamFightReport(int, const FightReport_S2C* message) {
  if (!message) return;
  // Only the id goes on to the scripts; the report itself waits here until OnFightReport is asked
  // for it. A second report with the same id replaces the first.
  reports_[message->id] = *message;
  net().Enqueue(ID_MORE_TEAM_FIGHT_TOLUA, StringMsg{{}, message->id});
}
void BattleMsgHandler::OnGuildMoreTeamFightReport(int, const FightReport_S2C* message) {
  constexpr int kGuild = 2;
  if (!message) return;
  reports_[message->id] = *message;
  // Differs from the handler above in the message it queues, which also carries the kind, so that
  // the receiver can tell guild fights apart.
  net().Enqueue(ID_MORE_TEAM_FIGHT_TOLUANEW, MoreTeamFightReport_CS2C{{}, message->id, kGuild});
}
void BattleMsgHandler::OnFightReport(int, const FightReport_CS2C* message) {
  // A null message and an unknown id both end as end(), so one test is enough for them.
  const auto found = message ? reports_.find(message->id) : reports_.end();
  if (found == reports_.end()) return;
  // Moved out before the erase, which destroys the entry. Each kept report can thus be played
  // once; a second request for the same id finds nothing.
  FightReport_S2C report = std::move(found->second);
  reports_.erase(found);
  report.skip_hero_show = message->skip_hero_show;
  ShowReport(std::move(report));
}
void BattleMsgHandler::ForgetReports() {
  reports_.clear();
}

// --- Maps ----------------------------------------------------------------------------------------

void BattleMsgHandler::OnChangeSceneMsg(int, const ChangeScene_S2C* message) {
  if (!message) return;
  // Holds a copy of the order, since it may be called after this handler has returned and the
  // message is gone.
  const auto prepare = IntValueDelegate::While(this, [this, order = *message](int) {
    RegisterSceneAsyncOperation(order.scene_id, order.attacker_heros, order.defender_heros);
  });
  auto& maps = MapManager::GetInstance();
  // A second load is spared only if the same scene is already loading and the order names no
  // heroes. With heroes on either side the scene is loaded all the same.
  const bool isOnTheWay = maps.isLoading() && maps.sceneId() == message->scene_id;
  const bool bringsNobody = message->attacker_heros.empty() && message->defender_heros.empty();
  if (isOnTheWay && bringsNobody) return prepare(message->scene_id);  // the start of a fight may lead there already
  maps.LoadSceneByIdCoroutine(message->scene_id, prepare, false);
}
void BattleMsgHandler::OnEnityLoadSceneFinish(int, const SceneLoadFinish_S2C*) {
  MapManager::GetInstance().OnServerLoadSceneFinish();
}
void BattleMsgHandler::ChangeSceneC2S(int sceneId, const Heroes& attackerHeros, const Heroes& defenderHeros) {
  net().Send(ID_CHANGE_SCENE, ChangeScene_C2S{{}, sceneId, attackerHeros, defenderHeros});
}

void BattleMsgHandler::RegisterSceneAsyncOperation(int sceneId, const Heroes& attackerHeros,
                                                   const Heroes& defenderHeros) {
  using Logic::OfflineBattle::OfflineBattleLogic;
  // A scene without a row counts as not idle and then waits for the map's resources.
  const auto row = script::FindRow<Config::ConfScene>(sceneId);
  const bool isIdle = row && MapManager::JudgeUseHangUpScene(static_cast<ESceneType>(row->scene_type()));
  // The condition is asked again until it returns true, so the request to the server goes out
  // once, at the first time the scene is ready. The heroes are captured by value because the wait
  // outlasts this call.
  FightTeams::WaitUntil([=, this] {
    const bool isThere = isIdle ? OfflineBattleLogic::HasInstance() && OfflineBattleLogic::GetInstance().IsSceneReady()
                                : MapManager::GetInstance().IsResourceLoadFinished();
    if (!isThere) return false;
    // The order of the operands matters: isInitCamera_ is set only in an idle scene, so other
    // scenes do not use up the one time the camera gets its target.
    if (isIdle && !std::exchange(isInitCamera_, true)) {
      OfflineBattleLogic::GetInstance().InitCamerTarget(sceneId, attackerHeros);
    }
    ChangeSceneC2S(sceneId, attackerHeros, defenderHeros);
    return true;
  });
}

void BattleMsgHandler::RegisterTeamActorsAsyncOperation(const Team& team) {
  GameDebugLog::Log("Actor Count:" + std::to_string(team.actor.size()));
  // An empty team is logged and waits for nobody, whereas an empty list of heroes below is
  // accepted silently.
  if (team.actor.empty()) return GameDebugLog::LogError("team actor is zero.");
  std::vector<int> ids;
  // Keeps just the ids, so the condition does not depend on the team after this call.
  for (const Actor& actor : team.actor) ids.push_back(actor.actor_id);
  FightTeams::WaitUntil([ids] {
    return std::ranges::all_of(ids, [](int id) {
      // Looked up anew each time, because a character may appear only later; until then it counts
      // as not prepared and the wait goes on.
      const CharacterEntity* const character = FindCharacter(id);
      return character && character->IsPrepared();
    });
  });
}
void BattleMsgHandler::RegisterHerosAsyncOperation(const Heroes& heros) {
  if (heros.empty()) return;
  std::vector<int> ids;
  for (const FormationHero& hero : heros) ids.push_back(hero.hero_id);
  FightTeams::WaitUntil([ids] {
    return std::ranges::all_of(ids, [](int id) {
      // Goes by hero id and not by entity id, as the formation names heroes.
      const CharacterEntity* const character = EntityManager::GetInstance().GetEntityByHeroId(id);
      return character && character->IsPrepared();
    });
  });
}

void BattleMsgHandler::OnGMCommandResponse(int, const GMCommand_S2C* message) {
  if (!message) return;
  // Writes the answer next to the latest command of this client, so that the log shows whether the
  // two belong together.
  GameDebugLog::Log("OnGMCommandResponse GMCommand_S2C msg: err_code = " + std::to_string(message->err_code) +
                    ", err_msg = " + message->err_msg + ", cmd_str = " + message->cmd_str + ", gm_desc = " +
                    message->gm_desc + ". Client GMCommand: CurCmdId = " + std::to_string(latestCommand));
}

}  // namespace Game::Common::Net
