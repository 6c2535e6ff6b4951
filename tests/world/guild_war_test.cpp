/*
 * Checks a guild war from three sides: the clock that replays or follows it, the cache in which
 * finished wars are kept, and the map on which it is shown. The clock tests advance engine time by
 * hand and record heartbeats as letters. The cache tests work in a temporary folder and reset the
 * remembered season to act as a new start. The map tests load the real scene, replace its Lua
 * partner with a small table, and let frames pass before looking, since parts of the map appear
 * with a delay.
 */
#include <sys/resource.h>

#include <csignal>
#include <fstream>

#include "common/events/client_event_manager.h"
#include "common/time/time_manager.h"
#include "engine/clock.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/files/file.h"
#include "engine/navigation/navigation.h"
#include "engine/ui/label.h"
#include "engine/ui/root.h"
#include "engine/ui/slider.h"
#include "net/net_manager.h"
#include "resources/file_system_path.h"
#include "script/host/call.h"
#include "tests/support/client.h"
#include "world/gvg/gvg_helper.h"
#include "world/gvg/gvg_scene.h"
#include "world/gvg/gvg_timeline.h"
#include "world/gvg/gvg_timeline_bar.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::Gvg {
namespace {

namespace fs = std::filesystem;

// In milliseconds, whereas the clock's CurrentTime counts seconds from the beginning of the war.
constexpr std::int64_t kBegin = 1'700'000'000'000, kHour = 3'600'000;

/// A war's clock, with half a second to a frame.
class WarClock : public support::World {
 protected:
  WarClock() {
    clock.Enabled = true;
    // Each kind of heartbeat adds its own letter, so one string shows how many came and in what
    // order.
    clock.OnTimelineHeartbeat = [this] { said += "t"; };
    clock.OnLiveHeartbeat = [this] { said += "l"; };
    clock.OnFrameHeartbeat = [this] { said += "f"; };
    clock.OnFrameHeartbeatTimeout = [this] { said += "x"; };
  }
  std::string Play(int frames, float seconds = 0.5f) {
    // Cleared first, so the result holds the heartbeats of this call alone. The clock keeps what
    // has passed since its last beat, so calls do build on one another.
    said.clear();
    for (int i = 0; i < frames; ++i) {
      engine::Clock::Advance(seconds);
      clock.UpdateTimeline();
    }
    return said;
  }

