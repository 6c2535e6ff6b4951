#include "assets/packaged.h"
#include "benchmarks/phone.h"
#include "benchmarks/started_client.h"
#include "common/state/game_state_manager.h"
#include "engine/graphics/camera.h"
#include "render/environment/weather_system.h"
#include "script/host/lua_instance.h"
#include "ui/game_ui_manager.h"
#include "world/scene/map_manager.h"

/// The fullest that players see for long: the town before the road on which their heroes fight, in the rain, and the
/// talk with others over it. The worst frame of 25 seconds, with the lists of all that is drawn, beside the time that a
/// phone has for one.
namespace {

using namespace Game::Common;

void Ours(benchmark::State& state) {
  for (auto _ : state) {
    const assets::PackagedArchive application("scene/application");
    engine::Scene::Clone(application.Load<engine::SceneObject>());
    const StartedClient client;
    GameStateManager::GetInstance().TranslateTo("StateMain");
    client.Await("there is no road", [] {
      const auto& map = MapManager::GetInstance();
      return map.IsHangUpScene() && !map.isLoading() && GameUIManager::GetInstance().IsPanelVisible("menu_panel");
    });
    for (int i = 0; i < 60; ++i) engine::Loop::Frame(StartedClient::kFrame);
    script::LuaInstance::Instance().Get()->DoString(
        "require 'GameLogic/Common/Town'  Player.isInTown = true  Town.Show()");
    GameUIManager::GetInstance().ShowPanel("chat_panel", true);
    client.Await("there is no talk", [] { return GameUIManager::GetInstance().IsPanelVisible("chat_panel"); });
    if (auto* const weather = engine::Scene::FindComponent<WeatherSystem>()) weather->rainDay(1e6f, 0, 100, true);
    for (int i = 0; i < 60; ++i) engine::Loop::Frame(StartedClient::kFrame);
    state.SetIterationTime(Phone::WorstOf(1500, [] {
      engine::Loop::Frame(StartedClient::kFrame);
      engine::Camera::RenderAll();
    }));
  }
}
BENCHMARK(Ours)->Name("worst_town_frame_on_a_phone/ours")->UseManualTime()->Iterations(1);
BENCHMARK(Phone::Budget)->Name("worst_town_frame_on_a_phone/frame_budget")->UseManualTime()->Iterations(1);

}  // namespace
