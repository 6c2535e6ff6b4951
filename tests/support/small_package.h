#pragma once

#include <cstdlib>
#include <functional>
#include <string>

#include "resources/downloads/auto_load_manager.h"
#include "resources/package_builder.h"
#include "tests/support/client.h"
#include "tests/support/http_server.h"
#include "tools/game_content.h"

namespace support {

/// The game as a player has it who installed a small package; the rest is on a server.
class SmallPackage : public Client {
 protected:
  using Carries = std::function<bool(const std::string& archive)>;

  /// Without `carries`, it has everything.
  explicit SmallPackage(Carries carries) : content(engine::Application::packagePath), carries(std::move(carries)) {
    if (!this->carries) return;
    if (const char* const made = std::getenv("SMALL_PACKAGE")) {  // by the test that started this process
      engine::Application::packagePath = made;
      return;
    }
    Game::Common::BuildSmallPackage(engine::Application::packagePath, package_ / "small", this->carries);
    engine::Application::packagePath = package_ / "small";
  }
  ~SmallPackage() override { Game::Common::AutoLoadManager::files = {}; }

  /// Starts the game and reads the server's list; without `inBackground` only what somebody waits for is downloaded.
  void Play(const std::string& address, bool inBackground = true) {
    Game::Common::AutoLoadManager::files = {address + "/a", address + "/b"};
    Start();
    bool listed = false;
    auto& downloads = Game::Common::AutoLoadManager::GetInstance();
    downloads.RequestFileList([&] {
      listed = true;
      if (inBackground && downloads.GetNeedLoadCount() > 0) downloads.StartLoading();
    });
    FramesUntil([&] { return listed; });
  }
  static bool IsLoading() { return Game::Common::AutoLoadManager::GetInstance().isLoading(); }

  const tools::GameContent content;
  const Carries carries;

 private:
  TemporaryFolder package_;
};

}  // namespace support