  GvgTimeline clock{kBegin, kBegin + kHour};
  std::string said;
};

TEST_F(WarClock, PlaysAnHourInHeartbeatsStopsAndGoesBack) {
  clock.Speed = 120;
  // Two frames of half a second fill one second, the length of a heartbeat, and at speed 120 that
  // moves the war on by 120 seconds.
  EXPECT_EQ(Play(2), "t");
  EXPECT_EQ(clock.CurrentTime(), 120);
  EXPECT_EQ(Play(1), "");
  EXPECT_EQ(clock.CurrentTime(), 120) << "it stands still between heartbeats";
  // Half a second was left over from the last call. With the 3 of this frame, a single beat
  // carries 3.5 * 120 = 420 seconds, and no time is lost.
  EXPECT_EQ(Play(1, 3), "t") << "one heartbeat, however long the frame";
  EXPECT_EQ(clock.CurrentTime(), 120 + 3.5f * 120);

  clock.Paused = true;
  EXPECT_EQ(Play(10), "");
  clock.Paused = false;
  clock.IsRequesting = true;
  EXPECT_EQ(Play(10), "");
  clock.IsRequesting = false;
  clock.SetFrameHeartbeat(true);
  // 22 frames are 11 seconds. Frames 1 to 19 beat with f, the 20th reaches ten seconds and times
  // out, and two frames later the ordinary heartbeat is back.
  EXPECT_EQ(Play(22), std::string(19, 'f') + "xt") << "ten seconds are all its patience";
  clock.SetPercent(0.25f);
  EXPECT_EQ(clock.Timestamp(), kBegin + kHour / 4);

  // From a quarter of the hour 2700 seconds remain, which at 120 a beat are 22.5, so 23 beats. The
  // last is cut off at the end, and the other frames stay silent.
  EXPECT_EQ(Play(100).size(), 23u);
  EXPECT_TRUE(clock.IsTimelineEnd());
  EXPECT_EQ(clock.Timestamp(), kBegin + kHour);
  EXPECT_EQ(clock.MaxPercent(), 1);
  // Comes back to the millisecond, and a time before the end makes the war unfinished again.
  clock.SetTimestamp(kBegin + 1004);
  EXPECT_EQ(clock.Timestamp(), kBegin + 1004);
  EXPECT_FALSE(clock.IsTimelineEnd());
  clock.Speed = -5;
  Play(2);
  // One beat at -5 would lead from 1.004 to below the beginning, and is stopped at 0.
  EXPECT_EQ(clock.CurrentTime(), 0);
  clock.Speed = 0;
  // A speed of 0 holds the time, not the heartbeats.
  EXPECT_EQ(Play(4), "tt");
}

TEST_F(WarClock, FollowsTheServerLive) {
  auto& server = Common::TimeManager::GetInstance();
  server.SetServerCurTime(kBegin + 60'000);
  clock.OnLive = true;
  clock.LiveTimeDelay = 10'000;
  // Far beyond the present: live, the time is held at what the server has reached less the delay,
  // 60 - 10 = 50 seconds.
  clock.SetCurrentTime(1e9f);
  EXPECT_NEAR(clock.CurrentTime(), 50, 1);
  EXPECT_FALSE(clock.IsTimelineEnd());
  EXPECT_NEAR(clock.MaxPercent(), 50.0 / 3600, 0.001);
  clock.Paused = true;
  // Pausing does not silence a live war; its heartbeat goes on once a second.
  EXPECT_EQ(Play(4), "ll");
  server.SetServerCurTime(kBegin + 2 * kHour);
  // The server is an hour past the end, yet the live time stops at the end of the war.
  EXPECT_EQ(clock.LiveTimestamp(), kBegin + kHour);
  clock.SetCurrentTime(std::numeric_limits<float>::quiet_NaN());
  EXPECT_EQ(clock.CurrentTime(), 0);
}

TEST_F(WarClock, MakesSenseOfAnySpan) {
  constexpr auto kLeast = std::numeric_limits<std::int64_t>::min(), kMost = std::numeric_limits<std::int64_t>::max();
  // An empty span, two reversed ones and one whose length does not fit into 64 bits. The first
  // kinds count as ended at once, and a share of the time must stay finite even where the length
  // is 0.
  for (const auto& [begin, end] : {std::pair(kBegin, kBegin), {kBegin, kBegin - 5}, {kLeast, kMost}, {kMost, kLeast}}) {
    GvgTimeline odd(begin, end);
    odd.SetCurrentTime(7);
    EXPECT_EQ(odd.IsTimelineEnd(), end <= begin);
    EXPECT_TRUE(std::isfinite(odd.Percent()));
  }
}

TEST_F(WarClock, IsReadBesideItsBar) {
  auto& object = engine::Scene::Create("bar");
  auto& bar = object.Add<GvgTimelineBar>();
  bar.m_Slider = &object.Add<engine::UI::Slider>();
  bar.m_Label = &object.AddChild("label").Add<engine::UI::Label>();
  Frames(1);
  bar.InitWithTimeline(std::make_shared<GvgTimeline>(0, 100 * kHour));
  bar.m_Slider->SetValue(1);
  // Hours are neither wrapped into days nor cut to two digits. No frame passes after SetValue, so
  // the label follows the slider directly.
  EXPECT_EQ(bar.m_Label->text(), "100:00:00");
  bar.m_Slider->SetValue(0.5f);
  EXPECT_EQ(bar.m_Label->text(), "50:00:00");
}

/// Where wars are kept.
class WarCache : public support::World {
 protected:
  WarCache() {
    Common::FileSystemPath::dataRootPath = folder.path() + "/";
    GvgHelper::CacheSeasonId = -1;
  }
  ~WarCache() override { Common::FileSystemPath::dataRootPath = root_; }

  /// As a new start finds it.
  static void Check(int season) {
    // The season is remembered in a static. Without this reset a second check would not resemble
    // that of a freshly started game.
    GvgHelper::CacheSeasonId = -1;
    GvgHelper::CheckReplayCache(season);
  }
  void Keep() {
    const fs::path path = GvgHelper::GetReplayCachePath("w1", 7);
    fs::create_directories(path.parent_path());
    std::ofstream(path) << "war";
  }
  bool isKept() const { return fs::exists(folder / "gvg/w1/7"); }

  support::TemporaryFolder folder;
  support::LogCapture log;

 private:
  // Its initializer runs before the constructor's body, so this still catches the root that was
  // set before the test.
  const std::string root_ = Common::FileSystemPath::dataRootPath;
};

TEST_F(WarCache, KeepsTheWarsOfOneSeason) {
  EXPECT_EQ(GvgHelper::GetReplayCachePath("w1", 7), folder / "gvg/w1/7");
  Check(3);
  Keep();
  // The same season after a restart has to be recognised from the marker on disk, as the
  // remembered one is gone.
  Check(3);
  EXPECT_TRUE(isKept());
  Check(4);
  EXPECT_FALSE(isKept());
  EXPECT_EQ(engine::ReadFile(folder / "gvg/season"), "4");
  // Digits followed by a letter, another season, a number too large for any integer and bytes that
  // are no digits: none of them may pass for season 4, so the cache is emptied.
  for (const char* marker : {"", "4x", "0", "99999999999999999999", "\xff\x01"}) {
    Keep();
    std::ofstream(folder / "gvg/season") << marker;
    Check(4);
    EXPECT_FALSE(isKept()) << marker;
  }
}

TEST_F(WarCache, StaysWhereItBelongs) {
  // Names that would climb out of the folder, start at the root or reach deeper than one level are
  // refused, and so is the name of the marker file itself.
  for (const char* name : {"", ".", "..", "../x", "/etc", "a/b", "season"}) {
    EXPECT_EQ(GvgHelper::GetReplayCachePath(name, 1), "") << name;
  }
  support::TemporaryFolder elsewhere;
  std::ofstream(elsewhere / "mine") << "x";
  Check(1);
  // Emptying the cache must remove the link as an entry. Following it would delete files that
  // belong to somebody else.
  fs::create_directory_symlink(elsewhere.path(), folder / "gvg/link");
  Check(2);
  EXPECT_TRUE(fs::exists(elsewhere / "mine")) << "a link goes, and not what it leads to";
  Common::FileSystemPath::dataRootPath = "";
  Check(3);
  EXPECT_EQ(GvgHelper::CacheSeasonId, -1);
}

TEST_F(WarCache, SurvivesAFullDisk) {
  Check(1);
  Keep();
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  // Writing past the size limit raises SIGXFSZ, which ends the process by default. While it is
  // ignored, the write just fails with an error. It has to be in place before the limit is.
  const auto handler = std::signal(SIGXFSZ, SIG_IGN);
  // The hard limit stays as it was, otherwise the old soft limit could not be set again.
  const rlimit full{0, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);  // nothing can be written
  Check(2);
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, handler);
  // Checked after the limit is lifted, since a failing check may itself have to write to a file.
  EXPECT_EQ(log.lines.size(), 1u);
  EXPECT_EQ(GvgHelper::CacheSeasonId, -1);
  // Called directly and not through Check, which would reset the season: the failed attempt must
  // have left it at -1 by itself, so that the next call tries again.
  GvgHelper::CheckReplayCache(2);
  EXPECT_EQ(engine::ReadFile(folder / "gvg/season"), "2");
}

/// The map of the sample game, without its scripts.
class WarMap : public support::Client {
 protected:
  WarMap() {
    Start();
    // The stub takes the place of the Lua side before the scene loads. Choose folds corner and
    // point into one number, 2 and 3 into 23, for the touch test to read.
    Run(R"(
      require("GameConfig/Data/ConfScene")
      ConfScene[13].ui_type = nil
      GuildWar = {Show = function() end, Hide = function() end, Choose = function(c, p) Chosen = c * 10 + p end}
      package.loaded["GameLogic/Common/GuildWar"] = GuildWar)");
    Common::Net::NetManager::GetInstance().enableLocalService = true;
    Common::MapManager::GetInstance().LoadSceneById(13, [](int) {});
    FramesUntil([&] { return (scene = engine::Scene::FindComponent<GvgScene>()) != nullptr; });
    Frames(10);
    // Drops what loading has said, because later tests count the lines they cause themselves.
    log.lines.clear();
  }
  ~WarMap() override {
    // Shows what the game logged when a check has failed, and stays quiet otherwise.
    if (!HasFailure()) return;
    for (const auto& line : log.lines) std::cout << line.text << "\n";
  }

