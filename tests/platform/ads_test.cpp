/*
 * Checks how AdsManager downloads videos, keeps them and clears them away. A video lies in
 * AdsVideo as its entry name with the language number, and adsFile.txt lists these names one per
 * line. Results go to two Lua functions that the fixture defines; they append "+name" or "-name"
 * to one string, so a test sees both the outcome and how often it was told. Frames have to run for
 * a download to be reported.
 */
#include <future>

#include "common/events/client_event_manager.h"
#include "engine/files/file.h"
#include "platform/ads_manager.h"
#include "script/host/call.h"
#include "tests/support/http_server.h"
#include "tests/support/interpreter.h"

namespace Game::Common {
namespace {

using Names = AdsManager::Names;

class Videos : public support::Interpreter {
 protected:
  Videos() {
    std::filesystem::create_directories(folder / "AdsVideo");
    Run(R"(
      told = ""
      AdsManager = {
        onLoadAdsSucceedByVideo = function(entry) told = told .. "+" .. entry end,
        onLoadAdsFailedByVideo = function(entry) told = told .. "-" .. entry end,
      }
      function Told() return told end)");
    SetLanguage(3);
  }
  static void SetLanguage(int id) { ClientEventManager::GetInstance().PushEvent(GEChangeLanguage, {"", id}); }
  static std::string Told() { return script::Call<std::string>("Told").value_or(""); }
  std::string Index() const { return engine::ReadFile(folder / "AdsVideo/adsFile.txt").value_or(""); }

