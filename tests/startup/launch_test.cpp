/*
 * Starts the game as a player would, against a local HTTP server, and checks which screen, notice,
 * version and scripts come of it. A test sets what the server offers, opens the start scene, lets
 * frames run until a panel shows, and reads its labels. The package is a linked copy whose
 * configuration a test may rewrite, while the data folder outlives a restart within one test.
 * Offers are shared between the test and the server's handler, so both take the same lock. An
 * offer must be made before the request that should meet it.
 */
#include <zip.h>

#include "assets/packaged.h"
#include "client/game_start.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/graphics/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/root.h"
#include "resources/file_system.h"
#include "resources/package_builder.h"
#include "script/host/lua_instance.h"
#include "startup/service_manager.h"
#include "startup/update_manager.h"
#include "tests/support/client.h"
#include "tests/support/http_server.h"
#include "tests/support/player.h"
#include "ui/adapt_controller.h"
#include "world/camera/tp_camera.h"

namespace Game::Common {
namespace {

using engine::SceneObject;

/// A player's start, from the first picture on, with servers that offer what the test says.
class Launch : public support::Client {
 protected:
  // The folder is made beside the package because hard links cannot cross file systems. They make
  // the copy cheap, but a linked file is the same file as the original, so writing into it in
  // place would change the package for other tests too.
  Launch() : package_(std::filesystem::path(engine::Application::packagePath).parent_path()) {
    const auto links = std::filesystem::copy_options::create_hard_links | std::filesystem::copy_options::recursive;
    std::filesystem::copy(engine::Application::packagePath, package_ / "files", links);
    engine::Application::packagePath = package_ / "files";
    engine::Screen::SetResolution(1280, 720, false);
    GameStart::onConfigured = GameStart::StartGame;
    // By default both lists name 1.0.0, which counts as nothing newer. The archive new.zip is
    // named but not offered, so a request for it would get 404.
    Offer("serverlist.xml", List(""));
    Offer("filelist.txt", "version:1.0.0\n");
    Offer("update.txt", "version = 1.0.0\nfile = new.zip\n");
    std::string config = "<ServerListConfig>";
    // The three entries lead to the same list, so it does not matter which of them is asked.
    for (const char* name : {"ServerListListUrl", "ServerListNormalUrl", "ServerListIpUrl"}) {
      config += "<" + std::string(name) + ">" + server_.Address("/serverlist.xml") + "</" + name + ">";
    }
    engine::ReplaceFile(package_ / "files/Config/ServerListConfig.xml", config + "</ServerListConfig>");
  }
  // A test may leave a function here that refers to its own local variables, and those are gone by
  // now.
  ~Launch() override { engine::Application::browser = nullptr; }

  // The attributes land inside the opening tag, so they must be written as XML, with quotes that
  // do not end the C++ string. With an empty argument the list is a plain one with a single
  // server.
  std::string List(const std::string& attributes) const {
    return "<server_list resourceurl='" + server_.Address("/res") + "' updateserver='" + server_.Address() + "' " +
           attributes +
           "><server_set><page id='1'><server name='Lantern Bay' srv_id='7' state='1'/></page></server_set>" +
           "</server_list>";
  }
  /// What the servers answer behind an address that ends with this name.
  void Offer(const std::string& name, const std::string& content) {
    const std::scoped_lock lock(mutex_);
    offers_[name] = content;
  }
  // The server keeps running and answers 404 from here on, so the game meets refusals and not a
  // dead connection.
  void OfferNothing() {
    const std::scoped_lock lock(mutex_);
    offers_.clear();
  }
  /// An update with a newer first script.
  void OfferUpdate(const std::string& md5 = "") {
    // The line put in front sets a global before the packaged script runs as usual. A later
    // assert(newer) thus proves that the script of the update was the one loaded.
    OfferUpdate(Archive("GameStart", "newer = true\n" + Packaged("GameStart")), md5);
  }
  // Gives the bytes of a zip with one entry, named by the decimal hash code of the script and not
  // by its path. The file on disk is only a stopover and is written over by the next call.
  std::string Archive(const std::string& name, const std::string& script) {
    const std::string path = folder / "offer.zip";
    zip_t* const archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    // The buffer is borrowed, not copied, and libzip reads it in zip_close. The script must
    // therefore live until then, and the file can be read back only afterwards.
    zip_file_add(archive, std::to_string(FileSystem::GetHashCode(name)).c_str(),
                 zip_source_buffer(archive, script.data(), script.size(), 0), 0);
    zip_close(archive);
    return engine::ReadFile(path).value();
  }
  // An empty md5 means the true digest of the archive; another value is sent as it stands, which
  // lets a test offer a wrong one. Mind the overloads: a single string is the digest, while the
  // first of two strings is the archive.
  void OfferUpdate(const std::string& archive, const std::string& md5) {
    Offer("new.zip", archive);
    Offer("update.txt", "version = 1.0.1\nfile = new.zip\nmd5 = " +
                            (md5.empty() ? engine::LowerHex(engine::Md5(archive)) : md5) + "\n");
  }
  static std::string Packaged(const std::string& script) {
    return engine::ReadFile(std::string(GAME_FOLDER) + "/script/" + script + ".lua").value();
  }

