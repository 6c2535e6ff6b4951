/*
 * Drives single parts of the start: the loading bar, the startup panel, the film behind the login,
 * the notice before it, and restarts. Tests call the managers directly and push client events in
 * place of scene loads, then step frames and look at the panels. Panels appear only some frames
 * after they are asked for, so many tests look them up anew or wait for them. Several managers are
 * reached as shared instances, so what a test changes there is not confined to its own variables.
 */
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "engine/graphics/video_player.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/texture_widget.h"
#include "platform/vell_settings.h"
#include "resources/assets/resource_load_version.h"
#include "resources/file_system.h"
#include "startup/built_in_panel.h"
#include "startup/loading_panel.h"
#include "startup/login_start_notice.h"
#include "startup/login_video_panel.h"
#include "startup/start_up_manager.h"
#include "startup/start_up_panel.h"
#include "startup/update_controller.h"
#include "startup/update_manager.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

using Panels = support::Client;

// The named panel must exist and carry a T, since both results are used unchecked.
template <class T>
T& Make(const char* name) {
  return *GetPanelInstance(name)->Get<T>();
}

TEST_F(Panels, TheLoadingBarRunsByItselfAndWaitsForTheScene) {
  Start();
  const auto closed = std::make_shared<int>();  // the panel closes once more when the test ends
  // The handler holds a share of the counter, because that last closing comes when the locals of
  // the test are gone.
  ClientEventManager::GetInstance().RegisterEvent(GELoadClosed, [closed](const ClientEvent&) { ++*closed; });
  // The script keeps answering 0.1, so whatever the bar shows beyond that is its own running. With
  // a single text in the table, the random choice further down has only one outcome.
  Run(R"(
    asked, shown = 0, 0
    ConfLoadingText = { keys = {1}, [1] = { id = 1, desc = "A lit lamp counts." } }
    Game.Common.GameUIManager.GetInstance():OpenPanel("loading_panel", true, "", "",
      function() shown = shown + 1 end, function() asked = asked + 1 return 0.1 end))");
  const auto panel = [] {
    return dynamic_cast<CLoadingPanel*>(GameUIManager::GetInstance().GetPanel("loading_panel"));
  };
  FramesUntil([&] { return panel() && panel()->m_Progress->speed > 0; });
  Frames(1);
  Run("assert(shown == 1 and asked > 0)");
  Frames(20);
  // Twenty frames make a second, so a frame is 0.05 seconds. The bar runs to 0.95 in two seconds,
  // which puts it at 0.475 halfway. A frame adds about 0.024, so the tolerance allows for two
  // frames more or less.
  EXPECT_NEAR(panel()->m_Progress->shownValue(), 0.475f, 0.06f);  // a second of two
  Frames(24);
  // More than two seconds have passed, and the bar stands still just above 0.95 until the scene is
  // reported as loaded.
  EXPECT_GE(panel()->m_Progress->shownValue(), 0.95f);
  EXPECT_LT(panel()->m_Progress->shownValue(), 0.97f);
  EXPECT_EQ(*closed, 0);
  ClientEventManager::GetInstance().PushEvent(GEUpdateLoadingTips, {"Nearly there", false});
  EXPECT_EQ(panel()->m_Tips->text(), "Nearly there");
  ClientEventManager::GetInstance().PushEvent(GELoadSceneEnd, {1});
  Frames(1);
  EXPECT_EQ(*closed, 1);
  panel()->RandomDesc();
  EXPECT_EQ(panel()->m_DescLabel->text(), "A lit lamp counts.");
}

// The controller is taken before the scene is unloaded and compared with a fresh lookup
// afterwards, so one that had been destroyed and made anew would not pass.
TEST_F(Panels, TheUpdateControllerSurvivesSceneLoads) {
  const engine::Ptr<UpdateController> controller = &UpdateController::instance();
  EXPECT_EQ(controller->object().name, "UpdateCon");
  engine::Scene::Unload();
  Frames(1);
  EXPECT_EQ(controller.get(), &UpdateController::instance());
}

