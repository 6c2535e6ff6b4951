#pragma once

#include "client/game_framework.h"
#include "client/game_start.h"
#include "engine/device/application.h"
#include "engine/scene/loop.h"
#include "script/host/lua_instance.h"
#include "tests/support/world.h"

/// The client with a data folder of its own, from start-up to the login screen. It says nothing, and draws nothing.
class StartedClient {
 public:
  static constexpr float kFrame = 1 / 60.0f;  // seconds

  StartedClient() {
    using namespace Game::Common;
    engine::Application::SetDataPath(folder_.path());
    GameStart::onConfigured = [] {
      GameFramework::CreateInstance();
      GameFramework::GetInstance().StartUp(false);
    };
    OpenStartScene();
    engine::Loop::Frame(kFrame);
  }
  StartedClient(const StartedClient&) = delete;
  ~StartedClient() {
    engine::Scene::Clear();
    engine::Routines::StopEverything();
    engine::Application::Quit();
    Game::Common::Singletons::DestroyAll();
    engine::Scene::Clear();
    script::LuaInstance::Instance().Dispose();
    Game::Common::GameStart::onConfigured = Game::Common::GameStart::StartGame;
    engine::Clock::timeScale = 1;
  }

  /// Frames until it is so. Throws when it takes longer than 30 seconds.
  template <class Done>
  void Await(const char* what, Done&& done) const {
    if (!support::Within(30, [&] { return engine::Loop::Frame(kFrame), done(); })) throw std::runtime_error(what);
  }

 private:
  const support::TemporaryFolder folder_;
};
