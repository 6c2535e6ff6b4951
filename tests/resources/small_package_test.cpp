/*
 * Covers a game installed without some of its resources: which ones are missing, how much is left
 * to load, which ones were used and what analytics hear of the waiting. The fixture writes a local
 * list with one entry and hands AutoLoadManager a fuller one, and the difference between the two
 * is what most questions are about. Scripts ask through the Lua bindings, so those are tested
 * along with the C++ classes behind them.
 */
#include "engine/files/file.h"
#include "platform/publisher.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/download_trace.h"
#include "resources/downloads/small_apk_res_log.h"
#include "resources/downloads/small_pkg_res_config.h"
#include "resources/file_system_path.h"
#include "tests/support/interpreter.h"

/// What is asked about a package that lacks a part of the game.
namespace Game::Common {
namespace {

class SmallPackage : public support::Interpreter {
 protected:
  SmallPackage() {
    engine::Application::SetDataPath(folder.path());
    FileSystemPath::InitPath(folder / "", EPkgType::Small);
    engine::ReplaceFile(folder / "pkglist.txt", "version:1.0.0\nui/here,old\n");
    // Of the three entries only "ui/here" is in the local list with the same checksum, "old". The
    // other two are missing, and their sizes 1000 and 24 add up to the 1024 that the script
    // expects.
    AutoLoadManager::GetInstance().TakeList("version:1.0.0\nui/far,x,1,1000\nui/here,old,1,500\nfonts,x,1,24\n");
  }

  support::TemporaryFolder folder;
};

TEST_F(SmallPackage, ScriptsAskWhatIsMissing) {
  modules->texts["GameConfig/Data/ConfModel"] = R"(ConfModel = {[7] = {model_path = "Hero", model_name = "Knight"}})";
  // Names are compared without regard to case or extension, so "UI/Here.prefab" finds "ui/here". A
  // name in neither list counts as present with nothing to load, and an unknown model gives an
  // empty path. Loading something that is present reports success before LoadAsync returns. A
  // saved list must read back with its checksums, while a path outside the data folder makes both
  // Load and Save raise an error.
  Run(R"(
    assert(DownUtils.CheckIsInPack("UI/Here.prefab") and DownUtils.IsPreLoaded("ui/here"))
    assert(not DownUtils.CheckIsInPack("ui/far") and not DownUtils.IsPreLoaded("ui/far"))
    assert(DownUtils.CheckIsInPack("unknown") and DownUtils.CacelNeedLoadSize("unknown") == 0)
    assert(DownUtils.GetAvatarModelPath(7) == "Hero/Prefab/Knight" and DownUtils.GetAvatarModelPath(8) == "")

    local loads = Game.Common.Load.AutoLoadManager.GetInstance()
    local far = loads:GetFileItem("ui/far")
    assert(far.size == 1000 and far.status == LoaderStatus.Waiting and not far:IsDone())
    assert(loads.localFileList.count == 1 and loads.totalCount == 3 and loads:GetNeedLoadSize() == 1024)
    local present
    loads:LoadAsync("ui/here", function(success) present = success end, 1, false)
    assert(present)
    loads.localFileList:Save("copy.txt", true)
    local copy = Game.Common.Load.FileList()
    copy:Load("copy.txt", EFileListType.Client, false)
    assert(copy:Exist("ui/here") and copy:GetFileItem("ui/here").crc == "old")
    for _, call in ipairs{copy.Load, copy.Save} do assert(not pcall(call, copy, "/etc/hostname", 0, false)) end
    loads:AddLoadedFileItem(nil)
    local broken = Game.Common.Load.BundleBrokenManager
    assert(broken.GetBrokenFilePath(EFileSysType.DOWNLOAD) and not broken.LoadBrokenFileList(EFileSysType.DOWNLOAD))
    assert(not broken.GetBrokenFilePath(EFileSysType.SCRIPT) and not Game.Common.Load.BrokenFileList():GetMd5("a"))
  )");
}

TEST_F(SmallPackage, IsListedByAScript) {
  // Two entries remain, those with priority 0 and -1 and a path. Dropped are the one with priority
  // 1, the plain string, the empty path and the sixth, which the count promises but the table
  // lacks.
  modules->texts["Config/Pkg"] = R"(ConfPkgResAndroid = {count = 6,
    {id = 1, priority = 0, path = "UI/a.b.prefab", type = 1}, {id = 2, priority = 1, path = "late"}, "nothing",
    {id = 4, priority = -1, path = ".hidden"}, {id = 5, priority = 0, path = ""}})";
  SmallPkgResConfig config;
  config.Init("Config/Pkg");
  // Initialising again must not list everything twice.
  config.Init("Config/Pkg");
  ASSERT_EQ(config.dataList().size(), 2u);
  // The name is cut at its first dot, so "a.b.prefab" becomes "a"; a dot that begins the name, as
  // in ".hidden", cuts nothing.
  EXPECT_EQ(config.dataList()[0].path, "UI/a");
  EXPECT_EQ(config.dataList()[0].pathType, EPkgResPathType::File);
  EXPECT_EQ(config.dataList()[1].path, ".hidden");
  // Reading the table has to leave the Lua stack as it found it, or each call would make it grow.
  EXPECT_EQ(state().GetTop(), 0);
}

TEST_F(SmallPackage, RecordsWhatWasUsed) {
  // A resource used twice is listed once within its type, in the order of first use. The same name
  // under another type is an entry of its own.
  for (const char* url : {"a", "b", "a"}) SmallApkResLogController::GetInstance().AddSmallApkResLog("ui", url);
  SmallApkResLogController::GetInstance().AddSmallApkResLog("scene", "a");
  SmallApkResLogManager::GetInstance().Save();
  EXPECT_EQ(engine::ReadFile(folder / "SmallApkLogRes.txt"),
            R"({"logList":[{"resType":"ui","resList":["a","b"]},{"resType":"scene","resList":["a"]}]})");
}

TEST_F(SmallPackage, AnalyticsHearOfWaits) {
  // Requests from earlier tests would otherwise shift the indexes used below.
  larkspire::Publisher::Reset();
  // Sizes are given in bytes and reported divided by 1024: 1536 becomes 1.5.
  Trace(DownLoadTraceEvent::DownLoadTraceDataEventStart,
        core::ToValue(DownLoadTraceDataStart::Of(DownLoadTraceEvent::TypeUI, "shop", 1536)));
  // The 0 after the size must give a speed of 0 rather than a division that JSON can't express.
  // The two flags are reported as the numbers 1 and 0.
  Trace(DownLoadTraceEvent::DownLoadTraceDataEventEnd,
        core::ToValue(DownLoadTraceDataEnd::Of("scene", "town", 2048, 0, true, false)));
  const auto traces = larkspire::Publisher::requests();
  EXPECT_EQ(traces[0].name + traces[0].content, R"(download_res_start{"resType":"ui","resName":"shop","size":1.5})");
  EXPECT_THAT(traces[1].content, testing::HasSubstr(R"("speed":0)"));
  EXPECT_THAT(traces[1].content, testing::HasSubstr(R"("state":1,"tryCount":1,"cancelDownLoad":0)"));
}

}  // namespace
}  // namespace Game::Common
