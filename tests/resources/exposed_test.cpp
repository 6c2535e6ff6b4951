/*
 * Runs Lua scripts against the file stores, the version objects and the downloader. The fixture
 * points the data path at a temporary folder and hands that folder to the scripts as the global
 * root. Most checks are asserts inside the scripts; C++ code afterwards looks at what remains on
 * disk or in the shared UpdateManager.
 */
#include "resources/file_system.h"
#include "resources/updates/version_manager.h"
#include "startup/update_manager.h"
#include "tests/support/http_server.h"
#include "tests/support/interpreter.h"

/// What scripts do with stores, versions and downloads.
namespace {

using namespace Game::Common;

class ExposedResources : public support::Interpreter {
 protected:
  ExposedResources() {
    engine::Application::SetDataPath(folder.path());
    state().PushString(folder / "");
    state().SetGlobal("root");
  }
  // This body runs before the members are destroyed, so the stores are closed while their folder
  // still exists.
  ~ExposedResources() override { FileSystem::CloseAll(); }

  support::TemporaryFolder folder;
  support::LogCapture log;
};

// The raw literal leaves the escapes to Lua, so the value holds a zero byte and byte 255 and must
// survive both directions uncut. The relative "download/" is resolved against the data path. The
// root's parent and the root without its trailing slash must both raise a script error.
TEST_F(ExposedResources, ScriptsUseTheStores) {
  Run(R"(
    local kind = EFileSysType.DOWNLOAD
    assert(FileSystem.Init(root .. "download/", kind) == 0)
    local bytes = "\0\1binary\255"
    assert(FileSystem.PutData(FileSystem.GetHashCode("a/b"), bytes, kind) == 0 and FileSystem.Flush(kind) == 0)
    assert(FileSystem.PutData(1, nil, kind) == 1)
    assert(FileSystem.GetData("a/b", kind) == bytes and FileSystem.GetData("a/c", kind) == nil)
    assert(FileSystem.IsExists("a/b") and not FileSystem.IsExists("a/b", EFileSysType.SCRIPT))
    assert(FileSystem.GetFileSysType("a/b") == kind and FileSystem.GetFileSysType("a/c") == EFileSysType.INVALID)
    assert(FileSystem.GetFileList(kind)[1] == tostring(FileSystem.GetHashCode("a/b")))
    assert(FileSystem.DATA_NAME == "data" and FileSystem.FileSysType == EFileSysType.SCRIPT)
    FileSystem.CloseAll()
    FileSystem.DeleteFile("download/", kind)
    for _, outside in ipairs{"/", root .. "../", root:sub(1, -2)} do
      assert(not pcall(FileSystem.DeleteFile, outside, kind) and not pcall(FileSystem.Init, outside, kind))
    end
  )");
  // is_empty throws for a missing path, so the deletion has to empty the folder but leave it in
  // place.
  EXPECT_TRUE(std::filesystem::is_empty(folder / "download"));
}

// Parts compare as numbers: 1.10 beats 1.9.9 because 10 > 9, although as text it would sort lower.
// The missing third part reads as 0.
TEST_F(ExposedResources, ScriptsCompareAndSaveVersions) {
  Run(R"(
    local version = Game.Version.Parse("1.10")
    assert(version:CompareTo(Game.Version(1, 9, 9)) > 0 and version:ToString() == "1.10.0")
    version.build = 4
    local updates = Game.Logic.UpdateManager.GetInstance()
    updates:SaveVersionToSD(version)
    assert(updates:GetLocalVersion() == version and updates:IsSmallPkg())
    local versions = Game.Logic.VersionManager.GetInstance()
    versions:SetClientVersion(1)
    assert(versions.clientVersion == 1 and not versions:isCompatible())
    assert(not Game.Logic.UpdateConfDataManager.HasInstance())
  )");
}

TEST_F(ExposedResources, ScriptsDownloadAFileWithoutARecord) {
  support::HttpServer server([](const auto&, auto& to) { to.Answer(200, "new"); });
  state().PushString(server.Address());
  state().SetGlobal("address");
  Run(R"(
    local updates = Game.Logic.UpdateManager.GetInstance()
    updates:HttpDownLoadFile(address, "file", "", function() updates:ConfirmDownload() end, nil,
      function() updates.logText = "came" end, function(why) updates.logText = "failed: " .. why end))");
  UpdateManager& updates = UpdateManager::GetInstance();
  // The comma discards the result of OnUpdate, which has to run on each poll for the download to
  // advance; the text set by either final callback ends the wait.
  support::Await([&] { return updates.OnUpdate(), !updates.logText.empty(); });
  EXPECT_EQ(updates.logText, "came");
}

}  // namespace
