/*
 * Tests saved settings, player preferences, script access to them and a counter that holds scene
 * objects. The fixture points the data and package paths at a temporary folder and supplies a
 * small language table as a script module. The stores behind the preferences are static, so the
 * tests reset or overwrite what they depend on, and the destructor puts the package path back.
 */
#include "common/events/common_counter.h"
#include "common/settings/player_prefs_ex.h"
#include "common/settings/player_prefses.h"
#include "engine/files/file.h"
#include "engine/files/protected_storage.h"
#include "engine/files/settings_store.h"
#include "platform/publisher.h"
#include "tests/support/interpreter.h"

namespace {

using engine::SettingsStore;
using Game::Playerprefes::PlayerPrefses;

class Settings : public support::Interpreter {
 protected:
  Settings() {
    engine::Application::SetDataPath(folder_.path());
    modules->texts["GameConfig/Data/ConfLanguage"] = R"(
      local rows = {}
      for i, code in ipairs {"cn", "tw", "en"} do rows[i] = {id = i, short_name = code} end
      rows.keys = {1, 2, 3}
      ConfLanguage = rows
      return rows)";
    engine::Application::packagePath = folder_ / "package";
    std::filesystem::create_directories(folder_ / "package/Config");
    engine::ReplaceFile(folder_ / "package/Config/lang.txt", "en");
  }
  ~Settings() override {
    PlayerPrefsEx::Reset();
    larkspire::Publisher::Reset();
    engine::Application::packagePath = package_;
  }

  support::TemporaryFolder folder_;
  // Initialised before the constructor body replaces the path, so it holds the earlier value for
  // the destructor.
  const std::string package_ = engine::Application::packagePath;
};

TEST_F(Settings, TheLanguageIsTheSavedOneOrTheDevicesOrThePackages) {
  struct Case {
    const char *saved, *device, *language;
  };
  // "fr" is not in the table, so that saved value is passed over and the device decides. zh_TW
  // gives cn but zh-TW gives tw; de_DE matches nothing, which leaves en from the package's
  // lang.txt.
  for (const Case& each : {Case{"", "zh_TW", "cn"}, Case{"", "zh-TW", "tw"}, Case{"en", "zh_TW", "en"},
                           Case{"fr", "zh_TW", "cn"}, Case{"fr", "de_DE", "en"}, Case{"", "", "en"}}) {
    PlayerPrefsEx::Reset();
    SettingsStore::DeleteAll();
    if (*each.saved) SettingsStore::SetText("Game.Language", each.saved);
    larkspire::Publisher::language = each.device;
    EXPECT_EQ(PlayerPrefsEx::language(), each.language) << each.saved << " " << each.device;
    // Unlike language(), this returns the saved text even when the table lacks it: "fr", where
    // language() says "cn".
    EXPECT_EQ(PlayerPrefsEx::GetDeviceLanguage(), *each.saved ? each.saved : each.language);
    SettingsStore::SetText("Game.Language", "other");
    EXPECT_EQ(PlayerPrefsEx::language(), each.language);  // settled for this run
  }
}

TEST_F(Settings, AnotherPlayerForgetsTheAccountBefore) {
  PlayerPrefses& prefs = PlayerPrefses::Instance();
  SettingsStore::SetText("USER_PASS", "old");
  EXPECT_EQ(prefs.UserPass(), "old");
  EXPECT_FALSE(SettingsStore::Has("USER_PASS"));  // it has moved into protected storage
  prefs.SetUserName("Ulm");
  prefs.SetUserPass("spoon");
  PlayerPrefses::SetIntValue("SERVER_ID", 7);
  // Setting the same name again must keep the password; a different one clears it, and SERVER_ID
  // with it.
  prefs.SetUserName("Ulm");
  EXPECT_EQ(prefs.UserPass(), "spoon");
  PlayerPrefses::SetStringValue("USER_PASS", "fork");  // as scripts may
  EXPECT_EQ(prefs.GetValue("USER_PASS"), "fork");
  EXPECT_FALSE(SettingsStore::Has("USER_PASS"));
  prefs.SetUserName("Tallow");
  EXPECT_EQ(prefs.UserPass(), "");
  EXPECT_EQ(PlayerPrefses::GetIntValue("SERVER_ID", 0), 0);
  prefs.SetUserPass("nuts");
  // The name must be on disk without an explicit save, or the old name would come back beside the
  // new password.
  SettingsStore::Open(folder_ / "settings");  // as after a kill
  EXPECT_EQ(prefs.UserName(), "Tallow") << "somebody else has the password";
}

TEST_F(Settings, ScriptsReadAndChangeThem) {
  // The integer 5 reads as true, and a nil default comes back as nil, not as an empty string.
  Run(R"(local prefs = Game.Playerprefes.PlayerPrefses.Instance
         assert(prefs.MusicOn == 1 and prefs.GraphicLevel == 0)
         prefs.MusicOn = 0
         Game.Playerprefes.PlayerPrefses.SetIntValue("answer", 5)
         assert(prefs.MusicOn == 0 and Game.Playerprefes.PlayerPrefses.GetBoolValue("answer", false))
         assert(prefs.GetStringValue("question", nil) == nil and prefs.GetStringValue("question", "") == "")
         PlayerPrefsEx.battleSpeed = 2)");
  EXPECT_EQ(engine::Clock::timeScale, 2);
  EXPECT_EQ(PlayerPrefsEx::battleSpeed(), 2);
}

TEST_F(Settings, ACounterKeepsAsManyObjectsAsItMay) {
  Game::Common::CommonCounter<int, engine::Ptr<engine::SceneObject>> counter;
  counter.SetMaxCount(2);
  std::vector<engine::Ptr<engine::SceneObject>> objects;
  for (int i = 0; i < 4; ++i) objects.emplace_back(&engine::Scene::Create("effect"));
  // The limit of 2 lets in objects 0 and 1. Object 2 is refused and is gone after the next frame.
  for (const auto& object : objects) counter.AddValue(1, object, true, true);
  EXPECT_EQ(counter.GetTypeCount(1), 2);
  EXPECT_EQ(counter.RemoveValue(1, objects[3]), 0);  // it was not taken
  // Object 0 is already held: with the last argument true the count stays 2; with false it is
  // entered again and passes the limit.
  EXPECT_EQ(counter.AddValue(1, objects[0], false, true), 2);
  EXPECT_EQ(counter.AddValue(1, objects[0], false, false), 3);
  Frames(1);
  EXPECT_TRUE(objects[1]);
  EXPECT_FALSE(objects[2]);
  // Object 0 is held twice, so at least one entry of it is left for Clear.
  counter.PopupValue(1);
  counter.Clear();
  Frames(1);
  EXPECT_FALSE(objects[0]);
  EXPECT_TRUE(counter.GetAllTypes().empty());
}

}  // namespace
