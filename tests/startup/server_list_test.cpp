/*
 * Checks the XML reader, the server list with the addresses it is fetched from, the question for a
 * newer client and the texts of the start, without running the start itself. Tests either hand a
 * list straight to the service manager or let it download one from a local HTTP server whose
 * address was written into the package's configuration. A small Lua function stands in for the
 * question box and records its number, which is how the tests see what the player would be asked.
 * The managers are shared by the process, so the fixture sets paths first and puts several values
 * back afterwards.
 */
#include "common/pools/mono_pool_manager.h"
#include "common/state/game_state_manager.h"
#include "common/time/timer_manager.h"
#include "core/xml.h"
#include "engine/files/file.h"
#include "engine/files/settings_store.h"
#include "platform/phone_plugin.h"
#include "platform/plugin_tool.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/updates/version_manager.h"
#include "script/host/call.h"
#include "startup/inner_text.h"
#include "startup/service_manager.h"
#include "tests/support/http_server.h"
#include "tests/support/interpreter.h"

namespace Game::Common {
namespace {

// The root's text joins its own pieces and leaves out those of its children: "x", "y", the raw
// "<c>" and the decoded "<" make "xy<c><". The byte order mark, the declaration, the document type
// and the comment before the root are passed over.
TEST(Xml, IsReadAsItStands) {
  const core::XmlElement root = core::ParseXml(
      "\xEF\xBB\xBF<?xml version='1.0'?><!DOCTYPE a [<!ENTITY x 'y'>]><!-- <b> -->\n"
      "<a one='1 &amp; 2' two = \"&#x41;\">x<b/>y<![CDATA[<c>]]><b><c>deep</c></b>&lt;</a>\n");
  EXPECT_EQ(root.text, "xy<c><");
  EXPECT_EQ(root.Attribute("one")->text(), "1 & 2");
  EXPECT_EQ(root.Attribute("two")->text(), "A");
  ASSERT_EQ(root.children.size(), 2u);
  EXPECT_EQ(root.children[1].Child("c")->text, "deep");
}

// Besides broken nesting this covers repeated attributes, a second root, an entity without a
// definition, and numbers that are no XML characters, such as zero and half of a surrogate pair.
TEST(Xml, ThatIsBrokenIsRefused) {
  for (const std::string text : {"", "text", "<a>", "<a></b>", "<a b></a>", "<a b='1' b='2'/>", "<a>&x;</a>",
                                 "<a>&#0;</a>", "<a/><b/>", "<a b='1", "<!--", "<a><![CDATA[</a>", "<a>&#xD800;</a>"}) {
    EXPECT_THROW(core::ParseXml(text), core::BadXml) << text;
  }
  std::string deep;
  // Nesting this deep must end in the exception; a reader that called itself for each level
  // without a limit would run out of stack first.
  for (int i = 0; i < 100'000; ++i) deep += "<a>";
  EXPECT_THROW(core::ParseXml(deep), core::BadXml);
}

// The checks below rest on its details: number 12 occurs in both zones, Birch alone is marked
// prior, and the second zone has an id and a state that are not numbers. The unknown attribute
// must not disturb the reading.
constexpr const char* kList = R"(<server_list resourceurl="http://r" updateserver="http://u/" launcherversion="1.0.0"
    res_compatible_on="0" packet_header_ver="1" gateway="gate:1" unknown="x">
  <server_set platform="1">
    <page id="1" name="North"><zoneType>1</zoneType>
      <server name="Pine" srv_id="11" state="1"/><server name="Oak" srv_id="12" state="2"/>
      <server name="Birch" srv_id="13" state="2" prior="true"/>
    </page>
    <page id="x" name="South"><server name="Oak of the south" srv_id="12" state="?"/></page>
  </server_set>
</server_list>)";

class Servers : public support::Interpreter {
 protected:
  Servers() {
    engine::Application::SetDataPath(folder.path());
    std::filesystem::create_directories(folder / "package");
    std::filesystem::copy(std::string(GAME_FOLDER) + "/Config", folder / "package/Config",
                          std::filesystem::copy_options::recursive);
    // The path is set before the texts are initialised, because they are read from the package's
    // Config folder.
    engine::Application::packagePath = folder / "package";
    InstallPhonePlugin();
    PluginTool::SharedInstance().Init();
    InnerText::Init("en");
    // Keeps the number of the latest box and what its first button would do. Zero means that
    // nothing was asked yet.
    Run("asked = 0  Util = { OpenSecondaryConfirmBox = function(id, _, sure, cancel) asked, again = id, sure end }");
    Run("function Asked() return asked end");
    for (const char* state : {"StateUpdate"}) modules->texts["State/" + std::string(state)] = "StateUpdate = {}";
  }
  // Runs before the temporary folder is removed, so the package path does not go on pointing into
  // it. The download addresses are static and would otherwise reach the next test.
  ~Servers() override {
    engine::Application::packagePath = package_;
    AutoLoadManager::files = AutoLoadManager::olderFiles = {};
    VersionManager::GetInstance().resCompatibleOn = 0;
  }
  static ServiceManager& services() { return ServiceManager::GetInstance(); }
  static int Asked() { return script::Call<int>("Asked").value_or(0); }