  static void Begin() { OpenStartScene(); }
  /// Ends the program and begins anew, with the same data.
  void Restart() {
    // The order matters: the program quits while its singletons still exist, and the scene is
    // emptied before the new start fills it. Pointers to panels or singletons taken before this
    // call must not be used after it.
    engine::Application::Quit();
    Singletons::DestroyAll();
    engine::Scene::Clear();
    Begin();
  }
  // Gives null without a root, without such a panel and for a panel that is switched off. Tests
  // can therefore ask at any frame, and cannot tell a hidden panel from one that was not made.
  static SceneObject* Panel(const std::string& name) {
    engine::UI::Root* const root = engine::UI::Root::current();
    engine::Transform* const panel = root ? root->transform().Find(name) : nullptr;
    return panel && panel->object().active() ? &panel->object() : nullptr;
  }
  // Gives an empty text while the panel or the label is not there, so it can be polled from the
  // first frame on. An object that is found must carry a Label.
  static std::string Text(const std::string& panel, const std::string& label) {
    SceneObject* const shown = Panel(panel);
    engine::Transform* const found = shown ? shown->transform().Find(label) : nullptr;
    return found ? found->object().Get<engine::UI::Label>()->text() : "";
  }
  void Click(const std::string& panel, const std::string& button) {
    // The button's place in the world goes through the camera of the interface to a point on the
    // screen, where the click is made as a real one. Panel and button must be there already.
    const engine::Vector3 at = Panel(panel)->transform().Find(button)->position();
    const auto* const eye = engine::UI::Root::current()->object().GetBelow<engine::Camera>(false);
    const engine::Vector3 point = eye->WorldToScreen(at);
    if (!player_) player_.emplace();  // until then nothing is drawn
    player_->Click(point.x, point.y);
    Frames(4);
  }
  /// What the login screen says below, once it is there.
  std::string Notice() {
    // Every test that reads the notice also checks here that the panels of the earlier steps are
    // gone.
    FramesUntil([] { return Panel("login_panel") != nullptr; });
    Frames(2);
    EXPECT_FALSE(Panel("startup_panel"));
    EXPECT_FALSE(Panel("update_panel"));
    return Text("login_panel", "window/notice");
  }

