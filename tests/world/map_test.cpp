/*
 * Takes the map manager through whole changes of map and watches what the rest of the program gets
 * to see. Ask() empties the notes and requests a map, Arrive() runs frames until the end of
 * loading has been noted, and Go() does both. Events and the request's callback go into one list,
 * so their order can be compared. The tests then interrupt, delay or break a change, and look at
 * the map, scene, loading panel and log that result.
 */
#include "world/scene/map_manager.h"

#include "assets/packaged.h"
#include "client/game_framework.h"
#include "common/events/client_event_manager.h"
#include "common/state/game_state_manager.h"
#include "render/quality/game_quality.h"
#include "render/quality/lod.h"
#include "render/sound/sound_manager.h"
#include "script/config/lua_data_manager.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

constexpr int kRoad = 1, kArena = 2, kYard = 3;  // the last two show the same scene

/// The started game, on the old road.
class Maps : public support::Client {
 protected:
  Maps() {
    Start();
    GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_BATTLE);  // the login has no panels of a map
    for (const int event : {GELoadSceneStart, GELoadSceneResFinished, GELoadClosed, GEOnBeforeLoadSceneEnd,
                            GELoadSceneFinished, GELoadSceneEnd, GEFightPrepare}) {
      ClientEventManager::GetInstance().RegisterEvent(event, engine::Bind<&Notes::Add>(&noted_));
    }
    // Each test thus begins with a finished arrival on the road; Ask() drops the notes of this
    // trip at the next request.
    Go(kRoad);
  }

  struct Notes : engine::Object {
    void Add(const ClientEvent& event) { events.push_back(event.eventId()); }
    std::vector<int> events;
  };

  MapManager& maps() { return MapManager::GetInstance(); }
  void Ask(int id) {
    maps().intervalTime = 0;
    noted_.events.clear();
    // The callback is noted as 0 among the event ids, which shows where it falls between them.
    maps().LoadSceneById(id, [this](int) { noted_.events.push_back(0); });
  }
  // This returns at GELoadSceneEnd. With a loading panel, GELoadClosed and GEFightPrepare come
  // later, so a test that needs them has to run further frames.
  void Arrive() {
    FramesUntil([this] { return !noted_.events.empty() && HasEnded(); });
  }
  void Go(int id) {
    Ask(id);
    Arrive();
  }
  static bool IsCovered() { return GameUIManager::GetInstance().IsPanelVisible("loading_animation_panel"); }
  bool HasEnded() const { return std::ranges::find(noted_.events, GELoadSceneEnd) != noted_.events.end(); }

  Notes noted_;
};

TEST_F(Maps, TellEverybodyInOrder) {
  Go(kArena);
  FramesUntil([] { return !IsCovered(); });
  EXPECT_EQ(noted_.events, (std::vector<int>{GELoadSceneStart, 0, GELoadSceneResFinished, GEOnBeforeLoadSceneEnd,
                                             GELoadSceneFinished, GELoadSceneEnd, GELoadClosed, GEFightPrepare}));
  EXPECT_EQ(assets::activeScene(), "Scenes/LevelExport/arena");
  EXPECT_EQ(GameStateManager::GetInstance().CurrentState()->StateName, "StateBattle");
  // The same scene for another map.
  Go(kYard);
  // With the scene already there, the callback comes before GELoadSceneStart, and GELoadClosed
  // comes before the end of loading instead of after it.
  EXPECT_EQ(noted_.events,
            (std::vector<int>{0, GELoadSceneStart, GELoadSceneResFinished, GELoadClosed, GEOnBeforeLoadSceneEnd,
                              GELoadSceneFinished, GELoadSceneEnd, GEFightPrepare}));
  EXPECT_EQ(maps().sceneId(), kYard);
}

/// On low quality the details of a scene are hidden then, which they ask for when they start.
TEST_F(Maps, AreEnteredWhenAllInThemHasStarted) {
  GameQuality::SetQuality(QualityLevelType::Low);
  // The object is made at GELoadSceneResFinished, when little of the loading is left. If the end
  // were announced before its component had started, the details would still be found after Go().
  const ClientEventManager::EventDelegate furnish = [](const ClientEvent&) {
    engine::Scene::Create("details").Add<LODCtrl>();
  };
  ClientEventManager::GetInstance().RegisterEvent(GELoadSceneResFinished, furnish);
  Go(kArena);
  EXPECT_FALSE(engine::Scene::Find("details"));
  ClientEventManager::GetInstance().UnRegisterEvent(GELoadSceneResFinished, furnish);
}

