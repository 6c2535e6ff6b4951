/*
 * Registers the entity handlers through a static call and the battle handlers through their
 * singleton.
 */
#include "client/net_handler_register.h"

#include "entity/entity_msg_handler.h"
#include "fight/battle_msg_handler.h"

void Game::Common::Net::NetHandlerRegister::RegisterHandler() {
  Logic::Entity::EntityMsgHandler::Register();
  BattleMsgHandler::GetInstance().Register();
}
