#include <benchmark/benchmark.h>

#include "benchmarks/started_client.h"
#include "net/net_manager.h"
#include "net/proto/idle_messages.h"
#include "net/proto/message_ids.h"
#include "script/host/lua_instance.h"
#include "tests/support/battle.h"
#include "world/idle/offline_battle_logic.h"

/// An idle battle as it goes on behind the main screen: a minute of marching and fighting, with everything but drawing.
/// Its average frame, beside the time that a phone has for one.
namespace {

using Game::Common::Net::NetManager;
using Game::Logic::OfflineBattle::OfflineBattleLogic;

constexpr int kFrames = 3600;
constexpr double kBudget = 0.033;  // seconds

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
    const double began = StartedClient::ProcessorTime();
    for (int i = 0; i < kFrames; ++i) engine::Loop::Frame(StartedClient::kFrame);
    state.SetIterationTime((StartedClient::ProcessorTime() - began) / kFrames);
  }
}
BENCHMARK(Ours)->Name("idle_frame/ours")->UseManualTime()->Iterations(1);

void Budget(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime(kBudget);
}
BENCHMARK(Budget)->Name("idle_frame/frame_budget")->UseManualTime()->Iterations(1);

}  // namespace
