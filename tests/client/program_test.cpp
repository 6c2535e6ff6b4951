/*
 * Runs the client as a child process and judges it from outside, by its exit status, its output
 * and the files it leaves. Constructing a Program starts the client with its output going to a
 * file in a temporary folder; a test then usually waits for a text in that file, sends a signal
 * and collects the exit status. Tests that need a changed script first let a client set up a data
 * folder, then overwrite the script there.
 */
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/files/file.h"
#include "engine/graphics/texture.h"
#include "resources/file_system.h"
#include "tests/support/world.h"

namespace {

/// The client as its own process, its output in a file.
class Program {
 public:
  explicit Program(const std::vector<std::string>& options) {
    // A test's own --data comes after this one, and the tests rely on the later one counting.
    std::vector<std::string> arguments{CLIENT_PROGRAM, "--data", folder_ / "data"};
    arguments.insert(arguments.end(), options.begin(), options.end());
    // The parent returns at once with the child's id; everything below the next line runs in the
    // child only.
    child_ = fork();
    if (child_ != 0) return;
    unsetenv("DISPLAY");  // nobody is to see a window
    const int output = open(outputPath().c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    dup2(output, STDOUT_FILENO);
    dup2(output, STDERR_FILENO);
    std::vector<char*> words;
    for (std::string& argument : arguments) words.push_back(argument.data());
    words.push_back(nullptr);
    execv(CLIENT_PROGRAM, words.data());
    // Reached only if execv fails. Leaving without exit handlers or destructors keeps the copied
    // test process from going on, and the test sees status 127.
    _exit(127);
  }
  void Signal(int signal) const { kill(child_, signal); }
  // Blocks until the child ends and reaps it, so call it once per Program. Death by a signal comes
  // out negative: SIGKILL gives -9.
  int ExitStatus() const {
    int status = 0;
    waitpid(child_, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
  }
  std::string output() const { return engine::ReadFile(outputPath()).value_or(""); }
  // Polls every 10 ms, up to 1000 times, so it gives up after some ten seconds; the last read
  // decides.
  bool WaitFor(const std::string& text) const {
    for (int i = 0; i < 1000 && output().find(text) == std::string::npos; ++i) usleep(10'000);
    return output().find(text) != std::string::npos;
  }

 private:
  std::string outputPath() const { return folder_ / "output"; }

  support::TemporaryFolder folder_;
  pid_t child_;
};

TEST(Program, PlaysAsManyFramesAsItIsTold) {
  const Program program({"--frames", "5"});
  EXPECT_EQ(program.ExitStatus(), 0);
  EXPECT_NE(program.output().find("GameStart Awake()"), std::string::npos);
}

TEST(Program, FailsWhenTheGameCannotStart) {
  const support::TemporaryFolder data;
  // The frame limit below lets a client that starts after all end by itself, instead of blocking
  // the test.
  engine::ReplaceFile(data / "script", "a file where a folder belongs");
  const Program program({"--data", data.path(), "--frames", "1000"});
  EXPECT_EQ(program.ExitStatus(), 1);
}

TEST(Program, FailsWhenThePlayerCannotBeSaved) {
  const support::TemporaryFolder data;
  std::filesystem::create_directory(data / "settings.next.temp");  // where a file belongs
  const Program program({"--data", data.path()});
  ASSERT_TRUE(program.WaitFor("saving the settings"));
  program.Signal(SIGINT);
  EXPECT_EQ(program.ExitStatus(), 1);
}

TEST(Program, EndsInOrderWhenItIsToldToStop) {
  // A signal left to its default action would kill the client and give, for SIGINT, -2 instead of
  // 0.
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
    const Program program({});
    ASSERT_TRUE(program.WaitFor("InitLogSys();"));
    program.Signal(signal);
    EXPECT_EQ(program.ExitStatus(), 0);
  }
}

/// Replaces the first script of an installed client.
void Install(const std::string& data, const std::string& script) {
  using Game::Common::EFileSysType;
  using Game::Common::FileSystem;
  // This client must have ended before the test process opens the same script files itself.
  const Program first({"--data", data});
  ASSERT_TRUE(support::Within(20, [&] { return std::filesystem::exists(data + "/assetbundle/package_mark"); }));
  first.Signal(SIGINT);
  ASSERT_EQ(first.ExitStatus(), 0);
  ASSERT_EQ(FileSystem::Init(data + "/script/", EFileSysType::SCRIPT), 0);
  FileSystem::PutData(FileSystem::GetHashCode("GameStart"), script, EFileSysType::SCRIPT);
  FileSystem::Flush(EFileSysType::SCRIPT);
  FileSystem::CloseAll();
}

TEST(Program, EndsAlsoWhenAScriptLoopsForEver) {
  // In the second script, an error raised to break the inner loop is caught by pcall, and the
  // outer loop starts it again.
  for (const char* loop : {"while true do end", "while true do pcall(function() while true do end end) end",
                           "coroutine.wrap(function() while true do end end)()"}) {
    const support::TemporaryFolder data;
    // Without the flush the text could stay in the buffer, as the loop never gives it a chance to
    // get out.
    Install(data.path(), "print('looping')  io.output():flush()  " + std::string(loop));
    const Program program({"--data", data.path()});
    ASSERT_TRUE(program.WaitFor("looping"));
    program.Signal(SIGINT);
    program.ExitStatus();  // returns
  }
}

TEST(Program, EndsInOrderWithoutWhoClosesTheScripts) {
  const support::TemporaryFolder data;
  // The script destroys the framework instance while its connection object is still held in a
  // global.
  Install(data.path(), R"(
    connection = Game.Common.Net.NetClient()
    assert(connection:InitSocketServer("127.0.0.1", 9))
    connection:Connect()
    Game.Framework.GameFramework.DestroyInstance()
    print("alone")  io.output():flush())");
  const Program program({"--data", data.path()});
  ASSERT_TRUE(program.WaitFor("alone"));
  program.Signal(SIGINT);
  EXPECT_EQ(program.ExitStatus(), 0);
}

TEST(Program, HasItsDataFolderToItself) {
  const support::TemporaryFolder data;
  const Program first({"--data", data.path()});
  ASSERT_TRUE(first.WaitFor("InitLogSys();"));
  const Program second({"--data", data.path()});
  EXPECT_EQ(second.ExitStatus(), 1);
  EXPECT_NE(second.output().find("another client uses it"), std::string::npos);
  // SIGKILL leaves the client no chance to tidy up, yet the next one must get the folder.
  first.Signal(SIGKILL);
  first.ExitStatus();
  EXPECT_EQ(Program({"--data", data.path(), "--frames", "2"}).ExitStatus(), 0);
}

TEST(Program, TellsItsOptionsAndRefusesOthers) {
  const Program help({"--help"});
  EXPECT_EQ(help.ExitStatus(), 0);
  EXPECT_TRUE(help.output().starts_with("usage: "));
  EXPECT_EQ(Program({"--frames", "x"}).ExitStatus(), 2);
  EXPECT_EQ(Program({"--other", "1"}).ExitStatus(), 2);
  // Nothing can be created below /dev/null, which is no folder: the option is well formed, so the
  // status is 1, not 2.
  EXPECT_EQ(Program({"--data", "/dev/null/folder"}).ExitStatus(), 1);
}

TEST(Program, ShowsWhatThePlayerSees) {
  const support::TemporaryFolder folder;
  const Program client({"--frames", "2", "--picture", folder / "seen.png"});
  const int status = client.ExitStatus();
  if (client.output().find("no graphics device") != std::string::npos) GTEST_SKIP() << "this machine cannot draw";
  EXPECT_EQ(status, 0) << client.output();
  const auto picture = engine::Texture::FromPng(engine::ReadFile(folder / "seen.png").value_or(""));
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->width(), 1280);
  // Counts distinct byte values over all channels, so at most 256; a picture of one colour has
  // only a few.
  const std::set<std::uint8_t> shades(picture->pixels().begin(), picture->pixels().end());
  EXPECT_GT(shades.size(), 50u);  // not one colour
}

}  // namespace
