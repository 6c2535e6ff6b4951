/*
 * Answers the client's scene requests within the client, by filling the present fight and sending
 * messages back through NetManager. Register ties message IDs to static handlers, which keep no
 * state of their own: the waiting monsters and the routine that creates them belong to the present
 * CSceneInstance. An ordinary scene change stops that routine, has CSceneManager begin a new fight
 * and then adds both formations, while some scene types only add to the fight that is there.
 * Requested monsters are created at once or put on the fight's list, which later messages can
 * clear or finish in one go.
 */
#include "local_service/scene_msg_handler.h"

#include <algorithm>

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/state/quality_levels.h"
#include "common/time/game_coroutine.h"
#include "local_service/entity_manager.h"
#include "local_service/pooled.h"
#include "local_service/scene_manager.h"
#include "minigames/crowd/crowd_kinds.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "net/proto/trial_messages.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::LocalService {

using Common::ESceneType;
using Common::GameDebugLog;
using Common::Net::NetManager;
using namespace PBProto;

namespace {

// Looked up anew at each call, because a scene change can replace the fight; a reference kept
// across one would no longer mean the present fight.
CSceneInstance& PresentFight() {
  return CSceneManager::GetInstance().fight();
}

/// Creates the monsters of a fight one by one, until it is over.
engine::Routine CreateSlowly(engine::Ptr<CSceneInstance> fight) {
  // The first monster comes after 0.2 seconds and the others 0.8 seconds apart: at 0.2, 1.0, 1.8
  // and so on. The fight and its list are looked at again after the wait, so a fight that has gone
  // or a list emptied meanwhile ends the routine.
  while (true) {
    co_await engine::Seconds(0.2f);
    if (!fight || fight->comingMonsters.empty()) co_return;
    const Monster monster = fight->comingMonsters.front();
    // Taken off the list before it is created, so that CreateMonsterComplete cannot create it a
    // second time. The copy above is needed because erasing destroys the element.
    fight->comingMonsters.erase(fight->comingMonsters.begin());
    {
      // The inner scope ends this object before the next wait, so that it does not live on while
      // the routine is suspended.
      const FightWork work;
      CSceneManager::GetInstance().CreateMonster(monster);
    }
    co_await engine::Seconds(0.6f);
  }
}

// The last number logged tells how far a change came: an unknown scene stops after 1, the crowd
// runner and the idle battle log 1, 2 and 6, and the other types log all six.
void LogStep(int step, const std::string& text = "") {
  GameDebugLog::Log("CSceneMsgHandler. OnChangeScene " + std::to_string(step) + " " + text);
}

}  // namespace

void CSceneMsgHandler::Register() {
  NetManager& net = NetManager::GetInstance();
  net.RegisterClientMsgHandler<ChangeScene_C2S>(ID_CHANGE_SCENE, Answer<&OnChangeScene>());
  net.RegisterClientMsgHandler<SceneLoadFinish_C2S>(ID_SCENE_LOAD_FINISHED, Answer<&OnSceneLoadFinish>());
  net.RegisterClientMsgHandler<SceneLoadMonsters_C2S>(ID_SCENE_LOAD_MONSTERS, Answer<&OnSceneLoadMonsters>());
  net.RegisterClientMsgHandler<SycCheckPointSync_C2S>(ID_SYNCHRONIZE_CHECK_POINT_SYNC, Answer<&OnPassThroughDoor>());
  // Only weak devices send these. Scripts may grade one so at any time.
  net.RegisterClientMsgHandler<EmptyMsg>(ID_SCENE_LOAD_MONSTERS_CANCEL, Answer<&CancelLoadMonsters>());
  net.RegisterClientMsgHandler<EmptyMsg>(ID_SCENE_BATTLEREAYSTAGE, Answer<&CreateMonsterComplete>());
  net.RegisterClientMsgHandler<EmptyMsg>(ID_SCENE_INOTO_GUAJI, Answer<&RecieveIntoGuatemalaJiMessage>());
}

// --- Scenes -----------------------------------------------------------------------------------------------------

void CSceneMsgHandler::OnChangeScene(const ChangeScene_C2S& request) {
  LogStep(1, std::to_string(request.scene_id));
  const auto scene = script::FindRow<Config::ConfScene>(request.scene_id);
  if (!scene) return;
  LogStep(2, std::to_string(scene->scene_type()));
  CSceneManager& scenes = CSceneManager::GetInstance();
  const auto type = static_cast<ESceneType>(scene->scene_type());
  if (type == ESceneType::SCENE_TYPE_COUNT_MASTER) {
    const int presentId = scenes.fight().sceneId();
    // The place comes from the scene already being played; the requested one counts only while the
    // fight's scene ID is 0. Only the first attacker joins, and only if the row holds all three
    // coordinates.
    const auto present = script::FindRow<Config::ConfScene>(presentId != 0 ? presentId : request.scene_id);
    if (!request.attacker_heros.empty() && present && present->hero_position().size() >= 3) {
      const auto& place = present->hero_position();
      scenes.AddEntity(request.attacker_heros.front().hero_id, place[0], place[1], place[2]);
    }
    using namespace Logic::CountMasterNew;
    // Pushed even when nobody could be added above.
    LandChanged.Push(ESceneNodeType::Born, ECreateType::Init, nullptr);
  } else if (type == ESceneType::SCENE_TYPE_HANGUP) {  // emptied when the idle battle was asked for
    if (!request.attacker_heros.empty()) scenes.CreateGuajiHeros(ToHeroDataList(request.attacker_heros), true);
  } else {
    LogStep(3);
    // Must come before the change of fight: the routine is found through the present fight, and
    // afterwards that would be a different one.
    CancelCreateSceneMonstersCoroutine();
    // A battle test keeps the present fight, so the formations below join whoever is already in
    // it.
    if (type != ESceneType::SCENE_TYPE_BATTLE_TEST) scenes.OnChangeScene(request.scene_id);
    LogStep(4);
    if (!request.attacker_heros.empty()) scenes.CreateSelfHeroes(ToHeroDataList(request.attacker_heros), false);
    LogStep(5);
    if (!request.defender_heros.empty()) scenes.CreateMonsters(ToHeroDataList(request.defender_heros));
  }
  LogStep(6);
}

