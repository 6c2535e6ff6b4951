/*
 * Downloads files from a local HTTP server into the download store while the client is started
 * again and again, and checks that nothing is lost or fetched twice. The server answers with a
 * file list of names and MD5 sums or with the content of a file, which follows from its name, so
 * the stored bytes can be checked without keeping copies. AutoLoadManager::files is shared by all
 * tests and has to be set before Start() and emptied at the end.
 */
#include "client/game_framework.h"
#include "engine/files/digest.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/bundle_broken_manager.h"
#include "startup/installed_data.h"
#include "tests/support/client.h"
#include "tests/support/http_server.h"

namespace Game::Common {
namespace {

using Downloads = support::Client;

TEST_F(Downloads, GoOnWhileTheGameStartsAnew) {
  constexpr int kFiles = 40;
  // The name at the end keeps hero_3 and hero_13 apart, which otherwise have the same 50,000
  // digits.
  const auto content = [](const std::string& name) { return std::string(50'000, name.back()) + name; };
  std::string list = "version:1.0.0\n";
  for (int i = 0; i < kFiles; ++i) {
    const std::string name = "hero_" + std::to_string(i);
    list += name + "," + engine::LowerHex(engine::Md5(content(name))) + ",1,50000\n";
  }
  support::HttpServer server([&](const support::HttpServer::Request& request, support::HttpServer::Connection& to) {
    to.Answer(200, request.target == "/filelist.txt" ? list : content(request.target.substr(1)));
  });
  AutoLoadManager::files = {server.Address("")};
  scriptsMayFail = true;  // they are missing for a while
  Start();
  Run(R"(
    local loads = Game.Common.Load.AutoLoadManager.GetInstance()
    loads:RequestFileList(function() loads:StartLoading() end))");
  auto& loads = AutoLoadManager::GetInstance();
  FramesUntil([&] { return loads.isLoading(); });
  for (int part = 1; part <= 4; ++part) {
    if (part % 2 == 0) {
      std::filesystem::remove(folder / "script/package_mark");  // as damage leaves it: the scripts are copied anew
      InstalledData::BeginCopy();
    }
    // The restarts fall at different stages of the loading: when at most 32, 24, 16 and 8 of the
    // 40 files are still to come.
    FramesUntil([&] { return loads.GetNeedLoadCount() <= kFiles - kFiles * part / 5; });
    GameFramework::GetInstance().StartUp(true);  // closes the stores and opens them again
  }
  FramesUntil([&] { return loads.totalCount() == kFiles && !loads.isLoading(); });
  for (int i = 0; i < kFiles; ++i) {
    const std::string name = "hero_" + std::to_string(i);
    EXPECT_TRUE(FileSystem::GetData(name, EFileSysType::DOWNLOAD) == content(name)) << name;
  }
  // No download has tried to use the stores in the moment when a restart had them closed.
  EXPECT_FALSE(log.Has("FileSystem is not open"));
  AutoLoadManager::files = {};
}

TEST_F(Downloads, RepairEachArchiveOnce) {
  std::string list = "version:1.0.0\n";
  for (const std::string name : {"first", "second"})
    list += name + "," + engine::LowerHex(engine::Md5(name)) + ",1,9\n";
  support::HttpServer server([&](const support::HttpServer::Request& request, support::HttpServer::Connection& to) {
    to.Answer(200, request.target == "/filelist.txt" ? list : request.target.substr(1));
  });
  AutoLoadManager::files = {server.Address("")};
  Start();
  auto& loads = AutoLoadManager::GetInstance();
  // The list has to arrive before the count means anything, and the count is taken before loading
  // starts to lower it.
  const auto fetch = [&] {  // returns how many files were missing
    bool listed = false;
    loads.RequestFileList([&] { listed = true; });
    FramesUntil([&] { return listed; });
    const int missing = loads.GetNeedLoadCount();
    loads.StartLoading();
    FramesUntil([&] { return !loads.isLoading(); });
    return missing;
  };
  EXPECT_EQ(fetch(), 2);
  for (const char* name : {"first", "second"}) {
    FileSystem::PutData(FileSystem::GetHashCode(name), "damaged", EFileSysType::DOWNLOAD);
    BundleBrokenManager::GetInstance().AddBrokenBundle(name);
    GameFramework::GetInstance().StartUp(true);  // as on the way back to the login screen
    // One file and not two, also in the second round: the report about the first archive was used
    // up by its repair.
    EXPECT_EQ(fetch(), 1);
    EXPECT_EQ(FileSystem::GetData(name, EFileSysType::DOWNLOAD), name);
  }
  AutoLoadManager::files = {};
}

}  // namespace
}  // namespace Game::Common
