#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "common/log/singleton.h"
#include "net/host_names.h"
#include "net/net_client.h"
#include "net/net_message_dispatcher.h"

namespace Game::Common::Net {

/// The way to the game server, and to the handlers inside this program that stand in for it.
class NetManager : public Singleton<NetManager>, public ITickFrame {
 public:
  /// Whether messages that this program can answer itself stay inside it.
  bool enableLocalService = false;

  /// Replaces a connection to another endpoint and returns at once. Connected and closed arrive as messages 2214 and
  /// 2215 on a later frame.
  void Connect(const std::string& host, int port, const std::string& username = "", const std::string& token = "");
  /// The same endpoint again; numbers and unacknowledged messages stay.
  void Reconnect();
  void DisConnect();
  bool IsSocketOk() const { return netClient_ && netClient_->IsSocketOk(); }

  /// Sends to a handler inside this program if there is one and enableLocalService is on, else to the server. Dropped
  /// before the first Connect, and after one that found no server. Throws when it cannot be sent, as without a body.
  void Send(int msgId, const ProtoMessage& message);
  void Send(int msgId, std::optional<std::string> body);
  int SyncPendingMessage(int& length) { return netMessageDispatcher_->SyncPendingMessage(length); }

  template <class T>
  void Register(int msgId, typename SerializationWorker<T>::Callback callback) {
    netMessageDispatcher_->Register<T>(msgId, std::move(callback));
  }
  /// Serves a message that the client sends. Throws std::invalid_argument when the id is served for another message
  /// class.
  template <class T>
  void RegisterClientMsgHandler(int msgId, typename SerializationWorker<T>::Callback callback) {
    auto& handler = clientMsgHandler_[msgId];
    if (!handler) handler = std::make_unique<ClientMsgHandler<T>>(msgId);
    SerializationWorker<T>::Of(*handler).AddCallback(std::move(callback));
  }

  /// Delivers a message as if the server had sent it: at once, or on a later frame.
  void SendToClient(int msgId, const ProtoMessage& message) { netMessageDispatcher_->OnReceiveMessage(msgId, message); }
  void Enqueue(int msgId, ProtoMessage message) { netMessageDispatcher_->Enqueue(msgId, std::move(message)); }
  /// A body from the script store, through the queue.
  void OnReceiveClientMsg(const std::string& path, int msgId);
  static std::optional<std::string> LoadFromFileSystem(const std::string& path);
  /// A body from a file of the data folder, at once. False when there is none.
  bool LoadLocalMsg(int msgId, const std::string& path);

  int GetServerSeqNum() const { return netMessageDispatcher_->serverSeqNum(); }
  int GetClientSeqNum() const { return netMessageDispatcher_->clientSeqNum(); }
  std::optional<std::string> GetIP(ADDRESSFAM family) const { return DeviceAddress(family); }

  /// Forgets the session of the game: numbers, queue and unacknowledged messages.
  void Clear();
  engine::Event<> cleared;
  void OnLoginFailed() { Clear(); }
  void UpdateFrame(float deltaTime) override;

 protected:
  void Init() override;
  void UnInit() override;

 private:
  using SocketStatus = NetClient::SocketStatus;

  bool HasServer() const { return lookUp_ || (netClient_ && netClient_->IsInited()); }
  void FinishLookUp();
  void StartConnecting();
  void OnConnected();
  void OnClosed();

  std::unique_ptr<NetClient> netClient_;
  std::optional<HostLookUp> lookUp_;                             // of the client's host, while it runs
  SocketStatus cacheNetClientStatus_ = SocketStatus::NotConnet;  // last acted on
  bool tellingClosed_ = false;
  std::shared_ptr<NetMessageDispatcher> netMessageDispatcher_;
  bool isDisposed = false;
  std::unordered_map<int, std::unique_ptr<ISerilization>> clientMsgHandler_;
};

}  // namespace Game::Common::Net
