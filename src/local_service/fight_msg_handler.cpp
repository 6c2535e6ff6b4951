/*
 * Joins the client's fight messages to the local fight. Register binds message ids to the private
 * handlers, which look up fighters, skills or bullets by id and pass the request on to them or to
 * the scene manager. The notices go the other way: they turn the fight's state into messages for
 * the client. Objects are looked up anew for each request, since an id may outlive what it named.
 */
#include "local_service/fight_msg_handler.h"

#include "common/log/game_debug_log.h"
#include "local_service/entity_manager.h"
#include "local_service/fight_record_manager.h"
#include "local_service/fighters/bullet_manager.h"
#include "local_service/fighters/character.h"
#include "local_service/scene_manager.h"
#include "local_service/truncate.h"
#include "net/net_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"

namespace Game::LocalService {

using Common::Net::NetManager;
using namespace PBProto;

namespace {

/// Whole seconds, in milliseconds.
int Milliseconds(double seconds) {
  // The fraction goes before the multiplication: 2.7 seconds become 2000, not 2700, and 0.9
  // becomes 0.
  return Truncate(std::trunc(seconds) * 1000);
}

}  // namespace

// The message type given for an id has to match the parameter of its handler. Requests are handled
// only after this has run.
void CFightMsgHandler::Register() {
  NetManager& net = NetManager::GetInstance();
  net.RegisterClientMsgHandler<UseSkill_C2S>(ID_FIGHT_USESKILL, Answer<&OnMsgC2SUseSkillRequest>());
  net.RegisterClientMsgHandler<InterruptSkill_C2S>(ID_FIGHT_INTERRUPT_SKILL, Answer<&OnInterruptSkillRequest>());
  net.RegisterClientMsgHandler<BulletFinish_C2S>(ID_FIGHT_BULLET_FINISH, Answer<&OnBulletFinishRequest>());
  net.RegisterClientMsgHandler<BulletHit_C2S>(ID_FIGHT_BULLET_HIT, Answer<&OnBulletHitRequest>());
  net.RegisterClientMsgHandler<EmptyMsg>(ID_LOCAL_FIGHT_START, Answer<&OnLocalFightStartMsg>());
  net.RegisterClientMsgHandler<EmptyMsg>(ID_FIGHT_PAUSE, Answer<&OnPauseFightMsg>());
  net.RegisterClientMsgHandler<ChangeScene_C2S>(ID_FIGHT_START_TEST_BATTLE, Answer<&OnStartTestFightRequest>());
  net.RegisterClientMsgHandler<ChangeScene_C2S>(ID_FIGHT_EXIT_SCENE, Answer<&OnExitFightScene>());
}

// --- Requests ---------------------------------------------------------------------------------------------------

void CFightMsgHandler::OnMsgC2SUseSkillRequest(const UseSkill_C2S& request) {
  CCharacter* const target = CEntityManager::GetInstance().GetEntity(request.target_id);
  // Only a target that is found and dead ends the request. An id without an entity gives null, and
  // the cast goes on without a target.
  if (target && target->IsDeath()) return;
  CCharacter* const attacker = CEntityManager::GetInstance().GetEntity(request.attacker_id);
  if (!attacker) return Common::GameDebugLog::LogError("attacker is null " + std::to_string(request.attacker_id));
  // The answer below is sent only for a cast that took place; after a refusal the client gets no
  // answer from here.
  if (attacker->IsDeath() || !attacker->CastSkill(request.skill_id, target)) return;
  UseSkill_S2C answer;
  answer.ret_code = 0;
  answer.attacker_id = request.attacker_id;
  answer.skill_id = request.skill_id;
  NetManager::GetInstance().SendToClient(ID_FIGHT_USESKILL, std::move(answer));
}

void CFightMsgHandler::OnInterruptSkillRequest(const InterruptSkill_C2S& request) {
  const CCharacter* const character = CEntityManager::GetInstance().GetEntity(request.entity_id);
  CSkillBase* const skill = character ? character->skillMgr.GetSkill(request.skill_id) : nullptr;
  // A skill that is not being cast has nothing to interrupt, so a late or repeated request ends
  // here.
  if (!skill || !skill->isCasting) return;
  skill->Interrupt();
  // The cooldown is sent only if the interruption came before the attack roll had finished. It is
  // read after Interrupt, so the client gets the value that holds from then on.
  if (skill->isAttackRollFinished) return;
  FightSkillCdNotify(*character, skill->id, character->skillMgr.GetSkillCDLeftTime(skill->id), skill->commonCdTime());
}

void CFightMsgHandler::OnBulletFinishRequest(const BulletFinish_C2S& request) {
  CBullet* const bullet = CBulletManager::GetInstance().GetBullet(request.bullet_id);
  // A finished bullet stays in the manager until a later update removes it, so it can still be
  // found here. Without the check its deletion would be reported twice.
  if (bullet && !bullet->IsFinished()) bullet->Finish();
}
void CFightMsgHandler::OnBulletHitRequest(const BulletHit_C2S& request) {
  CBullet* const bullet = CBulletManager::GetInstance().GetBullet(request.bullet_id);
  // Hit decides by itself whether the bullet bounces on or ends.
  if (bullet && !bullet->IsFinished()) bullet->Hit();
}

void CFightMsgHandler::OnLocalFightStartMsg(const EmptyMsg&) {
  CSceneManager::GetInstance().StartFight(0);
}
void CFightMsgHandler::OnPauseFightMsg(const EmptyMsg&) {
  CSceneManager::GetInstance().PauseFight();
}

void CFightMsgHandler::OnStartTestFightRequest(const ChangeScene_C2S& request) {
  // The local scene changes first, so that it is in place when the client hears of the change. The
  // heroes of both sides are only handed back from the request.
  CSceneManager::GetInstance().OnChangeScene(request.scene_id);
  NetManager::GetInstance().SendToClient(
      ID_CHANGE_SCENE, ChangeScene_S2C{{}, request.scene_id, request.attacker_heros, request.defender_heros});
}
void CFightMsgHandler::OnExitFightScene(const ChangeScene_C2S& request) {
  CSceneManager::GetInstance().OnChangeScene(request.scene_id);
  // The same answer as for a test fight, but with both lists of heroes empty.
  NetManager::GetInstance().SendToClient(ID_CHANGE_SCENE, ChangeScene_S2C{{}, request.scene_id, {}, {}});
}

// --- Notices ----------------------------------------------------------------------------------------------------

void CFightMsgHandler::FightSkillListNotify(const CCharacter& character) {
  NetManager::GetInstance().SendToClient(ID_FIGHT_SKILL_LIST, character.skillMgr.DataToPB(character.id));
}
void CFightMsgHandler::FightSkillCdNotify(const CCharacter& character, int skillId, double cdTime, double commonTime) {
  // A skill that the fighter does not have gives no notice.
  if (!character.skillMgr.GetSkill(skillId)) return;
  NetManager::GetInstance().SendToClient(
      ID_FIGHT_SKILLCD, SkillCDInfo_S2C{{}, character.id, skillId, Milliseconds(cdTime), Milliseconds(commonTime)});
}
void CFightMsgHandler::WaitCastPassiveSkillNotify(int entityId, int skillId, int targetId) {
  NetManager::GetInstance().SendToClient(ID_FIGHT_WAIT_CASE_PASSIVE_SKILL,
                                         WaitCastPassiveSkill_S2C{{}, entityId, skillId, targetId});
}
void CFightMsgHandler::FightRecordDataNotify() {
  // The message is a copy of the sums, so moving it away below leaves the records as they are.
  FightRecordDataNotify_S2C records = CFightRecordManager::GetInstance().DataToPB();
  if (records.record_datas.empty()) return;
  NetManager::GetInstance().SendToClient(ID_FIGHT_RECORD_DATA, std::move(records));
}

}  // namespace Game::LocalService
