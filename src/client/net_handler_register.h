#pragma once

namespace Game::Common::Net {

/// Who answers the server's messages in host code; all others go to the scripts.
struct NetHandlerRegister {
  static void RegisterHandler();
};

}  // namespace Game::Common::Net
