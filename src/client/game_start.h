#pragma once

#include <functional>
#include <string>

#include "engine/log.h"
#include "engine/scene/component.h"

namespace Game::Common {

/// The one component of the first scene: sets up the process, then starts the game.
class GameStart : public engine::Component {
 public:
  static inline engine::Ptr<GameStart> Instance;
  static inline int oriScreenWidth = 0;  // pixels, when the program started
  static inline int oriScreenHeight = 0;
  int targetFrame = 30;

  /// Starts the framework, and the way to the login screen.
  static void StartGame();
  /// Follows once the servers' configuration was read. A hook, so that measurements can start in the login screen.
  static inline std::function<void()> onConfigured = StartGame;

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

 private:
  void ExecStart();
  void LogCallBack(const std::string& condition, const std::string& stackTrace, engine::LogKind type);

  bool inited_ = false;
};

/// Opens the first scene: the way to the publisher's services, and what starts the game.
void OpenStartScene();

}  // namespace Game::Common