// Opening twice must be harmless. The bar stays hidden until a share arrives; 0.004 is less than
// one percent and leaves the text empty, while 0.5 gives "50%". A new tip changes neither the bar
// nor the number.
TEST_F(Panels, TheStartUpPanelShowsWholePercents) {
  Start();
  CStartUpPanel& panel = Make<CStartUpPanel>("startup_panel");
  panel.OpenPanel();
  panel.OpenPanel();
  Frames(1);
  EXPECT_FALSE(panel.m_Progress->object().active());
  for (const auto& [share, text] : {std::pair(0.004f, ""), {0.5f, "50%"}, {1.0f, "100%"}}) {
    ClientEventManager::GetInstance().PushEvent(GEStartUIProcess, {share});
    EXPECT_EQ(panel.m_Precent->text(), text);
  }
  EXPECT_TRUE(panel.m_Progress->object().active());
  ClientEventManager::GetInstance().PushEvent(GEStartUITips, {"Something else"});
  EXPECT_TRUE(panel.m_Progress->object().active());
  EXPECT_EQ(panel.m_Precent->text(), "100%");
}

TEST_F(Panels, AnUpdateWithoutItsPanelEndsTheStart) {
  Start();
  // The bytes are stored under the key by which the panel is looked up, so the panel is found but
  // cannot be made.
  FileSystem::PutData(FileSystem::GetHashCode("ui/panel/update_panel"), "damaged", EFileSysType::ASSETBUNDLE);
  UpdateManager::GetInstance().ShowPanel();
  const auto panel = [] { return StartUpManager::GetInstance().GetPanel(); };
  FramesUntil([&] { return panel() != nullptr; });
  EXPECT_TRUE(panel()->m_Tips->text().starts_with("Some of the game's files are missing."));
  EXPECT_EQ(engine::Application::exitStatus(), 1);
}

// The cover must be visible exactly while the film stands still. The panel is held by reference,
// so it must not be touched once the background is closed. The last check shows that closing does
// not report readiness a second time.
TEST_F(Panels, ThePausedFilmIsCovered) {
  Start();
  int ready = 0;
  auto& start = StartUpManager::GetInstance();
  start.ShowLoginBgPanel([&] { ++ready; });
  auto& panel = *engine::Scene::FindComponent<CLoginVideoPanel>();
  FramesUntil([&] { return ready == 1; });
  EXPECT_TRUE(panel.videoPlayer->isPlaying());
  EXPECT_FALSE(panel.uiTex->object().active());
  ClientEventManager::GetInstance().PushEvent(GELoginVideoPause);
  EXPECT_FALSE(panel.videoPlayer->isPlaying());
  EXPECT_TRUE(panel.uiTex->object().active());
  ClientEventManager::GetInstance().PushEvent(GELoginVideoResume);
  EXPECT_TRUE(panel.videoPlayer->isPlaying());
  EXPECT_FALSE(panel.uiTex->object().active());
  start.CloseLoginBgPanel();
  Frames(2);
  EXPECT_FALSE(engine::Scene::Find("login"));  // the film's scene
  EXPECT_EQ(ready, 1);
}

// The data folder serves as the package here and holds no film. The callback must come all the
// same, or the start would wait for good.
TEST_F(Panels, ThePackageMayLackTheFilm) {
  engine::Application::packagePath = folder.path();
  int ready = 0;
  StartUpManager::GetInstance().ShowLoginBgPanel([&] { ++ready; });
  FramesUntil([&] { return ready == 1; });
  EXPECT_TRUE(StartUpManager::GetInstance().IsPanelVisiable());  // it hears what becomes of the copies
}

TEST_F(Panels, TheFilmMayBeEmpty) {
  Start();
  auto* const clip = ResourceLoadVersion::Load<engine::VideoClip>("UI/Video/login_bg");
  ASSERT_TRUE(clip);
  // The clip is found but has nothing to play, a different case from a clip that cannot be loaded.
  clip->film = nullptr;
  int ready = 0;
  StartUpManager::GetInstance().ShowLoginBgPanel([&] { ++ready; });
  FramesUntil([&] { return ready == 1; });
}

