/*
 * Runs the download manager against a local HTTP server that loses, delays or falsifies answers,
 * and checks which files end up in which store. A test sets the server addresses, takes the file
 * list and then loads; nothing moves unless PlayUntil or a direct UpdateFrame drives the frames.
 * Contents are computed from name and version, so the server and the checks agree without sharing
 * data. Restart drops the manager and the stores but keeps the folder, which shows what was really
 * saved. Handlers share atomics or mutex-guarded values with the test, since requests are answered
 * while it plays on.
 */
#include <spawn.h>
#include <sys/wait.h>

#include <atomic>
#include <filesystem>
#include <random>

#include "common/events/client_event_manager.h"
#include "common/time/timer_manager.h"
#include "engine/clock.h"
#include "engine/device/network.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/bundle_broken_manager.h"
#include "resources/file_system_path.h"
#include "resources/updates/version_manager.h"
#include "tests/support/bad_line.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using Connection = support::HttpServer::Connection;
using Request = support::HttpServer::Request;

// Open pairs these with its folders by position, so both lists must keep the same order.
constexpr EFileSysType kStores[] = {EFileSysType::SCRIPT, EFileSysType::ASSETBUNDLE, EFileSysType::DOWNLOAD,
                                    EFileSysType::OLDRES};

// The same name and version give the same bytes wherever this is called in a process, and another
// version gives other bytes. The loop appends whole pieces until a length between 40 and 60,039 is
// reached, so the result may be a little longer than that.
std::string Content(const std::string& name, int version = 1) {
  std::string content = name + " " + std::to_string(version) + " ";
  const std::size_t size = std::hash<std::string>()(content) % 60'000 + 40;
  while (content.size() < size) content += std::to_string(content.size() * 7) + name;
  return content;
}

std::string Md5Of(std::string_view bytes) {
  return engine::LowerHex(engine::Md5(bytes));
}

// A row of the server's list is name, MD5, priority and size in bytes, so the hash and size fit
// what Content gives for the same version.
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
  // The addresses, the silence and the reachability are static and would carry over into the next
  // test, so they get their usual values back here. The manager goes before the stores it writes
  // to are closed.
  ~Downloader() override {
    AutoLoadManager::DestroyInstance();
    FileSystem::CloseAll();
    AutoLoadManager::files = AutoLoadManager::olderFiles = {};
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
    // The next call of downloads() starts a new manager, which knows only what the folder holds.
    AutoLoadManager::DestroyInstance();
    FileSystem::CloseAll();
    Open(folder.path());
  }

  static AutoLoadManager& downloads() { return AutoLoadManager::GetInstance(); }

  template <class Over>
  static void PlayUntil(Over&& over) {
    // Each round runs the timers, then the downloads, and asks for the end last, so a condition
    // sees the work of its own frame. The steps are fixed at 0.05, however long a frame really
    // takes.
    FramesUntil([&] {
      TimerManager::GetInstance().UpdateFrame(0.05f);  // events come late
      downloads().UpdateFrame(0.05f);
      return over();
    });
  }
  static void TakeList() {
    // The callback writes to this local, so the function must not return before the list has come.
    // Tests in which a request fails call RequestFileList themselves instead.
    bool taken = false;
    downloads().RequestFileList([&] { taken = true; });
    PlayUntil([&] { return taken; });
  }
  static void LoadEverything() {
    downloads().StartLoading();
    // The end of loading does not mean that all is written or that all waiters were told; tests
    // that need this wait for it separately.
    PlayUntil([] { return !downloads().isLoading(); });
  }
  static std::string Stored(const std::string& name) {
    // A missing file gives a text that Content never makes, so one comparison covers both presence
    // and bytes.
    return FileSystem::GetData(name, EFileSysType::DOWNLOAD).value_or("nothing");
  }

  support::TemporaryFolder folder;
  support::LogCapture log;
};

