#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>

#include "engine/shared_event.h"
#include "net/host_names.h"
#include "net/net_session.h"

namespace Game::Common::Net {

class NetMessageDispatcher;

/// The connection to one host and port. Main thread only, but for what its events say.
class NetClient : public engine::Object {
 public:
  enum class SocketStatus : std::int16_t { NotConnet, Connecting, Ready, Disconnect, ConnectError };

  /// The client as its events name it, on any thread.
  struct Sender {
    std::string text;                          // as ToString gave it
    std::shared_ptr<NetClient* const> client;  // main thread only; holds null once the client is gone
  };

  /// Changes of the connection, raised on the network's thread.
  engine::SharedEvent<const Sender&> OnConnect;
  engine::SharedEvent<const Sender&, bool> OnClose;  // and whether the server closed it
  engine::SharedEvent<const Sender&> OnError;

  NetClient();
  ~NetClient() override;

  /// Resolves the name. Returns false, with a logged error, when that fails or takes more than half a second; the next
  /// call tries again, or takes the late answer.
  bool InitSocketServer(const std::string& host, int port);
  /// The same in two steps, for callers that do not wait: first the endpoint, then its finished look-up.
  void SetEndpoint(const std::string& host, int port);
  bool InitSession(const HostLookUp& host);
  /// Received bytes go to this dispatcher, and its frames over this connection.
  void InitNetMessageDispatcher(std::shared_ptr<NetMessageDispatcher> dispatcher);

  /// Starts an attempt. Late events of earlier ones are ignored.
  void Connect();
  void Close();
  void Dispose() { DisposeTcpSession(); }
  void DisposeTcpSession();

  bool IsSocketOk() const { return status() == SocketStatus::Ready; }
  bool IsInited() const { return tcpSession_ != nullptr; }
  const std::string& host() const { return host_; }
  int port() const { return port_; }
  SocketStatus status() const;
  std::string ToString() const;

 private:
  /// The state shared with the network's thread; it may outlive this object for a moment.
  struct Shared;

  std::string host_;
  int port_ = 0;
  std::optional<HostLookUp> lookUp_;  // that took too long
  std::shared_ptr<NetSession> tcpSession_;
  std::shared_ptr<Shared> shared_;
  const std::shared_ptr<NetClient*> self_ = std::make_shared<NetClient*>(this);
};

}  // namespace Game::Common::Net