  support::TemporaryFolder folder;
  // Members are initialised in the order they are declared, before the constructor's body. The
  // folder therefore exists and is the data path by the time GetInstance is called.
  AdsManager& ads = [this]() -> AdsManager& {
    engine::Application::SetDataPath(folder.path());
    return AdsManager::GetInstance();
  }();
};

TEST_F(Videos, AreFetchedOnceAndKeptByLanguage) {
  support::HttpServer server([](const auto&, auto& to) { to.Answer(200, "a film"); });
  ads.LoadAdsByVideo("opening", server.Address("/opening"), true);
  ads.LoadAdsByVideo("opening", server.Address("/opening"), true);  // on its way already
  EXPECT_TRUE(ads.IsLoadingVideo());
  FramesUntil([] { return !Told().empty(); });
  EXPECT_EQ(Told(), "+opening_3");
  EXPECT_EQ(ads.GetVideoFirstUrl(), folder / "AdsVideo/opening_3.mp4");
  EXPECT_EQ(engine::ReadFile(ads.GetVideoFirstUrl()), "a film");
  EXPECT_EQ(Index(), "opening_3\n");
  ads.InitLoadVideo(5, 10);  // as the next run does
  EXPECT_EQ(ads.GetVideoCount(), 0);
  // Nobody needs to answer at this address: the kept file is reported at once, without a frame
  // being run.
  ads.LoadAdsByVideo("opening", "http://127.0.0.1:1/", true);
  EXPECT_EQ(Told(), "+opening_3+opening_3");
  SetLanguage(1);
  EXPECT_TRUE(ads.GetLoadedVideoToLang().empty());
}

TEST_F(Videos, MayBeLarge) {
  support::HttpServer server([](const auto&, auto& to) { to.Answer(200, std::string(65 << 20, 'x')); });
  ads.LoadAdsByVideo("long", server.Address("/long"), true);
  FramesUntil([] { return !Told().empty(); });
  EXPECT_EQ(Told(), "+long_3");
}

TEST_F(Videos, ComeWhenALaterOneIsCancelled) {
  support::HttpServer server([](const auto&, auto& to) { to.Answer(200, "a film"); });
  for (const char* name : {"first", "second"}) ads.LoadAdsByVideo(name, server.Address("/film"), false);
  // The second call must not reach back to the first video, which is still expected to arrive.
  for (int i = 0; i < 2; ++i) ads.ClearTimer();
  FramesUntil([] { return !Told().empty(); });
  EXPECT_EQ(Told(), "+first_3");
}

TEST_F(Videos, ThatComeLateAreNotReportedAsFailedAgain) {
  std::atomic<int> asked = 0;
  std::promise<void> late;
  support::HttpServer server([&](const auto&, auto& to) {
    // Only the first request may go past this line, because get_future can be called only once on
    // a promise.
    if (++asked == 2) return to.Stall();
    late.get_future().wait();
    to.Answer(200, "a film");
  });
  ads.InitLoadVideo(5, 1);
  ads.LoadAdsByVideo("late", server.Address("/film"), false);
  FramesUntil([&] { return asked == 1; });
  // 20 steps of 0.1 make 2 seconds on the timers, past the limit of 1 set above, so the failure is
  // told while the first request is still held back.
  for (int i = 0; i < 20; ++i) TimerManager::GetInstance().UpdateFrame(0.1f);
  ads.LoadAdsByVideo("late", server.Address("/film"), false);
  late.set_value();
  FramesUntil([] { return Told().ends_with("+late_3"); });
  EXPECT_EQ(Told(), "-late_3+late_3");
  EXPECT_FALSE(ads.IsLoadingVideo());
}

TEST_F(Videos, ThatDoNotComeLeaveNothing) {
  support::HttpServer server([](const auto& request, auto& to) {
    if (request.target != "/half") return to.Answer(404, "");
    to.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
    to.Hang();
  });
  ads.LoadAdsByVideo("gone", server.Address("/gone"), false);
  ads.LoadAdsByVideo("half", server.Address("/half"), false);
  ads.LoadAdsByVideo("../../out", server.Address("/"), false);
  ads.LoadAdsByVideo("nowhere", "", false);
  // Only the length is compared, as the order in which the four failures come is not fixed.
  FramesUntil([] { return Told().size() == std::string_view("-../../out_3-nowhere_3-gone_3-half_3").size(); });
  EXPECT_FALSE(ads.IsLoadingVideo());
  EXPECT_EQ(ads.GetVideoCount(), 0);
  // The four bytes of the broken download must not stay behind, nor an index.
  EXPECT_TRUE(std::filesystem::is_empty(folder / "AdsVideo"));
}

TEST_F(Videos, AllButTheNewestAreDeleted) {
  // The list begins with a byte order mark and has both kinds of line end, a name twice and one
  // that leads out of the folder.
  engine::ReplaceFile(folder / "AdsVideo/adsFile.txt",
                      "\xEF\xBB\xBF"
                      "a_3\r\nb_3\nb_3\nc_1\n../x_3\n");
  for (const char* name : {"a_3", "b_3", "c_1", "stray"}) {
    engine::ReplaceFile(folder / ("AdsVideo/" + std::string(name) + ".mp4"), "film");
  }
  ads.InitLoadVideo(0, 10);
  // With a limit of 0 even a file that is not in the list stays.
  ads.DeleteVideo();
  EXPECT_TRUE(std::filesystem::exists(folder / "AdsVideo/stray.mp4"));
  ads.InitLoadVideo(2, 10);
  ads.DeleteVideo();
  // Later lines are newer. Of the distinct names a_3, b_3 and c_1 the last two stay under the
  // limit of 2, whatever their language. The mark is kept, while the repeated name and the one
  // leading outside are gone.
  EXPECT_EQ(Index(),
            "\xEF\xBB\xBF"
            "b_3\nc_1\n");
  EXPECT_FALSE(std::filesystem::exists(folder / "AdsVideo/a_3.mp4"));
  EXPECT_FALSE(std::filesystem::exists(folder / "AdsVideo/stray.mp4"));
  EXPECT_EQ(ads.GetLoadedVideoToLang(), Names{"b_3"});
}

}  // namespace
}  // namespace Game::Common
