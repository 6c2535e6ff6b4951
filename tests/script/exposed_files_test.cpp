#include "engine/files/file.h"
#include "resources/web/http_request_2_string.h"
#include "startup/lua_ctrl.h"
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
    assert(FileUtility.GetMD5("no file") == "" and FileUtility.GetFileSize("none") == 0)
    FileUtility.CopyDirectory(data .. "/a", data .. "/copy")
    FileUtility.DeleteDirectory(data .. "/a")
    assert(#FileUtility.GetAllFiles(data) == 1 and FileUtility.GetExt("a.B") == "b")
    for _, outside in ipairs{"/", folder, folder .. "/kept", data .. "/../kept", data .. "/link/new", "kept"} do
      for _, change in ipairs{"DeleteDirectory", "ClearDirectory", "CreateDirectory", "DeleteFile"} do
        local done, why = pcall(FileUtility[change], outside)
        assert(not done and why:find("outside the data folder"), change .. outside)
      end
      assert(not FileUtility.SafelyWriteFile(outside .. "/new", "x"))
      assert(not pcall(FileUtility.CopyDirectory, data, outside))
    end
  )");
  EXPECT_EQ(engine::ReadFile(folder / "other"), "x");
  EXPECT_TRUE(std::filesystem::is_empty(folder / "kept"));
}

TEST_F(ExposedFiles, NothingThatTakesAPathLeadsElsewhere) {
  const support::TemporaryFolder folder;
  const std::string secret = "return 'secret' -- <>";
  engine::ReplaceFile(folder / "secret.lua", secret);
  std::filesystem::create_directories(folder / "data/AdsVideo");
  engine::Application::SetDataPath(folder / "data");
  script::LuaCtrl::RegisterClass();
  state().PushString(folder.path());
  state().SetGlobal("folder");
  Run(R"(
    file = folder .. "/secret.lua"
    function Hear(...) for _, part in ipairs{...} do heard = (heard or "") .. tostring(part) end end)");
  for (const char* way : {
           "Hear(FileUtility.GetFileSize(file))",
           "Hear(FileUtility.GetMD5(file))",
           "Hear(#FileUtility.GetAllFiles(folder))",
           "FileUtility.CopyDirectory(folder, folder .. '/data/copy')",
           "Hear(Game.Logic.Service.ServiceManager.instance:LoadXml(file))",
           "Game.Logic.Service.ServiceManager.instance:LoadXmlAsync(file, Hear)",
           "XmlInterface.DownloadXml('file://' .. file, Hear)",
           "Hear(package.searchpath('secret', folder .. '/?.lua'))",
           "Hear(package.searchpath('../../secret', folder .. '/data/?.lua', ''))",
           "package.path = folder .. '/?.lua'  Hear(require('secret'))",
           "package.searchpath = function() return file end  Hear(require('secret'))",
           "Engine.Application.packagePath = folder  Hear('changed')",
           "FileSystem.DATA_NAME = '../../secret'  Hear('changed')",
           "Game.Logic.Ads.AdsManager.GetInstance().videopath = folder  Hear('changed')",
           "assert(not LuaUtil.DeleteFile(file))",
       }) {
    SCOPED_TRACE(way);
    try {
      Run(way);
    } catch (const script::ScriptError&) {
    }
    Frames(3);
    Run("assert(not heard, heard)  heard = nil");
    EXPECT_EQ(engine::ReadFile(folder / "secret.lua"), secret);
  }
  EXPECT_FALSE(std::filesystem::exists(folder / "data/copy"));
}

TEST_F(ExposedFiles, ScriptsUseTheirOwnFilesAsEverywhere) {
  const support::TemporaryFolder folder;
  engine::Application::SetDataPath(folder.path());
  std::filesystem::create_directories(folder / "AdsVideo");
  Run(R"(
    local f = io.open("notes.txt", "w")  f:write("a\nb\n")  f:close()
    local lines = {}
    for line in io.lines("notes.txt") do lines[#lines + 1] = line end
    assert(table.concat(lines, ",") == "a,b")
    for number in io.lines("notes.txt", "L") do lines[#lines + 1] = number end
    assert(lines[4] == "b\n")

    local ads = Game.Logic.Ads.AdsManager.GetInstance()
    local names = { "old" }
    ads:getFiles(".", ".txt", names, false)
    assert(#names == 2 and names[1] == "old" and names[2] == "notes")
    ads:getFiles(".", ".txt", ads.AdsloadedList, false)
    assert(ads.AdsloadedList[1] == "notes")
    ads.videopath = "Films"
    assert(ads.videopath:match("/Films/$")))");
}

TEST_F(ExposedFiles, ScriptsAskForTexts) {
  support::HttpServer server([](const auto& request, auto& to) { to.Answer(200, request.target); });
  state().PushString(server.Address("/gm"));
  state().SetGlobal("address");
  Run(R"(
    request = HttpRequest2String()
    request:SetRequsetCallback(function(text) result = text end, function(message) result = "failed " .. message end)
    request:Download(address, {{name = "cmd", value = "add item"}}, nil, nil)
    assert(not pcall(request.ReadFromStream, request))
  )");
  support::Await([] { return Run("request:Update()"), state().GetGlobal("result"), !state().IsNil(-1); });
  EXPECT_THAT(state().ToString(-1), testing::MatchesRegex("/gm\\?cmd=add%20item&time=[0-9]{18}"));
  Run("request = nil");
}

}  // namespace
