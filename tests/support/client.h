#pragma once

#include "client/game_framework.h"
#include "client/game_start.h"
#include "engine/device/crash_reports.h"
#include "script/host/lua_instance.h"
#include "tests/support/world.h"
#include "ui/game_ui_manager.h"
#include "world/scene/map_manager.h"

namespace support {

/// A test with the whole game: Start() runs the client with a data folder of its own, straight to the login state.
///
///   using Shop = support::Client;
///   TEST_F(Shop, OpensFromAScript) {
///     Start();
///     Run("OpenShop()");
///     ...
class Client : public World {
 protected:
  Client() {
    engine::Application::SetDataPath(folder.path());
    Game::Common::GameStart::onConfigured = [] {
      Game::Common::GameFramework::CreateInstance();
      Game::Common::GameFramework::GetInstance().StartUp(false);
    };
  }
  ~Client() override {
    engine::Application::Quit();
    engine::Application::packagePath = package_;
    Game::Common::GameStart::onConfigured = Game::Common::GameStart::StartGame;
    Game::Common::GameDebugLog::logTypeFlag = 29;
    engine::CrashReports::Clear();
  }

  static void Start() {
    Game::Common::OpenStartScene();
    Frames(1);
  }
  /// Runs a chunk in the game's interpreter.
  static void Run(std::string_view chunk) { script::LuaInstance::Instance().Get()->DoString(chunk); }
  /// Whether one map makes room for another, which hides whatever could be clicked.
  static bool IsDark() {
    return Game::Common::MapManager::GetInstance().isLoading() ||
           Game::Common::GameUIManager::GetInstance().IsPanelVisible("loading_animation_panel");
  }

  TemporaryFolder folder;
  LogCapture log;

 private:
  const std::string package_ = engine::Application::packagePath;
};

}  // namespace support