std::vector<HeroData> CSceneMsgHandler::ToHeroDataList(const std::vector<FormationHero>& heroes) {
  std::vector<HeroData> list;
  for (const FormationHero& hero : heroes) {
    HeroData& data = list.emplace_back();
    data.id = hero.hero_id;
    data.templateId = hero.template_id;
    data.stage = hero.stage;
    data.level = hero.level;
    // Place 0 means none was given, and the hero gets its number in the list, counted from 1. The
    // new element is already part of size(), so a third hero with place 0 gets 3.
    data.pos = hero.pos != 0 ? hero.pos : static_cast<int>(list.size());
    data.assistId = hero.assist_id;
    data.capability = hero.capability;
    data.signature_level = hero.signature_level;
    data.outfit_id = hero.outfit_id;
  }
  return list;
}

void CSceneMsgHandler::OnSceneLoadFinish(const SceneLoadFinish_C2S&) {
  NetManager::GetInstance().SendToClient(ID_SCENE_LOAD_FINISHED, SceneLoadFinish_S2C());
}

void CSceneMsgHandler::AddEntity(PBEntity entity) {
  AddEntity_S2C message;
  message.entity.push_back(std::move(entity));
  NetManager::GetInstance().SendToClient(ID_ADD_ENTITY, std::move(message));
}

// Only sends the message and leaves the fight here untouched. The result is true in every case.
bool CSceneMsgHandler::ChangeScene(int sceneId) {
  NetManager::GetInstance().SendToClient(ID_CHANGE_SCENE, ChangeScene_S2C{{}, sceneId, {}, {}});
  return true;
}

// An unknown row does nothing. A RECRUIT row with a hero ID adds that hero at the position; with
// ID 0 its count1 and num1 go to DealPassDoor instead, so that effect comes from RECRUIT rows and
// not from DOOR rows.
void CSceneMsgHandler::DealNoticePassThroughDoor(int configId, engine::Vector3 position, int entityId) {
  enum { RECRUIT = 5, DOOR = 6 };
  const auto organ = script::FindRow<Config::ConfOrgan>(configId);
  if (!organ || organ->monster_type() == DOOR) return;
  CEntityManager& entities = CEntityManager::GetInstance();
  if (organ->monster_type() != RECRUIT) {
    entities.DealPassTrap(0, organ->trap_hurt(), entityId);
  } else if (organ->addhero_id() != 0) {
    CSceneManager::GetInstance().AddEntity(organ->addhero_id(), position.x, position.y, position.z);
  } else {
    entities.DealPassDoor(organ->count1(), organ->num1());
  }
}

void CSceneMsgHandler::OnPassThroughDoor(const SycCheckPointSync_C2S& request) {
  const PBPosition place = request.pos.value_or(PBPosition());
  CSceneManager::GetInstance().DealNoticePassThroughDoor(request.organ_id, {place.x, place.y, place.z}, request.entity);
}

// --- Monsters ---------------------------------------------------------------------------------------------------

void CSceneMsgHandler::OnSceneLoadMonsters(const SceneLoadMonsters_C2S& request) {
  // The slow way needs both conditions: a weak device that has not entered the idle battle, like
  // any stronger device, gets all its monsters within this call.
  if (!QualityLevels::IsHardWareLowQuality() || !CSceneManager::GetInstance().hasEnteredIdleBattle) {
    for (const Monster& monster : request.monsters) CSceneManager::GetInstance().CreateMonster(monster);
    return;
  }
  // The old routine stops first, or two of them would take from the same list. The new list then
  // replaces the old one, and monsters still waiting there are dropped.
  CancelCreateSceneMonstersCoroutine();
  CSceneInstance& fight = PresentFight();
  fight.comingMonsters = request.monsters;
  fight.monsterRoutine = Common::GameCoroutine::GetInstance().StartRoutine(CreateSlowly(&fight));
}

void CSceneMsgHandler::CancelCreateSceneMonstersCoroutine() {
  Common::GameCoroutine::CancelCoroutine(PresentFight().monsterRoutine);
}

void CSceneMsgHandler::CancelLoadMonsters(const EmptyMsg&) {
  // Emptying the list too keeps a later CreateMonsterComplete from creating what was called off.
  PresentFight().comingMonsters.clear();
  CancelCreateSceneMonstersCoroutine();
}
void CSceneMsgHandler::CreateMonsterComplete(const EmptyMsg&) {
  CancelCreateSceneMonstersCoroutine();
  // The list is moved out before the loop starts, so the fight's own list is already empty while
  // the rest are created, and a repeated message creates nothing more.
  for (const Monster& monster : std::exchange(PresentFight().comingMonsters, {}))
    CSceneManager::GetInstance().CreateMonster(monster);
}
void CSceneMsgHandler::RecieveIntoGuatemalaJiMessage(const EmptyMsg&) {
  CSceneManager::GetInstance().hasEnteredIdleBattle = true;
}

}  // namespace Game::LocalService
