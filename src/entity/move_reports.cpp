/*
 * Sends a character's place and facing to the server, and drops reports that say nothing new. Send
 * compares with the last report of the same kind, remembers the new one and picks the message type
 * from a table.
 */
#include "entity/move_reports.h"

#include "common/math_utils.h"
#include "common/state/present_map.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"

namespace Game::Logic::Entity {
namespace {

using Common::MathUtils;

template <class Message>
void SendAs(int msgId, int entityId, const MoveReports::Report& now) {
  Message message;
  message.entity_id = entityId;
  message.angle = MathUtils::Vector3ToAngle(now.direction);
  message.position = PBProto::PBPosition{{}, now.position.x, now.position.y, now.position.z};
  Common::Net::NetManager::GetInstance().Send(msgId, message);
}

// Indexed by MoveReports::Kind, so the order must stay Run, Move, Stand, Stop.
constexpr void (*kSend[])(int entityId, const MoveReports::Report& now) = {
    [](int id, const auto& now) { SendAs<PBProto::EntityRun_C2S>(PBProto::ID_ENTITY_USER_RUN_REQUEST, id, now); },
    [](int id, const auto& now) { SendAs<PBProto::EntityMove_C2S>(PBProto::ID_ENTITY_MOVE_REQUEST, id, now); },
    [](int id, const auto& now) { SendAs<PBProto::EntityStand_C2S>(PBProto::ID_ENTITY_STAND_REQUEST, id, now); },
    [](int id, const auto& now) { SendAs<PBProto::EntityStop_C2S>(PBProto::ID_ENTITY_STOP_REQUEST, id, now); },
};

// The limit is on the squared length: 1e-10 means a distance of 0.00001.
bool Differ(engine::Vector3 a, engine::Vector3 b) {
  return (a - b).SquaredLength() >= 1e-10f;
}

}  // namespace

void MoveReports::Send(Kind kind, int entityId, Report now) {
  // Returns before anything is remembered, so a report dropped here does not count as sent.
  if (Common::presentMap.isLoading || (kind == Stand && !Common::presentMap.IsLocalService())) return;
  Report& last = last_[kind];
  // A run ignores changes of direction. The distance is taken from the last report sent, so small
  // steps add up: after a report at x = 0, x = 0.3 sends nothing, but x = 0.6 does.
  const bool isNew = kind == Run ? MathUtils::Distance(now.position, last.position) >= 0.5f
                                 : Differ(now.position, last.position) || Differ(now.direction, last.direction);
  if (!isNew) return;
  last = now;
  kSend[kind](entityId, now);
}

}  // namespace Game::Logic::Entity
