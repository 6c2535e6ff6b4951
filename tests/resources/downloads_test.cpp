#include <spawn.h>
#include <sys/wait.h>

#include <atomic>
#include <filesystem>
#include <random>

#include "common/client_event_manager.h"
#include "engine/clock.h"
#include "engine/device/network.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "resources/auto_load_manager.h"
#include "resources/bundle_broken_manager.h"
#include "resources/file_system_path.h"
#include "resources/version_manager.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using Connection = support::HttpServer::Connection;
using Request = support::HttpServer::Request;

constexpr EFileSysType kStores[] = {EFileSysType::SCRIPT, EFileSysType::ASSETBUNDLE, EFileSysType::DOWNLOAD,
                                    EFileSysType::OLDRES};

std::string Content(const std::string& name, int version = 1) {
  std::string content = name + " " + std::to_string(version) + " ";
  const std::size_t size = std::hash<std::string>()(content) % 60'000 + 40;
  while (content.size() < size) content += std::to_string(content.size() * 7) + name;
  return content;
}

std::string Md5Of(std::string_view bytes) {
  return engine::LowerHex(engine::Md5(bytes));
}

std::string ServerRow(const std::string& name, int priority = 1, int version = 1) {
  const std::string content = Content(name, version);
  return name + "," + Md5Of(content) + "," + std::to_string(priority) + "," + std::to_string(content.size()) + "\n";
}

std::string Names(int count, const std::function<std::string(const std::string&)>& row) {
  std::string text = "version:1.2.0\n";
  for (int i = 0; i < count; ++i) text += row("ui/panel_" + std::to_string(i));
  return text;
}

/// A client's stores and downloads in a folder, without the game around them.
class Downloader : public support::World {
 protected:
  Downloader() { Open(folder.path()); }
  ~Downloader() override {
    AutoLoadManager::DestroyInstance();
    FileSystem::CloseAll();
    AutoLoadManager::serverUrl = nullptr;
    AutoLoader::silence = std::chrono::seconds(30);
    engine::Network::reachability = engine::Network::Reachability::LocalNetwork;
  }

  static void Open(const std::string& path) {
    FileSystemPath::InitPath(path + "/", EPkgType::Full);
    const std::string folders[] = {FileSystemPath::scriptPath, FileSystemPath::assetBundlePath,
                                   FileSystemPath::downloadPath, FileSystemPath::oldResPath};
    for (std::size_t i = 0; i < 4; ++i) FileSystem::Init(folders[i], kStores[i]);
  }
  /// As after a quit or a kill.
  void Restart() {
    AutoLoadManager::DestroyInstance();
    FileSystem::CloseAll();
    Open(folder.path());
  }

  static AutoLoadManager& downloads() { return AutoLoadManager::GetInstance(); }

  template <class Over>
  static void PlayUntil(Over&& over, double seconds = 60) {
    FramesUntil(
        [&] {
          downloads().UpdateFrame(0.05f);
          return over();
        },
        seconds);
  }
  static void TakeList() {
    bool taken = false;
    downloads().RequestFileList([&] { taken = true; });
    PlayUntil([&] { return taken; });
  }
  static void LoadEverything() {
    downloads().StartLoading();
    PlayUntil([] { return !downloads().isLoading(); });
  }
  static std::string Stored(const std::string& name) {
    return FileSystem::GetData(name, EFileSysType::DOWNLOAD).value_or("nothing");
  }

  support::TemporaryFolder folder;
  support::LogCapture log;
};

