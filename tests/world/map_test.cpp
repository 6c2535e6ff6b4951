#include "world/scene/map_manager.h"

#include "assets/packaged.h"
#include "client/game_framework.h"
#include "common/client_event_manager.h"
#include "common/game_state_manager.h"
#include "render/sound/sound_manager.h"
#include "script/config/lua_data_manager.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"
#include "world/scene/map_life.h"

namespace Game::Common {
namespace {

constexpr int kRoad = 1, kArena = 2, kYard = 3;  // the last two show the same scene

/// The started game, on the old road.
class Maps : public support::Client {
 protected:
  Maps() {
    Start();
    for (const int event : {GELoadSceneStart, GELoadSceneResFinished, GELoadClosed, GEOnBeforeLoadSceneEnd,
                            GELoadSceneFinished, GELoadSceneEnd, GEFightPrepare}) {
      ClientEventManager::GetInstance().RegisterEvent(event, engine::Bind<&Notes::Add>(&noted_));
    }
    Go(kRoad);
  }
  ~Maps() override {
    MapLife::leave = [](int) {};
  }

  struct Notes : engine::Object {
    void Add(const ClientEvent& event) { events.push_back(event.eventId()); }
    std::vector<int> events;
  };

  MapManager& maps() { return MapManager::GetInstance(); }
  void Ask(int id) {
    maps().intervalTime = 0;
    noted_.events.clear();
    maps().LoadSceneById(id, [this](int) { noted_.events.push_back(0); });
  }
  void Arrive() {
    FramesUntil([this] { return !noted_.events.empty() && HasEnded(); });
  }
  void Go(int id) {
    Ask(id);
    Arrive();
  }
  bool HasEnded() const { return std::ranges::find(noted_.events, GELoadSceneEnd) != noted_.events.end(); }

  Notes noted_;
};

TEST_F(Maps, TellEverybodyInOrder) {
  Go(kArena);
  EXPECT_EQ(noted_.events, (std::vector<int>{GELoadSceneStart, 0, GELoadSceneResFinished, GEOnBeforeLoadSceneEnd,
                                             GELoadSceneFinished, GELoadSceneEnd}));
  EXPECT_EQ(assets::activeScene(), "Scenes/LevelExport/arena");
  EXPECT_EQ(GameStateManager::GetInstance().CurrentState()->StateName, "StateBattle");
  // The same scene for another map.
  Go(kYard);
  EXPECT_EQ(noted_.events,
            (std::vector<int>{0, GELoadSceneStart, GELoadSceneResFinished, GELoadClosed, GEOnBeforeLoadSceneEnd,
                              GELoadSceneFinished, GELoadSceneEnd, GEFightPrepare}));
  EXPECT_EQ(maps().sceneId(), kYard);
}

TEST_F(Maps, TheNewestRequestCounts) {
  maps().forceShowLoading = true;
  Ask(kArena);
  Frames(2);
  Ask(kRoad);
  Arrive();
  Frames(60);
  EXPECT_EQ(maps().sceneId(), kRoad);
  EXPECT_EQ(assets::activeScene(), "Scenes/LevelExport/old_road");
  EXPECT_EQ(std::ranges::count(noted_.events, GELoadSceneEnd), 1);
}

/// Such as a player who leaves at once.
TEST_F(Maps, AHandlerMayAskForAnotherMap) {
  int asked = 0, from = 0;
  const auto leave = [&](const ClientEvent& event) {
    if (event.GetParameter<int>(0) == kArena && asked++ == 0) maps().LoadSceneById(kRoad, nullptr);
  };
  const auto end = [&](const ClientEvent& event) {
    EXPECT_EQ(assets::activeScene(), "Scenes/LevelExport/old_road");
    from = event.GetParameter<int>(1);
  };
  const ClientEventManager::EventDelegate leaves = leave, ends = end;
  for (const int event : {GEOnBeforeLoadSceneEnd, GELoadSceneFinished}) {
    asked = from = 0;
    ClientEventManager::GetInstance().RegisterEvent(event, leaves);
    ClientEventManager::GetInstance().RegisterEvent(GELoadSceneEnd, ends);
    Go(kArena);
    EXPECT_EQ(from, kArena);
    EXPECT_EQ(std::ranges::count(noted_.events, GELoadSceneEnd), 1);
    ClientEventManager::GetInstance().UnRegisterEvent(event, leaves);
    ClientEventManager::GetInstance().UnRegisterEvent(GELoadSceneEnd, ends);
  }
}

TEST_F(Maps, ComeFromTheOneThatWasShown) {
  int from = 0;
  const ClientEventManager::EventDelegate end = [&](const ClientEvent& event) { from = event.GetParameter<int>(1); };
  ClientEventManager::GetInstance().RegisterEvent(GELoadSceneEnd, end);
  Ask(kArena);
  Ask(kArena);
  Arrive();
  EXPECT_EQ(from, kRoad);
  ClientEventManager::GetInstance().UnRegisterEvent(GELoadSceneEnd, end);
}

TEST_F(Maps, WaitForWhoeverRegisters) {
  const auto work = std::make_shared<MapAsyncOperation>();
  int started = 0, updated = 0;
  work->onStart = [&] { ++started; };
  work->onUpdate = [&] { ++updated; };
  Ask(kArena);
  maps().RegisterPostAsyOperation(work);
  maps().RegisterPostAsyOperation(work);
  FramesUntil([&] { return maps().IsResourceLoadFinished(); });
  Frames(10);
  EXPECT_TRUE(maps().isLoading());
  EXPECT_EQ(started, 1);
  EXPECT_GT(updated, 9);
  work->isDone = true;
  Arrive();
  EXPECT_FALSE(maps().isLoading());
}

TEST_F(Maps, ASceneThatIsMissingLeavesTheOldOne) {
  Run("ConfScene[7] = {id = 7, resource_name = 'nowhere', scene_type = 3}");
  Ask(7);
  maps().RegisterPostAsyOperation(std::make_shared<MapAsyncOperation>());
  FramesUntil([&] { return !maps().isLoading(); });
  EXPECT_EQ(maps().sceneId(), kRoad);
  EXPECT_EQ(Sound::SoundManager::GetInstance().GetBackgroundMusicName(), "road_by_day");
  EXPECT_EQ(assets::activeScene(), "Scenes/LevelExport/old_road");
  Go(kArena);
  EXPECT_EQ(maps().sceneId(), kArena);
}

TEST_F(Maps, ChangesLeaveNothingBehind) {
  const auto count = [] {
    std::size_t objects = 0;
    for (const auto& root : engine::Scene::roots()) objects += root->GetAllBelow<engine::Transform>(true).size();
    return objects;
  };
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
