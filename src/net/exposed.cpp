#include "core/record_value.h"
#include "net/lua_serialization_worker.h"
#include "net/net_manager.h"
#include "net/proto/scene_messages.h"
#include "script/host/binding.h"
#include "script/host/exposures.h"

namespace script {

/// The records inside an entity are tables to scripts.
template <class T>
struct ConvertRecord {
  static void Push(lua_State* lua, const T& record) { Convert<core::Value>::Push(lua, core::ToValue(record)); }
  static T Read(lua_State* lua, int index) {
    T record;
    if (!core::FromValue(Convert<core::Map>::Read(lua, index), record)) Refuse(lua, index, "a record");
    return record;
  }
  static bool Fits(lua_State* lua, int index) { return lua_istable(lua, index); }
};
template <>
struct Convert<PBProto::PBPosition> : ConvertRecord<PBProto::PBPosition> {};
template <>
struct Convert<PBProto::Capability> : ConvertRecord<PBProto::Capability> {};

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
  Class<NetManager>(lua, "Game.Common.Net.NetManager")
      .Singleton()
      .Method<WithDefaults<&NetManager::Connect, Empty{}, Empty{}>{}>("Connect")
      .Method<&NetManager::Reconnect>("Reconnect")
      .Method<&NetManager::DisConnect>("DisConnect")
      .Method<&NetManager::IsSocketOk>("IsSocketOk")
      .Method<[](NetManager& net, int msgId, std::string body) { net.Send(msgId, std::move(body)); },
              [](NetManager& net, int msgId, const PBEntity& entity) { net.Send(msgId, entity); }>("Send")
      .Method<[](NetManager& net, int msgId, const PBEntity& entity) { net.SendToClient(msgId, entity); }>(
          "SendToClient")
      .Method<[](NetManager& net, int msgId, const PBEntity& entity) { net.Enqueue(msgId, entity); }>("Enqueue")
      .Method<[](NetManager& net) {
        int length = 0;
        const int last = net.SyncPendingMessage(length);
        return std::tuple(last, length);
      }>("SyncPendingMessage")
      .Method<&NetManager::OnReceiveClientMsg>("OnReceiveClientMsg")
      .Method<&NetManager::LoadLocalMsg>("LoadLocalMsg")
      .Method<&NetManager::GetServerSeqNum>("GetServerSeqNum")
      .Method<&NetManager::GetClientSeqNum>("GetClientSeqNum")
      .Method<&NetManager::GetIP>("GetIP")
      .Method<&NetManager::Clear>("Clear")
      .Method<&NetManager::OnLoginFailed>("OnLoginFailed")
      .Method<&NetManager::UpdateFrame>("UpdateFrame")
      .Field<&NetManager::enableLocalService>("enableLocalService");
}

void ExposeConnection(lua_State* lua) {
  Class<NetClient>(lua, "Game.Common.Net.NetClient")
      .Constructor<>()
      .Event<&NetClient::OnConnect>("OnConnect")
      .Event<&NetClient::OnClose>("OnClose")
      .Event<&NetClient::OnError>("OnError")
      .Property<&NetClient::host>("host")
      .Property<&NetClient::port>("port")
      .Property<&NetClient::status>("status")
      .Method<&NetClient::InitSocketServer>("InitSocketServer")
      .Method<&NetClient::Connect>("Connect")
      .Method<&NetClient::Close>("Close")
      .Method<&NetClient::Dispose>("Dispose")
      .Method<&NetClient::IsSocketOk>("IsSocketOk")
      .Method<&NetClient::ToString>("ToString");
}

}  // namespace

void ExposeNet(lua_State* lua) {
  ExposeManager(lua);
  ExposeConnection(lua);
  Class<BytesFileWriter>(lua, "Game.Common.Net.BytesFileWriter")
      .Field<&BytesFileWriter::Enabled>("Enabled")
      .Field<&BytesFileWriter::filePath>("filePath");
  Class<PBEntity>(lua, "PBProto.PBEntity")
      .Constructor<>()
      .Fields()
      .Property<[](PBEntity& entity) { return entity.capability; }>("capability");  // cannot be replaced
}

}  // namespace script