  /// What is over the second point of the first corner.
  template <class T>
  static T* Over() {
    // Searches below the whole map and keeps what hangs directly under the object named 1_1. Null
    // means that the point has nothing of this kind, which tests use as well.
    for (T* const found : engine::Scene::Find("guild_war")->GetAllBelow<T>(true)) {
      if (found->transform().parent() && found->transform().parent()->object().name == "1_1") return found;
    }
    return nullptr;
  }
  // Waits some frames for the new parts to appear. Tests that care about the moment itself call
  // scene->SetPoint directly.
  void SetPoint(int broken, int camp, int soldiers, int repair = 0) {
    scene->SetPoint(1, 1, broken, camp, soldiers, repair, "");
    Frames(10);
  }

  GvgScene* scene = nullptr;
};

TEST_F(WarMap, ShowsWhoHoldsAStronghold) {
  scene->SetPoint(1, 1, 0, 1, 3, 0, "");
  EXPECT_TRUE(Over<GvgBuilding>()) << "the sign stands over nothing";
  SetPoint(0, 1, 3);
  // These pointers turn false when their object is destroyed, which is how the test tells a part
  // that was kept from one that was replaced.
  const engine::Ptr<GvgPointHud> sign = Over<GvgPointHud>();
  const engine::Ptr<GvgBuilding> tower = Over<GvgBuilding>();
  ASSERT_TRUE(sign && tower);
  // Compared by address: the same camp is expected to share the same material.
  engine::Material* const red = tower->m_Renderers.at(0)->sharedMaterial();
  EXPECT_EQ(std::ranges::count_if(sign->m_Deployments, [](auto& each) { return each->activeSelf(); }), 3);

  SetPoint(0, 2, 0);  // another camp
  EXPECT_TRUE(tower);
  // A change of camp repaints the standing tower, whereas a change to broken, further down, puts
  // another building in its place.
  EXPECT_NE(tower->m_Renderers.at(0)->sharedMaterial(), red);
  EXPECT_FALSE(sign) << "each camp has signs of its own";
  ASSERT_TRUE(Over<GvgPointHud>());
  const auto board = Over<GvgPointHud>()->m_DynamicBatchObjs.at(0);
  SetPoint(1, 2, -1);  // broken, and nobody inside
  EXPECT_FALSE(tower);
  EXPECT_TRUE(Over<GvgBuilding>());
  EXPECT_FALSE(Over<GvgPointHud>());
  EXPECT_FALSE(board) << "what hangs elsewhere goes with its sign";

  // Paths in quick succession: the last one counts.
  scene->SetPoint(1, 1, 0, 2, -1, 0, "");
  scene->SetPoint(1, 1, 1, 2, -1, 0, "");
  scene->SetPoint(1, 1, 0, 1, -1, 0, "");
  Frames(20);
  // No frame passed between the three calls, so parts asked for earlier may arrive later. The
  // point must still end up intact and with the first camp's colour.
  EXPECT_EQ(Over<GvgBuilding>()->m_Renderers.at(0)->sharedMaterial(), red);
}

TEST_F(WarMap, TellsTheEndOfRepairsUnlessAClockRuns) {
  int over = 0;
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GEOnGvgRebuildingTimeUp,
                                                          [&](const Common::ClientEvent&) { ++over; });
  SetPoint(1, 1, 2, 3);
  // Far longer than the 3 seconds of repair, so a second report would show in the count.
  Frames(100);
  EXPECT_EQ(over, 1);
  auto clock = std::make_shared<GvgTimeline>(kBegin, kBegin + kHour);
  clock->Enabled = true;
  scene->SetTimeline(clock);
  SetPoint(1, 1, 2, 3);
  Frames(100);
  // Proves that the clock did pass the end of the repair, and that the missing second report is
  // not due to time standing still.
  EXPECT_GT(clock->CurrentTime(), 3);
  EXPECT_EQ(over, 1);
}

