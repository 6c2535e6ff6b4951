/*
 * Starts the whole client in a test fixture and checks it from outside: the order of its start,
 * state changes, messages, installed stores, sockets, timers and crash reports. Each test calls
 * Start() first, then drives the native singletons directly or hands script text to Run(), where
 * Lua asserts do the checking. Results pass from one script to the next through globals such as
 * heard, which live as long as their interpreter; a new StartUp() or Init() begins another one.
 * What was logged is read from log, and what was installed from the files in folder.
 */
#include "tests/support/client.h"

#include "assets/packaged.h"
#include "client/game_framework.h"
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/state/frame_sync_mgr.h"
#include "common/state/game_state_manager.h"
#include "common/time/timer_manager.h"
#include "engine/files/file.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "resources/file_system.h"
#include "resources/package_builder.h"
#include "resources/updates/update_conf_data_manager.h"
#include "script/host/call.h"
#include "startup/installed_data.h"
#include "tests/support/game_server.h"

namespace Game::Common {
namespace {

using Client = support::Client;

Net::NetManager& net() {
  return Net::NetManager::GetInstance();
}

TEST_F(Client, StartsInItsOrder) {
  Start();
  // A cursor that moves forward through the log and is never set back: other lines may lie between
  // the expected ones, but a line that was logged too early is already passed and counts as
  // absent.
  std::size_t next = 0;
  for (const char* line : {"GameStart Awake()", "GameStart Awake() LoaderPathManager", "GameStart Awake() TickRunner",
                           "GameStart ExecStart()", "InitBaseSys.", "InitBaseSys", "NetManager.CreateInstance();",
                           "InputManager.CreateInstance();", "TimerManager.CreateInstance();",
                           "ClientTime.CreateInstance();", "InitLogSys();"}) {
    while (next < log.lines.size() && log.lines[next].text != line) ++next;
    // One absent line leaves next at the end of the log, so the expected lines after it fail as
    // well. The first failure is the one to look at.
    EXPECT_LT(next, log.lines.size()) << line;
  }
  ASSERT_TRUE(GameStateManager::GetInstance().CurrentState());
  EXPECT_EQ(GameStateManager::GetInstance().CurrentState()->StateName, "StateLogin");
  Run("assert(StateLogin.active)");
  EXPECT_EQ(FrameSyncMgr::logicFrameInterval(), 200);
}

// Both halves of a switch are checked in the interpreter: the module of the new state has become
// active, and that of the old one no longer is.
TEST_F(Client, AStateChangeReachesBothScriptModules) {
  Start();
  GameStateManager::GetInstance().TranslateTo("StateMain");
  Run("assert(StateMain.active and not StateLogin.active)");
  GameStateManager::GetInstance().TranslateTo("StateNowhere");  // has no module: logged, and the switch happens
  EXPECT_EQ(GameStateManager::GetInstance().CurrentState()->StateName, "StateNowhere");
  EXPECT_TRUE(log.Has("loading the module of StateNowhere"));
}

TEST_F(Client, MessagesWithoutAHandlerReachTheScripts) {
  Start();
  // Type and length are joined into one string, so one comparison covers both arguments. The
  // length is 7 because the encoded message has a tag byte and a length byte before the five
  // letters of hello.
  Run(R"(
    NetManager.Register(300, function(address, length) heard = type(address) .. length end))");
  Net::NetManager::GetInstance().SendToClient(300, PBProto::StringMsg{{}, "hello"});
  Run("assert(heard == 'userdata7', heard)");
  // An error raised in a handler has to end in the log: SendToClient returns as usual and the test
  // goes on.
  Run("NetManager.Register(301, function() error('broken') end)");
  Net::NetManager::GetInstance().SendToClient(301, PBProto::EmptyMsg());
  EXPECT_TRUE(log.Has("broken"));
  // After the interpreter is set up again, a bare table takes the place of NetManager. Message 302
  // still has to arrive, so Handle is the one entry that the native side needs for a delivery.
  script::LuaInstance::Instance().Init("");
  Run("NetManager = {Handle = function(id) heard = id end}");
  net().SendToClient(302, PBProto::EmptyMsg());
  Run("assert(heard == 302)");
}

TEST_F(Client, InstallsThePackagesDataOnceAndAgainWhenItChanges) {
  Start();
  const std::string data = folder / "script/data";
  ASSERT_TRUE(std::filesystem::exists(data));
  // The write time of pkglist.txt shows whether a start has installed anything: it stays the same
  // after a plain start and changes after one that copied the data.
  const auto installed = std::filesystem::last_write_time(folder / "pkglist.txt");
  GameFramework::GetInstance().StartUp(true);
  EXPECT_EQ(std::filesystem::last_write_time(folder / "pkglist.txt"), installed);
  std::filesystem::remove(folder / "script/package_mark");  // as a copy that was cut off leaves it
  GameFramework::GetInstance().StartUp(true);
  EXPECT_NE(std::filesystem::last_write_time(folder / "pkglist.txt"), installed);

  // From here on a second package is made from a changed copy of the game's folder, so that the
  // installed data differs from what the package holds.
  std::filesystem::copy(GAME_FOLDER, folder / "game", std::filesystem::copy_options::recursive);
  const std::string start = folder / "game/script/GameStart.lua";
  // The new line goes before the old text of the first script; the global newer then proves that
  // the script of the second package has run.
  engine::ReplaceFile(start, "newer = true\n" + engine::ReadFile(start).value());
  engine::ReplaceFile(folder / "game/script/GameConfig/Data/ConfUpdatePanel.lua",
                      "ConfUpdatePanel = {keys = {1}, {id = 1, type = 1, param = 'guild_panel', version = 9}}");
  // Still 2, because the table with version 9 lies in a folder that has not been packed or
  // installed yet.
  EXPECT_EQ(UpdateConfDataManager::GetInstance().GetVersionByPanelName("guild_panel"), 2);
  BuildPackage(folder / "game", folder / "package");
  engine::Application::packagePath = folder / "package";
  GameFramework::GetInstance().StartUp(true);
  Run("assert(newer)");
  EXPECT_EQ(UpdateConfDataManager::GetInstance().GetVersionByPanelName("guild_panel"), 9);

  net().OnReceiveClientMsg("Nowhere", 299);
  net().UpdateFrame(0);
  EXPECT_TRUE(log.Has("message error msgId:299"));
  net().OnReceiveClientMsg("GameStart", 300);  // any stored text serves as a message
  // Registered after the message has come in but before the frame. Delivery waits for UpdateFrame,
  // so this handler is still in time.
  Run("NetManager.Register(300, function(_, length) heard = length end)");
  net().UpdateFrame(0);
  Run("assert(heard > 50)");
}

TEST_F(Client, StartsWhateverHasHappenedToItsStores) {
  Start();
  // Read before the first damage. Each case must end with exactly these bytes in place, which also
  // gives the next case a whole folder to damage.
  const std::string whole = engine::ReadFile(folder / "script/data").value();
  const std::pair<const char*, std::function<void()>> damages[] = {
      {"a lost data file", [&] { std::filesystem::remove(folder / "script/data"); }},
      {"a lost table", [&] { std::filesystem::remove(folder / "script/fragment"); }},
      {"a lost folder", [&] { std::filesystem::remove_all(folder / "script"); }},
      {"lost archives", [&] { std::filesystem::remove(folder / "assetbundle/data"); }},
      {"an empty file", [&] { std::filesystem::resize_file(folder / "script/data", 0); }},
      {"flipped bits",
       [&] {
         std::string damaged = whole;
         // One bit is turned in every hundredth byte, at 0, 100, 200 and so on. The file keeps its
         // size, so nothing but its content can give the damage away.
         for (std::size_t i = 0; i < damaged.size(); i += 100) damaged[i] = static_cast<char>(damaged[i] ^ 1);
         engine::ReplaceFile(folder / "script/data", damaged);
       }},
      {"a damaged table",
       [&] {
         for (const char* file : {"script/index", "script/fragment"}) engine::ReplaceFile(folder / file, "no table");
       }},
  };
  for (const auto& [name, damage] : damages) {
    SCOPED_TRACE(name);
    // The stores are closed before their files are touched, as between two runs of the game, and
    // the next start has to open them anew.
    InstalledData::Close();
    damage();
    GameFramework::GetInstance().StartUp(true);
    Run("assert(NetManager.Handle)");
    EXPECT_EQ(engine::ReadFile(folder / "script/data"), whole);
  }
}

TEST_F(Client, KeepsItsScriptsWhenOnlyArchivesAreDamaged) {
  Start();
  const std::string panel = "ui/panel/login_panel", packaged = assets::Packaged(panel);
  // An entry in the script store that came from no package. It shows whether a repair of the
  // archives has replaced the scripts, too.
  FileSystem::PutData(FileSystem::GetHashCode("Update"), "of an update", EFileSysType::SCRIPT);
  const auto size = std::filesystem::file_size(folder / "assetbundle/data");
  // A store of 1000 bytes would become 500 bytes of rubbish, 1000 zeros and an empty file: too
  // short, right in length alone, and nothing at all.
  const std::pair<const char*, std::string> damages[] = {
      {"cut off", std::string(size / 2, 'x')}, {"zeros", std::string(size, '\0')}, {"all of it lost", ""}};
  for (const auto& [name, bytes] : damages) {
    SCOPED_TRACE(name);
    InstalledData::Close();
    engine::ReplaceFile(folder / "assetbundle/data", bytes);
    // The second start meets what the first one has repaired, and must neither lose the archive
    // again nor touch the script.
    for (int start = 0; start < 2; ++start) {
      GameFramework::GetInstance().StartUp(true);
      EXPECT_TRUE(FileSystem::GetData(panel, EFileSysType::ASSETBUNDLE) == packaged) << start;
      EXPECT_EQ(FileSystem::GetData("Update", EFileSysType::SCRIPT), "of an update") << start;
    }
    EXPECT_FALSE(FileSystem::IsDamaged(EFileSysType::ASSETBUNDLE));
  }
}

TEST_F(Client, ScriptsReachTheNetwork) {
  Start();
  // One script goes through the bindings in turn. A list field cannot be replaced as a whole, and
  // reading the address with a length of 1 once its handler has returned raises an error. Sending
  // without a connection drops the message quietly. In the last part the handler answers 1299 with
  // 1298 while it is still running, so two writers are in use at once.
  Run(R"(
    local net = Game.Common.Net.NetManager.GetInstance()
    local entity = PBProto.PBEntity()
    entity.entity_id = 7
    entity.position = {x = 1, y = 2, z = 3}
    assert(entity.position.z == 3 and #entity.capability == 0)
    assert(not pcall(function() entity.capability = {} end))
    NetManager.Register(1299, function(address, length)
      heard, passed = LuaNetwork.ReadNetMessage(address, length), address
    end)
    net:SendToClient(1299, entity)
    assert(#heard > 10 and not pcall(LuaNetwork.ReadNetMessage, passed, 1))
    net:Send(2200, "dropped: there is no connection")
    local last, length = net:SyncPendingMessage()
    assert(last == 0 and length == 0 and not net:IsSocketOk())
    local client = Game.Common.Net.NetClient()
    local function closed() end
    client.OnClose:Add(closed)
    client.OnClose:Remove(closed)
    assert(client.port == 0)
    Game.Common.Net.BytesFileWriter.Enabled = true
    NetManager.Handle = function(id, address, length, writer)
      writer.filePath = "dump/" .. id
      if id == 1299 then net:SendToClient(1298, PBProto.PBEntity()) end  -- an answer at once
    end
    net:Clear()
    net:SendToClient(1299, entity)
    Game.Common.Net.BytesFileWriter.Enabled = false)");
  // The entity in 1299 has fields and the one in 1298 has none. The two sizes show that the nested
  // message did not write into the file of the outer one.
  EXPECT_GT(std::filesystem::file_size(folder / "dump/1299"), 10u);
  EXPECT_EQ(std::filesystem::file_size(folder / "dump/1298"), 0u);
}

TEST_F(Client, ScriptsHearWhatBecomesOfTheirConnections) {
  Start();
  support::GameServer server;
  Run("port = " + std::to_string(server.port()) + R"(
    local client = Game.Common.Net.NetClient()
    client.OnConnect:Add(function(sender) heard = sender == client and sender:IsSocketOk() end)
    assert(client:InitSocketServer("127.0.0.1", port))
    client:Connect()
    function Heard() return heard end)");
  // The server accepts after Connect() has returned to the script, so the event is awaited over
  // the following frames. The handler sets heard to true if its sender is this very client and the
  // socket is already usable.
  server.Accept();
  FramesUntil([] { return script::Call<bool>("Heard").value(); });
}

TEST_F(Client, ScriptsCannotSendAMessageWithoutABody) {
  Start();
  support::GameServer server;
  net().Connect("127.0.0.1", server.port());
  server.Accept();
  FramesUntil([] { return net().IsSocketOk(); });
  Run(R"(
    local net = Game.Common.Net.NetManager.GetInstance()
    assert(not pcall(net.Send, net, 1200, nil))
    net:Send(1200, ""))");
  EXPECT_TRUE(log.Has("msgId==>1200      proto is null  ==>  True"));
  const auto frame = server.Receive();
  // The refused call with nil has used up no number: the empty body that follows travels in the
  // frame numbered 1.
  EXPECT_EQ(frame.head.clientSeqNum, 1);
  EXPECT_EQ(frame.body, "");
}

TEST_F(Client, TimersRunWhileTheGamesTimeStandsStill) {
  Start();
  int calls = 0;
  TimerManager::GetInstance().AddTimerTask(
      0.5f, 0.5, nullptr, [&](const core::Value&) { ++calls; }, nullptr);
  engine::Clock::timeScale = 0;
  // Eleven frames of 0.05 seconds make 0.55, enough for one call of a timer of half a second and
  // too little for a second one, although the game's own time is stopped.
  Frames(11);
  EXPECT_EQ(calls, 1);
}

// The client is in the login state before and after. The new interpreter knows nothing of that, so
// the state has to be entered once more for its module to become active.
TEST_F(Client, ASecondStartUpEntersTheLoginStateInTheNewInterpreter) {
  Start();
  Run("Game.Framework.GameFramework.GetInstance():StartUp(true)");  // happens once the script has returned
  Frames(1);
  Run("assert(StateLogin.active)");
  EXPECT_FALSE(log.Has("SameState"));
}

TEST_F(Client, FailuresBecomeCrashReportsAndWarningsDoNot) {
  Start();
  engine::Log::Warning("harmless");
  engine::Log::Error("broken");
  // Exactly one report after a warning and an error shows that the warning sent none; the check
  // also guards the access to the first element below.
  ASSERT_EQ(engine::CrashReports::sent().size(), 1u);
  EXPECT_TRUE(engine::CrashReports::sent()[0].starts_with("condition:broken\nstackTrace:"));
}

TEST_F(Client, ACrashReportNamesWhereTheExceptionWasThrown) {
  Start();
  // No folder can be made below /dev/null, which is a device. Guard takes the exception, and the
  // report has to name the function that threw it.
  engine::Guard("changing folders", [] { engine::Application::SetDataPath("/dev/null/folder"); });
  ASSERT_EQ(engine::CrashReports::sent().size(), 1u);
  const std::string& report = engine::CrashReports::sent()[0];
  EXPECT_NE(report.find("Application::SetDataPath"), std::string::npos) << report;
}

TEST_F(Client, APauseReachesTheListenersWithItsFlag) {
  Start();
  std::vector<bool> paused;
  ClientEventManager::GetInstance().RegisterEvent(
      GEOnApplicationPaused, [&](const ClientEvent& event) { paused.push_back(event.GetParameter<bool>(0)); });
  engine::Application::Pause(true);
  // Repeats what is already so and must stay silent: three calls, two events.
  engine::Application::Pause(true);
  engine::Application::Pause(false);
  EXPECT_EQ(paused, (std::vector{true, false}));
}

}  // namespace
}  // namespace Game::Common