  /// The package's configuration, all of it at one server.
  void Configure(const std::string& server) {
    // Each address ends with the name of its own entry, so the path of a request tells which entry
    // was used. The server's address must therefore end with a slash.
    std::string text = "<ServerListConfig>";
    for (const char* name : {"ServerListCDNUrl", "ServerListCDNUrlBackUp", "ServerListListUrl", "ServerListNormalUrl",
                             "ServerListIpUrl"}) {
      text += "<" + std::string(name) + ">" + server + name + "</" + name + ">";
    }
    engine::ReplaceFile(folder / "package/Config/ServerListConfig.xml", text + "</ServerListConfig>");
  }
  /// What the player's data folder has kept of a configuration.
  std::string CacheFile() const { return folder / "ServerInfoConfig.xml"; }

  support::TemporaryFolder folder;

 private:
  // Initialised before the constructor's body redirects the path, so it keeps the earlier value.
  const std::string package_ = engine::Application::packagePath;
};

// An alternative that is present but empty counts as none, and the first address serves both kinds
// of files. One that is filled in takes the place of the first.
TEST_F(Servers, AreAskedForFilesAtTheFirstAddressWhereTheListNamesNoOther) {
  for (const std::string other : {"", "http://other/"}) {
    const std::string expected = other.empty() ? "http://first/" : other;
    ASSERT_TRUE(services().LoadServerList("<server_list resourceurl='http://first/' updateserver='http://first/' " +
                                          ("resourceurl_alternative='" + other) +
                                          ("' updateserver_alternative='" + other) + "'/>"));
    EXPECT_TRUE(AutoLoadManager::files.Address(true).starts_with(expected)) << other;
    EXPECT_TRUE(AutoLoadManager::olderFiles.Address(true).starts_with(expected)) << other;
  }
}

TEST_F(Servers, AreFoundByZoneStateAndId) {
  Run("assert(not Game.Logic.Service.ServiceManager.GetInstance():GetZoneInfoList())");
  ASSERT_TRUE(services().LoadServerList(kList));
  const auto& list = *services().serverZoneList();
  EXPECT_EQ(services().activeServerID(), 11);  // the first of the first normal zone
  EXPECT_EQ(engine::SettingsStore::GetInt("Game.SERVERID"), 11);
  EXPECT_TRUE(services().IsUseNewFlag());
  // The same number finds different servers: the manager gives the one of the later zone, the list
  // itself the first one.
  EXPECT_EQ(services().GetServerInfoById(12)->serverName, "Oak of the south");
  EXPECT_EQ(list.GetServerInfoById(12)->serverName, "Oak");
  // A state that is no number reads as zero and does not spoil the list.
  EXPECT_EQ(list.zoneList[1]->serverList[0]->serverState(), 0);
  // Repeated because a choice by chance could hit the right server once.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(services().GetRecommendServer(99)->serverName, "Birch");

  EXPECT_EQ(services().GetZoneInfoList().size(), 3u);
  // The first role adds a zone of the player's own in front, so three become four. The number 99
  // belongs to no server and is only logged, which is why that zone holds a single entry.
  services().AddRoleServer(13);
  services().AddRoleServer(99);
  EXPECT_TRUE(log.Has("server 99 not exist."));
  const auto zones = services().GetZoneInfoList();
  ASSERT_EQ(zones.size(), 4u);
  EXPECT_EQ(zones[0]->zoneType, static_cast<int>(EZoneType::MyList));
  EXPECT_EQ(zones[0]->serverList.size(), 1u);
  EXPECT_EQ(zones[1]->serverList.size(), 2u);
  // Lua counts from one, so the second zone here is zones[1] above. A file inside the package can
  // be read, while an absolute path, a file URL and a path that climbs out with dots each give
  // nil. Setting the active number must also change the active server of the list.
  Run(R"(
    local services = Game.Logic.Service.ServiceManager.GetInstance()
    assert(services:GetZoneInfoList()[2].serverList[1].serverName == "Oak")
    assert(not services:GetZoneInfoList()[2]:GetServerList(5))
    services:InitBuiltInServerConfigAsync(function() ready = true end)
    assert(ready and services:LoadXml("") == nil)
    assert(XmlInterface.TOTAL_IN_SECOND == 20 and XmlInterface.INTERVAL_IN_SECOND < 0.11)
    assert(services:LoadXml(Engine.Application.packagePath .. "/Config/version.txt"):find("1"))
    for _, foreign in ipairs{"/etc/hostname", "file:///etc/hostname", "../../etc/hostname"} do
      assert(services:LoadXml(foreign) == nil, foreign)
    end
    services.activeServerID = 13
    assert(services.serverZoneList.activeServer.serverId == 13)
    assert(services.serverZoneList:GetServerZone(Game.Logic.Service.EZoneType.Normal).zoneName == "North")
    assert(services.serverZoneList:GetFirstListByZoneType(2) == nil)
    local set = services.serverZoneList.serverSetList
    assert(set.platform == "1" and #set.zoneList == 2))");
}

TEST_F(Servers, MayHaveGapsThatScriptsLeave) {
  ASSERT_TRUE(services().LoadServerList(kList));
  // Lua may assign tables whose first place is nil, which leaves null entries in zones and
  // servers. Searching, counting and recommending have to step over them; one zone and Pine
  // remain, so Pine is recommended although it is not marked.
  Run(R"(
    local services = Game.Logic.Service.ServiceManager.GetInstance()
    local list, pine = services.serverZoneList, services:GetServerInfoById(11)
    list.zoneList[1].serverList = {nil, pine}
    list.zoneList = {nil, list.zoneList[1]}
    assert(services:GetServerInfoById(11) == pine and list:GetServerInfoById(11) == pine)
    assert(#services:GetZoneInfoList() == 1 and services:GetRecommendServer(99) == pine))");
}

// The result says whether there is a list to go by, not whether this answer was good. Before the
// first list a damaged answer gives false; after one it gives true, and the earlier gateway stays.
TEST_F(Servers, StayWhenAnAnswerIsDamaged) {
  EXPECT_FALSE(services().LoadServerList("<html>Log in to this network</html>"));
  EXPECT_FALSE(services().LoadServerList(R"(<server_list serverversion="many"/>)"));
  EXPECT_TRUE(services().LoadServerList(kList));
  EXPECT_TRUE(services().LoadServerList("damaged"));
  EXPECT_EQ(services().GetGateWay(), "gate:1");
}

// Each address fails in its turn, by 404 or by an answer that is no server list, until the last
// one delivers.
TEST_F(Servers, AreSoughtAtOnePlaceAfterTheOther) {
  std::vector<std::string> asked;
  std::mutex mutex;
  support::HttpServer server([&](const auto& request, auto& to) {
    const std::string place = request.target.substr(1, request.target.find('?') - 1);
    {
      const std::scoped_lock lock(mutex);
      // Repeated requests to one place are noted once, so retries do not disturb the expected
      // order.
      if (asked.empty() || asked.back() != place) asked.push_back(place);
    }
    if (place == "ServerListIpUrl") return to.Answer(200, kList);
    if (place == "ServerListNormalUrl") return to.Answer(200, "<html/>");
    to.Answer(place.ends_with("filelist.txt") ? 200 : 404, "version:1.0.0\n");
  });
  Configure(server.Address());
  services().DownServerList();
  FramesUntil([] { return services().serverZoneList() != nullptr; });
  EXPECT_EQ(asked, (std::vector<std::string>{"ServerListCDNUrl", "ServerListCDNUrlBackUp", "ServerListListUrl",
                                             "ServerListNormalUrl", "ServerListIpUrl"}));
  // The 60 characters end right after "clientVersion=1.", so the rest of the version may change.
  EXPECT_EQ(server.last().target.substr(0, 60), "/ServerListIpUrl?platform=1&marketChannel=1&clientVersion=1.");
}

TEST_F(Servers, ThatStaySilentAreNotWaitedFor) {
  std::atomic<bool> isOver = false;
  support::HttpServer server([&](const auto& request, auto& to) {
    if (request.target.starts_with("/ServerListIpUrl")) return to.Answer(200, kList);
    // Holds the request open without an answer until the test is over, or for thirty seconds at
    // the most.
    support::Within(30, [&] { return isOver.load(); });
  });
  Configure(server.Address());
  services().DownServerList();
  const auto begin = std::chrono::steady_clock::now();
  FramesUntil([] {
    // Moves the game's timers on with each look, since the limits on waiting would not run out
    // without them.
    TimerManager::GetInstance().UpdateFrame(0.05f);
    return services().serverZoneList() != nullptr;
  });
  // Releases the waiting handlers before the server is taken down; the flag is declared first so
  // that it outlives them.
  isOver = true;
  EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(15));  // each alone would take ten
}

// Follows one configuration through four steps: a good answer is stored, a damaged one leaves the
// stored file alone, the built-in configuration forgets the value, and a failed request brings it
// back from the file.
TEST_F(Servers, KeepTheLastGoodConfiguration) {
  std::string answer =
      "<ServerInfoConfig><httpSecret>new</httpSecret><ServerListIpUrl></ServerListIpUrl></ServerInfoConfig>";
  std::mutex mutex;
  support::HttpServer server([&](const auto& request, auto& to) {
    const std::scoped_lock lock(mutex);
    if (!request.target.starts_with("/ServerListCDN")) return to.Answer(404, "");
    answer.empty() ? to.Answer(500, "") : to.Answer(200, answer);
  });
  Configure(server.Address());
  // No list is offered, so each round ends with question 11, and that is what the wait looks for.
  // The number is reset first, or the question of the round before would end the wait at once.
  const auto ask = [&](const std::string& next) {
    {
      const std::scoped_lock lock(mutex);
      answer = next;
    }
    Run("asked = 0");
    services().DownServerList();
    FramesUntil([] { return Asked() == 11; });
  };
  ask(answer);
  EXPECT_EQ(services().GetHttpSecret(), "new");
  const std::string kept = engine::ReadFile(CacheFile()).value();
  EXPECT_EQ(kept.find("new"), kept.npos);  // it is not for everybody's eyes
  ask("<html>Log in to this network</html>");
  EXPECT_EQ(engine::ReadFile(CacheFile()), kept);
  services().InitBuiltInServerConfig();
  EXPECT_EQ(services().GetHttpSecret(), "");
  ask("");
  EXPECT_EQ(services().GetHttpSecret(), "new");
  EXPECT_FALSE(log.Has("<httpSecret>"));
}

// Two conditions must both hold: the offered version is newer, and the floor lies above the
// client. So 2.0.0 with floor 1 does not ask, nor does 1.0.0 with floor 9 or a version that cannot
// be read, but 1.0.1 with floor 2 does.
TEST_F(Servers, MayAskForANewerClient) {
  const auto load = [](const char* version, const char* floor) {
    services().LoadServerList("<server_list resourceurl='http://127.0.0.1:1' launcherversion='" + std::string(version) +
                              "' force_update_floor_version='" + floor + "'/>");
    services().LoadServerListSuc();
  };
  for (const auto& [version, floor] : {std::pair("1.0.0", "9"), {"2.0.0", "1"}, {"newest", "9"}}) {
    load(version, floor);
    EXPECT_NE(Asked(), 17) << version;
  }
  load("1.0.1", "2");
  EXPECT_EQ(Asked(), 17);
}

// Spaces, the byte order mark and the carriage return are stripped from names and values. A line
// with a second equals sign is dropped as a whole, so "two" has no text. Where a language has no
// file, the English texts are loaded and those read before are forgotten.
TEST_F(Servers, TextsOfTheStartFallBackToEnglish) {
  engine::ReplaceFile(folder / "package/Config/InnerText_xy.txt",  // with the mark of some editors before it
                      "\xEF\xBB\xBF a = b \r\nempty =\ntwo = equal = signs\nnone\n");
  InnerText::Init("xy");
  EXPECT_EQ(InnerText::GetText("a"), "b");
  EXPECT_EQ(InnerText::GetText("two"), "");
  InnerText::Init("none");
  EXPECT_EQ(InnerText::GetText("GetServerListFailed"), "No server answers");
  Run("assert(Game.Logic.InnerText.GetText(Game.Logic.InnerTextDefine.Info) == 'Note')");
  EXPECT_EQ(InnerText::GetText("a"), "");
}

}  // namespace
}  // namespace Game::Common