TEST_F(WarMap, RefusesWhatItDoesNotHave) {
  const struct {
    std::function<void()> call;
    const char* said;
  } cases[] = {
      {[&] { scene->SetPoint(9, 0, 0, 1, 1, 0, ""); }, "[GVG] No group config: 9"},
      {[&] { scene->SetPoint(1, 9, 0, 1, 1, 0, ""); }, "[GVG] No point config: 9"},
      {[&] { scene->SetPoint(1, 0, 0, 9, 1, 0, ""); }, "[GVG] No building material: 9"},
      {[&] { scene->SetOrders(1, {-1}, {99}); }, "[GVG] No point config: 99"},
      {[&] { scene->SetBossOrders({3}, {}); }, "[GVG] No point config: 3"},
      {[&] { scene->SetBattleMark(1, 5, 1); }, "[GVG] No point config: 5"},
      {[&] { scene->LookAtPoint(1, 1 << 30); }, "[GVG] No point config: 1073741824"},
      {[&] { EXPECT_EQ(scene->GetBuildingType(-1), -1); }, "[GVG] No building type config: -1"},
      {[&] {
         // Of the two figures the first goes to corner 8, which does not exist, and that must be
         // said once.
         scene->CreateActorInstances({1, 2}, {1, 1}, {8, 1}, {0}, 1, 1);
       },
       "[GVG] No group config: 8"},
  };
  for (const auto& [call, said] : cases) {
    log.lines.clear();
    call();
    // Exactly once: a message repeated within the call would fail here too.
    EXPECT_EQ(log.Count(said), 1) << said;
  }
  log.lines.clear();
  scene->RotateGroup(1);
  scene->SetPoint(2, 0, 0, 2, 1, 0, "");
  EXPECT_EQ(log.lines.size(), 0u);
  EXPECT_TRUE(engine::Scene::Find("2_0")->Get<GvgPoint>());
  scene->RotateGroup(4);
  EXPECT_EQ(scene->m_Groups[0].id.value(), 1) << "all around";
}

