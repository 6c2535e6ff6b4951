#pragma once

#include "client/game_start.h"
#include "engine/device/crash_reports.h"
#include "script/host/lua_instance.h"
#include "tests/support/world.h"

namespace support {

/// A test with the whole game: Start() runs the client as a player's first start does, with a data folder of its own.
///
///   using Shop = support::Client;
///   TEST_F(Shop, OpensFromAScript) {
///     Start();
///     Run("OpenShop()");
///     ...
class Client : public World {
 protected:
  Client() { engine::Application::SetDataPath(folder.path()); }
  ~Client() override {
    engine::Application::Quit();
    engine::Application::packagePath = package_;
    Game::Common::GameDebugLog::logTypeFlag = 29;
    engine::CrashReports::Clear();
  }

  static void Start() {
    Game::Common::OpenStartScene();
    Frames(1);
  }
  /// Runs a chunk in the game's interpreter.
  static void Run(std::string_view chunk) { script::LuaInstance::Instance().Get()->DoString(chunk); }

  TemporaryFolder folder;
  LogCapture log;

 private:
  const std::string package_ = engine::Application::packagePath;
};

}  // namespace support
