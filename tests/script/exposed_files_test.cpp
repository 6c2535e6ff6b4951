#include "engine/files/file.h"
#include "resources/http_request_2_string.h"
#include "tests/support/http_server.h"
#include "tests/support/interpreter.h"

/// What scripts do with files and requests.
namespace {

using ExposedFiles = support::Interpreter;

TEST_F(ExposedFiles, ScriptsChangeOnlyWhatLiesInTheDataFolder) {
  const support::TemporaryFolder folder;
  engine::Application::SetDataPath(folder / "data");
  engine::ReplaceFile(folder / "other", "x");
  std::filesystem::create_directory(folder / "kept");
  std::filesystem::create_directory_symlink(folder / "kept", folder / "data/link");
  state().PushString(folder.path());
  state().SetGlobal("folder");
  Run(R"(
    local data = folder .. "/data"
    assert(FileUtility.SafelyWriteFile(data .. "/a/b.txt", "text"))
    assert(FileUtility.GetFileSize(data .. "/a/b.txt") == 4 and #FileUtility.GetAllFiles(data) == 1)
    assert(#FileUtility.GetAllFiles(data, "*.png") == 0)
    assert(FileUtility.GetMD5("", true) == "D41D8CD98F00B204E9800998ECF8427E")
    FileUtility.CopyDirectory(data .. "/a", data .. "/copy")
    FileUtility.DeleteDirectory(data .. "/a")
    assert(#FileUtility.GetAllFiles(data) == 1 and FileUtility.GetExt("a.B") == "b")
    for _, outside in ipairs{"/", folder, folder .. "/kept", data .. "/../kept", data .. "/link/new", "kept"} do
      for _, change in ipairs{"DeleteDirectory", "ClearDirectory", "CreateDirectory", "DeleteFile"} do
        local done, why = pcall(FileUtility[change], outside)
        assert(not done and why:find("outside the data folder"), change .. outside)
      end
      assert(not pcall(FileUtility.SafelyWriteFile, outside .. "/new", "x"))
      assert(not pcall(FileUtility.CopyDirectory, data, outside))
    end
  )");
  EXPECT_EQ(engine::ReadFile(folder / "other"), "x");
  EXPECT_TRUE(std::filesystem::is_empty(folder / "kept"));
}

TEST_F(ExposedFiles, ScriptsAskForTexts) {
  support::HttpServer server([](const auto& request, auto& to) { to.Answer(200, request.target); });
  state().PushString(server.Address("/gm"));
  state().SetGlobal("address");
  Run(R"(
    request = HttpRequest2String()
    request:SetRequsetCallback(function(text) result = text end, function(message) result = "failed " .. message end)
    request:Download(address, {HttpRequest.HttpRequestParam("cmd", "add item")}, nil, nil)
    assert(not pcall(request.ReadFromStream, request))
  )");
  while (state().GetGlobal("result"), state().IsNil(-1)) Run("request:Update()");
  EXPECT_THAT(state().ToString(-1), testing::MatchesRegex("/gm\\?cmd=add%20item&time=[0-9]{18}"));
  Run("request = nil");
}

}  // namespace