TEST_F(WarMap, KeepsTheEyeOnTheMap) {
  const auto middle = [&] {
    const engine::Transform& eye = scene->m_Camera->transform();
    // Where the line of sight meets the ground at y = 0. From a height of 10 with a forward y of
    // -0.5 it is 10 / 0.5 = 20 steps along the view. This needs a camera that looks downwards.
    return eye.position() + eye.forward() * (eye.position().y / -eye.forward().y);
  };
  scene->MoveCameraDelta(1000, 0);
  const float right = middle().x;
  EXPECT_LT(right, 24);
  scene->SetCameraSize(0);
  EXPECT_EQ(scene->CameraSize(), 8);
  scene->MoveCameraDelta(1000, 0);
  // A smaller picture may go further to the side before it shows what lies beyond the map.
  EXPECT_GT(middle().x, right);
  scene->SetCameraSize(1000);
  EXPECT_LE(scene->CameraSize(), 20);
  // Zooming out has to pull the camera back as well, because the place it stood at is too far out
  // for the larger picture.
  EXPECT_NEAR(middle().x, 0, 6);
  const float nowhere = std::numeric_limits<float>::quiet_NaN();
  // NaN compares false with any limit, so a plain clamp could let it through and the view would be
  // lost.
  scene->SetCameraSize(nowhere);
  scene->MoveCameraDelta(nowhere, nowhere);
  EXPECT_TRUE(std::isfinite(middle().x + middle().z));
  const engine::Vector3 there{1, 2, 3};
  scene->SetCameraEnabled(false);
  scene->SetCameraFocusState(there, 9);
  // A focus state is taken over as given, without the limits that apply to moving.
  EXPECT_EQ(scene->CameraPosition(), there);
}

