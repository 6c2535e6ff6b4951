/*
 * Owns the client and the dispatcher and turns connection changes into messages for the game. The
 * network's thread only changes the client's status; UpdateFrame compares it with
 * cacheNetClientStatus_ and calls OnConnected or OnClosed, so handlers hear of it in the frame
 * loop. Connect resolves the name without waiting, and a later UpdateFrame finishes the job. Init
 * has to come first, because the other methods use the dispatcher without a check.
 */
#include "net/net_manager.h"

#include "common/log/game_debug_log.h"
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

/// Reads the 20 characters with which frames begin, as a deployment's package and servers agree on; zeros without.
std::array<char, 20> PackagedMarker() {
  std::array<char, 20> marker{};
  // A missing file and a blank one both count as no marker and log nothing. A text of 19 or 21
  // characters is logged and not copied.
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
  netMessageDispatcher_ = std::make_shared<NetMessageDispatcher>();
}

void NetManager::Clear() {
  netMessageDispatcher_->Clear();
  cleared();
}
void NetManager::UnInit() {
  // Set first, so that OnConnected and OnClosed send no more messages.
  isDisposed = true;
  if (netClient_) netClient_->Close();
  netClient_ = nullptr;
}

// --- Connection ---------------------------------------------------------------------------------------------

void NetManager::Connect(const std::string& host, int port, const std::string&, const std::string&) {
  const bool same = netClient_ && netClient_->host() == host && netClient_->port() == port;
  if (same && netClient_->IsSocketOk()) return;
  if (!same) {
    // Replacing the client destroys the old one, which drops its session and listeners. The cached
    // status and the look-up belonged to that one and are reset below.
    netClient_ = std::make_unique<NetClient>();
    using Sender = NetClient::Sender;
    netClient_->OnConnect.Add([](const Sender& client) { GameDebugLog::Log("Socket OnConnected. " + client.text); });
    netClient_->OnClose.Add([](const Sender& client, bool) { GameDebugLog::Log("Socket OnClosed." + client.text); });
    netClient_->OnError.Add([](const Sender& client) { GameDebugLog::Log("Socket OnError." + client.text); });
    cacheNetClientStatus_ = SocketStatus::NotConnet;
    lookUp_.reset();
  }
  // A client with a session keeps its resolved address, so connecting again needs no look-up.
  if (netClient_->IsInited()) return StartConnecting();
  if (lookUp_) return netClient_->Connect();  // the same call again: refused, with its text
  netClient_->SetEndpoint(host, port);
  // While the look-up runs, this makes Reconnect return early. The client itself is still
  // NotConnet, which matches no change in UpdateFrame.
  cacheNetClientStatus_ = SocketStatus::Connecting;
  lookUp_.emplace(host);
  // A numeric address was resolved inside the constructor, so it connects within this same call.
  if (lookUp_->IsDone()) return FinishLookUp();
  // One that never connects: meanwhile messages are numbered and kept, as later until there is a connection.
  netMessageDispatcher_->InitClientSession(MakeTcpSession("0.0.0.0", 0));
}

void NetManager::FinishLookUp() {
  const bool found = netClient_->InitSession(*lookUp_);
  lookUp_.reset();
  if (!found) {
    netClient_->Connect();  // refuses, with its text; the next call looks the name up again
    return OnClosed();
  }
  // Gives the dispatcher the real session in place of the one that never connects, and has to
  // happen before the attempt starts.
  netClient_->InitNetMessageDispatcher(netMessageDispatcher_);
  StartConnecting();
}

void NetManager::StartConnecting() {
  // Without this a first connection would go from NotConnet to Ready, a change that UpdateFrame
  // does not report.
  cacheNetClientStatus_ = SocketStatus::Connecting;
  netClient_->Connect();
}

void NetManager::Reconnect() {
  if (!netClient_) return GameDebugLog::LogError("NetClient is null");
  GameDebugLog::Log("Reconnect. host:" + netClient_->host() + " port:" + std::to_string(netClient_->port()));
  if (cacheNetClientStatus_ == SocketStatus::Connecting) return;
  if (!netClient_->IsInited()) return Connect(std::string(netClient_->host()), netClient_->port());
  // The client refuses to connect while it is Ready, so it is closed first. A `closed` of the old
  // session that comes after the new attempt has begun is ignored by its number.
  netClient_->Close();
  StartConnecting();
}

void NetManager::DisConnect() {
  // A look-up left here would be finished by UpdateFrame and connect after all.
  lookUp_.reset();
  if (netClient_) netClient_->Close();
}

