/*
 * Keeps at most one current connection to an endpoint, opens it on demand and sends quests and
 * answers over it. RealConnect makes the connection and hands it delegates that report back
 * through SetClientStatus. interLocker_ guards the status, the connection and the delegates;
 * Closed goes with an empty connection_. The connection's AsyncConnect and Close are called
 * without that lock, because the reports take it. The SendQuest overloads end in the one that
 * takes a callback object.
 */
#include "rpc/tcp_client.h"

#include <charconv>
#include <stdexcept>

#include "rpc/error_code.h"

namespace com::zemo {

TCPClient::TCPClient(DnsEndpoint endpoint, bool autoConnect)
    : AutoConnect(autoConnect), dnsEndpoint_(std::move(endpoint)), errorRecorder_(ClientEngine::errorRecorder()) {}

std::shared_ptr<TCPClient> TCPClient::Create(const std::string& host, int port, bool autoConnect) {
  if (port < 0 || port > 65535) throw std::out_of_range("Invalid port: " + std::to_string(port));
  return std::shared_ptr<TCPClient>(new TCPClient({host, port}, autoConnect));
}

std::shared_ptr<TCPClient> TCPClient::Create(const std::string& endpoint, bool autoConnect) {
  // The last colon counts, so "::1:8080" gives the host ::1 and the port 8080.
  const std::size_t colon = endpoint.rfind(':');
  if (colon == endpoint.npos) throw std::invalid_argument("Invalid endpoint: " + endpoint);
  return Create(endpoint.substr(0, colon), Convert<std::int32_t>(endpoint.substr(colon + 1)), autoConnect);
}

TCPClient::ClientStatus TCPClient::Status() const {
  const std::scoped_lock lock(interLocker_);
  return status_;
}

void TCPClient::SetConnectionConnectedDelegate(ConnectionConnectedDelegate ccd) {
  const std::scoped_lock lock(interLocker_);
  connectConnectedDelegate_ = std::move(ccd);
}
void TCPClient::SetConnectionCloseDelegate(ConnectionCloseDelegate cwcd) {
  const std::scoped_lock lock(interLocker_);
  connectionCloseDelegate_ = std::move(cwcd);
}
void TCPClient::SetQuestProcessor(std::shared_ptr<IQuestProcessor> processor) {
  const std::scoped_lock lock(interLocker_);
  questProcessor_ = std::move(processor);
}
void TCPClient::SetErrorRecorder(std::shared_ptr<common::ErrorRecorder> recorder) {
  const std::scoped_lock lock(interLocker_);
  errorRecorder_ = std::move(recorder);
}

std::shared_ptr<TCPConnection> TCPClient::RealConnect() {
  std::shared_ptr<TCPConnection> connection;
  {
    const std::scoped_lock lock(interLocker_);
    // A connect under way or done is shared; when Closed, connection_ is empty, so a refusal
    // returns null.
    if (status_ != ClientStatus::Closed || TCPConnection::ReportsRefusal()) return connection_;
    connection = std::make_shared<TCPConnection>(dnsEndpoint_);
    // Each connect has an event of its own: the late end of an earlier one releases nobody who waits for this one.
    syncConnectingEvent_ = std::make_shared<common::ManualResetEvent>();
    // Delegates, processor and recorder are taken as they are now; setting others later affects
    // only the next connection.
    connection->SetConnectedDelegate(MakeConnectedDelegate(connection.get()));
    connection->SetCloseDelegate(MakeCloseDelegate(connection.get()));
    connection->SetQuestProcessor(questProcessor_);
    connection->SetErrorRecorder(errorRecorder_);
    connection_ = connection;
    status_ = ClientStatus::Connecting;
  }
  connection->AsyncConnect(ConnectTimeout);
  return connection;
}

// The connection pointer is only compared, never followed, and the client is held weakly, so a
// connection does not keep its client alive.
ConnectionConnectedDelegate TCPClient::MakeConnectedDelegate(const TCPConnection* connection) {
  return [connection, client = weak_from_this(), report = connectConnectedDelegate_, recorder = errorRecorder_,
          finished = syncConnectingEvent_](std::int64_t id, const std::string& endpoint, bool connected) {
    const auto change = [&](ClientStatus status) {
      if (const auto self = client.lock()) self->SetClientStatus(connection, status);
    };
    // A failure is entered before the report, which may then connect anew; a success only after
    // it.
    if (!connected) change(ClientStatus::Closed);
    if (report) {
      // Guarded, because a throw would skip the status change and Set, and SyncConnect would go on
      // waiting.
      common::Guard(recorder, "Connected event exception. Remote endpoint: " + endpoint + ".",
                    [&] { report(id, endpoint, connected); });
    }
    if (connected) change(ClientStatus::Connected);
    // Last, so that whoever it releases finds the status settled and the report done.
    finished->Set();
  };
}

ConnectionCloseDelegate TCPClient::MakeCloseDelegate(const TCPConnection* connection) {
  return [connection, client = weak_from_this(), report = connectionCloseDelegate_](
             std::int64_t id, const std::string& endpoint, bool causedByError) {
    // Before the report, so that the delegate may connect again at once.
    if (const auto self = client.lock()) self->SetClientStatus(connection, ClientStatus::Closed);
    if (report) report(id, endpoint, causedByError);
  };
}

/// Reports of a connection that the client has replaced or dropped change nothing.
void TCPClient::SetClientStatus(const TCPConnection* connection, ClientStatus newStatus) {
  const std::scoped_lock lock(interLocker_);
  if (connection != connection_.get()) return;
  status_ = newStatus;
  if (newStatus == ClientStatus::Closed) connection_.reset();
}

bool TCPClient::SyncConnect() {
  if (!RealConnect()) return false;
  std::shared_ptr<common::ManualResetEvent> finished;
  {
    const std::scoped_lock lock(interLocker_);
    finished = syncConnectingEvent_;
  }
  finished->Wait();
  // The event is also set by a failure and by Close, so being released does not mean success.
  return IsConnected();
}

void TCPClient::AsyncReconnect() {
  Close();
  RealConnect();
}
bool TCPClient::SyncReconnect() {
  Close();
  return SyncConnect();
}

void TCPClient::Close() {
  std::shared_ptr<TCPConnection> connection;
  {
    const std::scoped_lock lock(interLocker_);
    // From here on the old connection's reports no longer match and leave the status alone.
    connection.swap(connection_);
    status_ = ClientStatus::Closed;
    if (syncConnectingEvent_) syncConnectingEvent_->Set();
  }
  if (connection) connection->Close();
}

std::shared_ptr<TCPConnection> TCPClient::CurrentConnection() const {
  const std::scoped_lock lock(interLocker_);
  return connection_;
}

bool TCPClient::SendQuest(proto::Quest& quest, std::shared_ptr<IAnswerCallback> callback, int timeout) {
  // May still be connecting; the quest is handed over without waiting here.
  const auto connection = AutoConnect ? RealConnect() : CurrentConnection();
  if (!connection) return false;
  connection->SendQuest(quest, std::move(callback), timeout ? timeout : QuestTimeout.load());
  return true;
}

bool TCPClient::SendQuest(proto::Quest& quest, AnswerDelegate callback, int timeout) {
  std::shared_ptr<IAnswerCallback> wrapped;
  if (callback) wrapped = std::make_shared<AnswerDelegateCallback>(std::move(callback));
  return SendQuest(quest, std::move(wrapped), timeout);
}

std::optional<proto::Answer> TCPClient::SendQuest(proto::Quest& quest, int timeout) {
  if (quest.IsOneWay()) {
    // The type picks the overload with a callback object; a plain nullptr would fit the delegate
    // as well.
    SendQuest(quest, std::shared_ptr<IAnswerCallback>(), timeout);
    return std::nullopt;
  }
  const auto callback = std::make_shared<SyncAnswerCallback>(quest);
  if (SendQuest(quest, callback, timeout)) return callback->GetAnswer();
  // No connection has taken the callback, so it would hear nothing; the caller gets an answer with
  // an error code instead.
  std::optional<proto::Answer> answer(quest);
  answer->FillErrorCode(ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION);
  return answer;
}

void TCPClient::SendAnswer(const proto::Answer& answer) {
  // Never opens a connection, even with AutoConnect; without one the answer is dropped.
  if (const auto connection = CurrentConnection()) connection->SendAnswer(answer);
}

}  // namespace com::zemo
