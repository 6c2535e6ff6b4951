/*
 * Runs the client's managers through the ordered lists of framework_steps.h. Init makes the base
 * systems; StartUp clears old data, restarts the scripts, makes the core systems and enters the
 * login state; OnUpdate runs the ticks; OnApplicationQuit takes everything down. StartUp hands its
 * work to WhenIdle in two portions, first the interpreter's restart, then what needs the new
 * interpreter, so it may return before either has run.
 */
#include "client/game_framework.h"

#include "client/framework_steps.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/fps_statics.h"
#include "common/state/game_state_manager.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/device/application.h"
#include "net/net_manager.h"
#include "platform/sdk_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "resources/log_to_file.h"
#include "resources/updates/update_trial.h"
#include "script/host/call.h"
#include "script/host/script_calls.h"
#include "startup/inner_text.h"
#include "startup/lua_ctrl.h"
#include "startup/start_up_manager.h"
#include "ui/game_ui_manager.h"
#include "world/camera/tp_camera.h"

namespace Game::Common {
namespace {

/// Runs each step on its own: one that fails is logged, and the next goes on.
template <class Step, class... Args>
void RunAll(std::span<const Step> steps, Args... args) {
  // The arguments are empty for a FrameworkStep and hold the delta time for a FrameworkTick, so
  // one template serves both kinds of list.
  for (const Step& step : steps) engine::Guard(step.name, [&] { step.run(args...); });
}

}  // namespace

void GameFramework::Init() {
  GameDebugLog::Log("InitBaseSys.");
  InitBaseSys();
  SetEnableLocalService(true);
}

void GameFramework::InitBaseSys() {
  engine::Log::Info("InitBaseSys");
  // Runs without a guard, unlike RunAll: a base system that throws ends the loop and Init with it.
  // A name is logged after its step has returned, so the last one in the log is the last that was
  // made.
  for (const FrameworkStep& step : BaseSystems()) {
    step.run();
    engine::Log::Info(step.name);
  }
}

void GameFramework::SetEnableLocalService(bool enable) {
  // The flag is held twice, here for the getter and in NetManager. Setting it through this method
  // keeps the two equal.
  enableLocalService_ = enable;
  Net::NetManager::GetInstance().enableLocalService = enable;
  GameDebugLog::Log("enableLocalServices:" + core::BoolText(enable));
}

void GameFramework::StartUp(bool restartLuaState) {
  GameDebugLog::Log("GameFramework StartUp." + core::BoolText(restartLuaState));
  // Has to come before the WhenIdle below: it hands over the interpreter's restart, and the work
  // handed over after it counts on the new interpreter.
  StartLuaState();
  // A script that asks for the start keeps its interpreter until it has returned; the rest waits with the new one.
  script::ScriptCalls::WhenIdle([self = engine::Ptr(this)] {
    TPCamera::GetInstance().RegisterEvent(true);
    ClearClickEffect.Push();
    if (ParticleResMgr::HasInstance()) ParticleResMgr::DestroyInstance();
    self->InitCoreSys();
    GameDebugLog::Log("EnterGame");
    self->EnterGame();
  });
}

void GameFramework::StartLuaState() {
  // Both clearings run at once, ahead of a restart that may have to wait.
  ClearCacheData();
  ClearLogicData();
  RegisterEvent();
  script::ScriptCalls::WhenIdle([] {
    try {
      script::LuaCtrl::Restart();
    } catch (const std::exception& failure) {
      // Without scripts there is no game; but somebody who stops the client during its start may have interrupted them.
      if (engine::Application::quitRequested()) return;
      // A failed restart is reported as a failed start-up and goes no further up than this.
      StartUpManager::GetInstance().Fail(InnerTextDefine::UpgradeFailUnknown, failure.what());
    }
  });
  initLuaState_ = true;
}

void GameFramework::RegisterEvent() {
  SceneLoadStarted.Hear<&GameFramework::ClearCacheData>(this);
  PanelShown.Hear<&GameFramework::OnShowPanel>(this);
}

/// What the scripts show first in the login state is the login screen.
void GameFramework::OnShowPanel(const std::string& name) {
  // There may be no current state yet, hence the test of the pointer before its name is read.
  const auto& state = GameStateManager::GetInstance().CurrentState();
  const bool isLogin = state && state->StateName == GameStateName::STATE_LOGIN;
  if (isLogin && GameUIManager::GetInstance().IsPanelVisible(name)) UpdateTrial::Succeed();
}

void GameFramework::InitCoreSys() {
  GameDebugLog::Log("InitCoreSys");
  RunAll(CoreSystems());
  GameDebugLog::Log("InitCoreSys->Finish.");
}

void GameFramework::EnterGame() {
  GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_LOGIN);
}
void GameFramework::ClearCacheData() {
  RunAll(CachesToClear());
}
void GameFramework::ClearLogicData() {
  RunAll(LogicToClear());
}

void GameFramework::OnUpdate() {
  // The delta is read once, so all ticks of one frame get the same value.
  RunAll(FrameTicks(), engine::Clock::delta());
}

void GameFramework::OnApplicationPause(bool paused) {
  // Without frame statistics the pause still reaches the log and the listeners of
  // ApplicationPaused.
  if (auto* const frames = FPSStatics::Find()) frames->OnApplicationPause(paused);
  GameDebugLog::Log("OnApplicationPause " + core::BoolText(paused));
  ApplicationPaused.Push(paused);
}

// The order matters: the current state is left while the managers still exist, the caches are
// cleared before their systems go, and the interpreter closes last, so that the steps before it
// can still reach scripts.
void GameFramework::OnApplicationQuit() {
  GameDebugLog::Log("GameFramework->OnApplicationQuit.");
  if (SDKManager::Instance) SDKManager::Instance->EndGameServer();
  GameStateManager::GetInstance().ExitGame();
  Utility::LogToFile::GetInstance().Close();
  ClearCacheData();
  RunAll(SystemsToDestroy());
  script::LuaCtrl::Close();
}

void GameFramework::OnDestroy() {
  GameDebugLog::Log("GameFramework->OnDestroy.");
  MonoSingleton::OnDestroy();
}

}  // namespace Game::Common
