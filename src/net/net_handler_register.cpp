/*
 * Connects incoming messages to game code: the entity handlers register first, then the two scene
 * messages are routed to MapManager.
 */
#include "net/net_handler_register.h"

#include "entity/entity_msg_handler.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "world/scene/map_manager.h"

void Game::Common::Net::NetHandlerRegister::RegisterHandler() {
  using namespace PBProto;
  Logic::Entity::EntityMsgHandler::Register();
  auto& net = NetManager::GetInstance();
  net.Register<ChangeScene_S2C>(ID_CHANGE_SCENE, [](int, const ChangeScene_S2C* message) {
    // A handler can be given a null message; then no scene is loaded.
    if (message) MapManager::GetInstance().LoadSceneById(message->scene_id, nullptr);
  });
  net.Register<SceneLoadFinish_S2C>(ID_SCENE_LOAD_FINISHED, [](int, const SceneLoadFinish_S2C*) {
    MapManager::GetInstance().OnServerLoadSceneFinish();
  });
}
