/*
 * Carries messages both ways between the client and the fighters. Four kinds of movement request
 * end in one handler, which writes place and angle into the fighter through CEntityManager; modes
 * and rage go out as messages filled from the fighter's present values. Requests are heard only
 * once Register has run.
 */
#include "local_service/entity_msg_handler.h"

#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"

namespace Game::LocalService {

using Common::Net::NetManager;
using namespace PBProto;

namespace {

/// The client moves its fighters itself; four requests say where one is now.
template <class Request>
void OnMoved(const Request& request) {
  // A request may come without a position; a default one then takes its place.
  const PBPosition place = request.position.value_or(PBPosition());
  CEntityManager::GetInstance().SyncCharacterPosition(request.entity_id, {place.x, place.y, place.z}, request.angle);
}

}  // namespace

void CEntityMsgHandler::Register() {
  NetManager& net = NetManager::GetInstance();
  // The id, the message type and the handler's type belong together on each line and must be
  // changed together.
  net.RegisterClientMsgHandler<EntityRun_C2S>(ID_ENTITY_USER_RUN_REQUEST, Answer<&OnMoved<EntityRun_C2S>>());
  net.RegisterClientMsgHandler<EntityMove_C2S>(ID_ENTITY_MOVE_REQUEST, Answer<&OnMoved<EntityMove_C2S>>());
  net.RegisterClientMsgHandler<EntityStand_C2S>(ID_ENTITY_STAND_REQUEST, Answer<&OnMoved<EntityStand_C2S>>());
  net.RegisterClientMsgHandler<EntityStop_C2S>(ID_ENTITY_STOP_REQUEST, Answer<&OnMoved<EntityStop_C2S>>());
}

void CEntityMsgHandler::EntityModeChangeNotify(const CCharacter& character) {
  NetManager::GetInstance().SendToClient(ID_ENTITY_UPDATE_MODE,
                                         EntityModeChange_S2C{{}, character.id, character.modes});
}

// Sends the values as they stand, so call it after the change. The maximum goes along with the
// rage.
void CEntityMsgHandler::EntityRageChangeNotify(const CCharacter& character) {
  const CFormulaAttr& attributes = character.formulaAttr;
  NetManager::GetInstance().SendToClient(ID_ENTITY_UPDATE_RAGE,
                                         EntityRageChange_S2C{{}, character.id, attributes.rage(), attributes.maxRage});
}

}  // namespace Game::LocalService
