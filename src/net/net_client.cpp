#include "net/net_client.h"

#include "core/game_debug_log.h"
#include "net/host_names.h"
#include "net/net_message_dispatcher.h"

namespace Game::Common::Net {

struct NetClient::Shared {
  std::recursive_mutex statusLock;  // guards all but the status itself; held while events are raised
  std::atomic<SocketStatus> status = SocketStatus::NotConnet;
  std::uint32_t attempt = 0;
  Events events;
  std::shared_ptr<NetMessageDispatcher> dispatcher;

  /// Does nothing for an attempt that is not the present one.
  template <class Raise>
  void Change(std::uint32_t ofAttempt, SocketStatus to, Raise&& raise) {
    const std::scoped_lock lock(statusLock);
    if (ofAttempt != attempt) return;
    status = to;
    raise(events);
  }
};

namespace {

std::atomic<std::uint32_t> lastAttempt = 0;

std::string Describe(const std::string& host, int port, NetClient::SocketStatus status) {
  static constexpr const char* kNames[] = {"NotConnet", "Connecting", "Ready", "Disconnect", "ConnectError"};
  return "ip:" + host + ", port:" + std::to_string(port) + ", SocketStatus:" + kNames[static_cast<int>(status)];
}

}  // namespace

NetClient::NetClient() : shared_(std::make_shared<Shared>()) {}
NetClient::~NetClient() {
  DisposeTcpSession();
}

NetClient::SocketStatus NetClient::status() const {
  return shared_->status;
}
std::string NetClient::ToString() const {
  return Describe(m_Host, m_Port, status());
}

bool NetClient::InitSocketServer(const std::string& host, int port) {
  if (m_TcpSession) return true;
  m_Host = host;
  m_Port = port;
  shared_->status = SocketStatus::NotConnet;
  try {
    m_TcpSession = MakeTcpSession(ResolveHost(host), port);
    return true;
  } catch (const std::exception& failure) {
    GameDebugLog::LogError("[NetClient] " + std::string(failure.what()));
    return false;
  }
}

void NetClient::InitNetMessageDispatcher(std::shared_ptr<NetMessageDispatcher> dispatcher) {
  if (dispatcher) dispatcher->InitClientSession(m_TcpSession);
  const std::scoped_lock lock(shared_->statusLock);
  shared_->dispatcher = std::move(dispatcher);
}

void NetClient::SetEvents(Events events) {
  const std::scoped_lock lock(shared_->statusLock);
  shared_->events = std::move(events);
}

void NetClient::Connect() {
  if (status() == SocketStatus::Connecting || IsSocketOk() || !m_TcpSession) {
    return GameDebugLog::LogError("NetClient::Connect->" + ToString());
  }
  const std::uint32_t attempt = ++lastAttempt;
  std::shared_ptr<NetMessageDispatcher> dispatcher;
  {
    const std::scoped_lock lock(shared_->statusLock);
    shared_->attempt = attempt;
    shared_->status = SocketStatus::Connecting;
    dispatcher = shared_->dispatcher;
  }
  if (dispatcher) dispatcher->StartReceiving(attempt);

  const auto text = [host = m_Host, port = m_Port](SocketStatus status) { return Describe(host, port, status); };
  NetSession::Events events;
  events.connected = [shared = shared_, attempt, text] {
    shared->Change(attempt, SocketStatus::Ready, [&](const Events& listeners) {
      if (listeners.OnConnect) listeners.OnConnect(text(SocketStatus::Ready));
    });
  };
  events.closed = [shared = shared_, attempt, text](bool byPeer) {
    shared->Change(attempt, SocketStatus::Disconnect, [&](const Events& listeners) {
      if (listeners.OnClose) listeners.OnClose(text(SocketStatus::Disconnect), byPeer);
    });
  };
  events.error = [shared = shared_, attempt, text](const std::string&) {
    shared->Change(attempt, SocketStatus::ConnectError, [&](const Events& listeners) {
      if (listeners.OnError) listeners.OnError(text(SocketStatus::ConnectError));
    });
  };
  events.received = [dispatcher, attempt](std::string_view data) {
    if (dispatcher) dispatcher->OnDataReceive(data, attempt);
  };
  m_TcpSession->Connect(std::move(events));
}

void NetClient::Close() {
  if (m_TcpSession) m_TcpSession->Close();
  const std::scoped_lock lock(shared_->statusLock);
  shared_->status = SocketStatus::Disconnect;
}

void NetClient::DisposeTcpSession() {
  {
    const std::scoped_lock lock(shared_->statusLock);
    shared_->attempt = 0;  // nobody's
  }
  if (m_TcpSession) m_TcpSession->Close();
  m_TcpSession = nullptr;
}

}  // namespace Game::Common::Net
