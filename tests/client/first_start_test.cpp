/*
 * Plays the first start of a client whose package carries part of the archives, while a local
 * server delivers the others over a bad line. One test asks for a figure ahead of its turn;
 * another kills the client again and again in a process of its own and then opens the same data
 * folder itself. Both end by comparing every archive with the served content, each in the store
 * where it belongs.
 */
#include <spawn.h>
#include <sys/wait.h>

#include <csignal>
#include <cstdlib>
#include <random>

#include "resources/assets/asset_manager.h"
#include "tests/support/bad_line.h"
#include "tests/support/small_package.h"

/// A player installs a small package and downloads the rest while playing.
namespace Game::Common {
namespace {

// The hash of the name splits the archives roughly in half without a list to maintain. The archive
// assetbundles is carried whatever its hash says.
bool IsCarried(const std::string& archive) {
  return archive == "assetbundles" || std::hash<std::string>()(archive) % 2 == 0;
}

class FirstStart : public support::SmallPackage {
 protected:
  // A silent connection is given up after 2 seconds instead of 30, which keeps the tests short.
  // The value is static, so the destructor has to put it back.
  FirstStart() : SmallPackage(IsCarried) { AutoLoader::silence = std::chrono::seconds(2); }
  ~FirstStart() override { AutoLoader::silence = std::chrono::seconds(30); }

  void Answer(const support::HttpServer::Request& request, support::HttpServer::Connection& to) {
    const std::string* const bytes = content.Find(request.target);
    // File lists and unknown targets are answered directly; just the archives themselves travel
    // over the bad line.
    if (!bytes || request.target.ends_with("filelist.txt")) return content.Answer(request, to);
    line.Answer(request.target.substr(3), *bytes, to);
  }
  void ExpectEverythingRight() const {
    for (const auto& [name, bytes] : content.archives()) {
      const auto store = IsCarried(name) ? EFileSysType::ASSETBUNDLE : EFileSysType::DOWNLOAD;
      EXPECT_TRUE(FileSystem::GetData(name, store) == bytes) << name;
    }
  }

  support::BadLine line;
};

TEST_F(FirstStart, DownloadsTheRestWhileItPlays) {
  support::HttpServer server([&](const auto& request, auto& to) { Answer(request, to); });
  Play(server.Address(""));
  ASSERT_TRUE(IsLoading());
  // What the player wants now comes before its turn, and appears when it is there.
  const auto missing = std::ranges::find_if(content.archives(), [](const auto& archive) {
    return !IsCarried(archive.first) && archive.first.starts_with("figure/");
  });
  ASSERT_NE(missing, content.archives().end());
  int answers = 0;
  engine::Ptr<engine::Object> figure;
  AssetManager::GetInstance().LoadAsync(missing->first, [&](const std::string&, engine::Object* asset) {
    ++answers;
    figure = asset;
  });
  int frames = 0;
  // The comma counts a frame each time the condition is asked. More than one shows that the figure
  // was really awaited and did not lie there already.
  FramesUntil([&] { return ++frames, answers > 0; });
  EXPECT_TRUE(figure);
  EXPECT_GT(frames, 1);
  FramesUntil([] { return !IsLoading(); });
  // Asked again after all downloads are done: the callback must not have run a second time.
  EXPECT_EQ(answers, 1);
  ExpectEverythingRight();
}

/// Runs in a process of its own, which the next test kills.
TEST_F(FirstStart, DISABLED_IsKilled) {
  engine::Application::SetDataPath(std::getenv("PLAYER_DATA"));
  Play(std::getenv("GAME_SERVER"));
  FramesUntil([] { return !IsLoading(); });
}

TEST_F(FirstStart, GoesOnWhereItWasWhenItIsKilled) {
  support::HttpServer server([&](const auto& request, auto& to) { Answer(request, to); });
  ::setenv("SMALL_PACKAGE", engine::Application::packagePath.c_str(), 1);
  ::setenv("PLAYER_DATA", folder.path().c_str(), 1);
  ::setenv("GAME_SERVER", server.Address("").c_str(), 1);
  // A fixed seed gives the same waiting times in every run.
  std::mt19937 random(7);
  for (int kills = 0;; ++kills) {
    std::string program = "/proc/self/exe", filter = "--gtest_filter=FirstStart.DISABLED_IsKilled",
                all = "--gtest_also_run_disabled_tests", brief = "--gtest_brief=1";
    char* arguments[] = {program.data(), filter.data(), all.data(), brief.data(), nullptr};
    pid_t client;
    ASSERT_EQ(::posix_spawn(&client, program.c_str(), nullptr, nullptr, arguments, environ), 0);
    // At any instant: while it installs, starts, downloads or writes. The last one may finish.
    const double patience = kills < 12 ? std::uniform_real_distribution(0.05, 1.5)(random) : 120;
    int status = -1;
    // WNOHANG makes waitpid return at once, so this polls until the child has ended or the
    // patience is used up.
    const bool ended = support::Within(patience, [&] { return ::waitpid(client, &status, WNOHANG) == client; });
    if (ended) {
      EXPECT_EQ(status, 0);
      // A client that finished before the first kill would have proved nothing about going on.
      EXPECT_GT(kills, 0);
      break;
    }
    ::kill(client, SIGKILL);
    ::waitpid(client, nullptr, 0);
    // Twelve rounds wait for at most 1.5 seconds and may end in a kill. The next one waits for
    // 120, and getting here then means that the client hangs.
    ASSERT_LT(patience, 120) << "the client has not finished";
  }
  ::unsetenv("SMALL_PACKAGE");
  Play(server.Address(""));
  EXPECT_EQ(AutoLoadManager::GetInstance().GetNeedLoadCount(), 0);
  ExpectEverythingRight();
}

}  // namespace
}  // namespace Game::Common
