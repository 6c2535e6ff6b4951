/*
 * Follows log lines from the debug log's gate to their destinations: the capture, the daily file,
 * the network upload and the folder for test lines. The gate's switches and the log singletons are
 * global, so the fixture puts the switches back after each test and the tests close what they
 * opened. The data path has to be set before Init, since the files are looked for below it.
 */
#include "resources/log_to_file.h"

#include <fstream>

#include "common/files/write_file.h"
#include "common/log/debug_log_manager.h"
#include "core/date_time.h"
#include "engine/files/file.h"
#include "resources/web/net_log.h"
#include "tests/support/world.h"

namespace support {

/// Known by name to the system, as what lies in no unnamed namespace.
[[gnu::noinline]] void Fail() {
  // Not being inlined gives this function a frame of its own, which the stack trace test looks
  // for.
  throw std::runtime_error("broken");
}

}  // namespace support

namespace Game::Common {
namespace {

using Utility::LogToFile;

struct Logs : testing::Test {
  ~Logs() override {
    // Both switches are static and would otherwise carry over into the next test.
    GameDebugLog::enableLog = true;
    GameDebugLog::logTypeFlag = 29;
  }
};

TEST_F(Logs, AReportBeginsWithTheFunctionThatFailed) {
  const support::LogCapture quiet;
  std::string trace;
  const engine::LogEvent::Handler take = [&](const std::string&, const std::string& calls, engine::LogKind) {
    trace = calls;
  };
  engine::Log::received().Add(take);
  // Guard catches the exception and reports it, yet the calls must begin where it was thrown and
  // not where it was caught.
  engine::Guard("testing", support::Fail);
  EXPECT_THAT(trace, testing::StartsWith("support::Fail"));
  // The handler refers to local variables, so it must be removed before they go out of scope.
  engine::Log::received().Remove(take);
}

TEST_F(Logs, TheGateLetsOnlyItsKindsThrough) {
  const support::LogCapture log;
  GameDebugLog::Log("a");
  GameDebugLog::logTypeFlag = 17;
  GameDebugLog::Log("b");
  GameDebugLog::LogWarning("c");
  GameDebugLog::Asset(false, "d");
  GameDebugLog::LogError("e");
  // Channels are limited to 0 and 1 before they become hex: -1 gives 00, and 0.5 gives 127.5,
  // rounded to 128 or 80. Alpha is left out.
  GameDebugLog::LogByColor("x", {1, -1, 0.5f, 0}, LogTypeFlag::Error);
  GameDebugLog::LogByColor("x", {1, 0, 0, 1}, LogTypeFlag::Log);
  GameDebugLog::enableLog = false;
  GameDebugLog::LogError("f");
  // With the flag at 17 the plain line, the warning and the failed assertion are held back. What
  // remains is "a", "e" and the coloured error.
  ASSERT_EQ(log.lines.size(), 3u);
  EXPECT_EQ(log.lines[1].text, "e");
  EXPECT_EQ(log.lines[2].text, "<color=#FF0080>x</color>");
}

TEST_F(Logs, OneFileADayHoldsEveryCapturedLine) {
  const support::LogCapture quiet;
  const support::TemporaryFolder folder;
  engine::Application::SetDataPath(folder.path());
  std::filesystem::create_directories(folder / "log/deeper");
  // Text files directly in the log folder are cleared away; the one with another extension and the
  // one in a subfolder stay.
  for (const char* name : {"log/log_20240130.txt", "log/notes.txt", "log/old.log", "log/deeper/kept.txt"}) {
    std::ofstream(folder / name) << "old";
  }
  LogToFile::GetInstance().Init(true, 31, false, -5);
  for (int i = 0; i < 100; ++i) GameDebugLog::LogWarning("line " + std::to_string(i) + ".");
  GameDebugLog::LogError("the last one");
  // Closing comes before reading, so that the lines are in the file and later ones no longer reach
  // it.
  LogToFile::GetInstance().Close();
  GameDebugLog::LogWarning("afterwards");

  EXPECT_FALSE(std::filesystem::exists(folder / "log/log_20240130.txt"));
  EXPECT_FALSE(std::filesystem::exists(folder / "log/notes.txt"));
  EXPECT_TRUE(std::filesystem::exists(folder / "log/old.log"));
  EXPECT_TRUE(std::filesystem::exists(folder / "log/deeper/kept.txt"));
  const std::string name = "log/log_" + core::FormatTime(core::LocalNow(), "%Y%m%d") + ".txt";
  const std::string text = engine::ReadFile(folder / name).value();
  std::size_t at = 0;
  for (int i = 0; i < 100; ++i) {
    at = text.find("line " + std::to_string(i) + ".\n", at);
    ASSERT_NE(at, text.npos) << i;
  }
  const std::size_t error = text.find("Kiln:: Error ");
  ASSERT_NE(error, text.npos);
  EXPECT_NE(text.find("the last one\n", error), text.npos);
  EXPECT_NE(text.find("\r\n", error), text.npos);  // the stack trace's line breaks
  EXPECT_EQ(text.find("afterwards"), text.npos);
}

TEST_F(Logs, TheNetworkLogPacksErrorsOfThePlayerWithoutThePassword) {
  const support::LogCapture quiet;
  const support::TemporaryFolder folder;
  engine::Application::SetDataPath(folder.path());
  LogToFile& log = LogToFile::GetInstance();
  log.Init(false, 31, true, 17);
  log.UpdateNetLog(3, "id7", "name", "secret", 5, "server", "1.2.3");
  GameDebugLog::LogWarning("no error");
  GameDebugLog::LogError("an error");
  std::vector<std::string> uploaded;
  // Collects the uploads here instead of sending them.
  log.NetLog()->upload = [&](const std::string& text) { uploaded.push_back(text); };
  log.Update();
  // The second update has nothing left to send, so the count below stays at one.
  log.Update();
  ASSERT_EQ(uploaded.size(), 1u);
  EXPECT_THAT(uploaded[0], testing::HasSubstr("userId=id7&userName=name&password=&"));
  EXPECT_THAT(uploaded[0], testing::HasSubstr("stackInfo=an error\n"));
  EXPECT_THAT(uploaded[0], testing::Not(testing::HasSubstr("secret")));
  log.Close();

  NetLog::NetLogManager manager;
  // Repeats of one message are thinned out: after the first, the next 49 are dropped.
  for (int i = 0; i < 52; ++i) manager.PushNetLog("same", "stack", 0);
  int queued = 0;
  while (manager.PopLogQue()) ++queued;
  EXPECT_EQ(queued, 3);  // the 1st, the 51st and the 52nd
}

TEST_F(Logs, TestLinesStayInTheirFolder) {
  const support::LogCapture log;
  const support::TemporaryFolder folder;
  engine::Application::SetDataPath(folder.path());
  WriteFile::GetInstance().WriteFileGS("a.txt", "one");
  WriteFile::GetInstance().WriteFileGS("a.txt", "two");
  // This name would lead out of the GMTestLog folder, so no file may appear beside it.
  WriteFile::GetInstance().WriteFileGS("../b.txt", "three");
  EXPECT_EQ(engine::ReadFile(folder / "GMTestLog/a.txt"), "one\ntwo\n");
  EXPECT_FALSE(std::filesystem::exists(folder / "b.txt"));
}

}  // namespace
}  // namespace Game::Common
