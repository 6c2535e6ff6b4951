#include "net/net_manager.h"

#include "common/game_debug_log.h"
#include "core/data_folder.h"
#include "core/parse.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "net/proto/battle_messages.h"
#include "net/proto/message_ids.h"
#include "resources/file_system.h"
#include "script/host/module_source.h"

namespace Game::Common::Net {

namespace {

/// What frames begin with is agreed between a deployment's packages and its servers: 20 characters. Zeros without it.
std::array<char, 20> PackagedMarker() {
  std::array<char, 20> marker{};
  const auto text = engine::ReadFile(engine::Application::packagePath + "/Config/frame_marker.txt").value_or("");
  const std::string_view characters = core::Trim(text);
  if (characters.size() == marker.size()) {
    std::copy(characters.begin(), characters.end(), marker.begin());
  } else if (!characters.empty()) {
    GameDebugLog::LogError("the frame marker of the package has not 20 characters");
  }
  return marker;
}

}  // namespace

void NetManager::Init() {
  NetMessageDispatcher::format.marker = PackagedMarker();
  isDisposed = false;
  m_NetMessageDispatcher = std::make_shared<NetMessageDispatcher>();
}

void NetManager::UnInit() {
  isDisposed = true;
  if (m_NetClient) m_NetClient->Close();
  m_NetClient = nullptr;
}

// --- Connection ---------------------------------------------------------------------------------------------

void NetManager::Connect(const std::string& host, int port, const std::string&, const std::string&) {
  const bool same = m_NetClient && m_NetClient->host() == host && m_NetClient->port() == port;
  if (same && m_NetClient->IsSocketOk()) return;
  if (!same) {
    m_NetClient = std::make_unique<NetClient>();
    using Sender = NetClient::Sender;
    m_NetClient->OnConnect.Add([](const Sender& client) { GameDebugLog::Log("Socket OnConnected. " + client.text); });
    m_NetClient->OnClose.Add([](const Sender& client, bool) { GameDebugLog::Log("Socket OnClosed." + client.text); });
    m_NetClient->OnError.Add([](const Sender& client) { GameDebugLog::Log("Socket OnError." + client.text); });
    m_CacheNetClientStatus = SocketStatus::NotConnet;
  }
  if (!m_NetClient->IsInited()) {
    if (!m_NetClient->InitSocketServer(host, port)) {
      m_NetClient->Connect();  // refuses, with its text; the next call looks the name up again
      return OnClosed();
    }
    m_NetClient->InitNetMessageDispatcher(m_NetMessageDispatcher);
  }
  StartConnecting();
}

void NetManager::StartConnecting() {
  m_CacheNetClientStatus = SocketStatus::Connecting;
  m_NetClient->Connect();
}

void NetManager::Reconnect() {
  if (!m_NetClient) return GameDebugLog::LogError("NetClient is null");
  GameDebugLog::Log("Reconnect. host:" + m_NetClient->host() + " port:" + std::to_string(m_NetClient->port()));
  if (m_CacheNetClientStatus == SocketStatus::Connecting) return;
  if (!m_NetClient->IsInited()) return Connect(std::string(m_NetClient->host()), m_NetClient->port());
  m_NetClient->Close();
  StartConnecting();
}

void NetManager::DisConnect() {
  if (m_NetClient) m_NetClient->Close();
}

void NetManager::UpdateFrame(float) {
  m_NetMessageDispatcher->OnUpdate();
  if (!m_NetClient) return;
  const SocketStatus now = m_NetClient->status(), before = m_CacheNetClientStatus;
  if (now == SocketStatus::Ready && (before == SocketStatus::Connecting || before == SocketStatus::Disconnect)) {
    OnConnected();
  } else if ((now == SocketStatus::Disconnect || now == SocketStatus::ConnectError) &&
             (before == SocketStatus::Connecting || before == SocketStatus::Ready)) {
    OnClosed();
  }
}

void NetManager::OnConnected() {
  m_CacheNetClientStatus = SocketStatus::Ready;
  if (isDisposed) return;
  PBProto::NetConnected_CS2C message;
  message.client_seq_num = GetClientSeqNum();
  message.server_seq_num = GetServerSeqNum();
  SendToClient(PBProto::ID_NET_CONNECTED, std::move(message));
}

void NetManager::OnClosed() {
  if (tellingClosed_) {  // a handler has tried again and failed at once, which the next frame tells
    m_NetClient->Close();
    m_CacheNetClientStatus = SocketStatus::Connecting;
    return;
  }
  m_CacheNetClientStatus = SocketStatus::Disconnect;
  if (isDisposed) return;
  m_NetMessageDispatcher->Reset();
  tellingClosed_ = true;
  try {
    SendToClient(PBProto::ID_NET_CLOSED, PBProto::OnNetClosed_CS2C());
  } catch (...) {
    engine::Log::Failure("telling that the connection has closed");
  }
  tellingClosed_ = false;
}

// --- Messages -----------------------------------------------------------------------------------------------

void NetManager::Send(int msgId, const ProtoMessage& message) {
  const auto handler = m_ClientMsgHandler.find(msgId);
  if (enableLocalService && handler != m_ClientMsgHandler.end()) return handler->second->OnDataArrived(msgId, message);
  if (m_NetClient) m_NetMessageDispatcher->Send(msgId, message);
}

void NetManager::Send(int msgId, std::string body) {
  const auto handler = m_ClientMsgHandler.find(msgId);
  if (enableLocalService && handler != m_ClientMsgHandler.end()) return handler->second->OnDataArrived(msgId, body);
  if (m_NetClient) m_NetMessageDispatcher->Send(msgId, std::move(body));
}

void NetManager::OnReceiveClientMsg(const std::string& path, int msgId) {
  m_NetMessageDispatcher->OnReceiveMessage(msgId, LoadFromFileSystem(path), 0, 0);
}

std::optional<std::string> NetManager::LoadFromFileSystem(const std::string& path) {
  const std::string preferred = script::ModuleSource::Current().Preferred(path);
  const bool exists = FileSystem::IsExists(preferred, EFileSysType::SCRIPT);
  return FileSystem::GetData(exists ? preferred : path, EFileSysType::SCRIPT);
}

bool NetManager::LoadLocalMsg(int msgId, const std::string& path) {
  try {
    const auto bytes = engine::ReadFile(core::InDataFolder(path));
    if (!bytes) return false;
    m_NetMessageDispatcher->OnReceiveLocalMessage(msgId, *bytes);
    return true;
  } catch (const std::exception& failure) {
    GameDebugLog::LogError(failure.what());
    return false;
  }
}

}  // namespace Game::Common::Net
