/*
 * Follows commands from a typed line to where they end up: client commands in a Lua handler,
 * server commands in an HTTP request, and both history and script commands in the console's menu.
 * The fixture gives Lua a handler that notes its call in the global heard, and a temporary folder
 * takes the saved history. Menu and history are tested together, since the first word of a command
 * names its button and is also its key in the file. The history format is finally tried alone,
 * with damaged copies.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "core/module.h"
#include "devtools/command_history.h"
#include "devtools/game_console.h"
#include "devtools/gm_command.h"
#include "engine/files/file.h"
#include "script/host/call.h"
#include "tests/support/http_server.h"
#include "tests/support/interpreter.h"
#include "tests/support/mutate.h"

extern const core::Module devtools_module;

namespace Game::Utility {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

class Commands : public support::Interpreter {
 protected:
  Commands() {
    // Set before a test can open the console, so its history is read from and written to the
    // temporary folder.
    engine::Application::SetDataPath(folder.path());
    for (const auto expose : devtools_module.expose) expose(state().L());
    Run("ClientLuaCmd = {CheckCmd = function(key, rest) heard = key .. '|' .. rest end}");
  }
  static std::string Heard() {
    // The global is fetched through a small function, because Call works by function name. If
    // nothing was heard, the nil becomes an empty text.
    Run("function Heard() return heard end");
    return script::Call<std::string>("Heard").value_or("");
  }

  support::TemporaryFolder folder;
};

TEST_F(Commands, OfTheClientGoToItsScriptWithTheRestOfTheLine) {
  Run("GMClientInterface.AddCmd('debug')");
  EXPECT_TRUE(GMClientInterface::CallCmd("debug"));
  EXPECT_EQ(Heard(), "debug|");
  EXPECT_TRUE(GMClientInterface::CallCmd("debug  on now"));
  // Only the one space after the key is dropped; the second stays at the front of the rest.
  EXPECT_EQ(Heard(), "debug| on now");
  EXPECT_FALSE(GMClientInterface::CallCmd("Debug"));
  // The whole first word must match the key, also in upper and lower case; a common beginning is
  // not enough.
  EXPECT_FALSE(GMClientInterface::CallCmd("debugger"));
}

TEST_F(Commands, SurviveAHandlerThatFailsOrIsMissing) {
  Run("GMClientInterface.AddCmd('debug')");
  // Failed calls must leave the Lua stack as it was. With 300 calls for each handler, even one
  // slot left behind per call would show.
  const int height = state().GetTop();
  for (const char* handler : {"ClientLuaCmd = nil", "ClientLuaCmd = 5", "ClientLuaCmd = {}",
                              "ClientLuaCmd = {CheckCmd = function() error('no') end}"}) {
    Run(handler);
    // The result tells whether the command is known, not whether its handler worked, so it stays
    // true.
    for (int i = 0; i < 300; ++i) EXPECT_TRUE(GMClientInterface::CallCmd("debug"));
    EXPECT_EQ(state().GetTop(), height) << handler;
  }
}

TEST_F(Commands, ReachTheServerWithTheirNumbers) {
  tools::HttpServer server([](const auto&, auto& connection) { connection.Answer(200, "done"); });
  GMCommand& commands = GMCommand::GetInstance();
  Run("local commands = Game.Utility.GMCommand.instance  commands.playerId = 77  commands.gmUrl = '" +
      server.Address("/gm") + "'");
  const auto send = [&](const std::string& command) {
    // Emptied first, so that the "done" of an earlier request does not end the wait for this one.
    log.lines.clear();
    EXPECT_TRUE(commands.ExecuteCmd(command));
    FramesUntil([&] { return log.Has("done"); });
    return server.last().target;
  };
  EXPECT_THAT(send("additem 7 5+1"), StartsWith("/gm?platformId=77&gmStr=additem+7+5+1&serverId=0&gmDesc=101&time="));
  // Asking for the next number uses it up: after 101 this gives 102, and so the following command
  // is sent as 103.
  EXPECT_EQ(commands.NextCmdId(), 102);
  // Nothing in a command changes what stands beside it.
  EXPECT_THAT(send("say a&serverId=9#\n"), HasSubstr("gmStr=say+a%26serverId=9%23%0A&serverId=0&gmDesc=103&"));
  // An empty command is refused before it takes a number.
  EXPECT_FALSE(commands.ExecuteCmd(""));
  EXPECT_EQ(commands.CurCmdId(), 103);
  for (const auto& line : log.lines) EXPECT_THAT(line.text, testing::Not(HasSubstr("=77"))) << "the log names players";
  // No server is expected on this port, so the request fails and the log has to name the address.
  commands.gmUrl = "http://127.0.0.1:1/gm";
  commands.ExecuteCmd("additem");
  FramesUntil([&] { return log.Has("no server for commands answers at http://127.0.0.1:1/gm"); });
}

TEST_F(Commands, AreRememberedByTheirFirstWords) {
  GameConsole& console = GameConsole::GetInstance();
  const auto names = [&] {
    std::string all;
    for (const auto& child : console.current()->children()) all += child->Name() + " ";
    return all;
  };
  console.SetEnable(true);
  EXPECT_EQ(names(), "GM命令 ");
  // " hidden" and the empty line have no first word and leave no button. "a/b 1" goes below a
  // button "a", as the slash makes a submenu.
  for (const char* command : {"additem 7 5", "additem 8 1", " hidden", "a/b 1", "level 9", ""}) {
    GMActionNode::ExecuteGM(command);
  }
  EXPECT_EQ(names(), "GM命令 additem a level ");
  console.Close();
  const std::string file = engine::ReadFile(folder / "GM/GM.dat").value();
  // The key is the first word and the first line for it is kept, so "additem 8 1" does not replace
  // "additem 7 5".
  EXPECT_EQ(ParseHistory(file), (CommandHistory{{"a/b", "a/b 1"}, {"additem", "additem 7 5"}, {"level", "level 9"}}));
  // The console is a singleton, so it has to go before a new one can show what it reads from the
  // file.
  GameConsole::DestroyInstance();
  Frames(1);
  GameConsole::GetInstance().SetEnable(true);
  // The fixed entry and the three remembered ones: a, additem and level.
  EXPECT_EQ(GameConsole::GetInstance().current()->children().size(), 4u);
}

TEST_F(Commands, OfScriptsMakeTheMenu) {
  Run(R"(
    GMCmd = {['fights/toll'] = print, ['fights/road'] = print, ['fights/boss'] = function() heard = 'boss' end}
    GameConsole.instance.Enable = true)");
  const auto& root = *GameConsole::GetInstance().current();
  // Three keys with the same part before the slash make one submenu, which stands beside the fixed
  // entry.
  ASSERT_EQ(root.children().size(), 2u);
  EXPECT_EQ(root.children()[1]->Name(), "fights");
  // The first child is boss, although the script names it last.
  root.children()[1]->children().at(0)->OnClick();
  EXPECT_EQ(Heard(), "boss");
  // Setting Enable again builds the menu anew from GMCmd, even though the console is open already.
  // A table with Desc takes its caption from what that function returns.
  Run(R"(
    GMCmd = {coins = {Desc = function() return 'Coins: ' .. 5 end}}
    GameConsole.instance.Enable = true)");
  const auto& coins = *GameConsole::GetInstance().current()->children().at(1);
  EXPECT_EQ(coins.Name(), "Coins: 5");
  // A number is neither a function nor a table with a caption, so the entry is reported in the
  // log.
  Run("GMCmd.coins = 5 GameConsole.instance.Enable = true");
  EXPECT_TRUE(log.Has("Lua ConsoleNode Error"));
}

TEST_F(Commands, OpenWithAnyHistory) {
  std::filesystem::create_directories(folder / "GM");
  engine::ReplaceFile(folder / "GM/GM.dat", "no table at all");
  GameConsole::GetInstance().SetEnable(true);
  // An unreadable history costs only the remembered commands; the fixed entry is still there.
  EXPECT_EQ(GameConsole::GetInstance().current()->children().size(), 1u);
  EXPECT_TRUE(log.Has("the commands of before"));
}

TEST(CommandHistory, RefusesWhatIsNoHistory) {
  // The last line is 305 characters long, so a length kept in one byte would not survive the round
  // trip.
  CommandHistory history{{"a", "a"}, {"additem", "additem 7 5"}, {"long", "long " + std::string(300, 'x')}};
  const std::string file = FormatHistory(history);
  EXPECT_EQ(ParseHistory(file), history);
  EXPECT_EQ(ParseHistory(FormatHistory({})), CommandHistory());
  support::Mutate({file}, [](std::string_view damaged) {
    try {
      // Damaged data may still happen to parse, or be refused with invalid_argument. Another kind
      // of exception is not caught and fails the test.
      ParseHistory(damaged);
    } catch (const std::invalid_argument&) {
    }
  });
}

}  // namespace
}  // namespace Game::Utility
