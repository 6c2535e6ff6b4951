#include <fcntl.h>
#include <pthread.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <system_error>

#include "client/game_start.h"
#include "client/stage.h"
#include "core/slab_memory.h"
#include "engine/device/application.h"
#include "engine/scene/loop.h"
#include "engine/scene/scene.h"
#include "messaging/mirl_control_center.h"
#include "rpc/client_engine.h"
#include "script/host/lua_instance.h"
#include "script/host/lua_state.h"

namespace {

constexpr const char* kUsage = "usage: run [--tools] [--frames N] [--picture FILE.png] [--data DIR] [--package DIR]\n";
pthread_t mainThread;

struct Options {
  std::string data = "data";
  int frames = 0;       // 0: until somebody stops it
  std::string picture;  // where the last frame goes, if anywhere
  std::string package = engine::Application::packagePath;
};

bool Read(int argc, char** argv, Options& options) {
  for (int i = 1; i < argc; i += 2) {
    if (i + 1 == argc) return false;
    const char* value = argv[i + 1];
    const char* end = value + std::strlen(value);
    if (std::strcmp(argv[i], "--data") == 0) {
      options.data = value;
    } else if (std::strcmp(argv[i], "--picture") == 0) {
      options.picture = value;
    } else if (std::strcmp(argv[i], "--package") == 0) {
      options.package = std::filesystem::absolute(value).string();
    } else if (std::strcmp(argv[i], "--frames") != 0 || std::from_chars(value, end, options.frames).ptr != end ||
               options.frames < 1) {
      return false;
    }
  }
  return true;
}

/// Keeps other clients away: two would overwrite each other's files. The system lets go when this one ends, however.
void TakeFolder(const std::string& path) {
  std::filesystem::create_directories(path);
  if (access(path.c_str(), R_OK | W_OK | X_OK) != 0) throw std::system_error(errno, std::generic_category(), path);
  const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) throw std::runtime_error("another client uses it");
}

/// Asks the client to quit. One that does not get that far within a second has its script interrupted; one that still
/// does not end is ended: a script may loop where nothing reaches it.
void Stop(int signal) {
  static volatile std::sig_atomic_t rounds = 0;
  if (!engine::OnMainThread()) {
    pthread_kill(mainThread, signal);
    return;
  }
  engine::Application::RequestQuit();
  if (signal == SIGALRM) {
    rounds = rounds + 1;
    if (rounds > 2) _exit(1);
    script::LuaState::Interrupt();
  }
  alarm(1);
}

}  // namespace

int main(int argc, char** argv) {
  if (std::any_of(argv + 1, argv + argc, [](std::string_view option) { return option == "--help"; })) {
    std::fputs(kUsage, stdout);
    return 0;
  }
  Options options;
  if (!Read(argc, argv, options)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  core::KeepFreedMemory();
  mainThread = pthread_self();
  for (const int signal : {SIGINT, SIGTERM, SIGHUP, SIGALRM}) std::signal(signal, Stop);
  std::signal(SIGPIPE, SIG_IGN);  // whoever read the log may go first
  engine::Application::packagePath = options.package;
  try {
    TakeFolder(options.data);
    engine::Application::SetDataPath(options.data);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "the data folder cannot be used: %s\n", failure.what());
    return 1;
  }
  const Game::Common::Stage stage(options.picture);
  Game::Common::OpenStartScene();
  engine::Loop::Play(options.frames);
  alarm(20);                   // seconds for the way out, before Stop interrupts that as well
  script::LuaState::Resume();  // for their last words
  stage.Finish();
  engine::Application::Pause(true);
  engine::Application::Quit();
  script::LuaInstance::Instance().Dispose();  // the framework does it, unless scripts have removed that
  com::zemo::mirl::MirlControlCenter::Close();
  com::zemo::ClientEngine::Close();
  return engine::Application::exitStatus();
}
