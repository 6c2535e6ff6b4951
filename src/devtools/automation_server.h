#pragma once

#include <cstdint>
#include <list>
#include <memory>
#include <string>
#include <vector>

#include "common/log/mono_singleton.h"
#include "devtools/ui_test_sdk_manager.h"

namespace Game::Utility {

/// Lets test tools on this machine play the game. They send JSON-RPC over TCP, each text behind its length in four
/// bytes, the lowest first:
///
///   {"id": 1, "method": "list"}                                       what the panels show, a line each
///   {"id": 2, "method": "click", "params": ["menu_panel/heroes"]}     answered when the game has heard of it
///   {"id": 3, "method": "read", "params": ["menu_panel/coins"]}       its words
///   {"id": 4, "method": "write", "params": ["login_panel/name", "Anna"]}
///   {"id": 5, "method": "gm", "params": ["additem", 7, 5]}            a command
///
/// All runs on the main thread, between two frames.
class AutomationServer final : public Common::MonoSingleton<AutomationServer> {
 public:
  AutomationServer();
  ~AutomationServer() override;

  /// 0 is any free one. So is a port that another client on this machine has; the log tells which it became.
  static inline std::uint16_t wantedPort = 5001;
  /// Returns 0 when there is none.
  std::uint16_t port() const;

  void OnUpdate() override;

 protected:
  void Init() override;

 private:
  struct Network;
  class Connection;
  using Send = std::function<void(const std::string&)>;

  void Accept();
  void Answer(const std::string& request, const Send& send);
  void Wait(CallBack callBack);
  void OnGMReply(int msgId, const PBProto::GMCommand_S2C* message);

  std::unique_ptr<Network> network_;
  std::vector<std::weak_ptr<Connection>> connections_;
  std::list<CallBack> waiting_;  // for the server's notices
};

}  // namespace Game::Utility