TEST_F(WarMap, IsSeenBetweenTheBarsOfUprightWindows) {
  engine::Screen::SetResolution(540, 960, false);
  Frames(3);
  const engine::Rect seen = scene->m_Camera->pixels();
  EXPECT_NEAR(seen.height, 960 - engine::UI::Root::letterbox.y, 0.5f);
  EXPECT_GT(seen.width, seen.height);
  engine::Screen::SetResolution(1280, 720, false);
  Frames(3);
  EXPECT_EQ(scene->m_Camera->viewport, (engine::Rect{0, 0, 1, 1}));
  const float size = scene->CameraSize();
  engine::Screen::SetResolution(1680, 720, false);
  Frames(3);
  // The size is half the height, so the width shown is 2 * size * 1680 / 720. For about 48 units
  // the size may be at most some 10.3.
  EXPECT_LE(2 * scene->CameraSize() * 1680 / 720, 48.1f) << "there is no more cloth at its sides";
  // Would show 2 * 12.6 * 2.33 = 58.8 units. The clone starts with this size and must limit itself
  // before a frame has passed.
  scene->m_Camera->orthographicSize = 12.6f;
  const auto* const entered = engine::Scene::Clone(scene->object()).Get<GvgScene>();
  EXPECT_LE(2 * entered->CameraSize() * 1680 / 720, 48.1f) << "nor for who comes in such a window";
  engine::Screen::SetResolution(1280, 720, false);
  Frames(3);
  EXPECT_EQ(scene->CameraSize(), size) << "what was seen before is seen again";
}

TEST_F(WarMap, LetsFiguresMarchToTheirGoal) {
  std::vector<int> arrived;
  Common::ClientEventManager::GetInstance().RegisterEvent(
      Common::GEOnGvgActorArrived,
      [&](const Common::ClientEvent& event) { arrived.push_back(event.GetParameter<int>(0)); });
  scene->m_ActorCreateRandomTime = 0.5f;
  scene->m_ActorSpeed = 4;
  scene->CreateActorInstances({71, 72, 73}, {1, 1, 2}, {1, 1}, {1, 0}, 1, 4);
  Frames(20);
  // Three ids were given, but the lists after the corners hold two entries, and two figures are
  // made.
  EXPECT_EQ(scene->actorCount(), 2u);
  const auto clock = std::make_shared<GvgTimeline>(kBegin, kBegin + kHour);
  clock->Paused = true;
  scene->SetTimeline(clock);
  Frames(200);
  EXPECT_EQ(scene->actorCount(), 2u) << "they stand still with the war";
  clock->Paused = false;
  // Waits for the arrivals and not for a number of frames, as the figures set out at random times.
  // Those who arrive are removed.
  FramesUntil([&] { return arrived.size() == 2; });
  EXPECT_EQ(scene->actorCount(), 0u);
  EXPECT_EQ(std::ranges::count(arrived, 71), 1);

  scene->CreateActorInstances({74}, {1}, {1}, {1}, 1, 4);
  Frames(20);
  scene->ClearActorInstances();
  Frames(100);
  // Still the two from before: a figure that was cleared away must not report an arrival later.
  EXPECT_EQ(arrived.size(), 2u);
}

TEST_F(WarMap, HearsWhichMarkIsTouched) {
  scene->SetOrders(2, {3}, {});
  // The mark has to be in the picture, or its place on the screen would be no place to touch.
  scene->LookAtPoint(2, 3);
  Frames(3);
  const engine::SceneObject* const mark = engine::Scene::Find("Order2_3");
  ASSERT_TRUE(mark);
  const engine::Vector3 point = scene->m_Camera->WorldToScreen(mark->transform().ToWorld({0, 1, 0}));
  Run("function Answer() return Chosen or 0 end");
  using Phase = engine::Input::Touch::Phase;
  // The cancelled touch comes first, since Chosen keeps its value: after a completed one, a wrong
  // reaction to the cancelled touch could not be seen.
  for (const auto end : {Phase::Canceled, Phase::Ended}) {
    for (const auto phase : {Phase::Began, end}) {
      engine::Input::touches = {{0, {point.x, point.y}, phase}};
      // One frame for each phase, because the touches are read once a frame and the beginning
      // would otherwise be overwritten.
      Frames(1);
    }
    engine::Input::Clear();
    EXPECT_EQ(script::Call<int>("Answer"), end == Phase::Ended ? 23 : 0);
  }
  scene->ClearAllOrders();
  // Gone at once, without waiting for a frame.
  EXPECT_EQ(engine::Scene::Find("Order2_3"), nullptr);
}

}  // namespace
}  // namespace Game::Logic::Gvg
