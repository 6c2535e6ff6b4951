/*
 * Version numbers are followed from their text form to the places that store them: the data
 * folder, the installed package and a Lua table that ties panels to versions. The fixture points
 * both folders at temporary ones, which tests fill file by file to see what is read, what is
 * remembered and what a missing or damaged file gives. The managers are single instances that
 * carry state from one call to the next, so the order of the checks within a test matters.
 */
#include "resources/updates/version.h"

#include <fstream>

#include "engine/files/file.h"
#include "resources/assets/res_loader.h"
#include "resources/tick_runner.h"
#include "resources/updates/update_conf_data_manager.h"
#include "resources/updates/version_manager.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "startup/update_manager.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

TEST(Version, ReadsOneToThreeNumbers) {
  // Missing parts are 0 and spaces around a number are dropped. An empty text and one with four
  // parts both give the default, 1.0.0.
  const std::pair<const char*, const char*> cases[] = {
      {"", "1.0.0"},         {"2", "2.0.0"},       {"2.5", "2.5.0"},
      {" 1.2.3\n", "1.2.3"}, {"1. 2 .3", "1.2.3"}, {"1.2.3.4", "1.0.0"},
  };
  for (const auto& [text, version] : cases) EXPECT_EQ(Version::Parse(text).ToString(), version) << text;
  // A failing Set must leave the old value whole, even if the first numbers could be read:
  // "7.1.99999999999" fails only at its third, which no int can hold.
  Version version(1, 2, 3);
  for (const char* text : {"7.x", "7.", ".", "7.1.99999999999", " ", "<html>"}) {
    EXPECT_ANY_THROW(version.Set(text)) << text;
  }
  EXPECT_EQ(version, Version(1, 2, 3));
  // Parts are compared as numbers: 10 is greater than 9, though as text it would sort before it.
  EXPECT_GT(Version(1, 10, 0).CompareTo(Version(1, 9, 9)), 0);
  // Subtracting these two would overflow an int and could turn the sign around.
  EXPECT_LT(Version(-2147483647, 0, 0).CompareTo(Version(2147483647, 0, 0)), 0);
  EXPECT_EQ(Version().CompareTo(Version(1, 0, 0)), 0);
}

class Versions : public support::World {
 protected:
  // The package path belongs to the whole process. The old one is kept here and put back by the
  // destructor, so later tests find the real package again.
  Versions() : package_(std::exchange(engine::Application::packagePath, folder_ / "package")) {
    engine::Application::SetDataPath(folder_ / "data");
    std::filesystem::create_directories(folder_ / "package/Config");
  }
  ~Versions() override { engine::Application::packagePath = package_; }
  void Package(const std::string& name, const std::string& text) {
    std::ofstream(folder_ / "package/Config/" + name) << text;
  }

  support::TemporaryFolder folder_;
  support::LogCapture log_;
  std::string package_;
};

TEST_F(Versions, OfDataAndPackage) {
  UpdateManager& manager = UpdateManager::GetInstance();
  // Without any files the versions are the default and the package type is 0.
  EXPECT_EQ(manager.GetLocalVersion(), Version());
  EXPECT_EQ(manager.GetPackageVersion(), Version());
  EXPECT_EQ(manager.GetPkgType(), 0);
  manager.SaveVersionToSD({1, 2, 3});
  manager.SaveCompatibleResVersionToSD({4, 5, 6});
  Package("version.txt", "7.8\n");
  Package("pkgtype.txt", " 2\n");
  EXPECT_EQ(engine::ReadFile(manager.GetVersionFilePath()), "1.2.3\n");
  EXPECT_EQ(manager.GetLocalVersion(), Version(1, 2, 3));
  EXPECT_EQ(manager.GetLocalResVersion(), Version(4, 5, 6));
  EXPECT_EQ(manager.GetPackageVersion(), Version(7, 8, 0));
  manager.GetPackageVersionStrAsync([](const auto&) {});
  // The answer arrives through TickRunner, so it has to be updated in every frame. What is cached
  // is the raw text, line break included.
  FramesUntil([&] { return TickRunner::GetInstance().Update(), manager.cachePackageVersionWebGL == "7.8\n"; });
  // The earlier 0 came from a missing file and was not remembered; the 2 is, so the change to 3
  // goes unnoticed.
  EXPECT_EQ(manager.GetPkgType(), 2);
  Package("pkgtype.txt", "3");
  EXPECT_EQ(manager.GetPkgType(), 2);  // asked once
  // A damaged file counts like a missing one, except that the log names it.
  std::ofstream(manager.GetVersionFilePath()) << "damaged";
  EXPECT_EQ(manager.GetLocalVersion(), Version());
  EXPECT_TRUE(log_.Has("version.txt is unreadable"));
}

