#pragma once

#include "common/log/singleton.h"

namespace Game::LocalService {

/// The battle service inside the client: answers fight requests with the messages that the game server would send, so
/// that the idle battle, the crowd runner and battle tests need no server. One logic update a frame.
class ServiceFramework : public Common::Singleton<ServiceFramework> {
 public:
  /// While it is false no update runs; requests are still answered.
  bool isFightState = true;

  void InitData();
  void OnUpdate(float deltaTime);
  void OnLogicUpdate(float deltaTime);
  void SetLocalState(bool value) { isFightState = value; }

 protected:
  void Init() override;

 private:
  static void RegisterMsgHandler();
};

}  // namespace Game::LocalService