 private:
  const support::TemporaryFolder package_;
  std::mutex mutex_;  // guards offers_
  std::map<std::string, std::string> offers_;
  // The query and the folders are cut off, so "/res/a/filelist.txt?t=1" is looked up as
  // "filelist.txt", and files of one name in different folders get one answer. The server is
  // declared after the lock and the map because members are destroyed in reverse order, and its
  // handler uses both.
  support::HttpServer server_{[this](const auto& request, auto& to) {
    const std::string path = request.target.substr(0, request.target.find('?'));
    const std::scoped_lock lock(mutex_);
    const auto found = offers_.find(path.substr(path.rfind('/') + 1));
    found == offers_.end() ? to.Answer(404, "") : to.Answer(200, found->second);
  }};
  std::optional<support::Player> player_;
};

// Compares tangents of half the view's width. With 19 degrees for half the height, a window of
// 1280 by 720 shows tan(19°) * 16/9, about 0.612. At 540 by 960 the width is 0.5625 of the height,
// so half the height must exceed about 47 degrees to show as much.
TEST_F(Launch, ShowsTheWholeWidthOfTheRoadInUprightWindows) {
  engine::Screen::SetResolution(540, 960, false);
  Begin();
  Notice();
  const engine::Camera& eye = *TPCamera::GetInstance().mainCamera;
  const float up = std::tan(eye.fieldOfView / 2 * engine::kDegreesToRadians);
  EXPECT_GT(up * 540 / 960, std::tan(19 * engine::kDegreesToRadians) * 1280 / 720);
  engine::Screen::SetResolution(1280, 720, false);
  Adapt::AdaptController::GetInstance().InitAdapt();  // the bars are everybody's
}

TEST_F(Launch, UnpacksTheGameOnceAndEndsOnTheLoginScreen) {
  Begin();
  FramesUntil([] { return Text("startup_panel", "tips").starts_with("Unpacking"); });
  EXPECT_EQ(Notice(), "Version 1.0.0");
  EXPECT_EQ(Text("login_panel", "window/server"), "Lantern Bay");
  // Had the second start unpacked again, it would have written this file anew and changed its
  // time.
  const auto unpacked = std::filesystem::last_write_time(folder / "script/data");
  Restart();
  EXPECT_EQ(Notice(), "Version 1.0.0");
  EXPECT_EQ(std::filesystem::last_write_time(folder / "script/data"), unpacked);
  Click("login_panel", "window/start");
  EXPECT_FALSE(Panel("login_panel"));
  Run("assert(StateMain.active)");
}

// Each round removes the files from one position to the end, as if unpacking had stopped there.
// Round 0 takes away all ten and round 9 only the last mark. Since remove must succeed, each round
// also proves that the start before it had restored the files, so their order here must follow the
// order of writing.
TEST_F(Launch, UnpacksAgainWhatWasCutOff) {
  const std::string files[] = {
      "script/index",        "script/fragment",         "assetbundle/index", "assetbundle/fragment",
      "script/data",         "assetbundle/data",        "pkglist.txt",       "version.txt",
      "script/package_mark", "assetbundle/package_mark"};  // as they are written
  Begin();
  for (std::size_t written = 0; written < std::size(files); ++written) {
    EXPECT_EQ(Notice(), "Version 1.0.0");
    for (std::size_t i = written; i < std::size(files); ++i) EXPECT_TRUE(std::filesystem::remove(folder / files[i]));
    Restart();
  }
  EXPECT_EQ(Notice(), "Version 1.0.0");
}

TEST_F(Launch, InstallsAnUpdateAndKeepsIt) {
  // A piece of another download lies in the folder beforehand. It has to be gone after the update,
  // together with the archive just installed.
  std::filesystem::create_directory(folder / "update");
  engine::ReplaceFile(folder / "update/older.zip", "the part that came");
  OfferUpdate();
  Begin();
  EXPECT_EQ(Notice(), "Version 1.0.1");
  Run("assert(newer)");
  EXPECT_TRUE(std::filesystem::is_empty(folder / "update"));
  OfferNothing();
  Restart();
  EXPECT_EQ(Notice(), "No connection. You play with what is here.");
  Run("assert(newer)");
  EXPECT_EQ(UpdateManager::GetInstance().GetLocalVersion().ToString(), "1.0.1");
}

TEST_F(Launch, KeepsAnUpdateWhoseFirstStartWasInterrupted) {
  OfferUpdate();
  Begin();
  // Restarts in the narrow time after the trial file has more than 32 characters and before the
  // login screen appears. While the file does not exist yet it counts as empty.
  FramesUntil(
      [] { return engine::ReadFile(engine::Application::dataPath() + "/update_trial").value_or("").size() > 32; });
  EXPECT_FALSE(Panel("login_panel"));
  Restart();
  EXPECT_EQ(Notice(), "Version 1.0.1");
  Run("assert(newer)");
}

// Three ways to fail follow one another on the same data: a digest that does not fit, an archive
// that is none, and an archive that the server does not have.
TEST_F(Launch, PlaysTheOldVersionWhenAnUpdateFails) {
  constexpr const char* kFailed = "The update did not come. You play version 1.0.0.";
  OfferUpdate("0123456789abcdef0123456789abcdef");
  Begin();
  EXPECT_EQ(Notice(), kFailed);
  // The digest belongs to these ten bytes, so the download passes and only the unpacking fails.
  // That is why the notice differs and the file stays.
  OfferUpdate("no archive", "");
  Restart();
  EXPECT_EQ(Notice(), "There may be too little room for the update. You play version 1.0.0.");
  EXPECT_EQ(engine::ReadFile(folder / "update/new.zip"), "no archive");  // need not come again
  Offer("update.txt", "version = 1.0.1\nfile = missing.zip\n");
  Restart();
  EXPECT_EQ(Notice(), kFailed);
  Run("assert(not newer)");
}

/// Whatever an update breaks, its player is back on the login screen at the latest with the fourth start, and the next
/// update comes.
TEST_F(Launch, PlaysThePackagesScriptsWhenThoseOfAnUpdateFail) {
  constexpr const char* kRefused = "The update did not come. You play version 1.0.0.";
  struct Case {
    const char *script, *text;
    std::vector<std::string> notices;  // of one start after the other; empty where the login screen does not come
  };
  // An unclosed table cannot even be loaded, while error() fails when the script runs. The last
  // case takes longest: the first start reaches the login screen with 1.0.1, the second and third
  // log the loading error and stop short of it, and the fourth refuses the update.
  const Case cases[] = {
      {"GameStart", "return {", {"Version 1.0.0", kRefused}},
      {"GameLogic/Common/Util", "error('broken')", {"Version 1.0.0", kRefused}},
      {"State/StateLogin", "return {", {"", "", kRefused}},
      {"GameLogic/Panel/UpdatePanel", "return {", {"Version 1.0.1", "", "", kRefused}},
  };
  scriptsMayFail = true;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.script);
    OfferUpdate(Archive(each.script, each.text), "");
    Begin();
    for (const std::string& notice : each.notices) {
      if (notice.empty()) {
        // There is no login screen to wait for, so the logged error marks the moment, and a few
        // more frames show that none follows.
        FramesUntil([&] { return log.Has("error loading module '" + std::string(each.script)); });
        Frames(5);
        EXPECT_FALSE(Panel("login_panel"));
      } else {
        EXPECT_EQ(Notice(), notice);
      }
      // Otherwise the error of this start would at once satisfy the wait in the next one.
      log.lines.clear();
      Restart();
    }
    // The loop has already begun one more start with the broken offer. This restart cuts it short
    // and meets an update that works.
    OfferUpdate();
    Restart();
    EXPECT_EQ(Notice(), "Version 1.0.1");
    Run("assert(newer)");
    // The program ends before its data is deleted, so the next case begins like a first start on
    // an empty folder.
    engine::Application::Quit();
    Singletons::DestroyAll();
    engine::Scene::Clear();
    for (const auto& entry : std::filesystem::directory_iterator(folder.path())) remove_all(entry);
  }
}

