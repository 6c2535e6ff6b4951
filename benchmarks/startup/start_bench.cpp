#include "benchmarks/startup/open_directly.h"

#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <string>
#include <vector>

#include "assets/packaged.h"
#include "engine/device/screen.h"
#include "engine/graphics/video_player.h"
#include "engine/graphics/window.h"
#include "engine/scene/loop.h"
#include "engine/scene/scene.h"
#include "engine/ui/root.h"
#include "tests/support/world.h"

/// How long a player waits for the first panel.
int OpenDirectly() {
  engine::Screen::SetResolution(1280, 720, false);
  engine::OpenWindow("direct");
  const assets::PackagedArchive background("ui/panel/login_bg_panel"), panel("ui/panel/startup_panel"),
      video("ui/video/login_bg");
  engine::SceneObject& root = engine::UI::Root::Make().object();
  for (const assets::PackagedArchive* archive : {&background, &panel}) {
    engine::Scene::Clone(archive->Load<engine::SceneObject>(), &root);
  }
  engine::Scene::Clone(*video.Load<engine::VideoClip>().film);
  engine::Loop::Frame(0);
  _exit(0);
}

namespace {

/// Runs a program to its end, in a window that nobody sees.
void Run(std::vector<std::string> arguments) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  std::vector<char*> words;
  for (std::string& argument : arguments) words.push_back(argument.data());
  words.push_back(nullptr);
  posix_spawn_file_actions_t silent;
  posix_spawn_file_actions_init(&silent);
  for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) {
    posix_spawn_file_actions_addopen(&silent, stream, "/dev/null", O_WRONLY, 0);
  }
  pid_t child = 0;
  int status = 0;
  const int failure = posix_spawn(&child, words[0], &silent, nullptr, words.data(), environ);
  posix_spawn_file_actions_destroy(&silent);
  if (failure || waitpid(child, &status, 0) != child || status != 0) std::abort();
}

void OfTheClient(benchmark::State& state) {
  const support::TemporaryFolder data;
  Run({CLIENT_PROGRAM, "--data", data.path(), "--frames", "60"});  // a first start, which installs the game
  for (auto _ : state) Run({CLIENT_PROGRAM, "--data", data.path(), "--frames", "2"});
}
void OfAWindowWithTheSameAssets(benchmark::State& state) {
  for (auto _ : state) Run({"/proc/self/exe", kOpenDirectly});
}

BENCHMARK(OfTheClient)->Name("first_panel/ours")->UseRealTime();
BENCHMARK(OfAWindowWithTheSameAssets)->Name("first_panel/window")->UseRealTime();

}  // namespace
