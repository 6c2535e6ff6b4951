/*
 * Builds a package from a small game written to a temporary folder, then opens its stores and runs
 * a script out of them. Before that, bad targets and bad input are tried, and they must leave the
 * earlier package as it was. The file stores, the module source and the Lua state are shared by
 * the whole process, so they are set up in that order and closed at the end. A second test only
 * checks that the sample game's package has its files.
 */
#include <fstream>

#include "common/log/game_debug_log.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "resources/file_system.h"
#include "resources/file_system_path.h"
#include "resources/package_builder.h"
#include "script/host/call.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

TEST(Package, ScriptsRunFromTheStoreThatWasBuiltFromTheirTexts) {
  const support::TemporaryFolder folder;
  const auto write = [&](const std::string& name, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(folder / name).parent_path());
    std::ofstream(folder / name) << text;
  };
  write("game/Config/version.txt", "1.2\n");
  // The number 42 can reach "answer" only if both scripts are found in the store, as one requires
  // the other.
  write("game/script/GameStart.lua", "answer = require('State/StateLogin')");
  write("game/script/State/StateLogin.lua", "return 42");
  write("game/assetbundle/ui/panel/login", "an archive");
  // Left in the target on purpose: a build replaces the whole folder rather than adding to it.
  write("package/old", "from an older build");
  BuildPackage(folder / "game", folder / "package");

  // The version is written out in three numbers here, while the copied version.txt keeps its text
  // "1.2" unchanged. Each bundle line starts with the name and the MD5 of its content in lower
  // case.
  EXPECT_EQ(engine::ReadFile(folder / "package/pkglist.txt"),
            "version:1.2.0\nui/panel/login," + engine::LowerHex(engine::Md5("an archive")) + ",0\n");
  EXPECT_EQ(engine::ReadFile(folder / "package/Config/version.txt"), "1.2\n");
  EXPECT_FALSE(std::filesystem::exists(folder / "package/old"));

  EXPECT_THROW(BuildPackage(folder / "game", folder.path()), std::invalid_argument);  // would delete the texts
  // The target may be neither the source package itself nor a folder that contains it.
  for (const std::string& above : {folder / "package", folder.path()}) {              // the same with what is packed
    EXPECT_THROW(BuildSmallPackage(folder / "package", above, nullptr), std::invalid_argument);
  }
  // "1.2a" is no version, so the build fails before the finished package is replaced.
  write("game/Config/version.txt", "1.2a\n");
  EXPECT_THROW(BuildPackage(folder / "game", folder / "package"), std::runtime_error);  // which names the file
  write("game/script/Broken.lua", "return {\n1 2}");
  EXPECT_THROW(BuildPackage(folder / "game", folder / "package"), std::runtime_error);

  // The package from before is still there, and nothing else.
  EXPECT_FALSE(std::filesystem::exists(folder / "package.unfinished"));
  // The failed builds came after the good one, so what is copied and opened from here on also
  // proves that they left it whole.
  std::filesystem::copy(folder / "package", folder / "data", std::filesystem::copy_options::recursive);
  FileSystemPath::InitPath(folder / "data/", EPkgType::Full);
  EXPECT_EQ(FileSystem::Init(FileSystemPath::scriptPath, EFileSysType::SCRIPT), 0);
  EXPECT_EQ(FileSystem::Init(FileSystemPath::assetBundlePath, EFileSysType::ASSETBUNDLE), 0);
  EXPECT_EQ(FileSystem::GetData("ui/panel/login", EFileSysType::ASSETBUNDLE), "an archive");

  // Modules now come from the script store, which therefore has to be open before the first
  // Require.
  script::ModuleSource::Use(std::make_unique<script::StoreModules>());
  script::LuaInstance::Instance().Init("");
  script::RunningState()->Require("GameStart");
  // GetGlobal pushes the value onto the Lua stack, where index -1 is the top.
  script::RunningState()->GetGlobal("answer");
  EXPECT_EQ(script::RunningState()->ToInteger(-1), 42);
  // Later tests in this process start their own state and stores.
  script::LuaInstance::Instance().Dispose();
  FileSystem::CloseAll();
}

/// What ./run and the other tests start from.
TEST(Package, OfTheSampleGameIsBuilt) {
  const std::string& package = engine::Application::packagePath;
  for (const char* file : {"script/data", "script/index", "script/fragment", "assetbundle/data", "assetbundle/index",
                           "assetbundle/fragment", "pkglist.txt", "Config/version.txt", "Config/pkgtype.txt"}) {
    EXPECT_TRUE(std::filesystem::exists(package + "/" + file)) << file;
  }
}

}  // namespace
}  // namespace Game::Common
