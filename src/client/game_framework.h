#pragma once

#include <string>

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// Owns the client's managers: makes them, drives them every frame, clears them when scenes load, and takes them down.
/// framework_steps.h lists the order.
class GameFramework : public MonoSingleton<GameFramework> {
 public:
  bool IsInBattleEditor = false;  // for scripts

  /// (Re)starts the scripts and the core managers and enters the first state. The flag only shows in the log.
  void StartUp(bool restartLuaState);
  void InitCoreSys();
  void EnterGame();
  void ClearCacheData();
  void ClearLogicData();

  bool enableLocalService() const { return enableLocalService_; }
  /// Whether this program answers the battle messages itself.
  void SetEnableLocalService(bool enable);

  void OnUpdate() override;
  void OnDestroy() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override;

 protected:
  void Init() override;

 private:
  void InitBaseSys();
  void StartLuaState();
  void RegisterEvent();
  void OnShowPanel(const std::string& name);

  bool enableLocalService_ = true;
  bool initLuaState_ = false;
};

}  // namespace Game::Common
