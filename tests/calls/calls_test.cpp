#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <lua.hpp>

#include "assets/packaged.h"
#include "common/state/game_state_manager.h"
#include "engine/device/screen.h"
#include "engine/files/file.h"
#include "engine/graphics/gpu.h"
#include "engine/random.h"
#include "script/host/lua_state.h"
#include "tests/support/client.h"

/// Scripts call whatever they can reach, with any arguments, also from within callbacks: they do no harm.
namespace Game::Common {
namespace {

/// The latest calls, in memory that outlives the process of the game that makes them.
class Calls {
 public:
  void Note(std::string_view call) {
    const auto line = static_cast<std::size_t>(count_++ % kLines);
    lines_[line][call.copy(lines_[line], kLength - 1)] = 0;
  }
  int count() const { return count_; }
  std::string Latest() const {
    std::string calls = "The latest calls:\n";
    for (int i = std::max(count_ - kLines, 0); i < count_; ++i) calls.append(lines_[i % kLines]) += '\n';
    return calls;
  }

 private:
  static constexpr int kLines = 60, kLength = 300;

  std::atomic<int> count_ = 0;
  char lines_[kLines][kLength];
};
Calls* calls = nullptr;

int Note(lua_State* lua) {
  calls->Note(luaL_checkstring(lua, 1));
  return 0;
}

/// Replaces the metatable on top of the stack by a list of the names that it offers.
void ListNames(lua_State* lua) {
  const int list = lua_gettop(lua);
  if (lua_getfield(lua, list, "__index") == LUA_TFUNCTION) lua_getupvalue(lua, -1, 1);
  const int members = lua_gettop(lua);
  lua_newtable(lua);
  lua_replace(lua, list);
  lua_Integer count = 0;
  for (lua_pushnil(lua); lua_next(lua, members); lua_pop(lua, 1)) {
    lua_pushvalue(lua, -2);
    lua_rawseti(lua, list, ++count);
  }
  lua_settop(lua, list);
}
/// Returns the names of the fields that a class itself has.
int StaticsOf(lua_State* lua) {
  if (!lua_istable(lua, 1) || !lua_getmetatable(lua, 1)) return 0;
  ListNames(lua);
  return 1;
}
/// Sets the global Classes: the names of what objects offer, by those of their classes.
void ListClasses(lua_State* lua) {
  lua_newtable(lua);
  for (const auto& known : script::LuaState::Of(lua).hostClasses.all()) {
    lua_rawgetp(lua, LUA_REGISTRYINDEX, known.type);
    lua_getfield(lua, -1, "__name");
    lua_insert(lua, -2);
    ListNames(lua);
    lua_rawset(lua, -3);
  }
  lua_setglobal(lua, "Classes");
}

/// A game whose scripts do what calls.lua says.
class Playground : public support::Client {
 public:
  explicit Playground(int seed) : seed_(seed) {
    scriptsMayFail = true;
    engine::Random::Seed(static_cast<std::uint64_t>(seed));
    engine::Screen::SetResolution(1280, 720, false);
    if (seed % 4) engine::Gpu::Close();  // mostly nobody looks
    engine::Scene::Clone(application_.Load<engine::SceneObject>());
    Start();
    GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_MAIN);
    Frames(100);
    GameStart::onConfigured = [] {};  // scripts may copy what starts the game
  }

  void Play(int rounds) noexcept {  // what it throws ends the process
    Begin();
    for (int round = 0; round < rounds && Runs(); ++round) {
      Run("Round()");
      Frames(1 + round % 3, round % 7 ? 0.05f : 0.3f);
      log.lines.clear();
    }
  }

 private:
  void TestBody() override {}

  /// Whether the scripts are still there: they may close the interpreter, or have it begin anew.
  static bool Runs() {
    script::LuaState* const state = script::LuaInstance::Instance().Get();
    if (!state) return false;
    const script::StackGuard guard(*state);
    state->GetGlobal("Round");
    return state->IsFunction(-1);
  }
  void Begin() const {
    lua_State* const lua = script::LuaInstance::Instance().Get()->L();
    ListClasses(lua);
    lua_register(lua, "Note", Note);
    lua_register(lua, "StaticsOf", StaticsOf);
    Run("Package = [[" + engine::ReadFile(PACKAGE_FOLDER "/pkglist.txt").value() + "]]");
    Run("math.randomseed(" + std::to_string(seed_) + ")");
    Run(engine::ReadFile(GAME_FOLDER "/../tests/calls/calls.lua").value());
    Frames(100);
  }

  const int seed_;
  const assets::PackagedArchive application_{"scene/application"};
};

/// Always the same few games; with FUZZ_SECONDS as many as fit, and FUZZ_SEED begins with another one. Each has a
/// process of its own, since scripts change some things for good.
TEST(Scripts, MayCallWhateverTheyReach) {
  constexpr int kPatience = 60;  // seconds without a call
  const char* const wanted = std::getenv("FUZZ_SECONDS");
  const char* const first = std::getenv("FUZZ_SEED");
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(wanted ? std::atof(wanted) : 0);
  calls = new (mmap(nullptr, sizeof(Calls), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Calls;
  int seed = first ? std::atoi(first) : 1;
  for (int played = 0; !HasFailure() && (wanted ? std::chrono::steady_clock::now() < end : played < 4); ++played) {
    SCOPED_TRACE("FUZZ_SEED=" + std::to_string(seed));
    const pid_t game = fork();
    if (game == 0) {
      Playground(seed).Play(wanted ? 1000 : 100);
      _exit(0);
    }
    int status = 0, before = -1;
    const auto isOver = [&] { return waitpid(game, &status, WNOHANG) != 0; };
    for (; !support::Within(kPatience, isOver); before = calls->count()) {
      if (calls->count() == before) kill(game, SIGABRT);
    }
    EXPECT_EQ(status, 0) << calls->Latest();
    ++seed;
  }
  EXPECT_GT(calls->count(), 0) << "the scripts have not begun";
  if (wanted) std::cout << calls->count() << " calls\n";
}

}  // namespace
}  // namespace Game::Common
