/*
 * Answers the client's requests about idle battles. The three start requests differ only in how
 * they name the scene; all then go through EnterScene, which changes the scene, marks the fight as
 * on and replies to the client. The other requests pause or resume the fight, or alter attackers
 * that are already in it. Answer wraps every handler, so a null request never arrives here, and
 * pooled objects given back during a handler are released only once the outermost FightWork ends.
 */
#include "local_service/guaji_msg_handler.h"

#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "local_service/scene_manager.h"
#include "local_service/service_framework.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/idle_messages.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::LocalService {

using Common::EFightGroup;
using Common::Net::NetManager;
using namespace PBProto;

namespace {

/// The scene of an idle site; 0 when the configuration lacks it, which is logged.
int SceneOfSite(int siteId) {
  // The row is keyed by the site id without its last three digits: site 12034 reads row 12.
  const auto site = script::FindRow<Config::ConfSiteMap>(siteId / 1000);
  return site ? site->scene() : 0;
}

}  // namespace

void CGuajiMsgHandler::Register() {
  NetManager& net = NetManager::GetInstance();
  net.RegisterClientMsgHandler<GuajiStartFight_C2S>(ID_GUAJI_START_FIGHT_C2CS, Answer<&OnGuajiStartFight>());
  net.RegisterClientMsgHandler<GuajiStartFightNew_C2S>(ID_GUAJI_START_FIGHT_NEW_C2CS, Answer<&OnGuajiStartFightNew>());
  // Same message type as the first registration, but another handler, because site_id means
  // something else here.
  net.RegisterClientMsgHandler<GuajiStartFight_C2S>(ID_COUNT_MASTER_CHANGESCEN, Answer<&OnCountMasterStartFight>());
  net.RegisterClientMsgHandler<BoolMsg>(ID_GUAJIBATTLESTATE, Answer<&OnGuajiState>());
  net.RegisterClientMsgHandler<GuajiMainInterface_C2S>(ID_GUAJI_MAININTERFACE_C2CS, Answer<&OnGuajiHeroAttChange>());
  net.RegisterClientMsgHandler<UpdateGuaJiHero_C2S>(ID_GUAJI_UPDATEHERO_BYOUTFIT, Answer<&OnGuaJiHeroUpdateByOutfit>());
}

// Scene 0 means that none was found: the request ends without a change or a reply.
void CGuajiMsgHandler::EnterScene(int sceneId, const std::vector<FormationHero>& heroes) {
  if (sceneId == 0) return;
  CSceneManager::GetInstance().OnChangeScene(sceneId);
  // Set before the reply goes out, since the client may act on it inside that very call.
  ServiceFramework::GetInstance().isFightState = true;
  NetManager::GetInstance().SendToClient(ID_CHANGE_SCENE, ChangeScene_S2C{{}, sceneId, heroes, {}});
}

void CGuajiMsgHandler::OnGuajiStartFight(const GuajiStartFight_C2S& request) {
  EnterScene(SceneOfSite(request.site_id), request.heros);
}
void CGuajiMsgHandler::OnGuajiStartFightNew(const GuajiStartFightNew_C2S& request) {
  // A scene named in the request wins; with scene_id 0, site 5002 gives the scene of row 5.
  specialSceneid = request.scene_id != 0 ? request.scene_id : SceneOfSite(request.site_id);
  EnterScene(specialSceneid, request.heros);
}
void CGuajiMsgHandler::OnCountMasterStartFight(const GuajiStartFight_C2S& request) {
  EnterScene(request.site_id, request.heros);  // here the site is the scene
}

void CGuajiMsgHandler::OnGuajiState(const BoolMsg& request) {
  ServiceFramework::GetInstance().isFightState = request.value;
  CSceneManager& scenes = CSceneManager::GetInstance();
  request.value ? scenes.StartFight(0) : scenes.PauseFight();
}

void CGuajiMsgHandler::OnGuajiHeroAttChange(const GuajiMainInterface_C2S& request) {
  // Only the first hero is read, and front() needs a list that is not empty.
  if (request.heros.empty()) return;
  const FormationHero& hero = request.heros.front();
  for (CCharacter* const attacker : CEntityManager::GetInstance().GetAllEntityByGroup(EFightGroup::ATTACKER)) {
    if (attacker->heroId != hero.hero_id) continue;
    attacker->SetSignatureLevel(hero.signature_level);
    CEntityManager::GetInstance().DealDoorSyCharacter();
  }
}

void CGuajiMsgHandler::OnGuaJiHeroUpdateByOutfit(const UpdateGuaJiHero_C2S& request) {
  for (CCharacter* const attacker : CEntityManager::GetInstance().GetAllEntityByGroup(EFightGroup::ATTACKER)) {
    if (attacker->heroId != request.hero_id) continue;
    attacker->SetOutfitId(request.outfit_id);  // so that later notices say the same
    // This manager is Logic::Entity's, not the one that held the fighter; without a figure there,
    // only the fighter changes.
    auto* const figure = Logic::Entity::EntityManager::GetInstance().GetEntityByHeroId(request.hero_id);
    if (figure) figure->ResetCharacterOutfit(request.outfit_id);
  }
}

}  // namespace Game::LocalService
