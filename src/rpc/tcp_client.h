#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "rpc/tcp_connection.h"

namespace com::zemo {

/// A client for one endpoint. It has at most one connection at a time and may connect again after any close.
/// Connections end with their client. Any thread.
class TCPClient : public std::enable_shared_from_this<TCPClient> {
 public:
  using ClientStatus = com::zemo::ClientStatus;

  static std::shared_ptr<TCPClient> Create(const std::string& host, int port, bool autoConnect = true);
  /// "host:port", divided at the last colon. Throws std::invalid_argument, and std::out_of_range for the port.
  static std::shared_ptr<TCPClient> Create(const std::string& endpoint, bool autoConnect = true);
  TCPClient(const TCPClient&) = delete;
  ~TCPClient() { Close(); }

  std::atomic<int> ConnectTimeout = 0;  // seconds; 0 means the engine's
  std::atomic<int> QuestTimeout = 0;    // the same
  std::atomic<bool> AutoConnect;        // sending connects when the client is closed

  std::string Endpoint() const { return dnsEndpoint_.Text(); }
  ClientStatus Status() const;
  bool IsConnected() const { return Status() == ClientStatus::Connected; }

  // These take effect with the next connect.
  /// Messages that this delegate sends go out when it returns, after the quests that waited for the connect.
  void SetConnectionConnectedDelegate(ConnectionConnectedDelegate ccd);
  void SetConnectionCloseDelegate(ConnectionCloseDelegate cwcd);
  void SetQuestProcessor(std::shared_ptr<IQuestProcessor> processor);
  void SetErrorRecorder(std::shared_ptr<common::ErrorRecorder> recorder);

  /// Does nothing unless the client is closed.
  void AsyncConnect() { RealConnect(); }
  /// Blocks until the connect has ended. Returns whether the client is connected.
  bool SyncConnect();
  void AsyncReconnect();
  bool SyncReconnect();
  void Close();

  /// False when there is no connection; the callback is then not called. Otherwise it is called once, on the engine's
  /// pool. A timeout of 0 seconds means the client's.
  bool SendQuest(proto::Quest& quest, std::shared_ptr<IAnswerCallback> callback, int timeout = 0);
  bool SendQuest(proto::Quest& quest, AnswerDelegate callback, int timeout = 0);
  /// Waits for the answer, which is an error answer when none came. Nothing for a one-way quest.
  std::optional<proto::Answer> SendQuest(proto::Quest& quest, int timeout = 0);
  /// Answers a quest of the server; dropped when there is no connection.
  void SendAnswer(const proto::Answer& answer);

 private:
  TCPClient(DnsEndpoint endpoint, bool autoConnect);

  /// The connection that is there or that this call has made; null only while a refusal is reported.
  std::shared_ptr<TCPConnection> RealConnect();
  void SetClientStatus(const TCPConnection* connection, ClientStatus newStatus);
  ConnectionConnectedDelegate MakeConnectedDelegate(const TCPConnection* connection);
  ConnectionCloseDelegate MakeCloseDelegate(const TCPConnection* connection);
  std::shared_ptr<TCPConnection> CurrentConnection() const;

  const DnsEndpoint dnsEndpoint_;

  mutable std::mutex interLocker_;  // guards all below
  ClientStatus status_ = ClientStatus::Closed;
  std::shared_ptr<common::ManualResetEvent> syncConnectingEvent_;  // set at the end of the latest connect
  std::shared_ptr<TCPConnection> connection_;
  ConnectionConnectedDelegate connectConnectedDelegate_;
  ConnectionCloseDelegate connectionCloseDelegate_;
  std::shared_ptr<IQuestProcessor> questProcessor_;
  std::shared_ptr<common::ErrorRecorder> errorRecorder_;
};

}  // namespace com::zemo
