#include <benchmark/benchmark.h>

#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "tests/support/battle.h"

/// A fight of 5 against 5 at 60 frames a second, as processor time, beside the game time that it lasts.
namespace {

void Fight(benchmark::State& state, bool asLongAsItTakes) {
  const bool console = std::exchange(engine::Log::console, false);
  script::ModuleSource::Use(std::make_unique<script::FolderModules>(GAME_FOLDER "/script"));
  script::LuaInstance::Instance().Init("/nowhere/");
  {
    support::Battle battle;
    battle.keeps = false;
    for (auto _ : state) {
      battle.Start(support::Battle::Team({1001, 1002, 1003, 1004, 1005}, 10),
                   support::Battle::Team({2006, 2001, 2002, 2004, 2005}, 12));
      const double start = engine::Clock::preciseTime();
      const auto began = std::chrono::steady_clock::now();
      for (int frame = 0; frame < 600; ++frame) battle.Frame(1 / 60.0f);
      const std::chrono::duration<double> took = std::chrono::steady_clock::now() - began;
      state.SetIterationTime(asLongAsItTakes ? engine::Clock::preciseTime() - start : took.count());
    }
  }
  Game::Common::Singletons::DestroyAll();
  script::LuaInstance::Instance().Dispose();
  engine::Log::console = console;
}

void Ours(benchmark::State& state) {
  Fight(state, false);
}
BENCHMARK(Ours)->Name("fight_of_5_against_5/ours")->UseManualTime();

void RealTime(benchmark::State& state) {
  Fight(state, true);
}
BENCHMARK(RealTime)->Name("fight_of_5_against_5/real_time")->UseManualTime()->Iterations(3);

}  // namespace
