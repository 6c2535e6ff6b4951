/*
 * Registers the network manager, the client, the file writer and the message types with a Lua
 * state. ExposeNet is the entry and calls the two helpers for the manager and the connection
 * before it adds the rest. Lambdas settle which C++ overload or message type a script call
 * reaches.
 */
#include "net/lua_serialization_worker.h"
#include "net/net_manager.h"
#include "net/proto/enumerations.h"
#include "net/proto/scene_messages.h"
#include "script/host/binding.h"

namespace script {

// Scripts that are handed a Sender receive its client instead, so they need no class for the
// wrapper. The specialization must stand before the bindings below that could instantiate Convert
// for this type.
template <>
struct Convert<Game::Common::Net::NetClient::Sender> {
  static void Push(lua_State* lua, const Game::Common::Net::NetClient::Sender& sender) {
    Convert<Game::Common::Net::NetClient*>::Push(lua, *sender.client);
  }
};

namespace {

using namespace Game::Common::Net;
using PBProto::PBEntity;

/// Messages are bytes that scripts have encoded, or an entity.
void ExposeManager(lua_State* lua) {
  // Send accepts either bytes, which may be missing, or an entity, and the argument's type decides
  // between the two. SendToClient and Enqueue are bound for entities alone. Two of Connect's
  // arguments have defaults, so scripts may leave them out.
  Class<NetManager>(lua, "Game.Common.Net.NetManager")
      .Singleton()
      .Method<WithDefaults<&NetManager::Connect, Empty{}, Empty{}>{}>("Connect")
      .Methods<&NetManager::Reconnect, &NetManager::DisConnect, &NetManager::IsSocketOk>()
      .Method<[](NetManager& net, int msgId, std::optional<std::string> body) { net.Send(msgId, std::move(body)); },
              [](NetManager& net, int msgId, const PBEntity& entity) { net.Send(msgId, entity); }>("Send")
      .Method<[](NetManager& net, int msgId, const PBEntity& entity) { net.SendToClient(msgId, entity); }>(
          "SendToClient")
      .Method<[](NetManager& net, int msgId, const PBEntity& entity) { net.Enqueue(msgId, entity); }>("Enqueue")
      .Methods<&NetManager::SyncPendingMessage, &NetManager::OnReceiveClientMsg, &NetManager::LoadLocalMsg,
               &NetManager::GetServerSeqNum, &NetManager::GetClientSeqNum, &NetManager::GetIP, &NetManager::Clear,
               &NetManager::OnLoginFailed, &NetManager::UpdateFrame>()
      .Fields<&NetManager::enableLocalService>();
}

void ExposeConnection(lua_State* lua) {
  using Status = NetClient::SocketStatus;
  Enumeration<Status>(lua, "Game.Common.Net.NetClient.SocketStatus");
  Enumeration<ADDRESSFAM>(lua, "ADDRESSFAM");
  // The constructor lets scripts make clients of their own, apart from the manager's singleton.
  // OnConnect, OnClose and OnError are bound as events, not as plain fields.
  Class<NetClient>(lua, "Game.Common.Net.NetClient")
      .Constructor<>()
      .Event<&NetClient::OnConnect>("OnConnect")
      .Event<&NetClient::OnClose>("OnClose")
      .Event<&NetClient::OnError>("OnError")
      .Properties<&NetClient::host, &NetClient::port, &NetClient::status>()
      .Methods<&NetClient::InitSocketServer, &NetClient::Connect, &NetClient::Close, &NetClient::Dispose,
               &NetClient::IsSocketOk, &NetClient::ToString>();
}

}  // namespace

void ExposeNet(lua_State* lua) {
  ExposeManager(lua);
  ExposeConnection(lua);
  Class<BytesFileWriter>(lua, "Game.Common.Net.BytesFileWriter")
      .Fields<&BytesFileWriter::Enabled, &BytesFileWriter::filePath>();
  Enumeration<PBProto::ESkillSlot>(lua, "PBProto.ESkillSlot");
  Enumeration<PBProto::ESkillType>(lua, "PBProto.ESkillType");
  Enumeration<PBProto::ESkillTargetType>(lua, "PBProto.ESkillTargetType");
  Enumeration<PBProto::ESkillRuleType>(lua, "PBProto.ESkillRuleType");
  Enumeration<PBProto::EVisionState>(lua, "PBProto.EVisionState");
  Enumeration<PBProto::EntityState>(lua, "PBProto.EntityState");
  Enumeration<PBProto::EEntityModeType>(lua, "PBProto.EEntityModeType");
  Enumeration<PBProto::EFightActionType>(lua, "PBProto.EFightActionType");
  Enumeration<PBProto::EFightDamageType>(lua, "PBProto.EFightDamageType");
  Class<PBProto::PBPosition>(lua, "PBProto.PBPosition").Fields();
  Class<PBProto::Capability>(lua, "PBProto.Capability").Fields();
  // This is the type that Send, SendToClient and Enqueue take from scripts, so those calls depend
  // on it being registered.
  Class<PBEntity>(lua, "PBProto.PBEntity").Fields().FixedFields<&PBEntity::capability>();
}

}  // namespace script