TEST_F(Versions, OfOlderResources) {
  VersionManager& manager = VersionManager::GetInstance();
  // A missing file means 0, but one that holds no number throws instead of passing for 0.
  EXPECT_EQ(manager.GetCurrentPackageVersion(), 0);
  Package("compatibleversion.txt", " 12 \n");
  EXPECT_EQ(manager.GetCurrentPackageVersion(), 12);
  Package("compatibleversion.txt", "twelve");
  EXPECT_ANY_THROW(manager.GetCurrentPackageVersion());
  // With this client version the answer is no until resCompatibleOn is 1.
  manager.SetClientVersion(1);
  EXPECT_FALSE(manager.isCompatible());
  manager.resCompatibleOn = 1;
  EXPECT_TRUE(manager.isCompatible());
}

TEST_F(Versions, PackagedFilesAreReadByPathOrAddress) {
  Package("version.txt", "1.2.3");
  EXPECT_EQ(ResLoader::SyncReadBytesByPath(folder_ / "package/Config/version.txt"), "1.2.3");
  // An empty path and an archive address that leads nowhere both give no value, each with its own
  // message in the log, and neither throws.
  EXPECT_EQ(ResLoader::SyncReadBytesByPath(""), std::nullopt);
  EXPECT_EQ(ResLoader::SyncReadBytesByPath("jar:file:///missing.apk!/assets/x"), std::nullopt);
  EXPECT_TRUE(log_.Has("path is null"));
  EXPECT_TRUE(log_.Has("failed to load path》》jar:"));
}

TEST(UpdateConfData, SaysWhichPackageAPanelNeeds) {
  const support::TemporaryFolder folder;
  std::filesystem::create_directories(folder / "GameConfig/Data");
  // Rows 1 and 3 name the same panel, and the answer is 7 from row 3, which keys lists first. Row
  // 4 names a panel too, but its type is 3, so asking for "other" gives 0. By id only row 2, of
  // type 2, answers: row 3 exists and still gives 0.
  std::ofstream(folder / "GameConfig/Data/ConfUpdatePanel.lua") << R"(ConfUpdatePanel = {
    keys = {3, 1, 2, 4},
    [1] = {type = 1, param = "hero_panel", version = 2},
    [2] = {type = 2, version = 5},
    [3] = {type = 1, param = "hero_panel", version = 7},
    [4] = {type = 3, param = "other", version = 9},
  })";
  // The source must be in place before the manager is asked, as it reads the table through the
  // script state.
  script::ModuleSource::Use(std::make_unique<script::FolderModules>(folder.path()));
  script::LuaInstance::Instance().Init("");
  const UpdateConfDataManager& manager = UpdateConfDataManager::GetInstance();
  EXPECT_EQ(manager.GetVersionByPanelName("hero_panel"), 7);
  EXPECT_EQ(manager.GetVersionByPanelName("other"), 0);
  EXPECT_EQ(manager.GetVersionById(2), 5);
  EXPECT_EQ(manager.GetVersionById(3), 0);
  script::LuaInstance::Instance().Dispose();
}

}  // namespace
}  // namespace Game::Common