// The list names both panels with their true digests, but at first the server has only the update
// panel. The login panel is offered after the log reports that loading it gave nothing, so the
// notice proves that the game asks again.
TEST_F(Launch, GetsPanelsThatAreNotInThePackage) {
  const std::string login = "ui/panel/login_panel", update = "ui/panel/update_panel";
  std::string list = "version:1.0.0\n";
  for (const std::string& name : {login, update}) {
    list += name + "," + engine::LowerHex(engine::Md5(assets::Packaged(name))) + ",1,1\n";
  }
  const std::string panel = assets::Packaged(login);
  Offer("filelist.txt", list);
  Offer("update_panel", assets::Packaged(update));
  const support::TemporaryFolder small;
  BuildSmallPackage(engine::Application::packagePath, small / "package",
                    [&](const std::string& archive) { return archive != login && archive != update; });
  engine::Application::packagePath = small / "package";
  Begin();
  FramesUntil([] { return Text("startup_panel", "tips") == "Fetching the update"; });
  FramesUntil([&] { return log.Has("OnPanelLoaded asset is null. name:login_panel"); });
  Offer("login_panel", panel);
  EXPECT_EQ(Notice(), "Version 1.0.0");
}

// The server has none of the three files it lists. The start must neither wait for them nor claim
// the newer version.
TEST_F(Launch, PlaysWithTheOldPanelsWhenNewerOnesAreNowhere) {
  std::string list = "version:1.0.1\n";
  for (const char* name : {"update_panel", "login_panel", "menu_panel"}) {
    list += "ui/panel/" + std::string(name) + "," + std::string(32, '0') + ",1,1\n";
  }
  Offer("filelist.txt", list);
  Begin();
  EXPECT_EQ(Notice(), "Version 1.0.0");
  FramesUntil([] { return Panel("menu_panel") != nullptr; });  // the heroes set out by themselves
}

