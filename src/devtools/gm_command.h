#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>

#include "common/log/mono_singleton.h"
#include "common/log/singleton.h"
#include "resources/web/http_request_2_string.h"

/// Commands that testers type, such as "additem 7 5": a key and, behind the first blank, whatever it takes.
namespace Game::Utility {

/// The keys that a script answers: ClientLuaCmd.CheckCmd(key, rest).
class GMClientCommand final : public Common::Singleton<GMClientCommand> {
 public:
  void AddCmd(const std::string& key) { luaKeySet_.insert(key); }
  void RemoveCmd(const std::string& key) { luaKeySet_.erase(key); }
  bool CheckCmd(const std::string& key) const { return luaKeySet_.contains(key); }
  void CallCmd(const std::string& key, const std::string& context);
  void Clear() { luaKeySet_.clear(); }

 private:
  std::set<std::string> luaKeySet_;
};

/// What scripts see of it.
class GMClientInterface {
 public:
  static void AddCmd(const std::string& key) { GMClientCommand::GetInstance().AddCmd(key); }
  /// False, and nothing done, when the command is none of the client's.
  static bool CallCmd(const std::string& param);
};

/// Sends commands to the server. Each has a number, which the server's notice about it repeats.
class GMCommand final : public Common::MonoSingleton<GMCommand> {
 public:
  std::string gmUrl;  // a script says where the server takes commands
  std::int64_t playerId = 0;

  int CurCmdId() const { return curCmdId_; }
  int NextCmdId();
  /// False, and nothing sent, for an empty one. Only the answer to the latest is logged.
  bool ExecuteCmd(const std::string& strCommand);

  void OnUpdate() override;

 private:
  void OnAnswer(const std::string& text);
  void OnFailure(const std::string& message);

  std::unique_ptr<Common::HttpRequest2String> httpRequest_;  // under way
  int curCmdId_ = 100;
};

/// A component for tools that show commands. It does nothing itself.
class GMCommandUI final : public Common::MonoSingleton<GMCommandUI> {};

/// Gives a line to the client's script when the key is one of its, else to the server.
void ExecuteLine(const std::string& line);

}  // namespace Game::Utility
