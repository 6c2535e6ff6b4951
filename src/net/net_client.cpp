/*
 * Manages one connection whose state is shared between the main thread and the network's. The
 * order is InitSocketServer, or SetEndpoint and InitSession, then InitNetMessageDispatcher, then
 * Connect. Connect gives each attempt a number, and the session's callbacks bring it back to
 * Shared, which drops what belongs to an older one. The callbacks capture no pointer to the client
 * itself, so they may still run after it is destroyed.
 */
#include "net/net_client.h"

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "net/host_names.h"
#include "net/net_message_dispatcher.h"

namespace Game::Common::Net {

struct NetClient::Shared {
  // Recursive because a listener runs with the lock held and may call the client, which locks
  // again.
  std::recursive_mutex statusLock;  // guards all but the status itself; held during all that the network tells
  std::atomic<SocketStatus> status = SocketStatus::NotConnet;
  std::uint32_t attempt = 0;
  std::shared_ptr<NetMessageDispatcher> dispatcher;

  /// Does nothing for an attempt that is not the present one, nor for a connection that comes after Close.
  template <class Raise>
  void Change(std::uint32_t ofAttempt, SocketStatus to, Raise&& raise) {
    const std::scoped_lock lock(statusLock);
    // With attempt 2 running, a late `closed` of attempt 1 changes nothing. Disconnect is accepted
    // from any status, so an error followed by `closed` raises both events and ends as Disconnect.
    if (ofAttempt != attempt || (to == SocketStatus::Ready && status != SocketStatus::Connecting)) return;
    // Changed before the event, so listeners read the new status.
    status = to;
    raise();
  }
  /// Ignores bytes that arrive after Close: they are the middle of an abandoned stream.
  void Receive(std::uint32_t ofAttempt, std::string_view data) {
    const std::scoped_lock lock(statusLock);
    if (ofAttempt == attempt && status == SocketStatus::Ready && dispatcher) dispatcher->OnDataReceive(data);
  }
};

namespace {

std::string Describe(const std::string& host, int port, NetClient::SocketStatus status) {
  return "ip:" + host + ", port:" + std::to_string(port) + ", SocketStatus:" + core::EnumName(status);
}

}  // namespace

NetClient::NetClient() : shared_(std::make_shared<Shared>()) {}
NetClient::~NetClient() {
  *self_ = nullptr;
  // This advances the attempt, so the `closed` that the session tells on its way out reaches no
  // listener.
  DisposeTcpSession();
  // The network's thread shall not be the one that ends what listens.
  OnConnect.Clear();
  OnClose.Clear();
  OnError.Clear();
  InitNetMessageDispatcher(nullptr);
}

NetClient::SocketStatus NetClient::status() const {
  return shared_->status;
}
std::string NetClient::ToString() const {
  return Describe(host_, port_, status());
}

bool NetClient::InitSocketServer(const std::string& host, int port) {
  // An existing session is kept whatever the arguments are; another endpoint needs
  // DisposeTcpSession first.
  if (tcpSession_) return true;
  if (!lookUp_ || host != host_) lookUp_.emplace(host);
  SetEndpoint(host, port);
  // A name that takes 800 ms fails the first call after 500 ms. A second call straight after it
  // waits the remaining 300 ms on the same look-up.
  if (!lookUp_->IsDone(std::chrono::milliseconds(500))) {
    GameDebugLog::LogError("[NetClient] " + host + ": no answer yet");
    return false;
  }
  // Emptied before use, so that a failed look-up is not asked again and the next call starts a new
  // one.
  const HostLookUp answer = *std::exchange(lookUp_, std::nullopt);
  return InitSession(answer);
}

void NetClient::SetEndpoint(const std::string& host, int port) {
  host_ = host;
  port_ = port;
  shared_->status = SocketStatus::NotConnet;
}

bool NetClient::InitSession(const HostLookUp& host) {
  try {
    // address() waits for an unfinished look-up and rethrows its failure, which the handler below
    // turns into false.
    tcpSession_ = MakeTcpSession(host.address(), port_);
    return true;
  } catch (const std::exception& failure) {
    GameDebugLog::LogError("[NetClient] " + std::string(failure.what()));
    return false;
  }
}

void NetClient::InitNetMessageDispatcher(std::shared_ptr<NetMessageDispatcher> dispatcher) {
  // The dispatcher gets the session before Receive can see it. Call this after the session is
  // made, or it is given a null one.
  if (dispatcher) dispatcher->InitClientSession(tcpSession_);
  const std::scoped_lock lock(shared_->statusLock);
  shared_->dispatcher = std::move(dispatcher);
}

void NetClient::Connect() {
  if (status() == SocketStatus::Connecting || IsSocketOk() || !tcpSession_) {
    return GameDebugLog::LogError("NetClient::Connect->" + ToString());
  }
  std::uint32_t attempt;
  {
    // Number, status and dispatcher change under one lock, so bytes of the previous attempt cannot
    // slip in after the reset.
    const std::scoped_lock lock(shared_->statusLock);
    attempt = ++shared_->attempt;
    shared_->status = SocketStatus::Connecting;
    if (shared_->dispatcher) shared_->dispatcher->Reset();
  }
  const auto sender = [host = host_, port = port_, self = self_](SocketStatus status) {
    return Sender{Describe(host, port, status), self};
  };
  NetSession::Events events;
  events.connected = [shared = shared_, attempt, sender, event = OnConnect] {
    shared->Change(attempt, SocketStatus::Ready, [&] { event(sender(SocketStatus::Ready)); });
  };
  events.closed = [shared = shared_, attempt, sender, event = OnClose](bool byPeer) {
    shared->Change(attempt, SocketStatus::Disconnect, [&] { event(sender(SocketStatus::Disconnect), byPeer); });
  };
  events.error = [shared = shared_, attempt, sender, event = OnError](const std::string& reason) {
    GameDebugLog::LogError("[NetClient] " + reason);
    shared->Change(attempt, SocketStatus::ConnectError, [&] { event(sender(SocketStatus::ConnectError)); });
  };
  events.mayReceive = [shared = shared_] {
    const std::scoped_lock lock(shared->statusLock);
    // Without a dispatcher reading goes on, and Receive discards the bytes. A full one holds the
    // session back.
    return !shared->dispatcher || !shared->dispatcher->IsFull();
  };
  events.received = [shared = shared_, attempt](std::string_view data) { shared->Receive(attempt, data); };
  tcpSession_->Connect(std::move(events));
}

void NetClient::Close() {
  // The attempt number stays, so OnClose is still raised when the session tells `closed`.
  if (tcpSession_) tcpSession_->Close();
  const std::scoped_lock lock(shared_->statusLock);
  shared_->status = SocketStatus::Disconnect;
}

void NetClient::DisposeTcpSession() {
  {
    const std::scoped_lock lock(shared_->statusLock);
    // Advanced before the session is closed; the other way round its last events could still count
    // as current.
    ++shared_->attempt;  // nobody's
    if (shared_->status != SocketStatus::NotConnet) shared_->status = SocketStatus::Disconnect;
  }
  if (tcpSession_) tcpSession_->Close();
  tcpSession_ = nullptr;
}

}  // namespace Game::Common::Net