void NetManager::UpdateFrame(float) {
  // Runs before the status is compared, because OnClosed resets the dispatcher.
  netMessageDispatcher_->OnUpdate();
  if (!netClient_) return;
  if (lookUp_ && lookUp_->IsDone()) return FinishLookUp();
  // Read once, since the network's thread may change it between the tests. A connection that is
  // made and lost between two frames shows as Connecting to Disconnect, so only OnClosed is
  // called.
  const SocketStatus now = netClient_->status(), before = cacheNetClientStatus_;
  if (now == SocketStatus::Ready && (before == SocketStatus::Connecting || before == SocketStatus::Disconnect)) {
    OnConnected();
  } else if ((now == SocketStatus::Disconnect || now == SocketStatus::ConnectError) &&
             (before == SocketStatus::Connecting || before == SocketStatus::Ready)) {
    OnClosed();
  }
}

void NetManager::OnConnected() {
  cacheNetClientStatus_ = SocketStatus::Ready;
  if (isDisposed) return;
  PBProto::NetConnected_CS2C message;
  message.client_seq_num = GetClientSeqNum();
  message.server_seq_num = GetServerSeqNum();
  SendToClient(PBProto::ID_NET_CONNECTED, std::move(message));
}

void NetManager::OnClosed() {
  if (tellingClosed_) {  // a handler reconnected and failed at once: report that in the next frame
    // Reached when a handler of the message below connects and the look-up fails at once. The
    // client is now Disconnect and the cache Connecting, which the next UpdateFrame takes for a
    // fresh close; this avoids endless recursion.
    netClient_->Close();
    cacheNetClientStatus_ = SocketStatus::Connecting;
    return;
  }
  // Set before the message is sent, because Reconnect does nothing while the cache says
  // Connecting. It is not touched afterwards, so a handler's new attempt keeps its own status.
  cacheNetClientStatus_ = SocketStatus::Disconnect;
  if (isDisposed) return;
  netMessageDispatcher_->Reset();
  tellingClosed_ = true;
  engine::Guard("telling that the connection has closed",
                [&] { SendToClient(PBProto::ID_NET_CLOSED, PBProto::OnNetClosed_CS2C()); });
  // If this stayed set, later closes would be put off again and again and not told.
  tellingClosed_ = false;
}

// --- Messages -----------------------------------------------------------------------------------------------

void NetManager::Send(int msgId, const ProtoMessage& message) {
  const auto handler = clientMsgHandler_.find(msgId);
  // A local handler takes the message in place of the server, but only while local service is
  // enabled.
  if (enableLocalService && handler != clientMsgHandler_.end()) return handler->second->OnDataArrived(msgId, message);
  if (HasServer()) netMessageDispatcher_->Send(msgId, message);
}

void NetManager::Send(int msgId, std::optional<std::string> body) {
  const auto handler = clientMsgHandler_.find(msgId);
  // A local handler needs a body, so a message without one goes on to the server even if its id
  // has a handler.
  if (body && enableLocalService && handler != clientMsgHandler_.end()) {
    return handler->second->OnDataArrived(msgId, *body);
  }
  if (HasServer()) netMessageDispatcher_->Send(msgId, std::move(body));
}

void NetManager::OnReceiveClientMsg(const std::string& path, int msgId) {
  // Feeds a script file to the dispatcher as if it had been received; a file without data is
  // passed on as an empty optional.
  netMessageDispatcher_->OnReceiveMessage(msgId, LoadFromFileSystem(path), 0, 0);
}

std::optional<std::string> NetManager::LoadFromFileSystem(const std::string& path) {
  const std::string preferred = script::ModuleSource::Current().Preferred(path);
  // The preferred variant is used only if it exists; otherwise the path is read as given.
  const bool exists = FileSystem::IsExists(preferred, EFileSysType::SCRIPT);
  return FileSystem::GetData(exists ? preferred : path, EFileSysType::SCRIPT);
}

bool NetManager::LoadLocalMsg(int msgId, const std::string& path) {
  try {
    const auto bytes = engine::ReadFile(core::InDataFolder(path));
    // A file that cannot be read gives false without a log entry, while an exception from the path
    // or the dispatcher is logged first.
    if (!bytes) return false;
    netMessageDispatcher_->OnReceiveLocalMessage(msgId, *bytes);
    return true;
  } catch (const std::exception& failure) {
    GameDebugLog::LogError(failure.what());
    return false;
  }
}

}  // namespace Game::Common::Net
