#pragma once

#include <functional>
#include <string>

#include "common/log/singleton.h"
#include "core/value.h"

namespace PBProto {
struct GMCommand_S2C;
}

namespace Game::Utility {

/// An answer that a test tool waits for until the game has done what it was asked.
class CallBack {
 public:
  /// `msg` is the request: the answer repeats its id.
  CallBack(std::function<void(const std::string&)> send, std::string msg, std::string method, std::string id)
      : method(std::move(method)), id(std::move(id)), send_(std::move(send)), msg_(std::move(msg)) {}

  const std::string method, id;  // for UITestSDKManager::IsCallBackIDMatched

  void call(const core::Value& result) const;
  static std::string formatResponse(const core::Value& idAction, const core::Value& result);

 private:
  std::function<void(const std::string&)> send_;
  std::string msg_;
};

/// What test tools ask of the game itself, beyond its panels.
class UITestSDKManager final : public Common::Singleton<UITestSDKManager> {
 public:
  void InitUITestSDK() const;
  // Nothing to do: tools log in as players do, by the panels.
  void Login(int /*serverId*/, const std::string& /*account*/, bool /*guides*/, bool /*popUps*/) const {}
  void Logout() const {}
  /// Runs a command, as testers type it. False when the answer is still to come, as a notice of the server.
  bool GM(const std::string& functionName, const core::List& param) const;
  /// Returns by what the notice about the last request will be known.
  std::string GetCallBackID(const std::string& method) const;
  bool IsCallBackIDMatched(const std::string& method, const std::string& callbackID,
                           const PBProto::GMCommand_S2C& result) const;
};

}  // namespace Game::Utility