TEST_F(Downloader, EveryFileArrivesRightOverABadLine) {
  constexpr int kFiles = 90;
  // The last digit serves as priority: "ui/panel_37" gets 7.
  const std::string list = Names(kFiles, [](const std::string& name) { return ServerRow(name, name.back() - '0'); });
  support::BadLine line;
  support::HttpServer server([&](const Request& request, Connection& to) {
    // Cuts off the server's own folder, so both addresses serve the same files: the second slash
    // of "/first/ui/panel_3" is at 6, and the name starts at 7.
    const std::string name = request.target.substr(request.target.find('/', 1) + 1);
    name == "filelist.txt" ? to.Answer(200, list) : line.Answer(name, Content(name), to);
  });
  AutoLoadManager::files = {server.Address("/first"), server.Address("/other")};
  AutoLoader::silence = std::chrono::seconds(2);

  TakeList();
  EXPECT_EQ(downloads().GetNeedLoadCount(), kFiles);
  int told = 0, present = 0;
  // Asks from the last file to the first, against the order of the list.
  for (int i = kFiles; i-- > 0;) {
    downloads().LoadAsync(
        "ui/panel_" + std::to_string(i), [&](bool success) { ++told, present += success; }, 1, false);
  }
  LoadEverything();
  PlayUntil([&] { return told == kFiles; });  // the last ones are still being written
  EXPECT_EQ(present, kFiles);
  for (int i = 0; i < kFiles; ++i) {
    const std::string name = "ui/panel_" + std::to_string(i);
    EXPECT_EQ(Stored(name), Content(name));
    EXPECT_TRUE(downloads().GetFileItem(name)->IsDone());
    EXPECT_EQ(FileSystem::GetFileSysType(name), EFileSysType::DOWNLOAD);
  }
  // With a new manager and the server's list again, nothing is needed, so both the stored files
  // and the record of them were saved.
  Restart();
  TakeList();
  EXPECT_EQ(downloads().GetNeedLoadCount(), 0);
  EXPECT_EQ(downloads().loadedCount(), kFiles);
  EXPECT_EQ(downloads().loadedSize(), downloads().totalSize());
}

TEST_F(Downloader, AShortOutageCostsNoFile) {
  const std::string list = Names(20, [](const std::string& name) { return ServerRow(name); });
  std::atomic<bool> down = false;
  std::atomic<int> failures = 0;
  support::HttpServer server([&](const Request& request, Connection& to) {
    // Failures take turns: the first request during the outage hangs, the second gets a 503, the
    // third hangs again.
    if (down) return ++failures % 2 ? to.Hang() : to.Answer(503, "busy");
    to.Answer(200, request.target == "/filelist.txt" ? list : Content(request.target.substr(1)));
  });
  AutoLoadManager::files = {server.Address("")};
  TakeList();
  downloads().StartLoading();
  const float begin = engine::Clock::realTime();
  PlayUntil([&] {
    // The outage covers the first five seconds of loading. The list was taken before it, so only
    // files are affected.
    down = engine::Clock::realTime() < begin + 5;
    return !downloads().isLoading();
  });
  EXPECT_EQ(downloads().loadedCount(), 20);
}

