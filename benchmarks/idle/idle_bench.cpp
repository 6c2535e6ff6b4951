#include <malloc.h>

#include <filesystem>

#include "benchmarks/phone.h"
#include "benchmarks/started_client.h"
#include "idle/offline_battle_logic.h"
#include "net/net_manager.h"
#include "net/proto/idle_messages.h"
#include "net/proto/message_ids.h"
#include "resources/assets/asset_manager.h"
#include "script/host/lua_instance.h"
#include "tests/support/battle.h"

/// An idle battle as it goes on behind the main screen, with everything but drawing: the worst frame of 50 seconds of
/// marching and fighting, beside the time that a phone has for one; and what the client holds in memory by then, beside
/// the size of all that the game carries.
namespace {

using Game::Common::Net::NetManager;
using Game::Logic::OfflineBattle::OfflineBattleLogic;

constexpr int kFrames = 3000;

class IdleBattle : StartedClient {
 public:
  IdleBattle() {
    NetManager::GetInstance().enableLocalService = true;
    script::LuaInstance::Instance().Get()->DoString(
        "GameDataMgr = {GuaJiMgr = {m_siteId = 2001, IsInGuajiBattle = function() return true end}}");
    PBProto::GuajiStartFightNew_C2S request;
    request.site_id = 2001;
    request.heros = support::Battle::Team({1001, 1002, 1003, 1004, 1005}, 20);
    NetManager::GetInstance().Send(PBProto::ID_GUAJI_START_FIGHT_NEW_C2CS, request);
    auto& idle = OfflineBattleLogic::GetInstance();
    Await("the heroes do not come", [&] { return idle.playerHeroes().size() == 5; });
    idle.OnUIShowed({});
    Await("the heroes do not fight", [&] { return idle.sceneStatus() == OfflineBattleLogic::SceneStatus::BATTLE; });
  }
};

void Ours(benchmark::State& state) {
  for (auto _ : state) {
    const IdleBattle battle;
    state.SetIterationTime(Phone::WorstOf(kFrames, [] { engine::Loop::Frame(StartedClient::kFrame); }));
  }
}
BENCHMARK(Ours)->Name("worst_idle_frame_on_a_phone/ours")->UseManualTime()->Iterations(1);
BENCHMARK(Phone::Budget)->Name("worst_idle_frame_on_a_phone/frame_budget")->UseManualTime()->Iterations(1);

constexpr double kPerByte = 1e-9;  // a megabyte is shown as a millisecond

void Memory(benchmark::State& state) {
  const auto used = [] {
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd);
  };
  for (auto _ : state) {
    const double before = used();
    const IdleBattle battle;
    Game::Common::AssetManager::GetInstance().UnloadUnusedAssets(true);  // as once in a minute
    for (int i = 0; i < 3; ++i) engine::Loop::Frame(StartedClient::kFrame);
    state.SetIterationTime((used() - before) * kPerByte);
  }
}
BENCHMARK(Memory)->Name("memory_of_an_idle_battle/ours")->UseManualTime()->Iterations(1);

void Package(benchmark::State& state) {
  std::uintmax_t size = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(engine::Application::packagePath)) {
    if (entry.is_regular_file()) size += entry.file_size();
  }
  for (auto _ : state) state.SetIterationTime(static_cast<double>(size) * kPerByte);
}
BENCHMARK(Package)->Name("memory_of_an_idle_battle/package")->UseManualTime()->Iterations(1);

}  // namespace
