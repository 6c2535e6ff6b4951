/*
 * Prepares the process when the first scene opens and leads it on to the framework. OnCreate sets
 * up screen, clock and loaders, and OnStart begins the start just once. ExecStart then has the
 * servers' configuration read, after which onConfigured, by default StartGame, makes the framework
 * and sends the start-up manager on its way.
 */
#include "client/game_start.h"

#include "client/game_framework.h"
#include "common/time/run_in_main_thread.h"
#include "common/time/time_util.h"
#include "engine/delegate.h"
#include "engine/device/application.h"
#include "engine/device/crash_reports.h"
#include "engine/device/screen.h"
#include "engine/scene/scene.h"
#include "platform/channel.h"
#include "platform/phone_plugin.h"
#include "platform/sdk_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/tick_runner.h"
#include "startup/service_manager.h"
#include "startup/start_up_manager.h"
#include "ui/adapt_controller.h"
#include "ui/interface_root.h"
#include "world/camera/tp_camera.h"

namespace Game::Common {

void GameStart::OnCreate() {
  engine::Log::Info("GameStart Awake()");
  Instance = this;
  // This object must outlive scene loads, because its OnUpdate drives the TickRunner.
  object().KeepAcrossLoads();
  oriScreenWidth = engine::Screen::width;
  oriScreenHeight = engine::Screen::height;
  engine::Application::runInBackground = true;
  engine::Screen::neverSleep = true;
  engine::Clock::timeScale = 1;
  // With the default of 30, a frame has about 33 ms.
  engine::Clock::targetFrameRate = targetFrame;
  RunInMainThread::CreateInstance();
  TimeUtil::init(TimeUtil::UnixTimeStamp());
  LoaderPathManager::Init();
  engine::Log::Info("GameStart Awake() LoaderPathManager");
  TickRunner::GetInstance();
  engine::Log::Info("GameStart Awake() TickRunner");
  MakeInterfaceRoot();
  if (!TPCamera::HasInstance()) TPCamera::Make();
}

void GameStart::OnStart() {
  // A second pass would add LogCallBack again, sending each error twice, and would start the game
  // anew.
  if (inited_) return;
  inited_ = true;
  // Listens before ExecStart, so that errors logged during the start are reported as well.
  engine::Log::received().Add(engine::Bind<&GameStart::LogCallBack>(this));
  ExecStart();
}

void GameStart::OnUpdate() {
  TickRunner::GetInstance().Update();
}

void GameStart::ExecStart() {
  engine::Log::Info("GameStart ExecStart()");
  const bool started = engine::Guard("starting the game", [] {
    SDKManager::Instance->Initialize();
    ServiceManager::GetInstance().InitBuiltInServerConfigAsync(onConfigured);
  });
  // Guard tells whether both calls got through; if not, the program asks to end with exit status
  // 1.
  if (!started) engine::Application::RequestQuit(1);
}
void GameStart::StartGame() {
  GameFramework::CreateInstance();
  StartUpManager::GetInstance().StartUp();
  Adapt::AdaptController::GetInstance().InitAdapt();
}

void GameStart::LogCallBack(const std::string& condition, const std::string& stackTrace, engine::LogKind type) {
  if (type != engine::LogKind::Error && type != engine::LogKind::Exception) return;
  if (Channel::Is("huawei")) return;
  engine::CrashReports::Send("condition:" + condition + "\nstackTrace:" + stackTrace);
}

void OpenStartScene() {
  InstallPhonePlugin();
  // SDKManager comes first, since ExecStart uses its Instance without testing it.
  engine::Scene::Create("SDKManager").Add<SDKManager>();
  engine::Scene::Create("GameStart").Add<GameStart>();
}

}  // namespace Game::Common
