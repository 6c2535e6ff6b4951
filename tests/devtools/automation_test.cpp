/*
 * Drives the running game through its automation port, as an outside program would. A request is a
 * length followed by JSON, and the answer returns in the same form. Since the game only moves on
 * when a test runs frames, the socket is read without waiting and frames are run between two
 * looks. The fixture sets the wanted port before the game starts and connects afterwards, because
 * the real port is known only then.
 */
#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "assets/packaged.h"
#include "common/state/game_state_manager.h"
#include "devtools/automation_server.h"
#include "devtools/debugger.h"
#include "devtools/game_console.h"
#include "devtools/gm_command.h"
#include "engine/graphics/gpu.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/notice_messages.h"
#include "rpc/json.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"

namespace Game::Utility {
namespace {

using com::zemo::common::Json;
using testing::HasSubstr;

/// A test tool, which speaks to the game as one on the same machine does.
class Tool {
 public:
  explicit Tool(int port) : socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // A failed connection is recorded but does not end the test, so the first message to read is
    // this one.
    if (::connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address)) ADD_FAILURE() << "nobody listens";
  }
  // The destructor closes the socket, and a copy would close it a second time.
  Tool(const Tool&) = delete;
  ~Tool() { ::close(socket_); }

  // Without MSG_NOSIGNAL, writing to a connection the game has closed would raise SIGPIPE and end
  // the whole test program.
  void Send(std::string_view bytes) const { ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
  void Ask(const std::string& request) const {
    // The length counts the bytes of the text alone and goes out in the machine's own byte order.
    // On a little-endian machine "{}" is sent as 02 00 00 00 followed by the two characters.
    const auto size = static_cast<std::uint32_t>(request.size());
    Send(std::string(reinterpret_cast<const char*>(&size), 4) + request);
  }
  /// The next answer when it has come whole.
  std::optional<std::string> Answer() {
    char piece[65536];
    // Reads until nothing is waiting (-1) or the other side has hung up (0). Blocking here would
    // keep the test from running the frames that produce the answer.
    for (ssize_t size; (size = ::recv(socket_, piece, sizeof piece, MSG_DONTWAIT)) != -1;) {
      if (size == 0) {
        closed = true;
        break;
      }
      received_.append(piece, static_cast<std::size_t>(size));
    }
    std::uint32_t size = 0;
    if (received_.size() < 4) return std::nullopt;
    std::memcpy(&size, received_.data(), 4);
    // An answer may arrive in pieces, so what has come stays in received_ until the next call.
    if (received_.size() < 4 + size) return std::nullopt;
    std::string answer = received_.substr(4, size);
    // Only this answer is taken out; the start of a following one may already stand behind it.
    received_.erase(0, 4 + size);
    return answer;
  }

  bool closed = false;

 private:
  int socket_;
  std::string received_;
};

class Automation : public support::Client {
 protected:
  // Port 0 leaves the choice to the system. The setting is static, so it is put back for each
  // test, also after one that asked for a certain port.
  Automation() { AutomationServer::wantedPort = 0; }

  void Enter() {
    engine::Gpu::Close();  // nobody looks
    engine::Scene::Clone(application_.Load<engine::SceneObject>());
    Start();
    // The port can be asked for only once Start has brought the server up.
    tool_.emplace(AutomationServer::GetInstance().port());
  }
  std::string Ask(const std::string& request) {
    tool_->Ask(request);
    return Answer();
  }
  std::string Answer() {
    std::optional<std::string> answer;
    // Looks once per round while the game runs. If no answer has come when the waiting ends, the
    // result is an empty text, which then fails the caller's comparison.
    FramesUntil([&] { return (answer = tool_->Answer()).has_value(); });
    return answer.value_or("");
  }
  // Needs an answer that has a text as its result; an error answer has none to read.
  std::string List() { return std::string(Json::ParseObject(Ask(R"({"method":"list"})")).Find("result")->text()); }

  std::optional<Tool> tool_;

