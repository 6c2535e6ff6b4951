#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Game::Common::Net {

/// A two-way stream of bytes to the game server. Its events come on the network's thread, one at a time, and may still
/// come for a moment after Close or the end of the session: capture an attempt number to recognise late ones.
class NetSession {
 public:
  struct Events {
    std::function<void()> connected;
    std::function<void(bool byPeer)> closed;         // also when an attempt is given up
    std::function<void(const std::string&)> error;   // why the attempt failed
    std::function<void(std::string_view)> received;  // in the order of arrival; valid during the call
    std::function<bool()> mayReceive = {};           // TCP only: while it is false, nothing is read from the network
  };

  virtual ~NetSession() = default;
  /// Begins an attempt and ends an earlier one. Returns at once.
  virtual void Connect(Events events) = 0;
  /// Sends in the order of the calls. Dropped while there is no connection.
  virtual void Send(std::string_view bytes) = 0;
  virtual void Close() = 0;
};

/// Makes a session over TCP, to an address such as "127.0.0.1" or "::1".
std::unique_ptr<NetSession> MakeTcpSession(const std::string& address, int port);

}  // namespace Game::Common::Net
