#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "messaging/kinds.h"
#include "messaging/mirl_config.h"
#include "rpc/client_status.h"

namespace com::zemo {
class TCPClient;
}

namespace com::zemo::mirl {

class MirlClient;

/// What all messaging clients share: who has a session, who waits for an automatic login, and which connections for
/// files can be used again. A thread of its own looks after them about once a second. Any thread.
class MirlControlCenter {
 public:
  /// Takes the settings, and begins to follow the device's network. Main thread only.
  static void Init(const MirlConfig& config = {});
  /// Ends the thread and all sessions, until the next Init. Never call it from a callback.
  static void Close();

  static int NetworkStatus();  // a NetworkType
  /// Hears that the device's network has become this NetworkType: sessions end, and log in again where there is one.
  static void NetworkChanged(int type);

  /// Throws std::logic_error when the connection has one.
  static void RegisterSession(std::int64_t connectionId, std::shared_ptr<MirlClient> client);
  static void UnregisterSession(std::int64_t connectionId);
  /// Hears that the service has ended a session: there will be no automatic login.
  static void CloseSession(std::int64_t connectionId);
  /// Returns Closed when there is no such session.
  static ClientStatus GetClientStatus(std::int64_t connectionId);

  /// Throws std::logic_error when the user has a client.
  static void AddClient(std::int64_t projectId, std::int64_t uid, std::shared_ptr<MirlClient> client);
  /// Null when there is none.
  static std::shared_ptr<MirlClient> FetchClient(std::int64_t projectId, std::int64_t uid);

  /// Lets the client log in by itself after so many milliseconds, or once there is a network. One that waits already
  /// keeps its time.
  static void DelayRelogin(const std::shared_ptr<MirlClient>& client, std::int64_t milliseconds);
  static void ForgetRelogin(const std::shared_ptr<MirlClient>& client);

  /// Keeps a connection to a file gate for the next file, until nobody has used it for a while.
  static void ActiveFileGateClient(const std::string& endpoint, const std::shared_ptr<TCPClient>& client);
  /// Null when there is none.
  static std::shared_ptr<TCPClient> FecthFileGateClient(const std::string& endpoint);

 private:
  struct State;

  static State& state();
  static void CheckRoutineInit();
  static void RoutineFunc();
  static void CloseDeadSessions();
  static void CheckFileGateClients();
  static void ReloginCheck();
};

}  // namespace com::zemo::mirl
