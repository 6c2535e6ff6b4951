#pragma once

#include <cstdint>
#include <string>

namespace Game::Logic::Chat {

/// What the publisher's services learn of a failure in the chat, as JSON.
struct ChatData {
  std::string name;
  std::int32_t pid = 0;
  std::int64_t uid = 0;
  std::int32_t errorCode = 0;

  void SetData(std::int32_t projectId, std::int64_t userId, std::int32_t code) {
    *this = {"Chat", projectId, userId, code};
  }

  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("pid", self.pid);
    field("uid", self.uid);
    field("errorCode", self.errorCode);
  }
};

}  // namespace Game::Logic::Chat
