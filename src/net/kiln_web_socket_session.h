#pragma once

#include <memory>
#include <string>

#include "net/net_session.h"

namespace Game::Common::Net {

/// The game server's stream inside binary WebSocket messages: each frame that is sent is one message, and what arrives
/// is read like any other bytes. For an address such as "ws://host:port/path".
class KilnWebSocketSession final : public NetSession {
 public:
  explicit KilnWebSocketSession(std::string address) : address_(std::move(address)) {}
  ~KilnWebSocketSession() override { Forget(); }

  /// Nothing while there is a socket that has not ended.
  void Connect(Events events) override;
  void Send(std::string_view bytes) override;
  /// Tells `closed` in every case, once a call.
  void Close() override;
  bool IsConnected() const;

 private:
  class Socket;

  void Forget();

  const std::string address_;
  std::shared_ptr<Socket> webSocket_;
  Events events_;
};

}  // namespace Game::Common::Net