TEST_F(Downloader, EveryFileArrivesRightOverABadLine) {
  constexpr int kFiles = 90;
  const std::string list = Names(kFiles, [](const std::string& name) { return ServerRow(name, name.back() - '0'); });
  std::mutex mutex;
  std::map<std::string, int> attempts;
  support::HttpServer server([&](const Request& request, Connection& to) {
    const std::string name = request.target.substr(request.target.find('/', 1) + 1);
    if (name == "filelist.txt") return to.Answer(200, list);
    const int attempt = [&] {
      const std::scoped_lock lock(mutex);
      return attempts[name]++;
    }();
    const std::string content = Content(name);
    const int length = static_cast<int>(content.size());
    std::string damaged = content;
    damaged[damaged.size() / 2] ^= 1;
    if (attempt >= 5) return to.Answer(200, content);
    switch ((std::hash<std::string>()(name) + static_cast<unsigned>(attempt)) % 9) {
      case 0:
        return to.Hang();
      case 1:
        to.Send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(length) + "\r\n\r\n" + content.substr(9));
        return to.Hang();
      case 2:
        return to.Answer(200, damaged);
      case 3:
        return to.Answer(200, content.substr(0, content.size() / 2));  // says that this is all
      case 4:
        return to.Answer(503, "busy");
      case 5:
        if (attempt > 0 || name.back() != '7') return to.Answer(404, content);
        to.Send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(length) + "\r\n\r\nha");
        return to.Stall();
      case 6:
        to.Send("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\n" + content);
        return to.Hang();
      default:
        return to.Answer(200, content);
    }
  });
  AutoLoadManager::serverUrl = [&](bool, bool alternative) {
    return server.Address(alternative ? "/other" : "/first");
  };
  AutoLoader::silence = std::chrono::milliseconds(700);

  TakeList();
  EXPECT_EQ(downloads().GetNeedLoadCount(), kFiles);
  int told = 0, present = 0;
  for (int i = kFiles; i-- > 0;) {
    downloads().LoadAsync(
        "ui/panel_" + std::to_string(i), [&](bool success) { ++told, present += success; }, 1, false);
  }
  LoadEverything();
  EXPECT_EQ(told, kFiles);
  EXPECT_EQ(present, kFiles);
  for (int i = 0; i < kFiles; ++i) {
    const std::string name = "ui/panel_" + std::to_string(i);
    EXPECT_EQ(Stored(name), Content(name));
    EXPECT_TRUE(downloads().GetFileItem(name)->IsDone());
    EXPECT_EQ(FileSystem::GetFileSysType(name), EFileSysType::DOWNLOAD);
  }
  Restart();
  TakeList();
  EXPECT_EQ(downloads().GetNeedLoadCount(), 0);
  EXPECT_EQ(downloads().loadedCount(), kFiles);
  EXPECT_EQ(downloads().loadedSize(), downloads().totalSize());
}

/// Runs in a process of its own, which the next test kills.
TEST_F(Downloader, DISABLED_IsKilled) {
  FileSystem::CloseAll();
  Open(std::getenv("DOWNLOADS_FOLDER"));
  AutoLoadManager::serverUrl = [](bool, bool) { return std::getenv("DOWNLOADS_SERVER"); };
  TakeList();
  if (downloads().GetNeedLoadCount() > 0) LoadEverything();
}

TEST_F(Downloader, GoesOnWhereItWasWhenItIsKilled) {
  constexpr int kFiles = 150;
  const std::string list = Names(kFiles, [](const std::string& name) { return ServerRow(name); });
  std::atomic<int> served = 0;
  support::HttpServer server([&](const Request& request, Connection& to) {
    if (request.target == "/filelist.txt") return to.Answer(200, list);
    ++served;
    to.Answer(200, Content(request.target.substr(1)));
  });
  const std::string address = server.Address("");
  FileSystem::CloseAll();
  ::setenv("DOWNLOADS_FOLDER", folder.path().c_str(), 1);
  ::setenv("DOWNLOADS_SERVER", address.c_str(), 1);
  std::mt19937 random(5);
  int kills = 0;
  for (bool ended = false; !ended;) {
    std::string program = "/proc/self/exe", filter = "--gtest_filter=Downloader.DISABLED_IsKilled",
                all = "--gtest_also_run_disabled_tests", brief = "--gtest_brief=1";
    char* arguments[] = {program.data(), filter.data(), all.data(), brief.data(), nullptr};
    pid_t client;
    ASSERT_EQ(::posix_spawn(&client, program.c_str(), nullptr, nullptr, arguments, environ), 0);
    // The next 1 to 60 files may arrive; a client that has ended meanwhile has them all.
    const int enough = served + 1 + static_cast<int>(random() % 60);
    int status = 0;
    ASSERT_TRUE(support::Within(60, [&] {
      ended = ::waitpid(client, &status, WNOHANG) == client;
      return ended || served >= enough;
    }));
    if (ended) {
      EXPECT_EQ(status, 0);
    } else {
      ++kills;
      ::kill(client, SIGKILL);
      ::waitpid(client, nullptr, 0);
    }
  }
  EXPECT_GT(kills, 2);
  EXPECT_LE(served, kFiles + kills * 25);  // what was not yet in the saved list comes again
  Open(folder.path());
  for (int i = 0; i < kFiles; ++i) {
    const std::string name = "ui/panel_" + std::to_string(i);
    EXPECT_EQ(Stored(name), Content(name));
  }
}

}  // namespace
}  // namespace Game::Common