/// Servers change their minds at any moment: before the loading panel has come, and while it goes.
TEST_F(Maps, AreUncoveredOnceTheLastOneIsEntered) {
  // Checked at the very moment the fight is announced, since a cover that went a few frames later
  // would escape the checks below.
  const ClientEventManager::EventDelegate begin = [&](const ClientEvent&) {
    EXPECT_FALSE(maps().isLoading() || IsCovered());
  };
  ClientEventManager::GetInstance().RegisterEvent(GEFightPrepare, begin);
  // The delays 1, 3, 5 up to 15 interrupt the arena at eight different stages, each with two
  // destinations. The road is the scene being left, and the yard shares the scene being loaded.
  for (int frames = 1; frames < 16; frames += 2) {
    for (const int next : {kRoad, kYard}) {
      SCOPED_TRACE(std::to_string(frames) + " frames later to " + std::to_string(next));
      Ask(kArena);
      Frames(frames);
      Go(next);
      // Go() returns at the end of loading, so these frames let the panel close and GEFightPrepare
      // follow.
      Frames(20);
      EXPECT_FALSE(IsCovered());
      EXPECT_EQ(noted_.events.back(), GEFightPrepare);
      EXPECT_EQ(maps().sceneId(), next);
      Go(kRoad);
      Frames(20);
    }
  }
  ClientEventManager::GetInstance().UnRegisterEvent(GEFightPrepare, begin);
}

/// Such as a player who leaves at once.
TEST_F(Maps, AHandlerMayAskForAnotherMap) {
  for (const int event : {GERemoveAllHeadInfo, GEClearFightRecordData, GELoadSceneStart, GELoadSceneResFinished,
                          GEOnBeforeLoadSceneEnd, GELoadSceneFinished}) {
    SCOPED_TRACE(event);
    bool hasAsked = false;
    const ClientEventManager::EventDelegate leave = [&](const ClientEvent&) {
      // The trip to the road raises these events too. Without the flag the handler would ask again
      // each time and the loading would start over without end.
      if (!std::exchange(hasAsked, true)) maps().LoadSceneById(kRoad, nullptr);
    };
    ClientEventManager::GetInstance().RegisterEvent(event, leave);
    Go(kArena);
    EXPECT_EQ(assets::activeScene(), "Scenes/LevelExport/old_road");
    Frames(30);
    EXPECT_EQ(maps().sceneId(), kRoad);
    // One of each means that the abandoned arena announces neither its end nor a fight, even when
    // it is left as late as GELoadSceneFinished.
    EXPECT_EQ(std::ranges::count(noted_.events, GELoadSceneEnd), 1);
    EXPECT_EQ(std::ranges::count(noted_.events, GEFightPrepare), 1);
    // The handler refers to a flag that lives for one turn of the loop, so it must be gone before
    // the next.
    ClientEventManager::GetInstance().UnRegisterEvent(event, leave);
  }
}

TEST_F(Maps, ComeFromTheOneThatWasShown) {
  int from = 0;
  const ClientEventManager::EventDelegate end = [&](const ClientEvent& event) { from = event.GetParameter<int>(1); };
  ClientEventManager::GetInstance().RegisterEvent(GELoadSceneEnd, end);
  Ask(kArena);
  // The second request comes while the arena is still loading. The map reported as left must stay
  // the road, 1, and not become the arena that was never shown.
  Ask(kArena);
  Arrive();
  EXPECT_EQ(from, kRoad);
  ClientEventManager::GetInstance().UnRegisterEvent(GELoadSceneEnd, end);
}

TEST_F(Maps, KeepThePanelsOfWhoeverIsOnTheRoadAlready) {
  GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_LOGIN);
  Go(kRoad);
  // Opened between two trips to the same map, so the second one is what could close it.
  GameUIManager::GetInstance().ShowPanel("settings_panel", true);
  Go(kRoad);
  EXPECT_TRUE(GameUIManager::GetInstance().IsPanelVisible("settings_panel"));
}

