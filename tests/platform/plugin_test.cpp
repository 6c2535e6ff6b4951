/*
 * Checks how PluginTool copies files out of the package into the data folder, with two temporary
 * folders in these roles. The Thread functions work in the background and report to the scene
 * object whose name they are given, so the tests run frames until the Listener has heard
 * something. The direct copy answers with a bool instead.
 */
#include "engine/files/file.h"
#include "engine/scene/operations.h"
#include "platform/phone_plugin.h"
#include "platform/plugin_tool.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

/// Hears what the plug-in tells of its copies.
class Listener final : public engine::Component {
 public:
  void AndroidReadFileProgress(const std::string& text) { progress = text; }
  void AndroidReadFileSuccess(const std::string&) { done = true; }
  void AndroidReadFileError(const std::string& text) { error = text; }

  std::string progress, error;
  bool done = false;
};

class Plugin : public support::World {
 protected:
  Plugin() {
    engine::Application::SetDataPath(folder / "data");
    engine::Application::packagePath = folder / "package";
    std::filesystem::create_directories(folder / "package/script");
    engine::ReplaceFile(folder / "package/script/one", std::string(3'000'000, '1'));
    engine::ReplaceFile(folder / "package/script/two", "2");
    InstallPhonePlugin();
    EXPECT_TRUE(plugin.Init());
    // The reports name their target by text, so the methods have to be registered before a copy
    // starts.
    engine::Operations::Add<&Listener::AndroidReadFileProgress, &Listener::AndroidReadFileSuccess,
                            &Listener::AndroidReadFileError>();
  }
  ~Plugin() override { engine::Application::packagePath = package_; }

  support::TemporaryFolder folder;
  support::LogCapture log;
  PluginTool& plugin = PluginTool::SharedInstance();
  Listener& listener = engine::Scene::Create("listener").Add<Listener>();

 private:
  // Initialised before the constructor's body changes packagePath, so it holds the former value,
  // which the destructor puts back for later tests.
  const std::string package_ = engine::Application::packagePath;
};

TEST_F(Plugin, JoinsThePiecesOfALargeFile) {
  engine::ReplaceFile(folder / "package/script/spit.txt", "one\ntwo\n");
  plugin.ThreadCopySpitAssetFromPackageToSdcard("listener", "script", plugin.PersisitentDataPath(), "spit.txt", "data");
  FramesUntil([&] { return listener.done; });
  EXPECT_EQ(listener.progress, "1");
  // spit.txt names the pieces line by line, and they are joined in that order: 3,000,000 bytes and
  // then one more.
  EXPECT_EQ(engine::ReadFile(folder / "data/script/data"), std::string(3'000'000, '1') + "2");
}

TEST_F(Plugin, ReportsWhatItCannotCopy) {
  plugin.ThreadCopyAssetFromPackageToSdcard("listener", "script/three", plugin.PersisitentDataPath());
  FramesUntil([&] { return !listener.error.empty(); });
  // Without this the next wait would end at once on the old error.
  listener.error.clear();
  // A list with nothing but an empty line names no piece, and that must not be told as success.
  engine::ReplaceFile(folder / "package/script/none.txt", "\n");
  plugin.ThreadCopySpitAssetFromPackageToSdcard("listener", "script", plugin.PersisitentDataPath(), "none.txt", "data");
  FramesUntil([&] { return listener.done || !listener.error.empty(); });
  EXPECT_FALSE(listener.done);
  EXPECT_FALSE(plugin.CopyAssetFromPackageToSdcard("script/three", plugin.PersisitentDataPath()));
  // This path leads to a file that exists, so it is refused for leaving the package folder on the
  // way.
  EXPECT_FALSE(plugin.CopyAssetFromPackageToSdcard("../package/script/one", plugin.PersisitentDataPath() + "x"));
  EXPECT_TRUE(plugin.CopyAssetFromPackageToSdcard("script/two", plugin.PersisitentDataPath()));
  EXPECT_EQ(engine::ReadFile(folder / "data/script/two"), "2");
  EXPECT_THROW(plugin.InstallApk("/elsewhere/other.apk"), std::invalid_argument);
}

}  // namespace
}  // namespace Game::Common