 private:
  assets::PackagedArchive application_{"scene/application"};
};

TEST_F(Automation, PlaysTheGameByTheNamesOfItsWidgets) {
  Enter();
  Common::GameStateManager::GetInstance().TranslateTo("StateMain");
  const auto& panels = Common::GameUIManager::GetInstance();
  // The menu can be listed while the loading panel still covers it, so both conditions must hold
  // in the same frame before anything is clicked.
  FramesUntil([&] {
    const bool isDark = panels.IsPanelVisible("loading_animation_panel");  // between two maps
    return !isDark && List().find("menu_panel/") != std::string::npos;
  });
  Frames(10);
  // The id is returned exactly as sent, here as a text and further below as a number.
  EXPECT_EQ(Ask(R"({"id":"a","method":"click","params":["menu_panel/upper_right/Settings"]})"),
            R"({"jsonrpc":"2.0","id":"a","result":true})");
  FramesUntil([&] { return panels.IsPanelVisible("settings_panel"); });
}

TEST_F(Automation, LeavesItsPortToAClientThatHasIt) {
  const int other = ::socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  ASSERT_EQ(::bind(other, reinterpret_cast<sockaddr*>(&address), size) | ::listen(other, 1), 0);
  ::getsockname(other, reinterpret_cast<sockaddr*>(&address), &size);
  // Port 0 let the system pick a free port, and getsockname told which. The wish must be set
  // before Enter, which starts the server.
  AutomationServer::wantedPort = ntohs(address.sin_port);
  Enter();
  // The tool has connected to the port the server reports, so an answer shows that it found
  // another one.
  EXPECT_THAT(Ask(R"({"method":"list"})"), HasSubstr("result"));
  ::close(other);
}

TEST_F(Automation, TypesIntoTheConsole) {
  Enter();
  FramesUntil([&] { return !List().empty(); });
  // A client with these tools shows more buttons, and has commands in the menu.
  Debugger::GetInstance().AllowDebugging = false;
  Run("GMCmd = nil");
  GameConsole& console = GameConsole::GetInstance();
  console.SetEnable(true);
  Frames(2);
  // Puts the widget's name into the path of a click request and expects the result to be true.
  const auto click = [&](const std::string& what) {
    EXPECT_THAT(Ask(R"({"method":"click","params":["Tools/)" + what + "\"]}"), HasSubstr("true"));
  };
  click("Button[2]");  // the one for commands; the first two lead back
  EXPECT_THAT(Ask(R"({"method":"write","params":["Tools/Box","level 9"]})"), HasSubstr("true"));
  click("Button[3]");
  EXPECT_EQ(GMCommand::GetInstance().CurCmdId(), 101);
  // The command has left a button of its own beside the first entry, and the next line reads its
  // caption.
  ASSERT_EQ(console.current()->children().size(), 2u);
  EXPECT_THAT(Ask(R"({"method":"read","params":["Tools/Button[3]"]})"), HasSubstr("level"));
  // A path without a number means the first such button, and this one closes the console.
  click("Button");
  EXPECT_FALSE(console.Enable());
  Frames(2);
  // Once the console is gone, its old path must give an error and not reach a widget that was
  // there before.
  EXPECT_THAT(Ask(R"({"method":"click","params":["Tools/Button"]})"), HasSubstr("error"));
}

TEST_F(Automation, AnswersCommandsWhenTheServerDoes) {
  Enter();
  // Nobody is expected to answer at this address, so the result can come only from the message
  // sent below.
  GMCommand::GetInstance().gmUrl = "http://127.0.0.1:1/";
  // Sent without waiting for the answer, since none can come before the reply that this test sends
  // itself.
  tool_->Ask(R"({"id":7,"method":"gm","params":["additem",7,5]})");
  FramesUntil([] { return GMCommand::GetInstance().CurCmdId() == 101; });
  const auto reply = [](const char* number) {
    Common::Net::NetManager::GetInstance().SendToClient(PBProto::ID_GM_COMMAND, [&] {
      PBProto::GMCommand_S2C message;
      message.err_msg = number;
      message.gm_desc = number;
      return message;
    }());
  };
  // A reply with the number of another command must not end the waiting. If it did, the answer
  // below would carry 100 instead of 101.
  reply("100");
  reply("101");
  EXPECT_EQ(Answer(), R"({"jsonrpc":"2.0","id":7,"result":{"err_code":0,"err_msg":"101"}})");
}

TEST_F(Automation, TakesNoHarmFromWhatItIsSent) {
  Enter();
  // These come in proper frames, the first with length 0, so the connection stays open and each
  // gets an error as its answer.
  for (const char* request :
       {"", "{", "[]", "5", "{}", R"({"method":5})", R"({"method":"list","params":5})", R"({"method":"click"})",
        R"({"method":"click","params":[5]})", R"({"method":"click","params":["nowhere/at[99999999999]/all"]})",
        R"({"method":"write","params":["UI Root/Camera","x"]})", R"({"method":"gm","params":[]})"}) {
    EXPECT_THAT(Ask(request), HasSubstr("\"error\"")) << request;
  }
  // The first four bytes are taken for a length: "GET " read as little-endian is 542393671, and
  // four times FF is 4294967295. Such a connection has to be closed.
  for (const char* bytes : {"GET / HTTP/1.1\r\n\r\n", "\xFF\xFF\xFF\xFF"}) {
    Tool stranger(AutomationServer::GetInstance().port());
    stranger.Send(bytes);
    // Answer is called for its side effect too, since closed is set only while reading.
    FramesUntil([&] { return stranger.Answer() || stranger.closed; });
    EXPECT_TRUE(stranger.closed);
  }
  // The temporary tool is destroyed at the end of this statement, so its socket closes before any
  // frame could answer it.
  Tool(AutomationServer::GetInstance().port()).Ask(R"({"method":"list"})");  // and hangs up
  Frames(3);
  // The first tool has been connected all along and must still be served after the others.
  EXPECT_THAT(Ask(R"({"method":"list"})"), HasSubstr("result"));
}

}  // namespace
}  // namespace Game::Utility