TEST_F(Maps, WaitForWhoeverRegisters) {
  const auto work = std::make_shared<MapAsyncOperation>();
  int started = 0, updated = 0;
  work->onStart = [&] { ++started; };
  work->onUpdate = [&] { ++updated; };
  Ask(kArena);
  maps().RegisterPostAsyOperation(work);
  // Registering the same work twice must not start it twice, as the count of 1 below shows.
  maps().RegisterPostAsyOperation(work);
  FramesUntil([&] { return maps().IsResourceLoadFinished(); });
  Frames(10);
  EXPECT_TRUE(maps().isLoading());
  EXPECT_EQ(started, 1);
  // Ten frames have passed, so more than 9 updates means at least one a frame while the work is
  // pending.
  EXPECT_GT(updated, 9);
  // Static, so that the lambda given to the clock can read it without a capture. The value is set
  // in a separate statement, because a static initializer runs once per program.
  static double held = 0;  // the whole program, for a minute
  held = engine::Clock::preciseRealTime() + 60;
  engine::Clock::Follow([] { return held; });
  // One frame sees the clock leap by a minute. Such a gap must not count as time spent waiting, or
  // the work would be given up.
  Frames(1);
  engine::Clock::Follow(nullptr);
  EXPECT_FALSE(log.Has("no longer waits"));
  work->isDone = true;
  Arrive();
  EXPECT_FALSE(maps().isLoading());
}

TEST_F(Maps, WaitForTheWorkOfScripts) {
  // The work is a script global, so the later snippets reach the same object. Its progress of 0.5
  // proves that the script's onStart was called.
  Run("work = MapManager.MapAsyncOperation()  work.onStart = function() work.progress = 0.5 end");
  Ask(kArena);
  Run("MapManager.instance:RegisterPostAsyOperation(work)");
  FramesUntil([&] { return maps().IsResourceLoadFinished(); });
  Frames(10);
  EXPECT_TRUE(maps().isLoading());
  Run("assert(work.progress == 0.5)  work.isDone = true");
  Arrive();
}

TEST_F(Maps, WaitForTheirPanelsHoweverLongTheProgramIsHeldMeanwhile) {
  static double now = 0;
  now = engine::Clock::preciseRealTime();
  engine::Clock::Follow([] { return now; });
  Ask(kArena);
  FramesUntil([this] {
    // The clock gains a minute each time the condition is asked, so a limit on plain elapsed time
    // would run out after a frame or so.
    now += 60;
    return HasEnded();
  });
  engine::Clock::Follow(nullptr);
  EXPECT_FALSE(log.Has("do not open"));
}

TEST_F(Maps, WaitForNoWorkOfAnother) {
  Ask(kArena);
  // This work is never done. If it were still counted after the change of mind, the road would
  // wait for it.
  maps().RegisterPostAsyOperation(std::make_shared<MapAsyncOperation>());
  Frames(1);
  Go(kRoad);
  EXPECT_FALSE(log.Has("no longer waits"));
}

TEST_F(Maps, ASceneThatIsMissingLeadsBackToTheOldOne) {
  // The failure is tried with show_loading_panel at 0 and at 1, as the cover must be gone in both
  // cases.
  for (const int panel : {0, 1}) {
    SCOPED_TRACE(panel);
    Run("ConfScene[7] = {id = 7, resource_name = 'nowhere', scene_type = 3, show_loading_panel = " +
        std::to_string(panel) + "}");
    Go(7);
    EXPECT_EQ(std::ranges::count(noted_.events, 0), 2) << "what the road needs is made again";
    Frames(20);
    EXPECT_FALSE(IsCovered());
    EXPECT_EQ(maps().sceneId(), kRoad);
    EXPECT_EQ(Sound::SoundManager::GetInstance().GetBackgroundMusicName(), "road_by_day");
    EXPECT_EQ(assets::activeScene(), "Scenes/LevelExport/old_road");
  }
  // A failed trip must leave the manager able to make an ordinary one.
  Go(kArena);
  EXPECT_EQ(maps().sceneId(), kArena);
}

TEST_F(Maps, ChangesLeaveNothingBehind) {
  const auto count = [] {
    std::size_t components = 0;
    for (const auto& root : engine::Scene::roots()) components += root->GetAllBelow<engine::Component>(true).size();
    return components;
  };
  // One round trip comes before the first count, so that things made once and then kept do not
  // pass for leftovers. After ten more trips, even one component left behind by each would show as
  // ten too many.
  Go(kArena);
  Go(kRoad);
  Frames(5);
  const std::size_t before = count();
  for (int i = 0; i < 10; ++i) {
    Go(kArena);
    Go(kRoad);
  }
  Frames(5);
  EXPECT_EQ(count(), before);
}

}  // namespace
}  // namespace Game::Common