TEST_F(Launch, InstallsNothingThatAnUnsafeListNames) {
  OfferUpdate();
  const std::string path = engine::Application::packagePath + "/Config/ServerListConfig.xml";
  std::string config = engine::ReadFile(path).value();
  // Only the address of the server list changes; the list still names the server as before. The
  // notice shows that the list did arrive, since without one it would speak of no connection. The
  // loop ends because the new text does not contain the one sought.
  for (std::size_t at; (at = config.find("127.0.0.1")) != config.npos;) config.replace(at, 9, "0.0.0.0");
  engine::ReplaceFile(path, config);
  Begin();
  EXPECT_EQ(Notice(), "The update did not come. You play version 1.0.0.");
}

// Three stages: no answer of use, a list cut off in the middle, which counts as none, and a whole
// list without a file list behind it, which has a notice of its own.
TEST_F(Launch, PlaysWithWhatIsThereWithoutServers) {
  OfferNothing();
  Begin();
  EXPECT_EQ(Notice(), "No connection. You play with what is here.");
  Offer("serverlist.xml", "<server_list serverversion='damaged'");
  Restart();
  EXPECT_EQ(Notice(), "No connection. You play with what is here.");
  Offer("serverlist.xml", List(""));
  Restart();
  EXPECT_EQ(Notice(), "The servers have no files for this game. You play with what is here.");
}

TEST_F(Launch, AsksForANewerClientWhenTheServersDo) {
  Offer("serverlist.xml",
        List("launcherversion='2.0.0' force_update_floor_version='9' launcherurl='https://example.org/game'"));
  std::string opened;
  // The comma keeps the address for the check below and then reports success to the game.
  engine::Application::browser = [&](const std::string& address) { return opened = address, true; };
  Begin();
  FramesUntil([] { return Panel("tip_prompt_panel") != nullptr; });
  Frames(2);
  EXPECT_EQ(Text("tip_prompt_panel", "card/title"), "There is a newer game");
  Click("tip_prompt_panel", "Sure");
  EXPECT_EQ(opened, "https://example.org/game");
  EXPECT_FALSE(Panel("login_panel"));
}

TEST_F(Launch, ShowsWhyTheGameCannotStart) {
  // With a plain file of this name in the way, the folder cannot be created and unpacking must
  // fail.
  engine::ReplaceFile(folder / "assetbundle", "a file where a folder belongs");
  Begin();
  FramesUntil([] { return Text("startup_panel", "tips").starts_with("The game could not be unpacked."); });
  EXPECT_EQ(engine::Application::exitStatus(), 1);
}

TEST_F(Launch, ShowsThatItsFolderCannotBeRead) {
  Begin();
  Notice();
  std::filesystem::remove(folder / "pkglist.txt");
  // The link points to itself, so looking it up ends in an error and not in the answer that there
  // is no file. The first start has to finish beforehand, or there would be nothing to replace.
  std::filesystem::create_symlink("pkglist.txt", folder / "pkglist.txt");  // asking for it fails
  Restart();
  FramesUntil([] { return Text("startup_panel", "tips").starts_with("The game could not be unpacked."); });
  EXPECT_EQ(engine::Application::exitStatus(), 1);
}

}  // namespace
}  // namespace Game::Common
