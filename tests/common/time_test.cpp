/*
 * Tests clocks, date formatting, named timers, the logic frame counter and frame rate reports
 * against a known device clock. The fixture sets the time zone and shifts the clock to a given
 * second, so expected dates can be written out; frames or a larger shift then move time on. Much
 * of the state is static or in singletons, so several tests begin with a reset or a first reading
 * to compare with.
 */
#include "common/events/client_event_manager.h"
#include "common/state/fps_statics.h"
#include "common/state/frame_sync_mgr.h"
#include "common/state/present_map.h"
#include "common/time/client_time.h"
#include "common/time/hux_time.h"
#include "common/time/time_manager.h"
#include "common/time/time_util.h"
#include "platform/publisher.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using namespace std::chrono_literals;

/// Fixes the device's clock and time zone, and moves the clock with the frames.
struct Times : support::World {
  Times() {
    // POSIX counts the offset westward, so CET-1 is one hour ahead of UTC, without summer time.
    // Local time is then 23:13:20 on the same Tuesday.
    setenv("TZ", "CET-1", 1);
    tzset();
    SetClock(1'700'000'000);  // 2023-11-14 22:13:20 UTC, a Tuesday
  }
  ~Times() override {
    engine::Clock::utcShift = {};
    unsetenv("TZ");
    tzset();
    // Named timers are kept statically and their callbacks refer to locals of the test, so they
    // must not outlive it.
    HuxTime::Clear();
  }
  static void SetClock(std::int64_t seconds) {
    // The real clock runs on, so the shift is the distance to it. The extra 100 ms keep the
    // reading from falling into the second before and leave 900 ms until the next.
    engine::Clock::utcShift =
        std::chrono::system_clock::time_point(std::chrono::seconds(seconds)) - std::chrono::system_clock::now() + 100ms;
  }
};

TEST_F(Times, ATemplatePassesTheRestOn) {
  struct Case {
    int time;
    const char* format;
    bool milliseconds;
    const char* expected;
  };
  // The largest unit in the template takes all that is above it: 100000 s without {D} are 27
  // hours, while 90061 s with {D} are 1 day, 1 hour and 1 minute. 500 ms are shown as 50
  // hundredths.
  static constexpr Case kCases[] = {
      {3725, "{hh}:{mm}:{ss}", false, "01:02:05"},
      {90061, "{D}d {hh}:{mm}", false, "1d 01:01"},
      {59, "{m}:{ss}", false, "0:59"},
      {1500, "{s}.{ms}", true, "1.50"},
      {100000, "{h}h {h}", false, "27h 27"},
      {0, "{DD}", false, "00"},
  };
  for (const Case& c : kCases) EXPECT_EQ(TimeUtil::FormatTime(c.time, c.format, c.milliseconds), c.expected);
  EXPECT_EQ(TimeUtil::FormatTime(-1, "{s}"), std::nullopt);
  EXPECT_EQ(TimeUtil::FormatTime(1, ""), std::nullopt);
}

TEST_F(Times, DatesAreLocal) {
  TimeManager& time = TimeManager::GetInstance();
  // The result is hour * 100 + minute, here 23:13.
  EXPECT_EQ(time.GetNowTime(), 2313);
  EXPECT_EQ(time.GetWeekDay(), 2);
  EXPECT_EQ(time.GetDay(), 318);
  EXPECT_EQ(time.GetTimeFormat(0), "01/01/1970 01:00:00");
  EXPECT_EQ(time.GetSecondsByDateFormat("2023-11-14 23:13:20"), 1'700'000'000u);
  // Incomplete or impossible dates are refused, not carried over into the next day or month.
  for (const char* wrong : {"2023-11-14", "2023-02-30 00:00:00", "2023-11-14 24:00:00", "2023-11-14 -1:00:00", ""}) {
    EXPECT_THROW(time.GetSecondsByDateFormat(wrong), std::invalid_argument) << wrong;
  }
  EXPECT_EQ(core::PartsOf(time.LastDayOfCurrentMonth()).day, 30);
  EXPECT_EQ(core::PartsOf(time.FirstDayOfCurrentWeek()).day, 13);
  // This is a time of today's local date, even when it has passed: midnight was 83,600 s ago, at
  // 1,699,916,400, plus one second.
  EXPECT_EQ(time.GetEndTimePoint(0, 0, 1), 1'699'916'401u);
  // 1 h 2 min 3.9 s ahead. The format drops the hour, and the 0.9 s leave room for the time
  // between the calls.
  const std::int64_t target = time.GetTimeTick(3'723'900);
  EXPECT_EQ(time.GetResidueTimeFormat(target), "02 : 03");
  EXPECT_EQ(time.GetResidueTimeFormat(target - 90'000'000'000), "00 : 00");
  EXPECT_EQ(time.GetResidueTime(0), -1);
  struct Age {
    int seconds;
    const char* text;
  };
  for (const Age& age :
       {Age{5400, "1小时前"}, {2700, "45分钟前"}, {30, ""}, {400 * 86400, "1年前"}, {8 * 86400, "1周前"}}) {
    EXPECT_EQ(time.GetTimeDiff(1'700'000'000 - age.seconds), age.text);
  }
}

TEST_F(Times, DatesFollowTheRulesOfTheirSeason) {
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
  tzset();
  SetClock(1'689'400'000);  // 2023-07-15 05:46:40 UTC
  const TimeManager& time = TimeManager::GetInstance();
  EXPECT_EQ(time.GetNowTime(), 746);
  EXPECT_EQ(time.GetLocalTime(), 1'689'400'000);
  EXPECT_EQ(time.GetTimeDiff(1'689'400'000 - 30), "");
  EXPECT_EQ(time.GetTimeFormat(1'689'400'000), "07/15/2023 07:46:40");
  EXPECT_EQ(time.GetSecondsByDateFormat("2023-07-15 07:46:40"), 1'689'400'000u);
  // The offset is that of the date asked for, not of today: in December 07:46:40 is 06:46:40 UTC,
  // though the clock stands in July at UTC+2.
  EXPECT_EQ(time.GetSecondsByDateFormat("2023-12-15 07:46:40"), 1'702'622'800u);
}

TEST_F(Times, TheServersClockIsAnOffset) {
  TimeManager& time = TimeManager::GetInstance();
  const std::int64_t server = TimeUtil::UnixTimeStamp() + 3 * 3600'000;
  time.SetServerCurTime(server);
  EXPECT_NEAR(static_cast<double>(TimeManager::GetTimeStamp() - server), 0, 1000);
  // 22:13 UTC plus 3 hours is 01:13 UTC, so 02:13 local on the next day.
  EXPECT_EQ(time.GetServerYMDhms().substr(0, 13), "2023-11-15 02");
  EXPECT_EQ(time.GetCurYMDhms(7, 8, 9), "2023-11-15 07:08:09");
  time.SetServerCurTime(INT64_MAX);
  EXPECT_EQ(time.GetServerYMDhms().substr(0, 5), "11990") << "no overflow";
  time.SetServerCurTime(TimeUtil::UnixTimeStamp());
}

TEST_F(Times, TicksAreWholeAndTheRestIsDropped) {
  ClientTime& time = ClientTime::GetInstance();
  Frames(1, 1);
  time.UpdateFrame(0);
  const std::uint32_t before = time.CurrentServerTick();
  const auto after = [&](float seconds) {
    Frames(1, seconds);
    time.UpdateFrame(0);
    return time.CurrentServerTick() - before;
  };
  EXPECT_EQ(after(0.125f), 2u);
  // 45 ms make no tick but are not lost: together with the next 20 ms they make one.
  EXPECT_EQ(after(0.045f), 2u);
  EXPECT_EQ(after(0.02f), 3u);
  time.UpdateCurClientTick(1000);
  EXPECT_EQ(time.SynServerTick(), 1000u);
  time.UpdateCurClientTick(10);
  EXPECT_EQ(time.SynServerTick(), 1000u);
}

TEST_F(Times, NamedTimersFollowTheDevicesClockAndTheirObject) {
  TimeUtil::init(TimeUtil::UnixTimeStamp());
  int calls = 0;
  const auto count = [&] { ++calls; };
  engine::SceneObject& owner = engine::Scene::Create("owner");
  HuxTime::Register("a", 5000, count);
  HuxTime::Register("a", 8000, count);  // replaces the first
  HuxTime::Register("bound", 5000, count, &owner);
  HuxTime::Register("again", 5000, count, nullptr, true);
  owner.DestroyNow();
  const auto pass = [&](std::chrono::seconds time) {
    engine::Clock::utcShift += time;
    Frames(2);
  };
  // After 6 s only the repeating timer is due; after 9 s the replaced "a" has fired too, and is
  // then forgotten.
  pass(6s);
  EXPECT_EQ(calls, 1);
  pass(3s);
  EXPECT_EQ(calls, 2);
  EXPECT_FALSE(HuxTime::GetTimeMeter("a"));
  for (int i = 0; i < 3; ++i) pass(10s);
  EXPECT_EQ(calls, 5);
  pass(1h);
  EXPECT_EQ(calls, 6);  // what was missed is not made up for
}

TEST_F(Times, TheLogicClockCountsWholeFrames) {
  FrameSyncMgr& sync = FrameSyncMgr::GetInstance();
  sync.ResetSync();
  sync.UpdateFrame(0.45f);
  EXPECT_EQ(sync.frameTick, 450u);
  EXPECT_EQ(sync.logicFrameTick, 2u);
  sync.Pause();
  sync.UpdateFrame(1);
  sync.Resume();
  // 450 and 149 ms make 599, as the paused second does not count; 1.5 ms more pass 600, the third
  // step of 200 ms.
  sync.UpdateFrame(0.149f);
  EXPECT_EQ(sync.logicFrameTick, 2u);
  sync.UpdateFrame(0.0015f);
  EXPECT_EQ(sync.logicFrameTick, 3u);
}

TEST_F(Times, TheFrameRateIsReportedForPeriodsThatAreLongEnough) {
  // Reading the requests also clears them, so a call shows what was sent since the last one.
  const auto sent = [] {
    std::vector<std::string> events;
    for (const auto& [name, content] : larkspire::Publisher::requests()) events.push_back(name + content);
    larkspire::Publisher::Reset();
    return events;
  };
  sent();
  FPSStatics& fps = FPSStatics::GetInstance();
  auto& events = ClientEventManager::GetInstance();
  const auto play = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      Frames(1, 0.031f);
      fps.UpdateFrame(0);
    }
  };
  // 1936 frames of 31 ms are 60.016 s, enough for a report without any event, at 1 / 0.031 = 32
  // frames per second. Below, 96 frames (2.976 s) are too short to be reported at a scene load,
  // while 224 (6.944 s) are enough.
  play(1936);
  EXPECT_EQ(sent(), std::vector<std::string>{R"(fps_normal{"fps_normal":32,"fps_is_background":0})"});
  play(96);
  events.PushEvent(GELoadSceneStart);
  EXPECT_TRUE(sent().empty());
  play(224);
  presentMap.isFight = true;
  events.PushEvent(GELoadSceneStart);
  EXPECT_EQ(sent().size(), 1u);
  events.PushEvent(GELoadSceneEnd);
  play(224);
  fps.OnApplicationPause(true);
  EXPECT_EQ(sent(), std::vector<std::string>{R"(fps_battle{"fps_battle":32,"fps_is_background":1})"});
  presentMap = {};
}

}  // namespace
}  // namespace Game::Common
