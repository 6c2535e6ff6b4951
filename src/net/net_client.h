#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>

#include "engine/object.h"
#include "net/net_session.h"

namespace Game::Common::Net {

class NetMessageDispatcher;

/// The connection to one host and port. Main thread only, but for what its events say.
class NetClient : public engine::Object {
 public:
  enum class SocketStatus : std::int16_t { NotConnet, Connecting, Ready, Disconnect, ConnectError };

  /// What happens to the connection, told on the network's thread. Set them before Connect.
  struct Events {
    std::function<void(const std::string& client)> OnConnect;
    std::function<void(const std::string& client, bool byPeer)> OnClose;
    std::function<void(const std::string& client)> OnError;
  };

  NetClient();
  ~NetClient() override;

  /// Looks the name up. False, with a logged error, when that fails; it can be tried again.
  bool InitSocketServer(const std::string& host, int port);
  /// Received bytes go to this dispatcher, and its frames over this connection.
  void InitNetMessageDispatcher(std::shared_ptr<NetMessageDispatcher> dispatcher);
  void SetEvents(Events events);

  /// Begins an attempt. What is left of earlier ones reaches nobody any more.
  void Connect();
  void Close();
  void Dispose() { DisposeTcpSession(); }
  void DisposeTcpSession();

  bool IsSocketOk() const { return status() == SocketStatus::Ready; }
  bool IsInited() const { return m_TcpSession != nullptr; }
  const std::string& host() const { return m_Host; }
  int port() const { return m_Port; }
  SocketStatus status() const;
  std::string ToString() const;

 private:
  /// What the network's thread shares with this object; it may outlive it for a moment.
  struct Shared;

  std::string m_Host;
  int m_Port = 0;
  std::shared_ptr<NetSession> m_TcpSession;
  std::shared_ptr<Shared> shared_;
};

}  // namespace Game::Common::Net