TEST_F(Panels, AStartThatIsGivenUpDoesNotGoOn) {
  Start();
  GameDebugLog::logTypeFlag = 29;
  const support::LogCapture log;
  StartUpManager::GetInstance().StartUp();
  // The manager goes while its film is still being prepared. The film's panel lives on and begins
  // to play, and that must not carry the abandoned start any further.
  StartUpManager::DestroyInstance();
  const auto& film = *engine::Scene::FindComponent<CLoginVideoPanel>()->videoPlayer;
  FramesUntil([&] { return film.isPlaying(); });
  Frames(2);
  EXPECT_FALSE(log.Has("OnAnimationFinish"));
}

// At 0.05 seconds a frame the checks fall at 4.75 and 5.25 seconds, so the notice has to last
// about five seconds, and the background may come only after it. The channel is shared by the
// whole process and is put back at the end.
TEST_F(Panels, ANoticeComesFirstWhereTheLawWantsIt) {
  VellSettings::Instance().channelName = "jp";
  Start();
  StartUpManager::GetInstance().StartUp();
  Frames(95);
  EXPECT_TRUE(engine::Scene::FindComponent<CLoginStartNotice>());
  EXPECT_FALSE(StartUpManager::GetInstance().IsPanelVisiable());
  Frames(10);
  EXPECT_FALSE(engine::Scene::FindComponent<CLoginStartNotice>());
  EXPECT_TRUE(StartUpManager::GetInstance().IsPanelVisiable());
  VellSettings::Instance().channelName = "global";
}

// The panel needs two things, a background that is ready and the end of the login scene, in either
// order. The end of another scene does not count. With the scene first, the panel comes during the
// ten frames; with the background first, it comes at once with the event.
TEST_F(Panels, ARestartWaitsForBackgroundAndScene) {
  Start();
  auto& start = StartUpManager::GetInstance();
  const auto load = [](int scene) { ClientEventManager::GetInstance().PushEvent(GELoadSceneEnd, {scene}); };
  for (const bool sceneFirst : {true, false}) {
    start.ClosePanel();
    start.RestartUp();
    start.RestartUp();  // hears the scene once all the same
    load(1);
    if (sceneFirst) load(GlobalDefine::LOGIN_SCENE_ID);
    EXPECT_FALSE(start.GetPanel());
    Frames(10);
    EXPECT_EQ(start.GetPanel() != nullptr, sceneFirst);
    if (!sceneFirst) load(GlobalDefine::LOGIN_SCENE_ID);
    EXPECT_TRUE(start.GetPanel());
  }
}

/// Scripts have closed the background long ago.
TEST_F(Panels, WhoChangesServersMayHaveToUnpackTheGame) {
  Start();
  std::filesystem::remove(folder / "script/package_mark");  // as when the scripts proved damaged
  scriptsMayFail = true;                                    // they are missing for a while
  StartUpManager::GetInstance().SwitchServer();
  ClientEventManager::GetInstance().PushEvent(GELoadSceneEnd, {GlobalDefine::LOGIN_SCENE_ID});
  // The mark was removed above, so its return proves that changing servers led to unpacking. The
  // scene event is needed before that, because a restart waits for the login scene.
  FramesUntil([&] { return std::filesystem::exists(folder / "script/package_mark"); });
}

// Two restarts must not leave a second start behind. After the panel is closed, another scene
// event and thirty frames give such a leftover its chance, and each frame is checked so that a
// panel shown only briefly is noticed too.
TEST_F(Panels, WhoReturnsTwiceStartsOnce) {
  Start();
  auto& start = StartUpManager::GetInstance();
  const auto load = [] { ClientEventManager::GetInstance().PushEvent(GELoadSceneEnd, {GlobalDefine::LOGIN_SCENE_ID}); };
  for (int i = 0; i < 2; ++i) {
    start.RestartUp();
    load();
  }
  FramesUntil([&] { return start.GetPanel() != nullptr; });
  start.ClosePanel();
  load();
  for (int i = 0; i < 30; ++i) {
    Frames(1);
    EXPECT_FALSE(start.GetPanel());
  }
}

}  // namespace
}  // namespace Game::Common
