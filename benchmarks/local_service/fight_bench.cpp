#include "benchmarks/phone.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "tests/support/battle.h"

/// Ten seconds of a fight of 5 against 5, as the battle service works it out at 60 frames a second: its worst frame,
/// beside the time that a phone has for one.
namespace {

void Ours(benchmark::State& state) {
  script::ModuleSource::Use(std::make_unique<script::FolderModules>(GAME_FOLDER "/script"));
  script::LuaInstance::Instance().Init("/nowhere/");
  {
    support::Battle battle;
    battle.keeps = false;
    for (auto _ : state) {
      battle.Start(support::Battle::Team({1001, 1002, 1003, 1004, 1005}, 10),
                   support::Battle::Team({2006, 2001, 2002, 2004, 2005}, 12));
      state.SetIterationTime(Phone::WorstOf(600, [&] { battle.Frame(1 / 60.0f); }));
    }
  }
  Game::Common::Singletons::DestroyAll();
  script::LuaInstance::Instance().Dispose();
}

BENCHMARK(Ours)->Name("worst_service_frame_on_a_phone/ours")->UseManualTime()->Iterations(10);
BENCHMARK(Phone::Budget)->Name("worst_service_frame_on_a_phone/frame_budget")->UseManualTime()->Iterations(1);

}  // namespace