/// Runs in a process of its own, which the next test kills.
TEST_F(Downloader, DISABLED_IsKilled) {
  // The fixture has opened stores in a folder of its own; this process must work in the folder of
  // the test that started it.
  FileSystem::CloseAll();
  Open(std::getenv("DOWNLOADS_FOLDER"));
  AutoLoadManager::files = {std::getenv("DOWNLOADS_SERVER")};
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
  // The clients write to this folder, so the test keeps its own stores closed until the last
  // client has ended.
  FileSystem::CloseAll();
  ::setenv("DOWNLOADS_FOLDER", folder.path().c_str(), 1);
  ::setenv("DOWNLOADS_SERVER", address.c_str(), 1);
  // A fixed seed gives the same sequence of random steps in each run, though the moments of the
  // kills still depend on timing.
  std::mt19937 random(5);
  int kills = 0;
  for (bool ended = false; !ended;) {
    // The client is this same test program, restricted to the disabled test. It finds the folder
    // and the server through the environment set above.
    std::string program = "/proc/self/exe", filter = "--gtest_filter=Downloader.DISABLED_IsKilled",
                all = "--gtest_also_run_disabled_tests", brief = "--gtest_brief=1";
    char* arguments[] = {program.data(), filter.data(), all.data(), brief.data(), nullptr};
    pid_t client;
    ASSERT_EQ(::posix_spawn(&client, program.c_str(), nullptr, nullptr, arguments, environ), 0);
    // The next 1 to 60 files may arrive; a client that has ended meanwhile has them all.
    const int enough = served + 1 + static_cast<int>(random() % 60);
    int status = 0;
    ASSERT_TRUE(support::Within(60, [&] {
      // With WNOHANG the call returns 0 while the client runs and its process number once it has
      // ended. It must not be called for that client again, so the branch below waits only after a
      // kill.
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
  // Guards against a run in which the client finished so soon that hardly anything was
  // interrupted.
  EXPECT_GT(kills, 2);
  // Each kill may cost up to 30 files that are fetched twice: after 4 kills at most 150 + 120 =
  // 270 requests are allowed.
  EXPECT_LE(served, kFiles + kills * 30);  // what was not yet in the saved list comes again
  Open(folder.path());
  for (int i = 0; i < kFiles; ++i) {
    const std::string name = "ui/panel_" + std::to_string(i);
    EXPECT_EQ(Stored(name), Content(name));
  }
}

TEST_F(Downloader, ListsTellWhatIsHereAndWhatMustCome) {
  struct Case {
    const char* name;
    std::string packaged, own;  // rows of the client's lists; "@" stands for the MD5 of the server's file
    // Whether the download store holds the file, and whether the manager must ask the server for
    // it.
    bool stored, needed;
  };
  const Case cases[] = {
      {"new", "", "", false, true},
      {"packaged", "@", "", false, false},
      {"packaged-older", "old", "", false, true},
      {"packaged-newer", "old,0,1.3.0", "", false, false},
      {"downloaded", "old", "@,3", true, false},
      {"downloaded-lost", "", "@,3", false, true},
      {"downloaded-older", "old,0,1.2.0", "@,3,1.1.9", true, true},  // the package is newer, but not as the server's
  };
  std::string server = "version:1.2.0\r\n", packaged = "version:1.2.0\n", own = "version:1.2.0\n";
  for (const Case& each : cases) {
    const std::string name = each.name, md5 = Md5Of(Content(name));
    // Turns "@,3" for "downloaded" into the name, the MD5 of the server's file and 3, separated by
    // commas. An empty text gives no row, so the file is missing from that list.
    const auto row = [&](std::string text) {
      if (text.starts_with("@")) text.replace(0, 1, md5);
      return text.empty() ? "" : name + "," + text + "\n";
    };
    packaged += row(each.packaged);
    own += row(each.own);
    // The bytes are the server's even for "downloaded-older", so that case is needed because of
    // the lists, not because the stored file differs.
    if (each.stored) FileSystem::PutData(FileSystem::GetHashCode(name), Content(name), EFileSysType::DOWNLOAD);
    server += ServerRow(name);
  }
  // Adds one row that is too short, one with a word where the size or priority should be a number,
  // and a second row for a name already listed. The carriage return after the version must not
  // disturb the reading either.
  server += "half,a row\nno,number,x,1\n" + ServerRow("new", 9);
  engine::ReplaceFile(folder / "pkglist.txt", packaged);
  engine::ReplaceFile(folder / "filelist.txt", own);
  support::HttpServer web([&](const Request&, Connection& to) { to.Answer(200, server); });
  AutoLoadManager::files = {web.Address("")};

  for (int time = 1; time <= 2; ++time) {  // a second list from the server changes nothing
    TakeList();
    int needed = 0;
    for (const Case& each : cases) {
      const auto item = downloads().GetFileItem(each.name);
      EXPECT_EQ(item->IsDone(), !each.needed) << each.name;
      needed += each.needed;
    }
    // Four of the seven cases are needed, and the malformed rows add nothing to that.
    EXPECT_EQ(downloads().GetNeedLoadCount(), needed);
    EXPECT_EQ(downloads().totalCount(), static_cast<int>(std::size(cases)) + 1);
    EXPECT_EQ(downloads().GetFileItem("new")->priority, 9);  // its last row counts
  }
}

TEST_F(Downloader, WhatHasComeCountsWithoutTheServerToo) {
  engine::ReplaceFile(folder / "pkglist.txt", "version:1.0.0\nhero,old,0\nroad,old,0\n");
  for (const char* name : {"hero", "road"}) {
    FileSystem::PutData(FileSystem::GetHashCode(name), "packaged", EFileSysType::ASSETBUNDLE);
  }
  support::HttpServer server([&](const Request& request, Connection& to) {
    // The server's list names "hero" alone, so "road" is never downloaded and must still be found
    // in the package.
    to.Answer(200, request.target == "/filelist.txt" ? "version:1.2.0\n" + ServerRow("hero") : Content("hero"));
  });
  AutoLoadManager::files = {server.Address("")};
  TakeList();
  LoadEverything();
  Restart();
  // Creating the manager is enough: without a list from the server it must learn from the folder
  // that the downloaded "hero" goes before the packaged one.
  downloads();
  EXPECT_EQ(FileSystem::GetFileSysType("hero"), EFileSysType::DOWNLOAD);
  EXPECT_EQ(FileSystem::GetFileSysType("road"), EFileSysType::ASSETBUNDLE);
}

TEST_F(Downloader, SomeAreInAHurry) {
  std::string list = "version:1.0.0\n";
  for (int i = 1; i <= 6; ++i) list += ServerRow("file" + std::to_string(i), i);
  support::HttpServer server([&](const Request& request, Connection& to) {
    to.Answer(200, request.target == "/filelist.txt" ? list : Content(request.target.substr(1)));
  });
  AutoLoadManager::files = {server.Address("")};
  std::string order;
  ClientEventManager::GetInstance().RegisterEvent(
      GEDownloadStartItem, [&](const ClientEvent& event) { order += event.GetParameter<std::string>(0).back(); });
  TakeList();
  downloads().AddPreloadAssets({"file4", "file5", "unknown"});
  std::string told;
  const auto load = [&](const std::string& name) {
    downloads().LoadAsync(
        name, [&, name](bool success) { told += name.back() + std::string(success ? "+" : "-"); }, 1, false);
  };
  for (const char* name : {"file6", "file3", "unknown"}) load(name);
  // A name that is in no list is answered within the call, and with success; the letter is the
  // last one of "unknown".
  EXPECT_EQ(told, "n+");
  // This takes away the hurry, not the answer: "file3" is loaded last, and its callback still adds
  // "3+" below.
  downloads().RemoveAsync("file3");
  engine::Network::reachability = engine::Network::Reachability::None;
  downloads().StartLoading();
  // Without a network these updates must neither load anything nor take the loading for finished.
  for (int i = 0; i < 10; ++i) downloads().UpdateFrame(0);
  EXPECT_FALSE(downloads().IsFinish());
  engine::Network::reachability = engine::Network::Reachability::MobileData;
  PlayUntil([&] { return !downloads().isLoading(); });
  EXPECT_EQ(downloads().progress(), 1);
  load("file1");
  // The file is already there, so its callback has run before LoadAsync returns.
  EXPECT_EQ(told, "n+6+3+1+");
  PlayUntil([&] { return order.size() == 6; });
  // First "file6", which was asked for, then the preloaded 4 and 5, then the rest by rising
  // priority: 1, 2, 3. The start events come late, hence the wait before this.
  EXPECT_EQ(order, "645123");
}

TEST_F(Downloader, FinishesWhatItHasBegun) {
  std::mutex mutex;  // guards the order
  std::string order;
  std::atomic<bool> open = false;
  support::HttpServer server([&](const Request& request, Connection& to) {
    const std::string name = request.target.substr(1);
    if (name == "filelist.txt") {
      const std::string later = ServerRow("later", 2) + ServerRow("now", 3) + ServerRow("missing", 4);
      return to.Answer(200, "version:1.0.0\n" + ServerRow("begun", 1) + later + ServerRow("other", 5));
    }
    int asked = 0;
    {
      const std::scoped_lock lock(mutex);
      order += name[0];
      // Counts this request too, so "missing" fails on its first seven requests and is served on
      // the eighth.
      asked = static_cast<int>(std::ranges::count(order, name[0]));
    }
    // Holds the files back until the test has placed its requests, so their order does not depend
    // on timing. The mutex is released before this, as hasBegun needs it meanwhile.
    support::Within(60, [&] { return open.load(); });
    if (name == "missing" && asked <= 7) return to.Answer(404, "");
    // The bytes for "other" never fit the MD5 in the list, as when a server has replaced a file
    // since.
    to.Answer(200, name == "other" ? "something else" : Content(name));
  });
  const auto hasBegun = [&] {
    const std::scoped_lock lock(mutex);
    return !order.empty();
  };
  AutoLoadManager::files = {server.Address("")};
  TakeList();
  downloads().StartLoading();
  PlayUntil(hasBegun);
  const BoolDelegate ignore = [](bool) {};
  for (const char* name : {"begun", "missing", "other", "now"}) downloads().LoadAsync(name, ignore, 1, true);
  downloads().RemoveAsync("begun");
  open = true;
  PlayUntil([] { return !downloads().isLoading(); });
  // What failed comes first of all that nobody waits for; what the server has replaced is not tried for ever.
  const std::string seven(7, 'm'), other(7, 'o');
  // "begun" is completed although its request was withdrawn. Then those in a hurry follow in the
  // order asked: "missing" and "other" fail seven times each, and "now" arrives. Of the rest,
  // "missing" goes before "later", and "other" gets seven more tries before loading ends.
  EXPECT_EQ(order, "b" + seven + other + "nml" + other);
}

TEST_F(Downloader, WaitersHearOfFailures) {
  const std::string list = "version:1.0.0\n" + ServerRow("gone") + ServerRow("other") + ServerRow("late");
  std::mutex mutex;  // guards what was asked
  std::vector<std::string> asked;
  std::atomic<bool> works = false;
  support::HttpServer server([&](const Request& request, Connection& to) {
    if (request.target.ends_with("filelist.txt")) return to.Answer(200, list);
    // Skips the three characters of "/a/" or "/b/" before the name.
    if (works) return to.Answer(200, Content(request.target.substr(3)));
    {
      const std::scoped_lock lock(mutex);
      asked.push_back(request.target);
    }
    to.Answer(404, "");
  });
  AutoLoadManager::files = {server.Address("/a"), server.Address("/b")};
  TakeList();
  std::vector<bool> told;
  const auto load = [&](const std::string& name) {
    downloads().LoadAsync(
        name, [&](bool success) { told.push_back(success); }, 1, false);
  };
  load("gone");
  PlayUntil([&] { return !told.empty(); });
  EXPECT_EQ(told, std::vector<bool>{false});
  // Stays locked to the end of the test. The server no longer needs the mutex once works is true;
  // a file request before that would block in the handler.
  const std::scoped_lock lock(mutex);
  // Seven tries in all: four at the first address, then three at the second, and only then does
  // the waiter hear of the failure.
  EXPECT_EQ(asked,
            (std::vector<std::string>{"/a/gone", "/a/gone", "/a/gone", "/a/gone", "/b/gone", "/b/gone", "/b/gone"}));

  // Whoever asks after the downloader was closed in the middle is answered, and so is who asked before.
  works = true;
  load("late");
  // One update lets the download begin, so that Close comes in the middle of it.
  downloads().UpdateFrame(0);
  downloads().Close();
  load("late");
  TakeList();
  PlayUntil([&] { return told.size() == 3; });
  // The first answer is the failure of "gone"; the other two belong to the requests before and
  // after Close.
  EXPECT_EQ(told, (std::vector<bool>{false, true, true}));

  // Without its store a file cannot be written: it is in no list, and nobody is told that it is there.
  FileSystem::Close(EFileSysType::DOWNLOAD);
  load("other");
  PlayUntil([&] { return told.size() == 4; });
  EXPECT_FALSE(told.back());
  EXPECT_FALSE(downloads().GetFileItem("other")->IsDone());
  EXPECT_FALSE(downloads().GetLocalFileItem("other"));
  EXPECT_TRUE(log.Has("FileSys put data failed."));
}

TEST_F(Downloader, TwoFilesAreNeverStoredAsOne) {
  // The stores know names by numbers of 32 bits.
  std::unordered_map<int, std::string> names;
  std::string first, second;
  // Tries names until two share a hash. If the hash spreads evenly over 32 bits, some tens of
  // thousands of names are usually enough. emplace keeps the earlier name, so first is the one
  // already in the map.
  for (int i = 0; second.empty(); ++i) {
    const std::string name = "ui/icon_" + std::to_string(i);
    const auto [other, isNew] = names.emplace(FileSystem::GetHashCode(name), name);
    if (!isNew) first = other->second, second = name;
  }
  support::HttpServer server(
      [](const Request& request, Connection& to) { to.Answer(200, Content(request.target.substr(1))); });
  AutoLoadManager::files = {server.Address("")};
  // Hands the list over directly, so the server here has nothing but files to serve.
  downloads().TakeList("version:1.0.0\n" + ServerRow(first) + ServerRow(second));
  std::string told;
  for (const std::string& name : {first, second}) {
    downloads().LoadAsync(
        name, [&](bool success) { told += success ? '+' : '-'; }, 1, true);
  }
  PlayUntil([&] { return told.size() == 2; });
  // The file that was asked for first gets the number; the other is refused rather than written
  // over it.
  EXPECT_TRUE(downloads().GetFileItem(first)->IsDone());
  EXPECT_FALSE(downloads().GetFileItem(second)->IsDone());
  EXPECT_EQ(Stored(first), Content(first));
  EXPECT_TRUE(log.Has(second + " cannot be stored next to " + first));
}

TEST_F(Downloader, DamagedArchivesComeAgain) {
  const std::string list = "version:1.0.0\n" + ServerRow("whole") + ServerRow("broken");
  support::HttpServer server([&](const Request& request, Connection& to) {
    to.Answer(200, request.target == "/filelist.txt" ? list : Content(request.target.substr(1)));
  });
  AutoLoadManager::files = {server.Address("")};
  TakeList();
  LoadEverything();
  // Replaces the stored bytes behind the manager's back, so its list still calls the file done.
  FileSystem::PutData(FileSystem::GetHashCode("broken"), "damaged", EFileSysType::DOWNLOAD);
  auto& broken = BundleBrokenManager::GetInstance();
  broken.AddBrokenBundle("broken");
  EXPECT_TRUE(log.Has("Not Start broken"));
  broken.Start();
  for (const char* name : {"whole", "broken", "broken", "unknown", "whole"}) broken.AddBrokenBundle(name);
  // "whole" was named twice and is intact, which is reported each time. "broken" was named twice
  // as well but is recorded once.
  EXPECT_EQ(log.Count("[BundleBrokenListener] Mistake DOWNLOAD whole"), 2);
  EXPECT_EQ(log.Count("[BundleBrokenListener] Broken DOWNLOAD broken"), 1);

  const std::string path = folder / "smallpkg_broken.txt";
  const int begin = engine::Clock::frame();
  // The record is written with a delay of at least 200 frames. The limit of 300 ends the loop if
  // it never appears, and the checks below then fail.
  while (!std::filesystem::exists(path) && engine::Clock::frame() < begin + 300) {
    Frames(1);
    broken.UpdateFrame(0);
  }
  EXPECT_GE(engine::Clock::frame(), begin + 200);
  // The record holds the MD5 the file should have, not that of the damaged bytes.
  EXPECT_EQ(engine::ReadFile(path), "broken," + Md5Of(Content("broken")) + "\n");

  Restart();
  TakeList();
  EXPECT_EQ(downloads().GetNeedLoadCount(), 1);
  EXPECT_FALSE(std::filesystem::exists(path));
  // The record was used up by the restart: the damaged file has left the saved list, so it alone
  // is needed again.
  EXPECT_EQ(engine::ReadFile(folder / "filelist.txt"), "version:1.0.0\nwhole," + Md5Of(Content("whole")) + ",3\n");
  LoadEverything();
  EXPECT_EQ(Stored("broken"), Content("broken"));
}

TEST_F(Downloader, FilesOfOlderClientsGoTheirOwnWay) {
  auto& versions = VersionManager::GetInstance();
  versions.resCompatibleOn = versions.clientVersion = 1;
  const std::string own = "version:2.0.0\n" + ServerRow("shared", 1, 2) + ServerRow("new", 1, 2);
  const std::string old = "version:1.0.0\n" + ServerRow("shared") + ServerRow("old");
  support::HttpServer server([&](const Request& request, Connection& to) {
    if (request.target == "/own/filelist.txt") return to.Answer(200, own);
    if (request.target == "/old/compatiblelist.txt") return to.Answer(200, old);
    // "/own/" and "/old/" are both five characters long; the folder decides whether version 2 or
    // version 1 is sent.
    to.Answer(200, Content(request.target.substr(5), request.target.starts_with("/own") ? 2 : 1));
  });
  AutoLoadManager::files = {server.Address("/own")};
  AutoLoadManager::olderFiles = {server.Address("/old")};
  const auto takeLists = [&] {
    bool taken = false;
    // The compatible list is taken first, and the client's own list is requested from its
    // callback.
    downloads().RequestCompatibleFileList([&] { downloads().RequestFileList([&] { taken = true; }); });
    PlayUntil([&] { return taken; });
  };
  bool present = false;
  takeLists();
  takeLists();  // as after a return to the login screen
  // Four rows name three files, as "shared" is in both lists, and taking the lists twice does not
  // count them twice.
  EXPECT_EQ(downloads().GetNeedLoadCount(), 3);
  downloads().LoadAsync(
      "shared", [&](bool success) { present = success; }, 1, false);
  PlayUntil([&] { return present; });
  LoadEverything();
  EXPECT_EQ(FileSystem::GetData("shared", EFileSysType::OLDRES), Content("shared"));
  EXPECT_EQ(FileSystem::GetData("old", EFileSysType::OLDRES), Content("old"));
  EXPECT_EQ(Stored("new"), Content("new", 2));
  // The older list wins for "shared": version 1 goes to the store for older files, and version 2
  // is never put in the download store.
  EXPECT_EQ(Stored("shared"), "nothing");
  EXPECT_EQ(FileSystem::GetFileSysType("shared"), EFileSysType::OLDRES);
  Restart();
  takeLists();
  EXPECT_EQ(downloads().GetNeedLoadCount(), 0);
}

TEST_F(Downloader, AFileThatMovesToOlderClientsMeanwhileComesAgain) {
  auto& versions = VersionManager::GetInstance();
  versions.resCompatibleOn = versions.clientVersion = 1;
  std::atomic<bool> hasMoved = false;
  support::HttpServer server([&](const Request& request, Connection& to) {
    if (request.target == "/hero") return to.Answer(200, Content("hero"));
    // The file is in exactly one list: before the move in filelist.txt, after it in
    // compatiblelist.txt.
    const bool isThere = hasMoved == (request.target == "/compatiblelist.txt");
    to.Answer(200, "version:1.0.0\n" + (isThere ? ServerRow("hero") : ""));
  });
  AutoLoadManager::files = AutoLoadManager::olderFiles = {server.Address("")};
  const auto takeLists = [&] {
    bool taken = false;
    downloads().RequestCompatibleFileList([&] { downloads().RequestFileList([&] { taken = true; }); });
    PlayUntil([&] { return taken; });
  };
  takeLists();
  bool present = false;
  downloads().LoadAsync(
      "hero", [&](bool success) { present = success; }, 1, false);
  {
    // Holds back the writing until the end of this block, so that new lists arrive while the file
    // is counted as loaded but is not stored.
    const auto pause = FileWriter::Pause();  // it has come, and is not written yet
    PlayUntil([] { return downloads().loadedCount() == 1; });
    TakeList();
    EXPECT_EQ(downloads().loadedSize(), downloads().totalSize());
    hasMoved = true;
    takeLists();
  }
  // The request was made before the move, and its callback must still be called once the file is
  // in its new store.
  PlayUntil([&] { return present; });
  EXPECT_TRUE(FileSystem::IsExists("hero", EFileSysType::OLDRES));
}

TEST_F(Downloader, AListIsFoundElsewhereThoughTheOtherOneIsInItsPlace) {
  auto& versions = VersionManager::GetInstance();
  versions.resCompatibleOn = versions.clientVersion = 1;
  support::HttpServer server([](const Request& request, Connection& to) {
    // The first address lacks filelist.txt but does have the compatible list, so each round has
    // one success there before its failure.
    request.target == "/a/filelist.txt" ? to.Answer(404, "") : to.Answer(200, "version:1.0.0\n");
  });
  AutoLoadManager::files = AutoLoadManager::olderFiles = {server.Address("/a"), server.Address("/b")};
  bool taken = false;
  for (int i = 1; i <= 5; ++i) {  // the player says "again" each time
    EXPECT_FALSE(taken);
    downloads().RequestCompatibleFileList([&] { downloads().RequestFileList([&] { taken = true; }); });
    // A round ends with success or with one more failure in the log. As taken must be false when
    // each round starts, the list has to come in the fifth, after four failures at the first
    // address; the successes in between must not reset that count.
    PlayUntil([&] { return taken || log.Count("url:" + server.Address("/a/filelist.txt")) == i; });
  }
  EXPECT_TRUE(taken);
}

TEST_F(Downloader, AnAnswerThatIsNoListCountsAsAFailure) {
  std::atomic<int> requests = 0;
  support::HttpServer server([&](const Request& request, Connection& to) {
    ++requests;
    request.target == "/b/filelist.txt" ? to.Answer(200, "version:1.0.0\n")
                                        : to.Answer(200, "<html>Log in, please</html>");
  });
  AutoLoadManager::files = {server.Address("/a"), server.Address("/b")};
  bool taken = false;
  for (int i = 1; i <= 4; ++i) {
    downloads().RequestFileList([&] { taken = true; });
    // The server answers 200 each time, so the failure can be recognised only by the content.
    // Waiting for the i-th log entry keeps the rounds apart.
    PlayUntil([&] { return log.Count("the answer is no file list") == i; });
    EXPECT_FALSE(taken);
  }
  TakeList();
  // Four refused answers from the first address and one list from the second.
  EXPECT_EQ(requests, 5);
}

}  // namespace
}  // namespace Game::Common
