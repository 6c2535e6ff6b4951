/*
 * Sets up the local battle service and drives it frame by frame. Init registers the message
 * handlers and creates the scene manager; after that OnUpdate runs one logic step a frame while
 * isFightState is true. A step moves the fight, the entities and the bullets, then tells the
 * client of the entities, and handles the fight actions last.
 */
#include "local_service/service_framework.h"

#include "local_service/entity_manager.h"
#include "local_service/entity_msg_handler.h"
#include "local_service/fight_action_manager.h"
#include "local_service/fight_const_param.h"
#include "local_service/fight_msg_handler.h"
#include "local_service/fighters/bullet_manager.h"
#include "local_service/guaji_msg_handler.h"
#include "local_service/scene_manager.h"
#include "local_service/scene_msg_handler.h"

namespace Game::LocalService {

void ServiceFramework::Init() {
  RegisterMsgHandler();
  CSceneManager::CreateInstance();
}

void ServiceFramework::RegisterMsgHandler() {
  CSceneMsgHandler::Register();
  CFightMsgHandler::Register();
  CEntityMsgHandler::Register();
  CGuajiMsgHandler::Register();
}

void ServiceFramework::InitData() {
  FightConstParam::Init();
}

void ServiceFramework::OnUpdate(float deltaTime) {
  // The flag is checked only here; a direct call of OnLogicUpdate runs a step regardless.
  if (isFightState) OnLogicUpdate(deltaTime);
}

void ServiceFramework::OnLogicUpdate(float deltaTime) {
  const FightWork work;
  CSceneManager::GetInstance().UpdateFrame(deltaTime);
  CEntityManager::GetInstance().UpdateFrame(deltaTime);
  CBulletManager::GetInstance().UpdateFrame(deltaTime);
  CEntityManager::GetInstance().SyncEntityToClient();  // what happens to somebody unknown would be lost
  CFightActionManager::GetInstance().UpdateFrame(deltaTime);
}

}  // namespace Game::LocalService
